// How characters interact with a thing: who, from where, looking how, and for how long.
#pragma once

#include <algorithm>
#include <memory>
#include <optional>
#include <vector>

#include "config/character_type.h"
#include "engine/events.h"
#include "engine/ref.h"
#include "foundation/vectors.h"
#include "runtime/core/component_view.h"

namespace world {

enum class EInteractType : uint8_t {
  Collide = 0,  // interacted in every frame in which it can be
  Timeout = 1,  // each time a timer runs out
};
ENUM_NAMES(EInteractType, Collide, Timeout)

enum class ETriggerType : uint8_t { Sphere = 0, Box = 1 };
ENUM_NAMES(ETriggerType, Sphere, Box)

enum class EFocusType : uint8_t { Point = 0, Direction = 1 };
ENUM_NAMES(EFocusType, Point, Direction)

// Both lie around their point, or around the thing when they have none. A box turns with the thing.
struct SphereTrigger {
  engine::Ref<engine::Transform> point;
  float triggerRadius = 0;

  bool Contains(const engine::Transform& thing, engine::Vector3 position) const;
};
struct BoxTrigger {
  engine::Ref<engine::Transform> point;
  engine::Bounds bounds;

  bool Contains(const engine::Transform& thing, engine::Vector3 position) const;
};

class InteractByTimeoutValues {
 public:
  bool resetTimerAfterExit = false;  // or a timer that ran partly goes on next time
  float timeoutS = 2;

  float TimeElapsedS() const { return _timeElapsedS; }
  void TimeElapsedS(float seconds) {
    _timeElapsedS = seconds;
    _progress.Value(timeoutS > 0 ? std::clamp(seconds / timeoutS, 0.0f, 1.0f) : 1.0f);
  }
  bool IsElapsed() const { return timeoutS < _timeElapsedS; }
  const engine::Property<float>& Progress() const { return _progress; }  // 0 to 1

 private:
  float _timeElapsedS = 0;
  engine::Property<float> _progress{0.0f};
};

class InteractableValues final : public core::CpViewHolder<core::ICpView> {
 public:
  // Starts out unavailable until a system opens it.
  bool ignoreInteractingOnAwake = true;

  bool multipleInteracting = false;  // several characters at once
  bool anyCharacter = false;
  std::vector<config::ECharacterType> charactersMap{config::ECharacterType::Player};

  // The character must have stood still for this time. Without a velocity only the time counts.
  bool interactThreshold = false;
  float thresholdS = 0.2f;
  float velocityThreshold = 0.05f;

  // A direction of the character must point to the thing, or along a direction of it.
  bool filterByLookDir = false;
  foundation::EDirectionType interactorLookDir = foundation::EDirectionType::Forward;
  EFocusType lookOnType = EFocusType::Point;
  foundation::EDirectionType interactableForwardLookDir = foundation::EDirectionType::Forward;
  float angleLookDir = 0;  // largest, in degrees

  ETriggerType triggerType = ETriggerType::Sphere;
  SphereTrigger sphereTrigger{{}, 1.5f};
  BoxTrigger boxTrigger{{}, {{}, {0.5f, 0.5f, 0.5f}}};

  EInteractType interactType = EInteractType::Collide;
  InteractByTimeoutValues timeoutValues;

  bool interactCounterEnabled = false;
  bool interactCounterResetOnExit = true;
  int interactCounterMaxInteracts = 1;

  // Kept here while the game runs; times are game times.
  std::optional<float> beginThresholdTimeS;
  std::optional<float> beginInteractTimeS;
  int interactCounterCurrentInteracts = 0;
};

// May be empty. Throws std::out_of_range for a type without a name, as the next one does.
const engine::Ref<engine::Transform>& GetTriggerPoint(const InteractableValues& values);
bool IsInTrigger(const InteractableValues& values, const engine::Transform& thing,
                 engine::Vector3 position);
bool IsSuitableCharacterType(const InteractableValues& values, config::ECharacterType type);

}  // namespace world
