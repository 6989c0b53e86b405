// Where frames are shown: a window, or a picture in memory on machines without a screen.
//
// Without a display the game runs all the same, and nothing touches the GPU.
#pragma once

#include <memory>
#include <stdexcept>
#include <string>

#include "engine/math.h"
#include "engine/texture.h"

namespace engine {

// Says in one line why there can be no window or picture here.
class DisplayError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Belongs into the life of an Application; sets its screen size and, for a window, feeds the input.
class Display {
 public:
  static std::unique_ptr<Display> OpenWindow(const std::string& title, Vector2 size);
  static std::unique_ptr<Display> Offscreen(Vector2 size);
  virtual ~Display() = default;

  // Frames are stepped but not drawn while this is off.
  virtual void Drawing(bool enabled) = 0;
  // The last drawn frame.
  virtual std::shared_ptr<Texture> Capture() = 0;
};

// In a small window of its own, until it is closed. Needs no display; does nothing without a
// screen.
void ShowMessage(const std::string& title, const std::string& text);

// Throws std::runtime_error when the file can't be written.
void SavePng(const Texture& picture, const std::string& path);

}  // namespace engine
