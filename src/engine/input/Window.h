#pragma once
#include <string>

#include "engine/base/Geometry.h"

struct Picture;
struct SDL_Window;

/// The game's window, with the OpenGL ES 3 context that draws into it. Without a display (tests, servers) it is opened
/// in memory and works the same. There is one at most; whatever draws does nothing while there is none.
///
/// Screen points are pixels from the window's lower left corner, y upwards.
class Window {
 public:
  struct Options {
    std::string title = "";
    int width = 1280, height = 720;  // in the units of the desktop, which may count several pixels as one
    bool isInMemory = false;         // even when there is a display
  };

  explicit Window(const Options& options);
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

  /// The open window, or null.
  static Window* Current() { return current; }

  /// False when a display was wanted and none answers.
  bool HasDisplay() const { return hasDisplay; }
  /// False when there is no display, or the machine has no OpenGL ES 3 at all, which is logged. The game can run on
  /// without pictures.
  bool IsOpen() const { return context != nullptr; }
  /// Whether nobody sees it.
  bool IsInMemory() const { return isInMemory; }

  /// Its size in pixels. It never is 0, not even where the system gives a minimised window none.
  int Width() const;
  int Height() const;
  bool IsMinimized() const;
  /// The part, in pixels, that no camera hole, round corner or system bar covers.
  Rect SafeArea() const;

  /// In the units of the desktop.
  void SetSize(int width, int height);
  /// Whether showing a picture waits for the screen to be ready for it.
  void SetPaced(bool on);

  /// Whether the system shows its mouse pointer over the window, as it does at first.
  void ShowPointer(bool on);
  /// What that pointer looks like; it points with the picture's middle. None gives the system's own arrow.
  void SetPointerPicture(const Picture* picture);

  /// Puts what was drawn onto the screen.
  void Show();

  SDL_Window* Handle() const { return window; }

  /// What a phone's rounded screen hides at its left, lower, right and upper edge, in pixels.
  struct Margins {
    float left = 0, low = 0, right = 0, high = 0;
  };
  Margins hidden;

 private:
  static inline Window* current = nullptr;
  SDL_Window* window = nullptr;
  void* context = nullptr;
  bool hasDisplay = false, isInMemory = false;
};
