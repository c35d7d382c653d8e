// Face is the facade of the framework: the event bus, and the registry of commands by notice name and of models and
// controllers by class. In each table the first registration is kept.
#pragma once

#include <typeinfo>

#include "engine/script/Hook.h"
#include "game/framework/Commands.h"
#include "game/framework/EventBus.h"

namespace game {

// IModel is data that several windows share. There is one object per class.
class IModel : public engine::Hookable {
 public:
  virtual ~IModel() = default;
  virtual void OnRegister();
  virtual void OnRemove();

  engine::script::Value Data;
  FIELDS(IModel)
};

// ICtrl is the logic of a window. The window's view registers it, so that other code can find it.
class ICtrl : public engine::Hookable {
 public:
  virtual ~ICtrl() = default;
  virtual void OnRegister();
  virtual void OnRemove();
  virtual std::vector<MsgId> ListMsgs() = 0;
  virtual void HandleEvent(MsgBase* msg) = 0;
};

class Face : public EventBus {
 public:
  FIELDS(Face)

  static Face& facade() { return engine::PerWorld<Face>(); }

  void RegisterCmd(ProcessID notificationName, CommandFactory commandFunc);
  void RemoveCmd(ProcessID notificationName);
  bool HasCmd(ProcessID notificationName) const;
  void SendNotice(ProcessID name, engine::script::Value body = {}, std::string type = {});
  void ExecuteCmd(INotice& notification);

  void RegisterModel(std::shared_ptr<IModel> model);
  void RemoveModel(IModel* model);
  bool HasModel(IModel* model) const;

  void RegisterCtrl(std::shared_ptr<ICtrl> control);
  void RemoveCtrl(ICtrl* control);
  bool HasCtrl(ICtrl* control) const;

  // These look for the exact class: an object that is registered as a derived class is not found through its base.
  // Scripts pass the name of the class.
  IModel* RetrieveModel(std::string_view className) const;
  ICtrl* RetrieveCtrl(std::string_view className) const;
  using ModelByName = IModel* (Face::*)(std::string_view) const;
  using CtrlByName = ICtrl* (Face::*)(std::string_view) const;

  template <class T>
  T* RetrieveModel() const {
    HOOK_BY_CLASS(ModelByName(&Face::RetrieveModel), T, this);
    return static_cast<T*>(modelMap_.Get(typeid(T).name()).get());
  }

  template <class T>
  bool HasModel() const {
    return RetrieveModel<T>() != nullptr;
  }

  // ModifyModel makes and registers the model if it is missing.
  template <class T>
  T& ModifyModel() {
    if (!HasModel<T>()) RegisterModel(std::make_shared<T>());
    return *RetrieveModel<T>();
  }

  template <class T>
  T* RetrieveCtrl() const {
    HOOK_BY_CLASS(CtrlByName(&Face::RetrieveCtrl), T, this);
    return static_cast<T*>(controlMap_.Get(typeid(T).name()).get());
  }

  template <class T>
  bool HasCtrl() const {
    return RetrieveCtrl<T>() != nullptr;
  }

 private:
  engine::Dictionary<int, CommandFactory> commandMap_;
  engine::Dictionary<std::string, std::shared_ptr<IModel>> modelMap_;
  engine::Dictionary<std::string, std::shared_ptr<ICtrl>> controlMap_;
};

}  // namespace game
