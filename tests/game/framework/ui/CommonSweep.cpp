// The windows that belong to the whole game, and the check that no window stays out of the sweep.
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/dialogs/HoverView.h"
#include "game/framework/ui/kit/Talk.h"
#include "tests/support/Sweep.h"
#include "tests/support/WindowTest.h"

namespace game {
namespace {

using WindowSweepList = WindowTest;

TEST_F(WindowSweepList, HoldsEveryWindowThatHasAView) {
  const std::vector<WindowID>& listed = Sweeper::Listed();
  for (const auto& row : WindowFixs().array) {
    const WindowID id{uint16_t(row->UIID)};
    if (UIWindows::HasView(id) && std::count(listed.begin(), listed.end(), id) == 0)
      ADD_FAILURE() << "no SWEEP(" << EnumName(id) << ", …) shows " << row->PanelView;
  }
}

SWEEP(MsgTip, WindowTest) {
  UIWindows::ReadyWindow(WindowID::MsgTip);
  kit::Tell(TxT::build_limit_num);
  Look("tell");
  ui::Player::Click("ShowStringCloseBtn");
  const std::string finds = "Tin without a label X12, Broken furniture X4";
  kit::AskWhich(TxTExtensions::txt_f(TxT::PVE_back_car_tip, finds), {TxT::outTask_pve_back, [] {}},
                {TxT::outTask_pve_depotOpen, [] {}});
  Look("which");
  kit::Ask(TxTExtensions::txt_f(TxT::BaseBuild_makeListWaring, finds), [] {});
}

SWEEP(Hover, WindowTest) {
  ui::Player::MoveTo({900, 600});
  HoverCtrl::Show(TxTExtensions::txt(TxT::MakeList_Nothing), nullptr, {}, nullptr, false);
}

}  // namespace
}  // namespace game
