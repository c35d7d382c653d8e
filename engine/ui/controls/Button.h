// A Button reports a click when it is released with the pointer still on it, however long the hold.
#pragma once
#include "engine/ui/controls/Control.h"

namespace engine::ui {

class Button : public Control {
 public:
  Signal<> clicked;
  FIELDS(Button)

 protected:
  void React(EventKind kind, const Event& /*event*/) override {
    if (kind == EventKind::Click || kind == EventKind::Submit) clicked.Raise();
  }
};

}  // namespace engine::ui
