// UIManager manages the script-side windows: those of the start-up, and those that scripts define. It builds six layers
// on the launch scene's "UIRoot" and opens, closes and destroys windows by the names of UIConfig. The game's other
// windows have their own manager, UIWindows.
#pragma once

#include "game/scriptframe/ui/UIBaseView.h"
#include "game/scriptframe/ui/UILayer.h"

namespace game::scriptframe {

struct UIMessageNames {
  // The manager's own messages, each with the UIWindow as its argument:
  static constexpr const char* UIFRAME_ON_WINDOW_CREATE = "UIFrameOnWindowCreeate";
  static constexpr const char* UIFRAME_ON_WINDOW_OPEN = "UIFrameOnWindowOpen";
  static constexpr const char* UIFRAME_ON_WINDOW_CLOSE = "UIFrameOnWindowClose";
  static constexpr const char* UIFRAME_ON_WINDOW_DESTROY = "UIFrameOnWindowDestroy";

  static constexpr const char* UILAUNCH_ON_STATUS_CHG = "UILaunchOnStatusChg";
  static constexpr const char* UIEQUIPDATA_UPDATE_SUIT = "UpdateSuit";
  static constexpr const char* UIEQUIPDATADESC_REFRESH = "EquipDesRefresh";
  static constexpr const char* UIRQUIPDATADESC_OPENALLSLOTS = "OpenSelentSlots";
};

class UIWindow : public Entry {
 public:
  std::string Name;
  Ref<UILayer> Layer;
  Ref<UIBaseModel> Model;
  Ref<UIBaseCtrl> Ctrl;
  Ref<UIBaseView> View;
  bool Active = false;  // true from the start of an open, before the window's object has arrived
  std::string PrefabPath;
  bool IsLoading = false;
  FIELDS(UIWindow, Name, Layer, Model, Ctrl, View, Active, PrefabPath, IsLoading)

  bool IsIn(const UILayers::Layer& layer) const { return Layer && Layer->GetName() == layer.Name; }

 private:
  friend class UIManager;

  std::shared_ptr<UIBaseModel> model_;  // shared with the kept models
  Owned<UIBaseCtrl> ctrl_;
  Owned<UIBaseView> view_;
  Values waitingArgs_;  // arguments of the latest open, while the window loads
};

class UIManager : public Singleton<UIManager>, public IHolder {
 public:
  static constexpr const char* UIRootPath = "UIRoot";
  static constexpr const char* EventSystemPath = "EventSystem";
  static constexpr const char* UICameraPath = "UIRoot/UICamera";

  Vec2 Resolution{1024, 768};
  int MaxOderPerWindow = 10;
  bool FixedResolution = false;  // windows keep the design's size, and a mask covers the rest of the screen
  Ref<Object> camera_go;
  Ref<Component> UICamera;
  FIELDS(UIManager, Resolution, MaxOderPerWindow, FixedResolution, camera_go, UICamera, __window_stack, __enable_record)

  void Init() override;
  void Startup();
  void FixedMask();
  void Dispose() override;

  // Opening an open window closes it first.
  void OpenWindow(const std::string& ui_name, const Values& args = {});
  // WaitForViewCreated ends when the window's view has its object, or will never get one.
  Routine WaitForViewCreated(const std::string& ui_name);

  void CloseWindow(const std::string& ui_name);
  void CloseWindowByLayer(const UILayers::Layer& layer);
  void CloseWindowExceptLayer(const UILayers::Layer& layer);
  void CloseAllWindows();

  void DestroyWindow(const std::string& ui_name, bool include_keep_model);
  void DestroyWindowByLayer(const UILayers::Layer& layer, bool include_keep_model);
  void DestroyWindowExceptLayer(const UILayers::Layer& layer, bool include_keep_model);
  void DestroyAllWindow(bool include_keep_model);

  UIWindow* GetWindow(const std::string& ui_name) const;
  UIWindow* GetWindow(const std::string& ui_name, bool active) const;
  UIWindow* GetWindow(const std::string& ui_name, bool active, bool view_active) const;

  // OpenView and CloseView change the view alone: the model, the events and the stack stay as they are.
  void OpenView(const std::string& ui_name);
  void CloseView(const std::string& ui_name);

  // The steps of the functions above:
  UIWindow* InitWindow(const std::string& ui_name, UIWindow& window);
  void InnerOpenWindow(UIWindow& target, const Values& args);
  void ActivateWindow(UIWindow& target, const Values& args);
  void InnerCloseWindow(UIWindow& target);
  void Deactivate(UIWindow& target);
  void InnerDestroyWindow(const std::string& ui_name, UIWindow& target, bool include_keep_model);
  void InnerDelete(IDelete* plugin);

  // The window stack is a history: opening the last background window again reopens the normal windows recorded over
  // it.
  void AddToWindowStack(const std::string& ui_name);
  void RemoveFormWindowStack(const std::string& ui_name, bool only_check_top);
  int GetLastBgWindowIndexInWindowStack() const;
  void PopWindowStack();
  const std::vector<std::string>& GetWindowStack() const;
  void ClearWindowStack();

  // A kept model outlives its window and serves the next one of that name.
  void SetKeepModel(const std::string& ui_name, bool keep);
  UIBaseModel* GetKeepModel(const std::string& ui_name) const;

  void AddListener(const std::string& e_type, const Callable& e_listener);
  void RemoveListener(const std::string& e_type, const Callable& e_listener);
  void Broadcast(const std::string& e_type, const Values& args);

 private:
  using WindowTest = FunctionRef<bool(const UIWindow&)>;

  void Empty();
  void CreateLayer(const UILayers::Layer& layer);
  void FollowScreen();
  UIWindow* CreateWindow(const std::string& ui_name);
  void OnObjectArrived(UIWindow& target, Object* go);
  void CloseWindowsIf(WindowTest test);
  void DestroyWindowsIf(WindowTest test, bool include_keep_model);

  MessageCenter ui_message_center;
  Dictionary<std::string, Owned<UILayer>> layers;
  Dictionary<std::string, Owned<UIWindow>> windows;
  Dictionary<std::string, std::shared_ptr<UIBaseModel>> keep_model;
  std::vector<std::string> __window_stack;
  bool __enable_record = true;
  Vec2 fittedScreen_;
};

}  // namespace game::scriptframe
