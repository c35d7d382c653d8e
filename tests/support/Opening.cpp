#include "tests/support/Opening.h"

#include "game/framework/Face.h"
#include "game/framework/MsgCenter.h"

namespace game {

void Opening::OnCreated() {
  Face::facade().RegisterEvent(this);
}

void Opening::OnFrame() {
  wasVisible_ = Window().IsVisible();
}

void Opening::Process(IMessage& message) {
  if (std::exchange(wasVisible_, Window().IsVisible()) || !wasVisible_) return;
  id_ = message.ID;
  kind_ = message.Body ? message.Body->kind : nullptr;
  values_ = {};
  for (size_t i = 0; kind_ && i < 2 && kind_->types[i]; ++i) {
    const Type& type = kind_->types[i]();
    values_[i] = {type.make(nullptr), type.make};
    CopyValue(type, values_[i].get(), kind_->valuesOf(*message.Body)[i]);
  }
}

void Opening::Repeat() {
  Window().CloseWindow();
  if (id_ == 0) return Window().OpenWindow();
  if (!kind_) return MsgCenter::SendMsgEasy(id_);
  kind_->borrow([this](MsgBase& message) {
    for (size_t i = 0; i < 2 && kind_->types[i]; ++i)
      CopyValue(kind_->types[i](), kind_->valuesOf(message)[i], values_[i].get());
    MsgCenter::SendMsg(message.SetValue(id_));
  });
}

}  // namespace game
