// UIManagerFrame.cpp has what the window manager keeps around its windows: the layers, the stack, the kept models and
// the message centre.
#include <algorithm>

#include "engine/render/Camera.h"
#include "game/core/Logger.h"
#include "game/scriptframe/ui/UIConfig.h"
#include "game/scriptframe/ui/UIManager.h"
#include "game/scriptframe/ui/UIUtil.h"

namespace game::scriptframe {
namespace {

using Names = UIMessageNames;

const bool kUIManagerFrameExposed =
    script::Expose<&UIManager::Instance, &Names::UIFRAME_ON_WINDOW_CREATE, &Names::UIFRAME_ON_WINDOW_OPEN,
                   &Names::UIFRAME_ON_WINDOW_CLOSE, &Names::UIFRAME_ON_WINDOW_DESTROY, &Names::UILAUNCH_ON_STATUS_CHG,
                   &Names::UIEQUIPDATA_UPDATE_SUIT, &Names::UIEQUIPDATADESC_REFRESH,
                   &Names::UIRQUIPDATADESC_OPENALLSLOTS>();

void Fit(ui::CanvasScaler& scaler, Vec2 resolution, float match) {
  scaler.SetReference(resolution);
  scaler.SetMatch(match);
}

void FitMask(Object& mask, Vec2 resolution, float match) {
  auto* scaler = UIUtil::FindComponent<ui::CanvasScaler>(&mask);
  if (!scaler) throw std::runtime_error("MaskLayer needs a CanvasScaler");
  Fit(*scaler, resolution, match);
  // Edges that are inactive are resized too, so they have the right size whenever they are
  // switched on.
  if (const Object* edges = mask.FindChild("EdgeMask"))
    for (ui::Rectangle* edge : edges->GetAllBelow<ui::Rectangle>(Inactive::Include)) edge->SetSize(resolution);
}

}  // namespace

void UIManager::Init() {
  HOOK_OVER(&UIManager::Init, Singleton::Init, this);
  // Empty leaves the window history and the recording flag alone, so both are reset here.
  Empty();
  __window_stack.clear();
  __enable_record = true;
}

void UIManager::Startup() {
  HOOK(&UIManager::Startup, this);
  World& world = World::Current();
  gameObject = world.FindByName(UIRootPath);
  if (!gameObject) throw std::runtime_error("the scene has no UIRoot");
  camera_go = world.FindByName(UICameraPath);
  UICamera = camera_go ? camera_go->Get<Camera>() : nullptr;
  gameObject->KeepAcrossScenes();
  if (Object* eventSystem = world.FindByName(EventSystemPath)) eventSystem->KeepAcrossScenes();

  // This must come before the layers are made: an empty table marks the first start-up, and a
  // later call with layers in place does not register FollowScreen again.
  if (layers.Empty()) world.At(Stage::Input, Act<&UIManager::FollowScreen>(this));

  using Layer = UILayers::Layer;
  // Only missing layers are created, from the lowest sorting order to the highest, so on a first
  // start SceneLayer at 0 comes first and TopLayer at 5000 last.
  UILayers::WalkSort(
      UILayers::Choose([this](const Layer& layer) { return !layers.Contains(layer.Name); }),
      [](const Layer& a, const Layer& b) { return a.OrderInLayer - b.OrderInLayer; },
      [this](const Layer& layer) { CreateLayer(layer); });
  FixedMask();
}

void UIManager::CreateLayer(const UILayers::Layer& layer) {
  // An object of this name that the scene already has under the root is reused.
  if (!gameObject->FindChild(layer.Name)) gameObject->AddChild(layer.Name);
  Owned<UILayer> made(new UILayer());
  made->__init(this, layer.Name);
  made->OnCreate({layer});
  // The layer is entered only after its creation has succeeded, so the table holds no half-made
  // one.
  layers.Set(layer.Name, std::move(made));
}

void UIManager::FixedMask() {
  HOOK(&UIManager::FixedMask, this);
  // The size is noted first, so FollowScreen stays quiet until the screen changes again.
  fittedScreen_ = ui::ScreenSize();
  Object* mask = UIUtil::FindTrans(camera_go.Get(), "MaskLayer");
  // Without a mask object, fixed resolution is switched off, and it stays off until someone sets
  // it again.
  FixedResolution = FixedResolution && mask;
  const float match = FixedResolution ? UIUtil::MatchCanvasScaler(Resolution) : 0;
  if (mask) mask->SetActive(FixedResolution);
  if (FixedResolution) FitMask(*mask, Resolution, match);
  // The layers are refitted even without a mask, since a changed Resolution must reach their
  // scalers too.
  for (const auto& [name, layer] : layers) Fit(*layer->engine_canvas_scaler, Resolution, match);
}

// FollowScreen fits the mask again when the desktop window has changed its shape.
void UIManager::FollowScreen() {
  if (ui::ScreenSize() != fittedScreen_) FixedMask();
}

void UIManager::Dispose() {
  HOOK_OVER(&UIManager::Dispose, Singleton::Dispose, this);
  Empty();
}

void UIManager::Empty() {
  ui_message_center.Clear();
  // Windows go before the layers they point to. They are dropped directly, without the messages or
  // the return of objects to the pool that InnerDestroyWindow provides.
  windows.Clear();
  layers.Clear();
  keep_model.Clear();
}

void UIManager::AddToWindowStack(const std::string& ui_name) {
  HOOK(&UIManager::AddToWindowStack, this, ui_name);
  // Recording is off while PopWindowStack replays the history, whose names are already in it.
  if (!__enable_record) return;
  __window_stack.push_back(ui_name);
  // The model is kept so that a recorded window can be destroyed and later reopened with its data.
  SetKeepModel(ui_name, true);
}

void UIManager::RemoveFormWindowStack(const std::string& ui_name, bool only_check_top) {
  HOOK(&UIManager::RemoveFormWindowStack, this, ui_name, only_check_top);
  const auto first = std::find(__window_stack.begin(), __window_stack.end(), ui_name);
  if (!__enable_record || first == __window_stack.end() || (only_check_top && first + 1 != __window_stack.end()))
    return;
  // The model is released before the erase because ui_name may refer to the very element that is
  // erased.
  SetKeepModel(ui_name, false);
  __window_stack.erase(first);
}

int UIManager::GetLastBgWindowIndexInWindowStack() const {
  HOOK(&UIManager::GetLastBgWindowIndexInWindowStack, this);
  // The size is made signed so that an empty history starts at -1 and skips the loop. In [Bg1, A,
  // Bg2, B] the result is 2. Names without a description are passed over.
  for (int i = int(__window_stack.size()) - 1; i >= 0; --i) {
    const auto config = UIConfig::Indexer().Item(__window_stack[size_t(i)]);
    if (config && config->Layer.Name == UILayers::BackgroudLayer.Name) return i;
  }
  return -1;
}

void UIManager::PopWindowStack() {
  HOOK(&UIManager::PopWindowStack, this);
  const int background = GetLastBgWindowIndexInWindowStack();
  if (background < 0) {
    if (!__window_stack.empty()) Logger::LogError("There is something wrong!");
    return;
  }
  // The names are copied because code run by the opens below may clear the history.
  const std::vector<std::string> above(__window_stack.begin() + background + 1, __window_stack.end());
  __enable_record = false;
  // Recording is switched on again however this function is left, even by an exception.
  AtEnd recordAgain(this, [](UIManager& self) { self.__enable_record = true; });
  // The history holds names only, so these windows reopen without arguments and must take what
  // they show from their kept models.
  for (const std::string& name : above) OpenWindow(name);
}

const std::vector<std::string>& UIManager::GetWindowStack() const {
  HOOK(&UIManager::GetWindowStack, this);
  return __window_stack;
}

void UIManager::ClearWindowStack() {
  HOOK(&UIManager::ClearWindowStack, this);
  // Kept models are not released here. They stay until SetKeepModel drops them or a destroy
  // includes them.
  __window_stack.clear();
}

void UIManager::SetKeepModel(const std::string& ui_name, bool keep) {
  HOOK(&UIManager::SetKeepModel, this, ui_name, keep);
  const UIWindow* window = GetWindow(ui_name);
  // Nothing changes without a living window, in either direction, so a model must be kept before
  // its window is destroyed.
  if (!window) return;
  if (keep)
    keep_model.Set(ui_name, window->model_);
  else
    keep_model.Remove(ui_name);
}

UIBaseModel* UIManager::GetKeepModel(const std::string& ui_name) const {
  HOOK(&UIManager::GetKeepModel, this, ui_name);
  // Gives null if no model is kept under this name. The caller does not own the model.
  return keep_model.Get(ui_name).get();
}

void UIManager::AddListener(const std::string& e_type, const Callable& e_listener) {
  HOOK(&UIManager::AddListener, this, e_type, e_listener);
  // Listeners last until they are removed or until Empty clears the message centre, on Init and on
  // Dispose.
  ui_message_center.Add(e_type, e_listener);
}

void UIManager::RemoveListener(const std::string& e_type, const Callable& e_listener) {
  HOOK(&UIManager::RemoveListener, this, e_type, e_listener);
  ui_message_center.Remove(e_type, e_listener);
}

void UIManager::Broadcast(const std::string& e_type, const Values& args) {
  HOOK(&UIManager::Broadcast, this, e_type, args);
  ui_message_center.Broadcast(e_type, args);
}

}  // namespace game::scriptframe
