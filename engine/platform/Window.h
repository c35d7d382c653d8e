// Window is the desktop window with its OpenGL ES 3 context. On a machine without a screen it still hears a request to
// quit, and makes a context when something is to be drawn. It must outlive the world, whose textures and meshes live in
// its context.
#pragma once

#include <memory>
#include <string>

#include "engine/core/Action.h"
#include "engine/core/Math.h"

struct SDL_Window;
struct SDL_Cursor;
struct SDL_MouseButtonEvent;
struct SDL_WindowEvent;

namespace engine {

class OffscreenContext;
class RenderTarget;
class Texture;

class Window {
 public:
  struct Size {
    int width = 0;
    int height = 0;
  };

  // Without a size the window takes most of the screen. The constructor throws if there is a screen but no way to draw
  // on it.
  Window(const std::string& title, std::optional<Size> size);
  Window(const Window&) = delete;
  ~Window();

  bool IsOnScreen() const { return window_ != nullptr; }
  bool DrawsInSoftware() const;  // needs a context

  // RestoreLayout opens the window as the player left the last one: with its size, and filling the screen or not, which
  // F11 and Alt+Enter change. Without this call the window's size is not remembered either.
  void RestoreLayout();
  // Call RememberSize before the world ends. If the program ends without warning, the size is kept from the last time
  // the window lost the focus.
  void RememberSize() const;

  // The closer is what the window's cross does. By default the cross asks the world to quit, as Ctrl+C and `kill`
  // always do.
  void SetCloser(Action<> closer) { closer_ = std::move(closer); }

  // PumpEvents tells the current world what has happened: input, size, focus, the request to quit.
  void PumpEvents();
  // WaitForEvents sleeps until something happens, and pumps it. It returns true if the window must be drawn again.
  bool WaitForEvents();

  // Call NeedContext before drawing.
  void NeedContext();
  void Present(RenderTarget& frame);
  // SetWaitsForDisplay sets whether Present waits for the display, so that no picture tears. By default it does.
  void SetWaitsForDisplay(bool waits);

  void SetIcon(const Texture& picture);
  // CursorScale is the factor by which a pointer of 32 points is enlarged, so that it is not lost in a large window.
  float CursorScale() const;
  // SetCursor without a picture brings back the system's arrow.
  void SetCursor(const Texture* picture, Vec2 hotspot);

  static void OpenInBrowser(const std::string& address);
  // ShowProblem opens a message box of the system, for errors while there is no window. It waits until the box is
  // closed, and does nothing without a screen.
  static void ShowProblem(const std::string& title, const std::string& text);
  static std::string UserFolder(const std::string& application);

 private:
  void Open(const std::string& title, std::optional<Size> size);
  void Close();
  void FillScreen(bool full);
  void ToggleFullScreen();
  void FindPointer(SDL_MouseButtonEvent& event) const;
  void Handle(const SDL_WindowEvent& event);

  Action<> closer_;
  Size pixels_;
  std::optional<Rect> inputMethodAt_;
  bool needsPicture_ = false;
  bool pointerIsOld_ = false;
  bool remembersSize_ = false;
  bool waitsForDisplay_ = true;
  SDL_Window* window_ = nullptr;
  void* context_ = nullptr;
  SDL_Cursor* cursor_ = nullptr;
  std::unique_ptr<OffscreenContext> offscreen_;
};

}  // namespace engine
