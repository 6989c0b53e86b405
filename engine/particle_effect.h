// Many small things that fly for a moment: dust, sparks, coins, water.
#pragma once

#include "engine/render.h"

namespace engine {

// How a particle effect looks. On an element of a canvas it is drawn there, over the element's own
// picture and measured in canvas units. Ranges are drawn evenly for each particle.
struct ParticleSettings {
  struct Range {
    float min = 0, max = 0;
    Range(float value = 0) : min(value), max(value) {}
    Range(float min, float max) : min(min), max(max) {}
  };

  float duration = 1;  // of the emission
  bool loop = false;
  bool playOnEnable = false;
  float rate = 0;  // particles each second
  int burst = 0;   // at once at the start of each turn
  Range lifetime{1};
  Range speed{1};
  Range size{0.1f};
  Range spin{0};      // degrees each second
  float radius = 0;   // of the sphere (on a canvas: disc) in which they are born
  float spread = 30;  // half angle in degrees of the cone around the object's up; 180 is everywhere
  Vector3 gravity{0, -9.81f, 0};
  float drag = 0;                      // part of the speed lost each second
  float endSize = 0;                   // size at the end of life, as a part of the first
  std::vector<Color> colors{Color{}};  // each particle takes one ...
  Color endTint{1, 1, 1, 0};           // ... and turns it by this at its end
  bool followObject = false;           // particles move with the object, on a canvas always
  std::shared_ptr<Mesh> mesh;          // none: soft discs that face the camera
  std::shared_ptr<Material> material;  // none: unlit and see-through, or the default one for a mesh
};

class ParticleEffect : public Renderer {
 public:
  explicit ParticleEffect(ParticleSettings settings = {});

  const ParticleSettings& Settings() const { return _settings; }
  void Settings(ParticleSettings settings);
  // From the start; particles in the air stay.
  void Play();
  // Ends the emission; particles live out their life.
  void Stop();
  void Clear() { _particles.clear(); }
  // Emits, or has living particles.
  bool IsPlaying() const { return _emitting || !_particles.empty(); }
  size_t ParticleCount() const { return _particles.size(); }

  // For the canvas that it stands on, in the element's coordinates.
  void DrawOn(DrawList& list) const;

  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateUpdate() override;
  Bounds LocalBounds() const override;
  Bounds WorldBounds() const override;
  bool ChangesShape() const override { return true; }
  void Collect(RenderQueue& queue) const override;

 private:
  struct Particle {
    Vector3 position, velocity;
    Vector3 axis;
    float age, lifetime, size, angle, spin;
    engine::Color color;
  };
  bool OnCanvas() const;
  void Emit(int count);
  engine::Color ColorOf(const Particle& particle) const;
  float SizeOf(const Particle& particle) const;

  ParticleSettings _settings;
  std::vector<Particle> _particles;
  float _time = 0, _owed = 0;
  bool _emitting = false;
};

}  // namespace engine
