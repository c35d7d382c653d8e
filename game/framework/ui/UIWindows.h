// UIWindows is the window manager. It loads windows from the registry on demand, places them on three layers, and shows
// and hides them by their mode. When a scene is left, its windows are deleted: see WindowHome.h.
#pragma once

#include <vector>

#include "engine/script/Value.h"
#include "game/Common.h"
#include "game/framework/ui/WindowFixs.h"
#include "game/framework/ui/WindowHome.h"

namespace engine {
class Camera;
namespace ui {
class Canvas;
}
}  // namespace engine

namespace game {

class IWindow;
class UIPanel;

class UIWindows : public Hookable {
 public:
  static constexpr float developWidth = 1920;
  static constexpr float developHeight = 1080;
  static constexpr float developRate = developHeight / developWidth;
  FIELDS(UIWindows, setting, screenWidth, screenHeight, screenRate, heightRate, widthRate, inReloadUI, _TraCanvas)

  UIWindows();
  static UIWindows& Manager();
  static void SetWindowFixs(const WindowMap& fixs);

  // OpenWindow loads the window if necessary, passes it the arguments, and shows it unless it is shown already.
  static void OpenWindow(WindowID uiID, const script::Values& args = {});
  static void CloseWindow(WindowID uiID);
  static bool IsVisible(WindowID uiID);  // always false for a window of the mode Reverse

  // ReadyWindow loads a window hidden, so that opening it later takes no time.
  static void ReadyWindow(WindowID uiID);
  static void ReadyWindows(const std::vector<WindowID>& uiIDs);
  static void ReadyWindowsOf(WindowHome home);
  static void DeleteWindow(WindowID uiID);
  static void DeleteWindows(const std::vector<WindowID>& uiIDs);
  static void DeleteWindowsOf(WindowHome home);
  static void DeleteWindows_Except(const std::vector<WindowID>& uiIDs);

  // CloseWindowsAbout closes the windows that have called IsAbout with this id, because the thing is gone.
  static void CloseWindowsAbout(const std::string& id);

  // Outdate says that the model has changed: the open windows are filled anew before the frame is drawn.
  static void Outdate();

  // HasView returns false for an id without a row, and for a row whose view class is not registered.
  static bool HasView(WindowID uiID);
  static IWindow* Loaded(WindowID uiID);

  // ReloadUI builds all windows anew and reopens the shown ones, after a change of language.
  static void ReloadUI();
  static void CutCanvas(bool cut);  // hides or shows all three layers
  static void FitUIManager();       // gives the layers their drawing order
  static int OrderOf(WindowType layer);

  // Functions for the screen, in UIWindowsScreen.cpp.
  static ui::Canvas* canvas();
  static void FitCamera(Camera* camera);  // a viewport of 16:9, with equal bands on two sides
  static ui::Canvas* RootCanvas(Object* node);
  static Vec3 ScreenToCanvasPoint(Vec3 point, ui::Canvas* root = nullptr);
  static Vec3 WorldToCanvasPoint(Vec3 world, ui::Canvas* root = nullptr);
  void _CanvasCover();  // black bars around the reference area

 private:
  Object* CreateParentTrans(const std::string& name);
  void _FitUIManager(Object* layer, int order);
  void _FitCanvas();
  void _FitCamera(Camera* camera);
  void FollowScreen();

  IWindow* LoadUIWindow(WindowID uiID);
  UIPanel* MakePanel(const WindowFix& fix);
  void SetParentWithDepth(Object* node, int depth, Object* parent);

  void EnterUIWindow(WindowID uiID);
  void ExitUIWindow(WindowID uiID);
  void EnterUIWindowHideOther(WindowID uiID);
  void ExitUIWindowReShowOther(WindowID uiID);
  void PushUIWindow(WindowID uiID);
  void PopUIWindow();
  void ClearStack();
  void TellTopOfStack(void (IWindow::*operation)());
  void TellAllShown(void (IWindow::*operation)());
  Routine ReloadUI_Routine();
  void LeaveScene();
  void FillOutdated();

  std::optional<WindowMap> setting;
  float screenWidth = 0;
  float screenHeight = 0;
  float screenRate = 0;
  float heightRate = 1;  // the share of the screen's height that 16:9 fills when it is fitted to the width
  float widthRate = 1;   // the share of the screen's width that 16:9 fills when it is fitted to the height
  bool inReloadUI = false;
  bool outdated_ = false;

  Ref<Object> _TraCanvas;
  std::array<Ref<Object>, 3> layers_;  // by WindowType
  std::vector<Ref<Component>> fittedCameras_;
  Dictionary<WindowID, Ref<IWindow>> _DicALLUIWindow;      // the loaded ones
  Dictionary<WindowID, Ref<IWindow>> _DicCurrentUIWindow;  // the shown and the covered, but none of the mode Reverse
  std::vector<Ref<IWindow>> _StaCurrentUIWindow;           // those of the mode Reverse; the last one is shown
  Dictionary<WindowID, script::Values> lastArguments_;
};

}  // namespace game
