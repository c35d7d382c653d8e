// The desktop window with its OpenGL ES 3 context. On a machine without a screen it stands in for one: it still hears
// a request to quit, and makes a context when something is to be drawn.
// It must outlive the world, whose textures and meshes live in its context.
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

  // Without a size it takes most of the screen. Throws if there is a screen but no way to draw on it.
  Window(const std::string& title, std::optional<Size> size);
  Window(const Window&) = delete;
  ~Window();

  bool IsOnScreen() const { return window_ != nullptr; }
  bool DrawsInSoftware() const;  // needs a context

  // Opens it as the player has left the last one: its size, and whether it fills the screen, which F11 and Alt+Enter
  // change. Without this call the window's size is not remembered either.
  void RestoreLayout();
  // Call before the world ends. What ends without warning keeps the size that it had when it last lost the focus.
  void RememberSize() const;

  // What its cross does. Until told otherwise, it asks the world to quit, as Ctrl+C and `kill` always do.
  void SetCloser(Action<> closer) { closer_ = std::move(closer); }

  // Tells the current world what has happened: input, size, focus, the wish to quit.
  void PumpEvents();
  // Sleeps until something happens, and pumps it. True if the window must be drawn again.
  bool WaitForEvents();

  // Call before drawing.
  void NeedContext();
  void Present(RenderTarget& frame);
  // Whether Present waits for the display, so that no picture tears. It does until told otherwise.
  void SetWaitsForDisplay(bool waits);

  void SetIcon(const Texture& picture);
  // How large a pointer of 32 points has to be drawn, so that it does not get lost in a large window.
  float CursorScale() const;
  // None brings back the system's arrow.
  void SetCursor(const Texture* picture, Vec2 hotspot);

  static void OpenInBrowser(const std::string& address);
  // A box of the system's, for what goes wrong while there is no window. Waits until it is closed; does nothing without
  // a screen.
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
