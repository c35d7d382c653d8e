/*
 * Connects models with the messages of the window manager and the data manager, and lets a record
 * model bring back the windows opened over it. Each listener is registered with a manager and also
 * kept in the object's own keeper, which is what allows Delete to take them all back. The record
 * model uses such listeners to maintain a stack of window names, and its OnEnable opens them
 * again. Activate and Deactivate mirror each other: listeners are added after enabling and removed
 * before disabling.
 */
#include "game/scriptframe/ui/UIBaseModel.h"

#include <algorithm>

#include "game/core/DataManager.h"
#include "game/scriptframe/ui/UIClasses.h"
#include "game/scriptframe/ui/UIManager.h"

namespace game::scriptframe {
namespace {

const bool kUIBaseModelExposed =
    script::Expose<&UIListener::AddUIListener, &UIListener::RemoveUIListener, &UIListener::AddCallback,
                   &UIListener::GetCallback, &UIListener::RemoveCallback, &UIBaseModel::Delete, &UIBaseModel::OnCreate,
                   &UIBaseRecordModel::OnWindowOpen, &UIBaseRecordModel::OnWindowClose, &UIBaseModel::Activate,
                   &UIBaseModel::Deactivate, &UIBaseModel::UIBroadcast, &UIBaseModel::AddDataListener,
                   &UIBaseModel::RemoveDataListener, &UIBaseRecordModel::GetWindowStack,
                   &UIBaseRecordModel::ClearWindowStack, &UIBaseCtrl::Delete>();

}  // namespace

void UIListener::AddUIListener(const std::string& msg_name, const Callable& callback) {
  AddCallback(__ui_callback, msg_name, callback);
  UIManager::Instance().AddListener(msg_name, callback);
}

void UIListener::RemoveUIListener(const std::string& msg_name, const Callable& /*callback*/) {
  // The given callback is not looked at: all listeners kept under the name go. They are read from
  // the keeper, so the manager gets the same callables that were registered; the keeper's entry
  // may go only afterwards.
  for (const Callable& own : __ui_callback.Get(msg_name)) UIManager::Instance().RemoveListener(msg_name, own);
  RemoveCallback(__ui_callback, msg_name);
}

void UIListener::RemoveUIListeners() {
  for (const std::string& name : __ui_callback.Keys()) RemoveUIListener(name);
}

void UIListener::AddCallback(CallbackKeeper& keeper, const std::string& msg_name, const Callable& callback) const {
  keeper[msg_name].push_back(callback);
}

Callable UIListener::GetCallback(const CallbackKeeper& keeper, const std::string& msg_name) const {
  const std::vector<Callable>* kept = keeper.Find(msg_name);
  // A list that is found has at least one callback as long as the keeper is changed through these
  // methods: AddCallback fills a new list at once, and RemoveCallback drops the whole list. An
  // unknown name gives an empty Callable.
  return kept ? kept->back() : Callable();
}

void UIListener::RemoveCallback(CallbackKeeper& keeper, const std::string& msg_name,
                                const Callable& /*callback*/) const {
  keeper.Remove(msg_name);
}

void UIBaseModel::__init(const std::string& ui_name) {
  // The name must be set before OnCreate, where the record model passes it to the window manager.
  __ui_name = ui_name;
  OnCreate();
}

void UIBaseModel::Delete() {
  // OnDestroy runs first, while the listeners and the name are still there.
  OnDestroy();
  RemoveUIListeners();
  for (const std::string& name : __data_callback.Keys()) RemoveDataListener(name);
  __ui_name.clear();
}

void UIBaseModel::Activate(const Values& args) {
  OnEnable(args);
  OnAddListener();
}

void UIBaseModel::Deactivate() {
  OnRemoveListener();
  OnDisable();
}

void UIBaseModel::UIBroadcast(const std::string& msg_name, const Values& args) const {
  UIManager::Instance().Broadcast(msg_name, args);
}

void UIBaseModel::AddDataListener(const std::string& msg_name, const Callable& callback) {
  AddCallback(__data_callback, msg_name, callback);
  DataManager::Instance().AddListener(msg_name, callback);
}

void UIBaseModel::RemoveDataListener(const std::string& msg_name, const Callable& /*callback*/) {
  for (const Callable& own : __data_callback.Get(msg_name)) DataManager::Instance().RemoveListener(msg_name, own);
  RemoveCallback(__data_callback, msg_name);
}

void UIBaseRecordModel::OnCreate() {
  // The stack lives in this model, so the manager is asked to keep the model for the next opening.
  UIManager::Instance().SetKeepModel(__ui_name, true);
}

void UIBaseRecordModel::OnEnable(const Values& /*args*/) {
  // The loop runs over a copy, because opening a window can run code that changes the stack.
  for (const std::string& name : std::vector(__window_stack)) UIManager::Instance().OpenWindow(name);
  // Recording starts only after the loop. A window that reports its opening during the loop is
  // therefore not pushed a second time.
  __enable_record = true;
}

void UIBaseRecordModel::OnAddListener() {
  AddUIListener(UIMessageNames::UIFRAME_ON_WINDOW_OPEN, Act<&UIBaseRecordModel::OnWindowOpen>(this));
  AddUIListener(UIMessageNames::UIFRAME_ON_WINDOW_CLOSE, Act<&UIBaseRecordModel::OnWindowClose>(this));
}

// Once these listeners are gone, closing other windows no longer shortens the stack, so the names
// are still there for the next OnEnable.
void UIBaseRecordModel::OnRemoveListener() {
  RemoveUIListener(UIMessageNames::UIFRAME_ON_WINDOW_OPEN);
  RemoveUIListener(UIMessageNames::UIFRAME_ON_WINDOW_CLOSE);
}

// Records is false for the model's own window, which would otherwise reopen itself without end.
bool UIBaseRecordModel::Records(const UIWindow& window) const {
  return __enable_record && window.IsIn(UILayers::NormalLayer) && window.Name != __ui_name;
}

void UIBaseRecordModel::OnWindowOpen(UIWindow* window) {
  if (!Records(*window)) return;
  __window_stack.push_back(window->Name);
  UIManager::Instance().SetKeepModel(window->Name, true);
}

void UIBaseRecordModel::OnWindowClose(UIWindow* window) {
  if (!Records(*window)) return;
  // Closing a window also drops all names above it. With the stack Bag, Item, Tip, closing Item
  // gives position 1; Tip and Item are popped, and Bag stays. For a name that is not in the stack,
  // position equals the size and nothing is popped.
  const auto position =
      size_t(std::find(__window_stack.begin(), __window_stack.end(), window->Name) - __window_stack.begin());
  for (; __window_stack.size() > position; __window_stack.pop_back())
    UIManager::Instance().SetKeepModel(__window_stack.back(), false);
}

TYPES_BY(UIClasses::AddAll<UIBaseModel, UIBaseRecordModel, UIBaseCtrl>);
LIVE_FIELDS(UIBaseModel, __data_callback);

}  // namespace game::scriptframe
