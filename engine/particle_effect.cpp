/*
 * Emits short-lived particles, moves them in each late update and draws them as meshes or discs in
 * the scene or as images on a canvas. Play and the update work out how many are due, and Emit
 * rolls the values of each. Afterwards colour and size follow from a particle's age as a part of
 * its lifetime. Positions are kept in the object's space when it is followed or on a canvas, else
 * in the world's, and drawing must read them in the same space.
 */
#include "engine/particle_effect.h"

#include <algorithm>

#include "engine/gfx/draw_list.h"
#include "engine/gfx/render_queue.h"
#include "engine/time.h"
#include "engine/transform.h"
#include "engine/ui/rect_transform.h"

namespace engine {

namespace {

// Effects draw their own numbers: what is only seen must not change how the game plays.
float Random01() {
  // One sequence for all effects. The upper 24 bits are divided by 2^24 - 1, so both 0 and 1 can
  // come out, and callers must bear with an exact 1.
  static uint32_t state = 0x9e3779b9;
  state ^= state << 13, state ^= state >> 17, state ^= state << 5;
  return static_cast<float>(state >> 8) / 16777215.0f;
}

float Pick(ParticleSettings::Range range) {
  return LerpUnclamped(range.min, range.max, Random01());
}

// Even over the sphere: equal slices of height have equal surface, so height is rolled evenly
// rather than the angle.
Vector3 RandomDirection() {
  const float height = Random01() * 2 - 1, turn = Random01() * 2 * Pi;
  const float across = std::sqrt(1 - height * height);
  return {across * std::cos(turn), height, across * std::sin(turn)};
}

// Made on first use and shared by all effects afterwards.
const std::shared_ptr<Texture>& SoftDisc() {
  static const std::shared_ptr<Texture> disc = [] {
    constexpr int Size = 64;
    std::vector<uint8_t> pixels(Size * Size);
    for (int y = 0; y < Size; ++y) {
      for (int x = 0; x < Size; ++x) {
        const Vector2 at{(x + 0.5f) / Size * 2 - 1, (y + 0.5f) / Size * 2 - 1};
        // Full up to 0.6 of the radius, then falling to nothing at the edge. The curve below
        // rounds both ends of the slope; at 0.8 it gives about half.
        const float inside = Clamp01((1 - at.Magnitude()) * 2.5f);
        pixels[y * Size + x] = static_cast<uint8_t>(255 * inside * inside * (3 - 2 * inside));
      }
    }
    return std::make_shared<Texture>(Size, Size, TextureFormat::Alpha, std::move(pixels));
  }();
  return disc;
}

}  // namespace

ParticleEffect::ParticleEffect(ParticleSettings settings) {
  Settings(std::move(settings));
}

// Particles in the air keep the speed and size they were born with, but gravity, drag, end size
// and end tint apply to them at once.
void ParticleEffect::Settings(ParticleSettings settings) {
  _settings = std::move(settings);
  SharedMaterials({_settings.material ? _settings.material
                   : _settings.mesh   ? DefaultMaterial()
                                      : FlatMaterial()});
}

void ParticleEffect::Play() {
  _emitting = true;
  _time = _owed = 0;
  Emit(_settings.burst);
}

void ParticleEffect::Stop() {
  _emitting = false;
}

void ParticleEffect::OnEnabled() {
  Renderer::OnEnabled();
  if (_settings.playOnEnable) Play();
}

// Particles are dropped as well, so none hang in the air when it is enabled again.
void ParticleEffect::OnDisabled() {
  Renderer::OnDisabled();
  Stop();
  Clear();
}

bool ParticleEffect::OnCanvas() const {
  return dynamic_cast<const RectTransform*>(&Transform()) != nullptr;
}

void ParticleEffect::Emit(int count) {
  const Matrix4 place = Transform().LocalToWorld();
  const bool flat = OnCanvas();
  for (int i = 0; i < count; ++i) {
    Particle particle;
    // Within the cone, evenly over its opening.
    const float edge = std::cos(Clamp(_settings.spread, 0.0f, 180.0f) * DegreesToRadians);
    // Even heights between the cone's edge and its tip cover the cap evenly. A spread of 30 rolls
    // from 0.87 to 1, one of 180 from -1 to 1, the whole sphere.
    const float height = LerpUnclamped(edge, 1, Random01());
    const float turn = Random01() * 2 * Pi;
    const float across = std::sqrt(std::max(0.0f, 1 - height * height));
    Vector3 direction{across * std::cos(turn), height, across * std::sin(turn)};
    // The root moves births outward from the centre: a roll of 0.25 lands at half the radius.
    Vector3 offset = RandomDirection() * (_settings.radius * std::sqrt(Random01()));
    // In the plane the angle itself is rolled, up to the spread on either side of up, and the
    // sphere is flattened to a disc.
    if (flat) {
      const float angle = (Random01() * 2 - 1) * _settings.spread * DegreesToRadians;
      direction = {std::sin(angle), std::cos(angle), 0};
      offset.z = 0;
    }
    const float speed = Pick(_settings.speed);
    // Decides the particle's space for life: changing followObject while some are in the air makes
    // drawing read their positions differently.
    if (_settings.followObject || flat) {
      particle.position = offset;
      particle.velocity = direction * speed;
    } else {
      particle.position = place.Point(offset);
      particle.velocity = Transform().DirectionToWorld(direction) * speed;
    }
    particle.axis = RandomDirection();
    particle.age = 0;
    // ColorOf and SizeOf divide by the lifetime, so it must not be 0.
    particle.lifetime = std::max(0.01f, Pick(_settings.lifetime));
    particle.size = Pick(_settings.size);
    particle.angle = Random01() * 360;
    particle.spin = Pick(_settings.spin);
    const std::vector<engine::Color>& colors = _settings.colors;
    // The factor keeps a roll of 1 inside the list: of three colours it gives 2.9997, index 2.
    particle.color =
        colors.empty()
            ? engine::Color{}
            : colors[static_cast<size_t>(Random01() * 0.9999f * static_cast<float>(colors.size()))];
    _particles.push_back(particle);
  }
}

void ParticleEffect::OnLateUpdate() {
  const float delta = Time::Delta();
  if (delta <= 0) return;
  // An exponential, so that the loss doesn't depend on the frame rate: a drag of 1 leaves 37
  // percent after a second, in however many steps.
  const float kept = std::exp(-_settings.drag * delta);
  for (Particle& particle : _particles) {
    particle.age += delta;
    particle.velocity = (particle.velocity + _settings.gravity * delta) * kept;
    particle.position += particle.velocity * delta;
    particle.angle += particle.spin * delta;
  }
  // Before emission, so that new particles are seen at age 0 first.
  std::erase_if(_particles, [](const Particle& p) { return p.age >= p.lifetime; });
  if (!_emitting) return;
  _time += delta;
  // Fractions carry over: a rate of 30 at 60 frames a second owes half a particle a frame and
  // emits one every second frame.
  _owed += _settings.rate * delta;
  const int due = ToInt32(_owed);
  _owed -= static_cast<float>(due);
  Emit(due);
  // Only the emission ends here; the particles already out live on.
  if (_time < _settings.duration) return;
  if (_settings.loop) {
    _time = 0;
    Emit(_settings.burst);
  } else {
    _emitting = false;
  }
}

engine::Color ParticleEffect::ColorOf(const Particle& particle) const {
  return particle.color *
         Lerp(engine::Color{}, _settings.endTint, particle.age / particle.lifetime);
}

// With a size of 0.1 and an end size of 0 it is 0.05 at half its life.
float ParticleEffect::SizeOf(const Particle& particle) const {
  return particle.size * Lerp(1, _settings.endSize, particle.age / particle.lifetime);
}

Bounds ParticleEffect::LocalBounds() const {
  return {{}, {1, 1, 1}};
}

Bounds ParticleEffect::WorldBounds() const {
  Bounds bounds{Transform().Position(), {}};
  const Matrix4 place = _settings.followObject ? Transform().LocalToWorld() : Matrix4{};
  for (const Particle& particle : _particles) bounds.Encapsulate(place.Point(particle.position));
  // Positions are centres, so the box grows by the largest size at birth on every side.
  bounds.extents += Vector3::One() * _settings.size.max;
  return bounds;
}

void ParticleEffect::Collect(RenderQueue& queue) const {
  // On a canvas DrawOn does the work; drawing here too would show the particles twice.
  if (OnCanvas() || SharedMaterials().empty()) return;
  const Material& material = *SharedMaterials()[0];
  const Mesh& mesh = _settings.mesh ? *_settings.mesh : FlatQuad();
  const Texture* texture = material.texture ? material.texture.get()
                           : _settings.mesh ? nullptr
                                            : SoftDisc().get();
  const Matrix4 place = _settings.followObject ? Transform().LocalToWorld() : Matrix4{};
  for (const Particle& particle : _particles) {
    // Meshes tumble around their own random axis. Discs take on the camera's rotation and then
    // turn within the picture plane.
    const Quaternion rotation =
        _settings.mesh ? Quaternion::AngleAxis(particle.angle, particle.axis)
                       : queue.cameraRotation * Quaternion::Euler(0, 0, particle.angle);
    RenderQueue::Instance look;
    look.color = material.color * ColorOf(particle);
    queue.Add(
        mesh, 0, material, texture,
        Matrix4::Place(place.Point(particle.position), rotation, Vector3::One() * SizeOf(particle)),
        look);
  }
}

void ParticleEffect::DrawOn(DrawList& list) const {
  const std::shared_ptr<const Texture>& own = SharedMaterials().at(0)->texture;
  const std::shared_ptr<const Texture> texture = own ? own : SoftDisc();
  // Each particle's place is built on this saved transform, not on the one before it, and the list
  // gets it back at the end for whatever is drawn next.
  const Matrix4 element = list.Transform();
  for (const Particle& particle : _particles) {
    const float size = SizeOf(particle);
    list.Transform(element * Matrix4::Place(particle.position,
                                            Quaternion::Euler(0, 0, particle.angle),
                                            Vector3::One()));
    // Centred on the particle, so that it turns around its middle.
    list.Image({-size / 2, -size / 2, size, size}, texture, {0, 0, 1, 1}, ColorOf(particle));
  }
  list.Transform(element);
}

}  // namespace engine
