/*
 * Opens an SDL window with an OpenGL ES context, and looks after its size, pace and pointer. The
 * constructor first finds out whether there is a real display, one in memory that was asked for,
 * or none. Where no window or context came about, the methods that need it do nothing, and the
 * size is 1 by 1. A window that got its context becomes `current`.
 */
#include "engine/input/Window.h"

#include <SDL2/SDL.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>

#include "engine/base/Log.h"
#include "engine/drawing/gl/Gl.h"
#include "engine/drawing/gl/Picture.h"

/// Whether a program starts the game on a machine without a display, to see that it runs. A player at a terminal wants
/// to be told instead.
static bool IsTriedOut() {
#ifdef __ANDROID__
  return false;
#else
  return !std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY") && !isatty(STDERR_FILENO);
#endif
}

Window::Window(const Options& options) {
  static constexpr std::string_view inMemory = "offscreen";  // SDL turns to it by itself when no display answers
  // Has to come before SDL_InitSubSystem, which picks the driver.
  if (options.isInMemory || IsTriedOut()) SDL_SetHint(SDL_HINT_VIDEODRIVER, inMemory.data());
  SDL_InitSubSystem(SDL_INIT_VIDEO);
  const std::string_view wanted = SDL_GetHint(SDL_HINT_VIDEODRIVER) ?: "", driver = SDL_GetCurrentVideoDriver() ?: "";
  isInMemory = driver == inMemory;
  // The driver in memory counts as a display only if it was asked for. With no hint set,
  // "offscreen" means that SDL fell back to it, so this is false.
  hasDisplay = !driver.empty() && (!isInMemory || wanted == inMemory);
  if (!hasDisplay) return;
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // pictures are drawn elsewhere and only copied into the window
  const uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width,
                            options.height, flags);
  if (window) context = SDL_GL_CreateContext(window);
  // Covers a missing window too, for which no context is made.
  if (!context) {
    Log::Error(std::string("There will be no pictures, for no window could be opened: ") + SDL_GetError());
    return;
  }
  current = this;
  static uint32_t contexts = 0;
  // Counts from 1, as 0 stands for none, so a later context never has the number of an earlier
  // one.
  openContext = ++contexts;
  // In memory there is no screen whose refresh is worth waiting for.
  SetPaced(!isInMemory);
}

Window::~Window() {
  // A window opened later may have taken over, and then its entries stay.
  if (current == this) {
    current = nullptr;
    openContext = 0;
  }
  if (context) SDL_GL_DeleteContext(context);
  if (window) SDL_DestroyWindow(window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

int Window::Width() const {
  int width = 0;
  if (window) SDL_GL_GetDrawableSize(window, &width, nullptr);
  // Never 0, so that others can divide by it, as Input::Axis does with the height.
  return std::max(width, 1);
}
int Window::Height() const {
  int height = 0;
  if (window) SDL_GL_GetDrawableSize(window, nullptr, &height);
  return std::max(height, 1);
}

bool Window::IsMinimized() const {
  return window && SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED;
}

Rect Window::SafeArea() const {
  // From the lower left corner to the upper right: with 100 pixels hidden at the top of 2400, it
  // ends at 2300.
  return {{hidden.left, hidden.low}, {float(Width()) - hidden.right, float(Height()) - hidden.high}};
}

void Window::SetSize(int width, int height) {
  if (window) SDL_SetWindowSize(window, width, height);
}
void Window::SetPaced(bool on) {
  if (context) SDL_GL_SetSwapInterval(on);
}
void Window::ShowPointer(bool on) {
  SDL_ShowCursor(on ? SDL_ENABLE : SDL_DISABLE);
}

static SDL_Cursor* CursorOf(const Picture& picture) {
  Picture topFirst(picture.width, picture.height);
  // Pictures begin with their lowest row and SDL's surfaces with the highest: of 32 rows, row 31
  // comes first.
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x) topFirst.At(x, y) = picture.At(x, picture.height - 1 - y);
  // The surface borrows the pixels of topFirst, which therefore has to outlive it. The cursor gets
  // its own copy, and its middle is what points.
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(topFirst.pixels.data(), picture.width, picture.height, 32,
                                                            picture.width * int(sizeof(Pixel)), SDL_PIXELFORMAT_RGBA32);
  SDL_Cursor* cursor = surface ? SDL_CreateColorCursor(surface, picture.width / 2, picture.height / 2) : nullptr;
  SDL_FreeSurface(surface);
  return cursor;
}

void Window::SetPointerPicture(const Picture* picture) {
  if (isInMemory) return;
  SDL_Cursor* const before = SDL_GetCursor();
  SDL_Cursor* const painted = picture ? CursorOf(*picture) : nullptr;
  SDL_SetCursor(painted ? painted : SDL_GetDefaultCursor());
  // Freed only after another cursor is set. The default one belongs to SDL and is left alone.
  if (before != SDL_GetDefaultCursor()) SDL_FreeCursor(before);
}

void Window::Show() {
  if (context) SDL_GL_SwapWindow(window);
}

#ifdef __SANITIZE_ADDRESS__
/// Graphics drivers keep some memory until the process ends. If they were unloaded before, it would count as lost.
extern "C" int dlclose(void*) {
  // Zero tells the caller that the library was closed, though it stays loaded.
  return 0;
}
#endif
