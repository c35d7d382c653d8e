/*
 * Loads windows from a table of rows, places them under three canvas layers, and shows or hides
 * them by the mode in their row. OpenWindow is the main path: it finds or loads the window, passes
 * it the arguments through Activate, and then enters it in the dictionary of shown windows or
 * pushes it on the stack. A closed window is hidden but stays loaded until DeleteWindow, so
 * opening it again makes no new copy. SetWindowFixs has to run before a window can be loaded. The
 * constructor ties the recurring work, such as filling outdated windows anew, to stages of the
 * frame.
 */
#include "game/framework/ui/UIWindows.h"

#include "engine/assets/Resources.h"
#include "engine/core/Strings.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/WindowFrame.h"
#include "engine/ui/events/Surprise.h"
#include "game/core/Application.h"
#include "game/core/LevelScene.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Answer.h"
#include "game/framework/ui/kit/Arrivals.h"
#include "game/framework/ui/kit/Hearing.h"
#include "game/framework/ui/kit/Typist.h"
#include "game/framework/ui/kit/WayBack.h"

namespace game {
namespace {

struct Layer {
  WindowType type{};
  const char* name = "";
  int order = 0;
};

// The value of each type is also its index in layers_, which has three places, so a fourth layer
// needs a larger array as well as a row here.
constexpr Layer kLayers[] = {{WindowType::Fixed, "FixedWindows", 500},
                             {WindowType::Normal, "NormalWindows", 2500},
                             {WindowType::Overlay, "OverlayWindows", 4500}};

// ViewClassOf finds the class by its name and then follows the bases upwards until it meets
// UIPanel. It returns null both for an unknown name and for a component that is no panel.
// MakePanel relies on this for its static_cast.
const ComponentClass* ViewClassOf(const WindowFix& fix) {
  const ComponentClass* found = TypeTable::Current().FindComponent(fix.PanelView);
  for (TypeGetter type = found ? found->type : nullptr; type; type = type().base)
    if (&type() == &TypeOf<UIPanel>()) return found;
  return nullptr;
}

// IsSurprise says whether the window comes up without an action of the player. A window that belongs to an offer
// (`isOffer`) is no surprise: it may open only when the hero has done a part of the work, but the player is waiting for
// it.
bool IsSurprise(const UIPanel& panel) {
  // OpenWindow asks before it shows the window, so the search must include inactive objects.
  const auto* frame = panel.Owner().GetBelow<ui::WindowFrame>(Inactive::Include);
  return !ui::IsCausedByPlayer() && !(frame && frame->isOffer);
}

}  // namespace

UIWindows::UIWindows() {
  HOOK_NEW();
  Object* tagged = World::Current().FindByTag("MainCanvas");
  // Without a tagged canvas the manager still comes into being, but CreateParentTrans returns null
  // for the layers and MakePanel refuses to load windows.
  if (tagged && tagged->Get<ui::Canvas>())
    _TraCanvas = tagged;
  else
    Log::Error("_TraCanvas==null ,Not Find GO With Tag [MainCanvas] !!");
  _FitCanvas();
  for (const Layer& layer : kLayers) layers_[size_t(layer.type)] = CreateParentTrans(layer.name);
  World::Current().At(Stage::Input, Act<&UIWindows::FollowScreen>(this));
  // These steps run at this stage, because a match may have opened a window earlier in the frame.
  for (const auto step : {&kit::RouteKeys, &kit::MindArrivals, &kit::CheckMark, &kit::MindTypist})
    World::Current().At(Stage::SceneSwitch, step);
  World::Current().At(Stage::Tweens, Act<&UIWindows::FillOutdated>(this));
  PerWorld<SceneExits>().done.Add(Act<&UIWindows::LeaveScene>(this));
}

UIWindows& UIWindows::Manager() {
  HOOK(&UIWindows::Manager);
  // Most functions here reach the manager this way and so bring it into being. Code that must also
  // run without windows asks PerWorldIfMade instead, as Outdate does.
  if (!PerWorldIfMade<UIWindows>()) Application().EnsureRoot();
  return PerWorld<UIWindows>();
}

void UIWindows::SetWindowFixs(const WindowMap& fixs) {
  HOOK(&UIWindows::SetWindowFixs, fixs);
  Manager().setting = fixs;
}

Object* UIWindows::CreateParentTrans(const std::string& name) {
  HOOK(&UIWindows::CreateParentTrans, this, name);
  if (!_TraCanvas) return nullptr;
  Object& layer = _TraCanvas->AddChild(name);
  layer.Add<ui::Rectangle>().SetSize({developWidth, developHeight});
  return &layer;
}

void UIWindows::FitUIManager() {
  HOOK(&UIWindows::FitUIManager);
  UIWindows& manager = Manager();
  for (const Layer& layer : kLayers) manager._FitUIManager(manager.layers_[size_t(layer.type)].Get(), layer.order);
}

// The layer must have a row in kLayers, because the result of the search is used without a check.
int UIWindows::OrderOf(WindowType layer) {
  return std::ranges::find(kLayers, layer, &Layer::type)->order;
}

void UIWindows::_FitUIManager(Object* layer, int order) {
  HOOK(&UIWindows::_FitUIManager, this, layer, order);
  if (!layer) return;
  // GetOrAdd lets FitUIManager run repeatedly: a later call sets the same values on the canvas
  // that is already there.
  auto& own = layer->GetOrAdd<ui::Canvas>();
  own.overrideSorting = true;
  own.sortingLayer = "UI";
  own.sortingOrder = order;
  layer->GetOrAdd<ui::CanvasHitTest>();
}

// The dictionaries and the stack stay as they are, so IsVisible gives the same answers while the
// layers are cut.
void UIWindows::CutCanvas(bool cut) {
  HOOK(&UIWindows::CutCanvas, cut);
  for (const Ref<Object>& layer : Manager().layers_) ShowByScale(layer.Get(), !cut);
}

IWindow* UIWindows::Loaded(WindowID uiID) {
  return Manager()._DicALLUIWindow.Get(uiID).Get();
}

bool UIWindows::HasView(WindowID uiID) {
  const auto& setting = Manager().setting;
  const auto fix = setting ? setting->Get(int(uiID)) : nullptr;
  return fix && ViewClassOf(*fix);
}

// LoadUIWindow leaves the window loaded but enters it neither in the dictionary of shown windows
// nor on the stack; OpenWindow does that.
IWindow* UIWindows::LoadUIWindow(WindowID uiID) {
  HOOK(&UIWindows::LoadUIWindow, this, uiID);
  if (!setting) {
    Log::Error("setting==null!! ,Plese SetWindowFixs First!");
    return nullptr;
  }
  const std::shared_ptr<WindowFix> fix = setting->Get(int(uiID));
  UIPanel* panel = fix ? MakePanel(*fix) : nullptr;
  if (!panel) return nullptr;

  panel->SetFix(fix);
  // With three layers, a type of 3 or more gets no parent here instead of reading past the end of
  // the array.
  if (size_t(fix->UIType) < layers_.size())
    SetParentWithDepth(&panel->Owner(), fix->PanelDepth, layers_[size_t(fix->UIType)].Get());
  // The window is entered before Initial runs, so code called from Initial already finds it
  // through Loaded.
  _DicALLUIWindow.Set(uiID, panel);
  panel->Initial();
  panel->Ready();
  // The dictionary is asked again because Initial or Ready may delete the window. The caller then
  // gets null instead of a stale pointer.
  return Loaded(uiID);
}

// MakePanel looks for the class first, so that a wrong row leaves no copy of the template behind.
UIPanel* UIWindows::MakePanel(const WindowFix& fix) {
  const ComponentClass* view = ViewClassOf(fix);
  if (!view) {
    if (WindowFixs::IsPlannedView(fix.PanelView))
      Log::Warning("{} has no view: is TYPES({}) missing?", fix.PanelName, fix.PanelView);
    Log::Error("UI配置表出错，请检查PanelView，参数 uiID={}", fix.UIID);
    return nullptr;
  }
  Object* copy = _TraCanvas && !fix.PanelName.empty() ? Resources::LoadGO(fix.PanelName) : nullptr;
  if (!copy) {
    Log::Error("_TraCanvas==null Or goCloneUIPrefabs==null!! ,Plese Check!, 参数uiID={}", fix.UIID);
    Log::Error("出现不可以预估的错误，请检查，参数 uiID={}", fix.UIID);
    return nullptr;
  }
  // A copy named "Shop(Clone)" becomes "Shop".
  copy->name = ReplaceAll(copy->name, "(Clone)", "");
  return static_cast<UIPanel*>(&copy->Add(*view));
}

// Keeps the children of a layer in ascending order of depth. The new window goes before the first
// one that is deeper, hence behind all of equal depth: with depths 1, 3, 3, 5 a new 3 gets
// position 3, just before the 5. Children without a window or a row are passed over.
void UIWindows::SetParentWithDepth(Object* node, int depth, Object* parent) {
  HOOK(&UIWindows::SetParentWithDepth, this, node, depth, parent);
  if (!node || !parent) return;
  int position = 0;
  for (; position < parent->ChildCount(); ++position) {
    const IWindow* other = parent->Child(position).Get<IWindow>();
    if (other && other->Fix() && other->Fix()->PanelDepth > depth) break;
  }
  node->SetParent(parent, Keep::Local);
  node->SetSiblingIndex(position);
}

void UIWindows::OpenWindow(WindowID uiID, const script::Values& args) {
  HOOK(&UIWindows::OpenWindow, uiID, args);
  UIWindows& manager = Manager();
  IWindow* window = Loaded(uiID);
  if (!window) window = manager.LoadUIWindow(uiID);
  if (!window) return;

  const std::shared_ptr<WindowFix> fix = window->Fix();
  kit::NoteOpening(uiID);
  // Kept for ReloadUI, which passes the same arguments when it reopens the window.
  manager.lastArguments_.Set(uiID, args);
  // Activate runs on each call, even if the window is shown. EnterUIWindow and
  // EnterUIWindowHideOther return early in that case, so a second opening just delivers new
  // arguments.
  window->Activate(args);
  if (auto* panel = dynamic_cast<UIPanel*>(window); panel && IsSurprise(*panel)) ui::IgnorePresses(panel->Owner());
  // This comes before the switch, so a window of the mode Reverse that clears the stack becomes
  // its only entry.
  if (fix->IsClearStack) manager.ClearStack();
  switch (fix->UIMode) {
    case WindowMode::Normal:
      return manager.EnterUIWindow(uiID);
    case WindowMode::Reverse:
      return manager.PushUIWindow(uiID);
    case WindowMode::HideOther:
      return manager.EnterUIWindowHideOther(uiID);
  }
}

void UIWindows::CloseWindow(WindowID uiID) {
  HOOK(&UIWindows::CloseWindow, uiID);
  const IWindow* window = Loaded(uiID);
  if (!window) return;
  switch (window->Fix()->UIMode) {
    case WindowMode::Normal:
      return Manager().ExitUIWindow(uiID);
    case WindowMode::Reverse:
      return Manager().PopUIWindow();
    case WindowMode::HideOther:
      return Manager().ExitUIWindowReShowOther(uiID);
  }
}

bool UIWindows::IsVisible(WindowID uiID) {
  HOOK(&UIWindows::IsVisible, uiID);
  // Also true for a window covered by one of the mode HideOther, because covering hides it without
  // removing its entry.
  return Manager()._DicCurrentUIWindow.Contains(uiID);
}

void UIWindows::EnterUIWindow(WindowID uiID) {
  HOOK(&UIWindows::EnterUIWindow, this, uiID);
  IWindow* window = Loaded(uiID);
  if (!window || _DicCurrentUIWindow.Get(uiID)) return;
  _DicCurrentUIWindow.Set(uiID, window);
  window->Show();
}

void UIWindows::ExitUIWindow(WindowID uiID) {
  HOOK(&UIWindows::ExitUIWindow, this, uiID);
  const Ref<IWindow> window = _DicCurrentUIWindow.Get(uiID);
  if (!window) return;
  window->Hide();
  // The entry goes after Hide, so IsVisible still returns true while the window is hiding.
  _DicCurrentUIWindow.Remove(uiID);
}

void UIWindows::EnterUIWindowHideOther(WindowID uiID) {
  HOOK(&UIWindows::EnterUIWindowHideOther, this, uiID);
  if (_DicCurrentUIWindow.Get(uiID)) return;
  // The others are hidden before the new window is entered; otherwise it would be hidden along
  // with them.
  TellAllShown(&IWindow::Hide);
  EnterUIWindow(uiID);
}

void UIWindows::ExitUIWindowReShowOther(WindowID uiID) {
  HOOK(&UIWindows::ExitUIWindowReShowOther, this, uiID);
  if (!_DicCurrentUIWindow.Get(uiID)) return;
  // The window leaves the dictionary first, so ReShow reaches just the others. If C covered A and
  // B, closing C hides C and shows A and B again.
  ExitUIWindow(uiID);
  TellAllShown(&IWindow::ReShow);
}

void UIWindows::PushUIWindow(WindowID uiID) {
  HOOK(&UIWindows::PushUIWindow, this, uiID);
  TellTopOfStack(&IWindow::Hide);
  IWindow* window = Loaded(uiID);
  if (!window) return Log::Error("baseUIWindow==null,Please Check, 参数 uiID={}", int(uiID));
  window->Show();
  _StaCurrentUIWindow.push_back(window);
}

void UIWindows::PopUIWindow() {
  HOOK(&UIWindows::PopUIWindow, this);
  if (_StaCurrentUIWindow.empty()) return;
  const Ref<IWindow> top = _StaCurrentUIWindow.back();
  // The entry is removed before Hide, so TellTopOfStack then reaches the window beneath. With A
  // below B, this hides B and shows A again.
  _StaCurrentUIWindow.pop_back();
  if (top) top->Hide();
  TellTopOfStack(&IWindow::ReShow);
}

void UIWindows::ClearStack() {
  // The member is emptied first, so a Hide that opens or closes windows works on the new stack and
  // not on the list in this loop. The windows are hidden from the top down, and none is shown
  // again in between, unlike in PopUIWindow.
  const std::vector<Ref<IWindow>> stack = std::exchange(_StaCurrentUIWindow, {});
  for (auto window = stack.rbegin(); window != stack.rend(); ++window)
    if (*window) (*window)->Hide();
}

void UIWindows::TellTopOfStack(void (IWindow::*operation)()) {
  if (IWindow* top = _StaCurrentUIWindow.empty() ? nullptr : _StaCurrentUIWindow.back().Get()) (top->*operation)();
}

// Reaches the windows in the dictionary, covered ones included, and the top of the stack, but not
// the stacked windows beneath it. Guarded keeps an error in one window from stopping the rest.
void UIWindows::TellAllShown(void (IWindow::*operation)()) {
  for (const Ref<IWindow>& window : _DicCurrentUIWindow.Values())
    if (window) Guarded("TellAllShown", [&] { (window.Get()->*operation)(); });
  TellTopOfStack(operation);
}

void UIWindows::ReadyWindow(WindowID uiID) {
  HOOK(&UIWindows::ReadyWindow, uiID);
  // A loaded window gets Ready again; for a new one LoadUIWindow calls it.
  if (IWindow* window = Loaded(uiID)) return window->Ready();
  Manager().LoadUIWindow(uiID);
}

void UIWindows::ReadyWindows(const std::vector<WindowID>& uiIDs) {
  HOOK(&UIWindows::ReadyWindows, uiIDs);
  for (const WindowID uiID : uiIDs) ReadyWindow(uiID);
}

void UIWindows::ReadyWindowsOf(WindowHome home) {
  // The table must be set before this call, because it is read without a check.
  for (const int id : Manager().setting->Keys())
    if (HomeOf(WindowID(id)) == home) ReadyWindow(WindowID(id));
}

void UIWindows::DeleteWindowsOf(WindowHome home) {
  for (const WindowID window : Manager()._DicALLUIWindow.Keys())
    if (HomeOf(window) == home) DeleteWindow(window);
}

// Windows whose home is Everywhere are not deleted here and stay loaded in the next scene.
void UIWindows::LeaveScene() {
  DeleteWindowsOf(WindowHome::InTheMotel);
  DeleteWindowsOf(WindowHome::OneScene);
}

void UIWindows::CloseWindowsAbout(const std::string& id) {
  if (!PerWorldIfMade<UIWindows>()) return;  // the reply handlers also run without windows
  if (id.empty()) return;                    // a window that shows no particular thing has this subject
  kit::ForgetWaysTo(id);
  for (const Ref<IWindow>& window : Manager()._DicCurrentUIWindow.Values()) {
    auto* panel = dynamic_cast<UIPanel*>(window.Get());
    if (panel && panel->Subject() == id) panel->CloseWindow();
  }
}

void UIWindows::Outdate() {
  if (auto* manager = PerWorldIfMade<UIWindows>()) manager->outdated_ = true;  // reply handlers run without it, too
}

// FillOutdated runs once a frame, after all replies and pushes have been handled.
void UIWindows::FillOutdated() {
  // However many calls of Outdate came before, the windows are filled once. The flag is cleared
  // first, so an Outdate from within FillAnew counts for the next run.
  if (std::exchange(outdated_, false)) TellAllShown(&IWindow::FillAnew);
}

void UIWindows::DeleteWindow(WindowID uiID) {
  HOOK(&UIWindows::DeleteWindow, uiID);
  if (IWindow* window = Loaded(uiID)) {
    window->Deactivate();
    window->Delete();
  }
  UIWindows& manager = Manager();
  manager._DicALLUIWindow.Remove(uiID);
  manager._DicCurrentUIWindow.Remove(uiID);
  // With the arguments forgotten too, ReloadUI has to copy them before it deletes anything.
  manager.lastArguments_.Remove(uiID);
}

void UIWindows::DeleteWindows(const std::vector<WindowID>& uiIDs) {
  HOOK(&UIWindows::DeleteWindows, uiIDs);
  for (const WindowID uiID : uiIDs) DeleteWindow(uiID);
}

void UIWindows::DeleteWindows_Except(const std::vector<WindowID>& uiIDs) {
  HOOK(&UIWindows::DeleteWindows_Except, uiIDs);
  std::vector<WindowID> rest = Manager()._DicALLUIWindow.Keys();
  // If 1, 2 and 3 are loaded and 2 is to be kept, 1 and 3 are deleted.
  for (const WindowID kept : uiIDs) std::erase(rest, kept);
  DeleteWindows(rest);
}

void UIWindows::ReloadUI() {
  HOOK(&UIWindows::ReloadUI);
  if (!Manager().inReloadUI) CenterTimer::RunRoutine(Manager().ReloadUI_Routine());
}

Routine UIWindows::ReloadUI_Routine() {
  HOOK_ROUTINE(&UIWindows::ReloadUI_Routine, this);
  inReloadUI = true;
  std::vector<WindowID> all = _DicALLUIWindow.Keys();
  // Loading in sibling order restores the old stacking, because SetParentWithDepth puts each
  // window behind those of equal depth. If A was at 0 and B at 1, A is loaded first and B lies on
  // top again.
  std::ranges::sort(all, {}, [](WindowID uiID) {  // of windows with one depth, the one that is loaded last lies on top
    const auto* panel = dynamic_cast<const UIPanel*>(Loaded(uiID));
    return panel ? panel->Owner().SiblingIndex() : 0;
  });
  // DeleteWindow empties both dictionaries, so the shown ids and their arguments are copied before
  // the first deletion.
  const std::vector<WindowID> show = _DicCurrentUIWindow.Keys();
  const Dictionary<WindowID, script::Values> arguments = lastArguments_;

  // The scene may change while this routine waits.
  const auto lives = [scene = LevelScene::id()](WindowID uiID) {
    // Compares with the scene in which the routine began. It is asked after each wait, so a window
    // of a scene that has been left is neither loaded nor reopened.
    return LevelScene::id() == scene || HomeOf(uiID) == WindowHome::Everywhere;
  };
  // An error in one window must neither stop the others nor block the next rebuild.
  for (const WindowID uiID : all) Guarded("ReloadUI", [&] { DeleteWindow(uiID); });
  AWAIT(EndOfFrame());
  for (const WindowID uiID : all)
    if (lives(uiID)) Guarded("ReloadUI", [&] { ReadyWindow(uiID); });
  AWAIT(EndOfFrame());
  for (const WindowID uiID : show)
    if (lives(uiID)) Guarded("ReloadUI", [&] { OpenWindow(uiID, arguments.Get(uiID)); });
  inReloadUI = false;
}

// The windows always keep the proportions of the reference resolution.
struct Resolution {
  static constexpr bool FIXEDRESOLUTION = true;
};
// The two constants are there for their initializers, which make the values known to scripts
// during static initialization.
const bool kResolutionExposed = script::Expose<&Resolution::FIXEDRESOLUTION>("UIWindows");
const bool kUIWindowsConstants =
    script::Expose<&UIWindows::developWidth, &UIWindows::developHeight, &UIWindows::developRate>();
TYPES(UIWindows);
LIVE_FIELDS(UIWindows, _DicALLUIWindow, _DicCurrentUIWindow, _StaCurrentUIWindow);

}  // namespace game
