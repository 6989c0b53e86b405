/*
 * Makes an OpenGL context current, either on an SDL window or, through EGL, with no window or
 * surface at all. Callers choose a kind with one of the two Make functions and then see only a
 * GpuContext. A constructor either ends with its context current and its driver described, or
 * throws DisplayError, so OpenGL calls can follow as soon as a Make function returns. Destroying
 * the object ends its context, so whatever uses OpenGL must be gone by then.
 */
#include "engine/gfx/gpu_context.h"

#include <SDL.h>
#include <cstring>
#include <epoxy/egl.h>
#include <epoxy/gl.h>

#include "engine/device.h"
#include "engine/display.h"
#include "engine/text.h"

namespace engine {

namespace {

// Of the context in use; known before a driver refuses anything.
void Describe() {
  GLint kilobytes = 0;  // only some drivers tell
  if (epoxy_has_gl_extension("GL_NVX_gpu_memory_info")) {
    glGetIntegerv(GL_GPU_MEMORY_INFO_DEDICATED_VIDMEM_NVX, &kilobytes);
  }
  const auto text = [](GLenum name) {
    return ToText(reinterpret_cast<const char*>(glGetString(name)));
  };
  // Kilobytes become megabytes: 8388608 gives 8192, and a driver that doesn't tell leaves 0.
  DescribeGraphics(text(GL_VERSION) + ", " + text(GL_RENDERER), kilobytes / 1024);
}

// Borrows the window: it must outlive this object, as Size and Present use it and the destructor
// deletes only the context.
class WindowContext final : public GpuContext {
 public:
  explicit WindowContext(SDL_Window* window) : _window(window) {
    // This also makes the context current, which the swap interval and Describe need.
    _context = SDL_GL_CreateContext(window);
    if (!_context) throw DisplayError(Format("No OpenGL 3.3 here: {0}", SDL_GetError()));
    // Waits for the screen, but doesn't halve the rate when a frame is late.
    if (SDL_GL_SetSwapInterval(-1) != 0) SDL_GL_SetSwapInterval(1);
    Describe();
  }
  ~WindowContext() override { SDL_GL_DeleteContext(_context); }

  Vector2 Size() const override {
    int width = 0, height = 0;
    // Asks for pixels, which on dense screens can be more than the window's own units.
    SDL_GL_GetDrawableSize(_window, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
  }
  void Present() override { SDL_GL_SwapWindow(_window); }
  bool HasWindow() const override { return true; }

 private:
  SDL_Window* _window;
  SDL_GLContext _context;
};

// Has no surface, so there is no default frame to draw to: drawing must go to framebuffer objects.
// Size merely repeats what the caller asked for.
class OffscreenContext final : public GpuContext {
 public:
  explicit OffscreenContext(Vector2 size) : _size(size) {
    _display =
        eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    EGLint major = 0, minor = 0;
    if (!_display || !eglInitialize(_display, &major, &minor)) Fail("no EGL display");
    if (!eglBindAPI(EGL_OPENGL_API)) Fail("no OpenGL");
    // Surface type 0 asks for no kind of surface. Left out, EGL would look for configurations that
    // can draw to windows.
    const EGLint configWishes[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_BIT, EGL_SURFACE_TYPE, 0,
                                   EGL_NONE};
    EGLConfig config = nullptr;
    EGLint count = 0;
    // The call can succeed and still find nothing, hence the test of the count.
    if (!eglChooseConfig(_display, configWishes, &config, 1, &count) || count == 0) {
      Fail("no configuration");
    }
    const EGLint contextWishes[] = {EGL_CONTEXT_MAJOR_VERSION,
                                    3,
                                    EGL_CONTEXT_MINOR_VERSION,
                                    3,
                                    EGL_CONTEXT_OPENGL_PROFILE_MASK,
                                    EGL_CONTEXT_OPENGL_CORE_PROFILE_BIT,
                                    EGL_NONE};
    _context = eglCreateContext(_display, config, EGL_NO_CONTEXT, contextWishes);
    if (!_context) Fail("no OpenGL 3.3");
    if (!eglMakeCurrent(_display, EGL_NO_SURFACE, EGL_NO_SURFACE, _context)) Fail("not usable");
    Describe();
  }
  ~OffscreenContext() override { Release(); }

  Vector2 Size() const override { return _size; }

 private:
  // A current context would live on after its destruction, so it is let go first. Does nothing
  // when no context was made yet.
  void Release() {
    if (_context) {
      eglMakeCurrent(_display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
      eglDestroyContext(_display, _context);
    }
    // The connection stays: drivers lose memory each time they are unloaded.
  }
  // The destructor doesn't run when the constructor throws, so the context is released here.
  [[noreturn]] void Fail(const char* reason) {
    Release();
    throw DisplayError(Format("Can't draw without a window here: {0}", reason));
  }

  Vector2 _size;
  EGLDisplay _display = nullptr;
  EGLContext _context = nullptr;
};

}  // namespace

std::unique_ptr<GpuContext> MakeWindowContext(SDL_Window* window) {
  return std::make_unique<WindowContext>(window);
}

std::unique_ptr<GpuContext> MakeOffscreenContext(Vector2 size) {
  // Asked first, because the dispatch library aborts on what is missing.
  const char* extensions =
      epoxy_has_egl() ? eglQueryString(EGL_NO_DISPLAY, EGL_EXTENSIONS) : nullptr;
  // The query gives null where EGL can't list extensions without a display; that ends in the same
  // error as a missing platform.
  if (!extensions || !std::strstr(extensions, "EGL_MESA_platform_surfaceless")) {
    throw DisplayError("Can't draw without a window here: EGL offers no surfaceless platform");
  }
  return std::make_unique<OffscreenContext>(size);
}

}  // namespace engine
