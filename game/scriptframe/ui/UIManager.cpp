// UIManager.cpp has the life of a window: its record, opening, closing and destruction.
#include "game/scriptframe/ui/UIManager.h"

#include "engine/script/Conversion.h"
#include "engine/ui/events/Surprise.h"
#include "game/core/Logger.h"
#include "game/scriptframe/GameObjectPool.h"
#include "game/scriptframe/ui/ScriptedWindow.h"
#include "game/scriptframe/ui/UIConfig.h"

namespace game::scriptframe {
namespace {

// MakeOf makes an object of the class that a window's description names.
template <class Base, class Scripted>
Owned<Base> MakeOf(const Value& named) {
  // A nil description gives the plain base class, a script table gets the scripted wrapper, and
  // otherwise the value is read as a registered class name. An unknown name throws, and
  // CreateWindow turns that into a logged failure.
  if (named.IsNil()) return Owned<Base>(new Base());
  if (named.HeldReference()) return Owned<Base>(new Scripted(named));
  return UIClasses::Make<Base>(named.As<std::string>());
}

// The routine holds the window itself rather than its name, so it also ends when there is no
// window or when the window is destroyed while loading.
Routine UntilLoaded(Ref<UIWindow> window) {
  AWAIT(Until([window] { return !window || !window->IsLoading; }));
}

SCRIPTED(IDelete, Delete, ());

}  // namespace

// Gets or creates the window, closes it if it is open, opens it again, and only then updates the
// history. A window that cannot be created leaves the history untouched.
void UIManager::OpenWindow(const std::string& ui_name, const Values& args) {
  HOOK(&UIManager::OpenWindow, this, ui_name, args);
  UIWindow* window = GetWindow(ui_name);
  if (!window) window = CreateWindow(ui_name);
  if (!window) return;
  InnerCloseWindow(*window);
  InnerOpenWindow(*window, args);

  const int background = GetLastBgWindowIndexInWindowStack();
  // With the history [Bg, A, B], opening Bg again finds it as the last background window, so A and
  // B are reopened and Bg is not recorded twice. Another background window is appended instead and
  // begins a new entry.
  if (window->IsIn(UILayers::BackgroudLayer) && background >= 0 && __window_stack[size_t(background)] == ui_name)
    PopWindowStack();
  else if (window->IsIn(UILayers::BackgroudLayer) || window->IsIn(UILayers::NormalLayer))
    AddToWindowStack(ui_name);
}

UIWindow* UIManager::CreateWindow(const std::string& ui_name) {
  UIWindow* window = new UIWindow();
  // The window is entered before it is initialized, so listeners of the create message can already
  // find it by name. A failure below takes it out again, which also frees it.
  windows.Set(ui_name, Owned<UIWindow>(window));
  try {
    return InitWindow(ui_name, *window);
  } catch (const std::exception& error) {
    Logger::LogError("the window {0} cannot be opened: {1}", ui_name, error.what());
    windows.Remove(ui_name);
    return nullptr;
  }
}

UIWindow* UIManager::InitWindow(const std::string& ui_name, UIWindow& window) {
  HOOK(&UIManager::InitWindow, this, ui_name, window);
  const auto config = UIConfig::Indexer().Item(ui_name);
  if (!config) throw std::invalid_argument("it has no description");
  const Owned<UILayer>* layer = layers.Find(config->Layer.Name);
  if (!layer) throw std::invalid_argument("there is no layer " + config->Layer.Name);

  // A kept model still has the data of the earlier window, so it is shared with the new one and
  // its __init is not run again.
  const auto kept = keep_model.Get(ui_name);
  window.Name = ui_name;
  window.Layer = layer->get();
  window.PrefabPath = config->PrefabPath;
  window.model_ = kept ? kept : MakeOf<UIBaseModel, ScriptedModel>(config->Model);
  window.ctrl_ = MakeOf<UIBaseCtrl, ScriptedCtrl>(config->Ctrl);
  window.view_ = MakeOf<UIBaseView, ScriptedView>(config->View);
  window.Model = window.model_.get();
  window.Ctrl = window.ctrl_.get();
  window.View = window.view_.get();

  if (!kept) window.Model->__init(ui_name);
  window.Ctrl->__init(window.Model.Get());
  window.View->__init(layer->get(), ui_name);
  // The view gets its model and controller before the create message goes out, so listeners see a
  // fully linked window.
  window.View->model = window.Model;
  window.View->ctrl = window.Ctrl;
  Broadcast(UIMessageNames::UIFRAME_ON_WINDOW_CREATE, {&window});
  return &window;
}

void UIManager::InnerOpenWindow(UIWindow& target, const Values& args) {
  HOOK(&UIManager::InnerOpenWindow, this, target, args);
  // Active is set before loading starts, so that CloseWindow can find and close a window whose
  // object is still on its way.
  target.Active = true;
  // Without a prefab, or with an object from an earlier open, there is nothing to load and the
  // window is activated at once.
  if (target.PrefabPath.empty() || !target.View || target.View->gameObject) return ActivateWindow(target, args);

  target.waitingArgs_ = args;
  // A second open during loading only replaces the waiting arguments. The first request is still
  // pending and will use them, so no second object is fetched.
  if (std::exchange(target.IsLoading, true)) return;
  // The path is copied because the window may be gone when the object arrives, and the pool needs
  // the path to take the object back.
  const auto arrive = [this, window = Ref<UIWindow>(&target), path = target.PrefabPath](Object* go) {
    if (window && window->IsLoading)
      OnObjectArrived(*window, go);
    else
      GameObjectPool::Instance().RecycleGameObject(path, go);  // the window was destroyed meanwhile
  };
  GameObjectPool::Instance().GetGameObjectAsync(target.PrefabPath, {this, arrive});
}

void UIManager::OnObjectArrived(UIWindow& target, Object* go) {
  // Clearing this ends WaitForViewCreated, whether or not an object came. After a failed load the
  // view still has no object, so the next open asks the pool again.
  target.IsLoading = false;
  const Values args = std::exchange(target.waitingArgs_, {});
  if (!go) {  // the loader has reported why
    target.Active = false;
    return;
  }
  go->SetParent(target.Layer->Transform(), Keep::Local);
  go->name = target.Name;
  go->SetActive(true);
  // OnCreate runs with the object active and already under its layer. The object is then switched
  // off, so that ActivateWindow does the showing.
  target.View->OnCreate({});
  go->SetActive(false);
  // The window may have been closed while it loaded. Its view is then created but stays hidden,
  // and the next open can skip loading.
  if (target.Active) ActivateWindow(target, args);
}

void UIManager::ActivateWindow(UIWindow& target, const Values& args) {
  HOOK(&UIManager::ActivateWindow, this, target, args);
  // The model takes the arguments before the view is activated, so the view can read current data.
  target.Model->Activate(args);
  if (target.View) target.View->Activate();
  if (target.View && target.View->gameObject && !ui::IsCausedByPlayer()) ui::IgnorePresses(*target.View->gameObject);
  Broadcast(UIMessageNames::UIFRAME_ON_WINDOW_OPEN, {&target});
}

Routine UIManager::WaitForViewCreated(const std::string& ui_name) {
  HOOK(&UIManager::WaitForViewCreated, this, ui_name);
  // The window is looked up once, now. If it is not open, the routine has nothing to wait for.
  return UntilLoaded(GetWindow(ui_name, true));
}

void UIManager::CloseWindow(const std::string& ui_name) {
  HOOK(&UIManager::CloseWindow, this, ui_name);
  UIWindow* window = GetWindow(ui_name, true);
  if (!window) return;
  InnerCloseWindow(*window);
  // Only the top of the history is removed. In [Bg, A], closing A leaves [Bg], but closing Bg
  // keeps both names, so opening Bg later brings A back.
  if (window->IsIn(UILayers::BackgroudLayer) || window->IsIn(UILayers::NormalLayer))
    RemoveFormWindowStack(ui_name, true);
}

void UIManager::InnerCloseWindow(UIWindow& target) {
  HOOK(&UIManager::InnerCloseWindow, this, target);
  // A window that is already closed is left alone, so its model, view and listeners are not told
  // twice.
  if (!target.Active) return;
  Deactivate(target);
  // Active is cleared last, so listeners of the close message still find the window as an open
  // one.
  target.Active = false;
}

void UIManager::Deactivate(UIWindow& target) {
  HOOK(&UIManager::Deactivate, this, target);
  target.Model->Deactivate();
  if (target.View) target.View->Deactivate();
  Broadcast(UIMessageNames::UIFRAME_ON_WINDOW_CLOSE, {&target});
}

void UIManager::CloseWindowsIf(WindowTest test) {
  for (const std::string& name : windows.Keys())
    if (UIWindow* window = GetWindow(name); window && test(*window)) InnerCloseWindow(*window);
}

void UIManager::CloseWindowByLayer(const UILayers::Layer& layer) {
  HOOK(&UIManager::CloseWindowByLayer, this, layer);
  CloseWindowsIf([&](const UIWindow& window) { return window.IsIn(layer); });
}

void UIManager::CloseWindowExceptLayer(const UILayers::Layer& layer) {
  HOOK(&UIManager::CloseWindowExceptLayer, this, layer);
  CloseWindowsIf([&](const UIWindow& window) { return !window.IsIn(layer); });
}

void UIManager::CloseAllWindows() {
  HOOK(&UIManager::CloseAllWindows, this);
  CloseWindowsIf([](const UIWindow&) { return true; });
}

void UIManager::DestroyWindow(const std::string& ui_name, bool include_keep_model) {
  HOOK(&UIManager::DestroyWindow, this, ui_name, include_keep_model);
  UIWindow* window = GetWindow(ui_name);
  if (!window) return;
  InnerCloseWindow(*window);
  InnerDestroyWindow(ui_name, *window, include_keep_model);
}

void UIManager::InnerDestroyWindow(const std::string& ui_name, UIWindow& target, bool include_keep_model) {
  HOOK(&UIManager::InnerDestroyWindow, this, ui_name, target, include_keep_model);
  // The message goes first, while the model, controller and view are still whole for its
  // listeners.
  Broadcast(UIMessageNames::UIFRAME_ON_WINDOW_DESTROY, {&target});
  // From here on, an object that still arrives goes back to the pool instead of to this window.
  target.IsLoading = false;
  if (target.View && target.View->gameObject)
    GameObjectPool::Instance().RecycleGameObject(target.PrefabPath, target.View->gameObject.Get());
  if (include_keep_model) keep_model.Remove(ui_name);
  // A model that is still kept must not be deleted, since the next window of this name will use
  // it. With include_keep_model the entry has just been removed, so the model is deleted too.
  if (!keep_model.Contains(ui_name)) InnerDelete(target.Model.Get());
  InnerDelete(target.Ctrl.Get());
  InnerDelete(target.View.Get());
  // This frees the window, so target must not be used afterwards.
  windows.Remove(ui_name);
}

void UIManager::InnerDelete(IDelete* plugin) {
  HOOK(&UIManager::InnerDelete, this, plugin);
  if (plugin) plugin->Delete();
}

void UIManager::DestroyWindowsIf(WindowTest test, bool include_keep_model) {
  // DestroyWindow removes entries and calls listeners, so each name is looked up afresh. Closed
  // windows are included as well as open ones.
  for (const std::string& name : windows.Keys())
    if (const UIWindow* window = GetWindow(name); window && test(*window)) DestroyWindow(name, include_keep_model);
}

void UIManager::DestroyWindowByLayer(const UILayers::Layer& layer, bool include_keep_model) {
  HOOK(&UIManager::DestroyWindowByLayer, this, layer, include_keep_model);
  DestroyWindowsIf([&](const UIWindow& window) { return window.IsIn(layer); }, include_keep_model);
}

void UIManager::DestroyWindowExceptLayer(const UILayers::Layer& layer, bool include_keep_model) {
  HOOK(&UIManager::DestroyWindowExceptLayer, this, layer, include_keep_model);
  DestroyWindowsIf([&](const UIWindow& window) { return !window.IsIn(layer); }, include_keep_model);
}

void UIManager::DestroyAllWindow(bool include_keep_model) {
  HOOK(&UIManager::DestroyAllWindow, this, include_keep_model);
  DestroyWindowsIf([](const UIWindow&) { return true; }, include_keep_model);
}

UIWindow* UIManager::GetWindow(const std::string& ui_name) const {
  HOOK(script::overload<UIWindow*(const std::string&) const>(&UIManager::GetWindow), this, ui_name);
  // Finds open and closed windows alike. The pointer is valid until the window is destroyed.
  const Owned<UIWindow>* window = windows.Find(ui_name);
  return window ? window->get() : nullptr;
}

UIWindow* UIManager::GetWindow(const std::string& ui_name, bool active) const {
  HOOK(script::overload<UIWindow*(const std::string&, bool) const>(&UIManager::GetWindow), this, ui_name, active);
  UIWindow* window = GetWindow(ui_name);
  return window && window->Active == active ? window : nullptr;
}

UIWindow* UIManager::GetWindow(const std::string& ui_name, bool active, bool view_active) const {
  HOOK(script::overload<UIWindow*(const std::string&, bool, bool) const>(&UIManager::GetWindow), this, ui_name, active,
       view_active);
  UIWindow* window = GetWindow(ui_name, active);
  // Active and the view's own state can differ: CloseView hides a view while its window stays
  // open, and asking for true, then false, finds such a window.
  return window && window->View && window->View->GetActive() == view_active ? window : nullptr;
}

void UIManager::OpenView(const std::string& ui_name) {
  HOOK(&UIManager::OpenView, this, ui_name);
  if (const UIWindow* window = GetWindow(ui_name)) window->View->Activate();
}

void UIManager::CloseView(const std::string& ui_name) {
  HOOK(&UIManager::CloseView, this, ui_name);
  if (const UIWindow* window = GetWindow(ui_name)) window->View->Deactivate();
}

const bool kUIManagerConstants =
    script::Expose<&UIManager::UIRootPath, &UIManager::EventSystemPath, &UIManager::UICameraPath>();
LIVE_FIELDS(UIManager, ui_message_center, layers, windows, keep_model);
LIVE_FIELDS(UIWindow, model_, ctrl_, view_);

}  // namespace game::scriptframe
