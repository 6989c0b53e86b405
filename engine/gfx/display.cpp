/*
 * Puts the renderer's frames into a window or an offscreen picture, and turns SDL's events into
 * the game's own. Both displays build a GPU context, then a renderer on it, and hook that renderer
 * into the current RenderWorld. The window also registers itself as the input source; each read
 * drains SDL's queue, switches drawing and sound with visibility and reports the screen size.
 * Teardown runs backwards: input and drawing are unhooked, then renderer, context, window and
 * video go.
 */
#include "engine/display.h"

#define SDL_MAIN_HANDLED
#include <SDL.h>

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wmissing-field-initializers"
#pragma GCC diagnostic ignored "-Wunused-function"
#define STB_IMAGE_WRITE_STATIC
#define STB_IMAGE_WRITE_IMPLEMENTATION
#include <stb/stb_image_write.h>
#pragma GCC diagnostic pop

#include "engine/application.h"
#include "engine/audio.h"
#include "engine/gfx/gpu_context.h"
#include "engine/gfx/gpu_renderer.h"
#include "engine/input.h"
#include "engine/text.h"

namespace engine {

namespace {

// Maps places on the keyboard, not the letters printed there. The ranges need Key's enumerators to
// be consecutive, as SDL's codes are: SDL's C is two after A, so it becomes Key::A plus two. SDL
// puts 0 after 9, hence its own case. Keys not listed give None.
Key KeyOf(SDL_Scancode code) {
  const auto offset = [&](Key first, SDL_Scancode firstCode) {
    return static_cast<Key>(static_cast<int>(first) + code - firstCode);
  };
  if (code >= SDL_SCANCODE_A && code <= SDL_SCANCODE_Z) return offset(Key::A, SDL_SCANCODE_A);
  if (code >= SDL_SCANCODE_1 && code <= SDL_SCANCODE_9) return offset(Key::Digit1, SDL_SCANCODE_1);
  if (code >= SDL_SCANCODE_F1 && code <= SDL_SCANCODE_F12) return offset(Key::F1, SDL_SCANCODE_F1);
  switch (code) {
    case SDL_SCANCODE_0:
      return Key::Digit0;
    case SDL_SCANCODE_SPACE:
      return Key::Space;
    case SDL_SCANCODE_RETURN:
    case SDL_SCANCODE_KP_ENTER:
      return Key::Enter;
    case SDL_SCANCODE_ESCAPE:
    case SDL_SCANCODE_AC_BACK:
      return Key::Escape;
    case SDL_SCANCODE_TAB:
      return Key::Tab;
    case SDL_SCANCODE_BACKSPACE:
      return Key::Backspace;
    case SDL_SCANCODE_DELETE:
      return Key::Delete;
    case SDL_SCANCODE_HOME:
      return Key::Home;
    case SDL_SCANCODE_END:
      return Key::End;
    case SDL_SCANCODE_LEFT:
      return Key::Left;
    case SDL_SCANCODE_RIGHT:
      return Key::Right;
    case SDL_SCANCODE_UP:
      return Key::Up;
    case SDL_SCANCODE_DOWN:
      return Key::Down;
    case SDL_SCANCODE_LSHIFT:
      return Key::LeftShift;
    case SDL_SCANCODE_RSHIFT:
      return Key::RightShift;
    case SDL_SCANCODE_LCTRL:
      return Key::LeftControl;
    case SDL_SCANCODE_RCTRL:
      return Key::RightControl;
    case SDL_SCANCODE_LALT:
      return Key::LeftAlt;
    case SDL_SCANCODE_RALT:
      return Key::RightAlt;
    case SDL_SCANCODE_GRAVE:
      return Key::BackQuote;
    case SDL_SCANCODE_MINUS:
      return Key::Minus;
    case SDL_SCANCODE_EQUALS:
      return Key::Equals;
    case SDL_SCANCODE_COMMA:
      return Key::Comma;
    case SDL_SCANCODE_PERIOD:
      return Key::Period;
    case SDL_SCANCODE_SLASH:
      return Key::Slash;
    default:
      return Key::None;
  }
}

// Draws with whatever context it is given.
class DisplayBase : public Display {
 public:
  // The world's drawer is a bare pointer to the renderer, so it is cleared before the members go.
  ~DisplayBase() override { Drawing(false); }

  void Drawing(bool enabled) override {
    RenderWorld::Current().drawer = enabled ? _renderer.get() : nullptr;
  }
  std::shared_ptr<Texture> Capture() override { return _renderer->Capture(); }

 protected:
  // The renderer is built on this context, so the context is stored first. Drawing is switched on
  // last; a throw before that leaves the world's drawer as it was.
  void Use(std::unique_ptr<GpuContext> context) {
    _context = std::move(context);
    _renderer = std::make_unique<GpuRenderer>(*_context);
    Application::Current().ScreenSize(_context->Size());
    Drawing(true);
  }

  // Declared before the renderer so that it is destroyed after it.
  std::unique_ptr<GpuContext> _context;
  std::unique_ptr<GpuRenderer> _renderer;
};

class PictureDisplay final : public DisplayBase {
 public:
  explicit PictureDisplay(Vector2 size) { Use(MakeOffscreenContext(size)); }
};

class SdlVideo {
 public:
  SdlVideo() {
    SDL_SetMainReady();
    // Fingers come as touches only, not as a second mouse.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_VIDEO_HIGHDPI_DISABLED, "0");
    // The press that brings the window back steers already.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
      throw DisplayError(Format("No screen to open a window on: {0}", SDL_GetError()));
    }
  }
  ~SdlVideo() { SDL_QuitSubSystem(SDL_INIT_VIDEO); }
};

class WindowDisplay final : public DisplayBase {
 public:
  WindowDisplay(const std::string& title, Vector2 size)
      : _window(Open(title, size), SDL_DestroyWindow) {
    // A throwing constructor skips ~WindowDisplay, and the window, a member of this class, would
    // be destroyed before the context held by the base.
    try {
      Use(MakeWindowContext(_window.get()));
    } catch (...) {
      _context.reset();  // before its window
      throw;
    }
    Input::Source([this](std::vector<InputEvent>& events) { Read(events); });
  }
  ~WindowDisplay() override {
    // The input source captures this, so it goes before anything it reads. Renderer and context
    // are released here by hand because the base would do it only after the window is gone.
    Input::Source(nullptr);
    Drawing(false);
    _renderer.reset();
    _context.reset();
  }

 private:
  static SDL_Window* Open(const std::string& title, Vector2 size) {
    // SDL uses these attributes while creating the window, so they come first.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    // If the query fills nothing in, this huge room leaves the scale at 1.
    SDL_Rect room{0, 0, 1 << 20, 1 << 20};
    SDL_GetDisplayUsableBounds(0, &room);
    // Whole on small screens, with room for the frame.
    const float scale = std::min({1.0f, 0.92f * static_cast<float>(room.w) / size.x,
                                  0.92f * static_cast<float>(room.h) / size.y});
    // With 1366 x 728 usable, a wanted 1280 x 720 gets the scale 0.92 * 728 / 720, about 0.93, and
    // opens at 1190 x 669.
    SDL_Window* window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                         static_cast<int>(size.x * scale), static_cast<int>(size.y * scale),
                         SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) throw DisplayError(Format("Can't open a window: {0}", SDL_GetError()));
    return window;
  }

  // From the window's units, counted from the top, to pixels from the bottom.
  Vector2 ToScreen(float x, float y) const {
    int width = 1, height = 1;
    SDL_GetWindowSize(_window.get(), &width, &height);
    const Vector2 pixels = _context->Size();
    // In an 800 x 600 window with 1600 x 1200 pixels, (100, 50) becomes (200, 1100). The lower
    // bound of 1 avoids dividing by zero.
    return {x * pixels.x / static_cast<float>(std::max(1, width)),
            pixels.y - y * pixels.y / static_cast<float>(std::max(1, height))};
  }

  void Seen(bool seen) {
    Drawing(seen);
    PauseAudio(!seen);
  }

  void Read(std::vector<InputEvent>& events) {
    using Type = InputEvent::Type;
    // SDL numbers left 1, middle 2 and right 3; they become 0, 2 and 1. Moves pass no button and
    // carry 0.
    const auto mouse = [&](Type type, int x, int y, int64_t button = 0) {
      // Our buttons are left, right, middle.
      const int64_t id = button == SDL_BUTTON_RIGHT ? 1 : button == SDL_BUTTON_MIDDLE ? 2 : 0;
      events.push_back(
          {type, ToScreen(static_cast<float>(x), static_cast<float>(y)), id, Key::None, ""});
    };
    // SDL gives fingers as fractions of the window from its top left: (0.25, 0.25) on 800 x 600
    // pixels becomes (200, 450).
    const auto finger = [&](Type type, const SDL_TouchFingerEvent& touch) {
      const Vector2 pixels = _context->Size();
      events.push_back(
          {type, {touch.x * pixels.x, (1 - touch.y) * pixels.y}, touch.fingerId, Key::None, ""});
    };
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
      switch (event.type) {
        case SDL_QUIT:
          Application::Current().RequestQuit();
          break;
        case SDL_APP_WILLENTERBACKGROUND:
          events.push_back({Type::FocusLost, {}, 0, Key::None, ""});
          Application::Current().OnPaused().Raise();
          break;
        case SDL_WINDOWEVENT:
          switch (event.window.event) {
            case SDL_WINDOWEVENT_FOCUS_LOST:
              // Notes whether the left button is down now, as its release may happen in another
              // window and go unreported. IsPressedAgain then watches for it.
              _awaitsRelease = SDL_GetMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK;
              _released = false;
              events.push_back({Type::FocusLost, {}, 0, Key::None, ""});
              Application::Current().OnPaused().Raise();
              break;
            case SDL_WINDOWEVENT_MINIMIZED:
            case SDL_WINDOWEVENT_HIDDEN:
              Seen(false);
              break;
            case SDL_WINDOWEVENT_RESTORED:
            case SDL_WINDOWEVENT_SHOWN:
              Seen(true);
              break;
          }
          break;
        case SDL_MOUSEMOTION:
          mouse(Type::MouseMove, event.motion.x, event.motion.y);
          break;
        case SDL_MOUSEBUTTONDOWN:
          // SDL has reported this press itself; waiting on could send a second one.
          if (event.button.button == SDL_BUTTON_LEFT) _awaitsRelease = false;
          // The release counts even outside the window.
          SDL_CaptureMouse(SDL_TRUE);
          // Side buttons have higher numbers and are left out.
          if (event.button.button <= SDL_BUTTON_RIGHT) {
            mouse(Type::MouseDown, event.button.x, event.button.y, event.button.button);
          }
          break;
        case SDL_MOUSEBUTTONUP:
          if (event.button.button == SDL_BUTTON_LEFT) _awaitsRelease = false;
          SDL_CaptureMouse(SDL_FALSE);
          if (event.button.button <= SDL_BUTTON_RIGHT) {
            mouse(Type::MouseUp, event.button.x, event.button.y, event.button.button);
          }
          break;
        case SDL_MOUSEWHEEL:
          events.push_back(
              {Type::Wheel, {event.wheel.preciseX, event.wheel.preciseY}, 0, Key::None, ""});
          break;
        case SDL_FINGERDOWN:
          finger(Type::TouchDown, event.tfinger);
          break;
        case SDL_FINGERMOTION:
          finger(Type::TouchMove, event.tfinger);
          break;
        case SDL_FINGERUP:
          finger(Type::TouchUp, event.tfinger);
          break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
          // Holding a key makes SDL repeat the down event, and the repeats are passed on as
          // further KeyDown events.
          events.push_back({event.type == SDL_KEYDOWN ? Type::KeyDown : Type::KeyUp,
                            {},
                            0,
                            KeyOf(event.key.keysym.scancode),
                            ""});
          break;
        case SDL_TEXTINPUT:
          events.push_back({Type::Text, {}, 0, Key::None, event.text.text});
          break;
        default:
          break;
      }
    }
    int x = 0, y = 0;
    // Comes after the queue is drained, so that a press or release SDL did report has already
    // ended the waiting.
    if (_awaitsRelease && IsPressedAgain(x, y)) mouse(Type::MouseDown, x, y, SDL_BUTTON_LEFT);
    // Read anew each time, so a resize needs no event of its own.
    Application::Current().ScreenSize(_context->Size());
  }

  // SDL isn't told when a button is let go in another window. It believes it held, and would
  // swallow the press that comes next.
  bool IsPressedAgain(int& x, int& y) {
    // Asks the system for the button's state instead of SDL's own record, and gets desktop
    // coordinates.
    const bool held = SDL_GetGlobalMouseState(&x, &y) & SDL_BUTTON_LMASK;
    // Stays set once the button has been seen up since the focus was lost. Without it, the old
    // press, still held, would pass for a new one.
    _released |= !held;
    if (!held || !_released || SDL_GetMouseFocus() != _window.get()) return false;
    _awaitsRelease = false;
    int left = 0, top = 0;
    SDL_GetWindowPosition(_window.get(), &left, &top);
    // From desktop to window: (500, 400) with the window at (300, 250) gives (200, 150).
    x -= left, y -= top;
    return true;
  }

  bool _awaitsRelease = false, _released = false;
  // Declared before the window, so video starts before it opens and ends after it is destroyed.
  SdlVideo _video;
  std::unique_ptr<SDL_Window, void (*)(SDL_Window*)> _window;
};

}  // namespace

std::unique_ptr<Display> Display::OpenWindow(const std::string& title, Vector2 size) {
  return std::make_unique<WindowDisplay>(title, size);
}

std::unique_ptr<Display> Display::Offscreen(Vector2 size) {
  return std::make_unique<PictureDisplay>(size);
}

void ShowMessage(const std::string& title, const std::string& text) {
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), text.c_str(), nullptr);
}

void SavePng(const Texture& picture, const std::string& path) {
  const int channels = picture.Format() == TextureFormat::Rgba ? 4 : 1;
  // Rows are taken as packed, one straight after the other; a result of zero means failure.
  if (!stbi_write_png(path.c_str(), picture.Width(), picture.Height(), channels,
                      picture.Pixels().data(), picture.Width() * channels)) {
    throw std::runtime_error("Can't write " + path);
  }
}

}  // namespace engine
