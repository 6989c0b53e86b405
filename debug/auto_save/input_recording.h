// Every frame of a run as the player steered it.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "persistence/serializer/values.h"

namespace debug {

struct SaveInputData {
  // Stored with every frame, so a replay can scale the pointer's place to a screen of another
  // size.
  engine::Vector2 ScreenSize;
  float DeltaTime = 0;
  // These mark the change, not the state: a button held down has both false.
  bool GetMouseButtonDown0 = false, GetMouseButtonDown1 = false;
  bool GetMouseButtonUp0 = false, GetMouseButtonUp1 = false;
  engine::Vector2 MousePosition;
  engine::Vector3 PlayerPosition;  // after the frame

  template <class V>
  void Keys(V& v) {
    // The numbers identify the fields in a recording. Changing one would break the match with
    // files already written.
    v(1, ScreenSize), v(2, DeltaTime);
    v(3, GetMouseButtonDown0), v(4, GetMouseButtonDown1);
    v(5, GetMouseButtonUp0), v(6, GetMouseButtonUp1);
    v(7, MousePosition), v(8, PlayerPosition);
  }
};

struct SaveInputDataStateVo {
  std::vector<SaveInputData> SaveInput;

  template <class V>
  void Keys(V& v) {
    v(1, SaveInput);
  }
};

}  // namespace debug
