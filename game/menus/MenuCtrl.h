// MenuCtrl is what the menus have in common: their views only raise signals, and their controllers listen to those
// signals and to no messages.
#pragma once

#include "game/framework/ui/UIView.h"

namespace game {

class MenuCtrl : public UICtrl {
 public:
  using UICtrl::UICtrl;
};

// The action of a button that only raises a signal for the controller.
inline Action<> Raising(Signal<>& act) {
  return [&act] { act.Raise(); };
}

// The four buttons of the windows for keys and for settings, for the view and for its controller.
template <class View>
PanelTables DefaultCancelApply(View& view, TxT title) {
  return {.captions = {{"txt_Title", title},
                       {"txt_Default", TxT::menu_default},
                       {"txt_Cancel", TxT::menu_cancel},
                       {"txt_Apply", TxT::menu_apply}},
          .clicks = {{"btn_Close", Raising(view.Act_close)},
                     {"btn_Default", Raising(view.Act_default)},
                     {"btn_Cancel", Raising(view.Act_cancel)},
                     {"btn_Apply", Raising(view.Act_apply)}}};
}

template <class View, class Ctrl>
void HearDefaultCancelApply(View& view, Ctrl& ctrl) {
  view.Act_close.Add([&ctrl] { ctrl.btn_close(); });
  view.Act_cancel.Add([&ctrl] { ctrl.btn_close(); });
  view.Act_default.Add([&ctrl] { ctrl.btn_default(); });
  view.Act_apply.Add([&ctrl] { ctrl.btn_apply(); });
}

}  // namespace game
