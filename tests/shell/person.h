// Somebody with eyes and a finger: starts the game, knows what the screen and the yard show, and
// touches only the screen.
#pragma once

#include <filesystem>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/application.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "foundation/global_id.h"
#include "runtime/contexts/contexts.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"

namespace ecs {
class GameEntity;
}
namespace engine {
class Button;
}

// SEED=17 brings other luck.
unsigned FirstSeed();

// Stays where it was put.
class Finger {
 public:
  Finger();
  void Touch(engine::Vector2 place);
  void Lift();
  bool IsDown() const { return _isDown; }

 private:
  void Tell(engine::InputEvent::Type type);

  std::shared_ptr<std::vector<engine::InputEvent>> _events;
  engine::Vector2 _place;
  bool _isDown = false;
};

class Person {
 public:
  // Waits until the game can be played.
  explicit Person(const std::filesystem::path& dataFolder, engine::Vector2 screen = {720, 1280});

  void Wait(float seconds);
  // Seconds of game time since the start.
  float Time() const { return _time; }

  ecs::Contexts& Contexts() { return Get<ecs::Contexts>(); }
  template <class T>
  T& Get() {
    return di::GetSceneContainer(*engine::FindScene("Game")).Resolve<T>();
  }

  // ---- eyes ----
  ecs::GameEntity& Self();
  engine::Vector3 Place();
  int64_t Held(foundation::GlobalId goods);
  int64_t HeldBy(const ecs::GameEntity& building, foundation::GlobalId goods);
  bool IsStriking();
  bool CanTap(const engine::Button& button);
  // Nothing lies over it.
  bool CanTouch(const engine::Component& element);
  template <class T>
  std::vector<T*> FindAll() {
    std::vector<T*> found;
    for (engine::Scene* scene : engine::LoadedScenes()) {
      for (const engine::SceneObject* root : scene->Roots()) root->GetComponentsInChildren(found);
    }
    return found;
  }
  // All that can be tapped, or those of this caption. Advertisements are for others.
  std::vector<engine::Button*> FindButtons(std::string_view caption = {});
  // Null when there is none of this caption that can be tapped.
  engine::Button* FindButton(std::string_view caption);
  template <class TView>
  TView* FindShown() {
    return engine::FindScene("Game")->FindComponent<TView>();
  }
  // False while a window lies over all of it.
  bool CanSteer() { return FindRest().has_value(); }
  // How long he has neither walked anywhere nor worked. Tapping is waiting for what it brings.
  float IdleSeconds();

  // ---- hand ----
  void Tap(engine::Vector2 place);
  void Tap(const engine::Button& button);
  // The first of these that can be tapped.
  bool Tap(std::initializer_list<std::string_view> captions);
  void Steer(engine::Vector3 way);
  void StopSteering() { _finger.Lift(); }
  // For a second. True when it is as near as one gets.
  bool WalkTo(engine::Vector3 place, float near);

  engine::LogCapture log;

 private:
  // Where the thumb finds the joystick.
  std::optional<engine::Vector2> FindRest();

  engine::Application _app;
  Finger _finger;
  engine::Vector2 _rest;
  float _reach = 0;  // beyond it the joystick would come along
  float _time = 0, _busyAt = 0;
  engine::Vector3 _busyPlace;
};
