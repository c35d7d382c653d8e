/*
 * Runs the game's window through SDL, or does without one. The constructor goes on to Open only
 * where StartVideo finds a real screen; otherwise window_ stays null, and NeedContext later
 * supplies an offscreen context. PumpEvents drains SDL's queue and hands each event to the world,
 * to Handle, to the full-screen switch or to FeedInput. pixels_ holds the drawable size: size
 * events refresh it, PumpEvents passes it to Device, and Present stretches the picture to it. The
 * layout is kept between runs through Preferences.
 */
#include "engine/platform/Window.h"

#include <SDL.h>

#include "engine/core/Device.h"
#include "engine/core/Preferences.h"
#include "engine/input/InputMethod.h"
#include "engine/platform/InputEvents.h"
#include "engine/platform/OffscreenContext.h"
#include "engine/platform/WindowLayout.h"
#include "engine/render/Gl.h"
#include "engine/render/RenderTarget.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

constexpr Window::Size kFullSize{1920, 1080};
constexpr Window::Size kLeastSize{960, 540};  // in a smaller window the smallest texts cannot be read
constexpr const char* kFullScreen = "full_screen";

bool StartVideo() {
#ifdef __linux__
  if (!SDL_getenv("DISPLAY") && !SDL_getenv("WAYLAND_DISPLAY") && !SDL_getenv("SDL_VIDEODRIVER")) return false;
#endif
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  return driver != "offscreen" && driver != "dummy";
}

std::string ReadClipboard() {
  const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
  return text ? text.get() : "";
}

void WriteClipboard(const std::string& text) {
  SDL_SetClipboardText(text.c_str());
}

// The surface borrows the picture's bytes.
std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> SurfaceOf(const Texture& picture) {
  // SDL's signature wants writable bytes, hence the cast. A row has four bytes per pixel, so a
  // picture 64 wide has a pitch of 256.
  return {SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(picture.Bytes().data()), picture.Width(),
                                             picture.Height(), 32, picture.Width() * 4, SDL_PIXELFORMAT_RGBA32),
          SDL_FreeSurface};
}

bool AsksForFullScreen(const SDL_Event& event) {
  // A held key repeats; without this test the window would flip to and fro until the key is let
  // go.
  if (event.type != SDL_KEYDOWN || event.key.repeat) return false;
  const SDL_Keysym& pressed = event.key.keysym;
  return pressed.sym == SDLK_F11 || (pressed.sym == SDLK_RETURN && (pressed.mod & KMOD_ALT));
}

Window::Size SizeForDesktop() {
  SDL_Rect desktop{};
  if (SDL_GetDisplayUsableBounds(0, &desktop) != 0) return kFullSize;
  // A usable desktop of 1920 by 1040 gives 0.9 * min(1, 0.963) = 0.867, so a window of 1664 by
  // 936. One of 3840 by 2160 gives 1.8, which the next line caps at 1, so the window gets 1920 by
  // 1080.
  const float fit = 0.9f * std::min(float(desktop.w) / kFullSize.width, float(desktop.h) / kFullSize.height);
  return {RoundToInt(kFullSize.width * std::min(fit, 1.0f)), RoundToInt(kFullSize.height * std::min(fit, 1.0f))};
}

}  // namespace

Window::Window(const std::string& title, std::optional<Size> size) : pixels_(size.value_or(kFullSize)) {
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "1");    // the first finger is also the pointer
  SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");  // the input method shows the unfinished word, as no text field does
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  // SDL must not quit by itself, because Handle decides what the window's cross does. Older headers lack the name.
  SDL_SetHint("SDL_QUIT_ON_LAST_WINDOW_CLOSE", "0");
  SDL_Init(SDL_INIT_EVENTS);  // also turns Ctrl+C into a request to quit
  if (StartVideo()) Open(title, size);
}

Window::~Window() {
  Close();
}

void Window::Open(const std::string& title, std::optional<Size> size) {
  const auto [width, height] = size ? *size : SizeForDesktop();
  // The attributes must be set before the window is created, because SDL chooses its pixel format
  // by them.
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  for (const SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
    SDL_GL_SetAttribute(channel, 8);
  // The window needs no depth buffer, since Present copies only colours into it.
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                             SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (window_) context_ = SDL_GL_CreateContext(window_);
  // This also catches a missing window, which leaves context_ null. The reason is copied before
  // Close makes further SDL calls, and Close is called here because a throwing constructor runs no
  // destructor.
  if (!context_) {
    const std::string reason = SDL_GetError();
    Close();
    throw std::runtime_error("cannot open a window with OpenGL ES 3: " + reason);
  }
  // A requested size below the minimum lowers it: 800 by 600 gives a minimum of 800 by 540.
  SDL_SetWindowMinimumSize(window_, std::min(width, kLeastSize.width), std::min(height, kLeastSize.height));
  SDL_GL_SetSwapInterval(waitsForDisplay_);
  SDL_GL_GetDrawableSize(window_, &pixels_.width, &pixels_.height);
  // SDL may start text input together with video. It stays off until PumpEvents finds a place for
  // the input method.
  SDL_StopTextInput();
}

void Window::Close() {
  if (cursor_) SDL_FreeCursor(cursor_);
  if (context_) SDL_GL_DeleteContext(context_);
  if (window_) SDL_DestroyWindow(window_);
  SDL_Quit();
}

void Window::RestoreLayout() {
  if (!window_) return;
  remembersSize_ = true;
  // The size comes before the full screen, so that leaving the full screen leads back to it.
  RestoreSize(window_);
  if (Preferences::GetInt(kFullScreen)) FillScreen(true);
}

void Window::RememberSize() const {
  if (remembersSize_) engine::RememberSize(window_);
}

void Window::FillScreen(bool full) {
  if (SDL_SetWindowFullscreen(window_, full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0)
    Log::Warning("cannot change to or from the full screen: {}", SDL_GetError());
}

void Window::ToggleFullScreen() {
  // The size must be stored while the window does not yet fill the screen, because
  // engine::RememberSize skips one that does.
  RememberSize();
  const bool full = !(SDL_GetWindowFlags(window_) & SDL_WINDOW_FULLSCREEN);
  FillScreen(full);
  Preferences::SetInt(kFullScreen, full);
  Preferences::Flush();
}

void Window::PumpEvents() {
  Size points = pixels_;
  if (window_) Input::ConnectClipboard(ReadClipboard, WriteClipboard);
  if (window_) SDL_GetWindowSize(window_, &points.width, &points.height);
  const Vec2 windowPoints{float(points.width), float(points.height)};
  const std::optional<Rect> wanted = InputMethod::WantedAt();
  if (std::exchange(inputMethodAt_, wanted) != wanted) PlaceInputMethod(wanted, windowPoints);
  for (SDL_Event event; SDL_PollEvent(&event);) {
    // Motion is looked at first: it carries a fresh place, so the clicks after it need no
    // correction.
    if (event.type == SDL_MOUSEMOTION) pointerIsOld_ = false;
    if (pointerIsOld_ && (event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_MOUSEBUTTONUP))
      FindPointer(event.button);
    if (event.type == SDL_QUIT)
      World::Current().RequestQuit();
    else if (event.type == SDL_WINDOWEVENT)
      Handle(event.window);
    else if (window_ && AsksForFullScreen(event))
      ToggleFullScreen();
    else
      FeedInput(event, windowPoints);
  }
  Device::SetScreenSize(std::max(pixels_.width, 1), std::max(pixels_.height, 1));
}

bool Window::WaitForEvents() {
  constexpr int kLongestSleep = 500;  // milliseconds; Ctrl+C is only noticed between two sleeps
  // With a null event SDL leaves what woke it in the queue, where PumpEvents finds it.
  SDL_WaitEventTimeout(nullptr, kLongestSleep);
  PumpEvents();
  return std::exchange(needsPicture_, false);
}

// FindPointer corrects the place of a click after the window has changed its size. Until the pointer moves, the system
// reports its place in the old window.
void Window::FindPointer(SDL_MouseButtonEvent& event) const {
  int left = 0, top = 0, x = 0, y = 0;
  SDL_GetWindowPosition(window_, &left, &top);
  SDL_GetGlobalMouseState(&x, &y);
  // Both places are on the desktop: a pointer at 350 over a window that starts at 100 is at 250
  // inside it.
  event.x = x - left;
  event.y = y - top;
}

void Window::Handle(const SDL_WindowEvent& event) {
  World& world = World::Current();
  switch (event.event) {
    case SDL_WINDOWEVENT_CLOSE:
      return closer_ ? closer_() : world.RequestQuit();
    case SDL_WINDOWEVENT_EXPOSED:
      needsPicture_ = true;
      return;
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      needsPicture_ = pointerIsOld_ = true;
      return SDL_GL_GetDrawableSize(window_, &pixels_.width, &pixels_.height);
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      return world.SetFocused(true);
    case SDL_WINDOWEVENT_FOCUS_LOST:
      // Keys let go while another window has the focus are not reported here, so without this they
      // would stay pressed.
      Input::FeedReleaseOfAll();
      RememberSize();
      return world.SetFocused(false);
    // A window that can be seen keeps the game running, with or without the keyboard's focus.
    case SDL_WINDOWEVENT_SHOWN:
    case SDL_WINDOWEVENT_RESTORED:
      return world.SetSeen(true);
    case SDL_WINDOWEVENT_HIDDEN:
    case SDL_WINDOWEVENT_MINIMIZED:
      return world.SetSeen(false);
  }
}

bool Window::DrawsInSoftware() const {
  // Without a current context glGetString returns null, from which no string_view may be made.
  const std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return name.starts_with("llvmpipe") || name.starts_with("softpipe");
}

void Window::NeedContext() {
  if (!context_ && !offscreen_) offscreen_ = std::make_unique<OffscreenContext>();
}

void Window::Present(RenderTarget& frame) {
  frame.Begin();
  // Only the draw binding moves to the window; the blit reads from what Begin has left bound for
  // reading.
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBlitFramebuffer(0, 0, frame.Width(), frame.Height(), 0, 0, pixels_.width, pixels_.height, GL_COLOR_BUFFER_BIT,
                    GL_NEAREST);
  SDL_GL_SwapWindow(window_);
}

void Window::SetWaitsForDisplay(bool waits) {
  if (std::exchange(waitsForDisplay_, waits) != waits) SDL_GL_SetSwapInterval(waits);
}

void Window::SetIcon(const Texture& picture) {
  if (window_) SDL_SetWindowIcon(window_, SurfaceOf(picture).get());
}

float Window::CursorScale() const {
  Size points = kFullSize;
  if (window_) SDL_GetWindowSize(window_, &points.width, &points.height);
  return std::max(1.0f, std::min(float(points.width) / kFullSize.width, float(points.height) / kFullSize.height));
}

void Window::SetCursor(const Texture* picture, Vec2 hotspot) {
  if (!window_) return;
  SDL_Cursor* made =
      picture ? SDL_CreateColorCursor(SurfaceOf(*picture).get(), int(hotspot.x), int(hotspot.y)) : nullptr;
  // The new cursor is set before the old one is freed, so the one in use is never freed. If SDL
  // cannot make the cursor, the arrow appears instead.
  SDL_SetCursor(made ? made : SDL_GetDefaultCursor());
  if (SDL_Cursor* old = std::exchange(cursor_, made)) SDL_FreeCursor(old);
}

void Window::OpenInBrowser(const std::string& address) {
  if (SDL_OpenURL(address.c_str()) != 0) Log::Warning("cannot open {}: {}", address, SDL_GetError());
}

void Window::ShowProblem(const std::string& title, const std::string& text) {
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

std::string Window::UserFolder(const std::string& application) {
  // SDL creates the folder if need be and ends its path with a separator, so a file name can
  // follow directly.
  const std::unique_ptr<char, void (*)(void*)> folder(SDL_GetPrefPath(nullptr, application.c_str()), SDL_free);
  if (!folder) throw std::runtime_error(std::string("there is no folder for saved data: ") + SDL_GetError());
  return folder.get();
}

}  // namespace engine
