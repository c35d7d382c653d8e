// OuterTaskView is the older way out of the motel. Only its line about the day is still in use.
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

class OuterTaskView : public UIPanel {
 public:
  bool simpleModel = false;  // the window stands in a scene, and sets itself up
  FIELDS(OuterTaskView, simpleModel)

  PanelTables Tables() override;
  void OnCreated() override;
  void OnStarted() override;

  void Activate(const script::Values& args) override;
  void FillAnew() override;
};

PanelTables OuterTaskView::Tables() {
  constexpr TxT kMovedToTheBoard{23013};
  return {.captions = {{"txt_Moved", kMovedToTheBoard}},
          .clicks = {{"ButtonBack", [this] { CloseWindow(); }},
                     {"ButtonPVP", [] { Log::Warning("该请求已弃用，请检查!"); }}}};
}

void OuterTaskView::OnCreated() {
  On<&UIPanel::OpenWindow>(UIOuterTask::Show);
  On<&UIPanel::CloseWindow>(UIOuterTask::Hide);
}

void OuterTaskView::OnStarted() {
  if (simpleModel) Initial();
}

void OuterTaskView::Activate(const script::Values& args) {
  HOOK_OVER(&OuterTaskView::Activate, UIPanel::Activate, this, args);
  UIPanel::Activate(args);
  FillAnew();
}

void OuterTaskView::FillAnew() {
  HOOK_OVER(&OuterTaskView::FillAnew, UIPanel::FillAnew, this);
  kit::Node(this)["DayX"].Text(TxT::ShowDay_ShowDay, model::Player().GameCount);
}

TYPES(OuterTaskView);
LIVES(InTheMotel, OuterTask);

}  // namespace game
