// UIView and UICtrl are the bases of a window that is split in three: the view has the widgets, the controller has the
// logic and gets the messages, and a model has what several windows share.
#pragma once

#include <any>

#include "game/framework/Face.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class UIView;

class UIModel : public IModel {
 public:
  explicit UIModel(std::any data = {}) { Data = std::move(data); }
};

// A UICtrl lives from its view's Initial to its Delete. Its constructor says which method takes which message, as a
// panel's OnCreated does: On<&ShopCtrl::ShowPrice>(UIShop::Price).
class UICtrl : public ICtrl {
 public:
  Ref<UIView> ViewComponent;
  FIELDS(UICtrl, ViewComponent)

  explicit UICtrl(UIView* viewComponent);

  std::vector<MsgId> ListMsgs() override;
  void HandleEvent(MsgBase* msg) override;
  std::vector<const MsgKind*> KindsOf(MsgId id) const { return handlers_.KindsOf(id); }
  virtual void Activate(const script::Values& args);
  virtual void FillAnew();  // see UIPanel
  virtual void Deactivate();

 protected:
  template <auto Method>
  void On(MsgId id) {
    handlers_.Add<UICtrl, Method>(id);
  }

  template <class View>
  View& ViewAs() const {
    return static_cast<View&>(*ViewComponent);
  }

 private:
  MsgHandlers handlers_;
};

class UIView : public UIPanel {
 public:
  FIELDS(UIView)

  // A view whose NewCtrl returns null works as a plain panel.
  virtual std::shared_ptr<UICtrl> NewCtrl() = 0;

  void Initial() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override;
  void Deactivate() override;
  void Delete() override;
  void ProcessEvent(MsgBase* msg) override;
  std::vector<const MsgKind*> KindsOf(MsgId id) const override;
  void OnDestroyed() override;

 protected:
  std::shared_ptr<UICtrl> ctrlComponent;
};

}  // namespace game
