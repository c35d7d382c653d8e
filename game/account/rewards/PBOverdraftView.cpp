// PBOverdraftView shows the credit: how far PB may fall below zero, and a draw that opens once in each period.
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/AccountRequests.h"

namespace game {

class PBOverdraftView;

class PBOverdraftCtrl : public Hookable {
 public:
  bool isStar = false;      // a period is running
  std::string pbEventGUID;  // the timer of the period
  float deltTime = 0;
  FIELDS(PBOverdraftCtrl, isStar, pbEventGUID, deltTime)

  explicit PBOverdraftCtrl(PBOverdraftView* owner) : view_(owner) {}

  void InitView();
  void AddPBCallBack();
  void Star(const std::string& eventGUID);
  void Complete();
  void CloseWindow();
  void Update();

 private:
  void ShowTimeLeft(int seconds);

  Ref<PBOverdraftView> view_;
};

class PBOverdraftView : public UIPanel {
 public:
  FIELDS(PBOverdraftView)

  PanelTables Tables() override;
  void OnCreated() override;
  void Show() override;
  void FillAnew() override { ctrl_->InitView(); }
  void OnFrame() override { ctrl_->Update(); }

 private:
  void Begin(const std::string& eventGUID) { ctrl_->Star(eventGUID); }
  void End() { ctrl_->Complete(); }

  std::shared_ptr<PBOverdraftCtrl> ctrl_ = std::make_shared<PBOverdraftCtrl>(this);
};

PanelTables PBOverdraftView::Tables() {
  constexpr TxT kTitle{23003}, kTerms{23004};
  return {.captions = {{"txt_Title", kTitle}, {"txt_Terms", kTerms}},
          .clicks = {{"CloseBtn", [this] { ctrl_->CloseWindow(); }}, {"AddPBBtn", [this] { ctrl_->AddPBCallBack(); }}}};
}

void PBOverdraftView::OnCreated() {
  On<&PBOverdraftView::Begin>(BuildPbOverdraft::Start);
  On<&PBOverdraftView::End>(BuildPbOverdraft::Complete);
}

void PBOverdraftView::Show() {
  HOOK_OVER(&PBOverdraftView::Show, UIPanel::Show, this);
  UIPanel::Show();
  ctrl_->InitView();
}

void PBOverdraftCtrl::InitView() {
  HOOK(&PBOverdraftCtrl::InitView, this);
  constexpr Config kDraw{10070};
  const int limit = ConfigExtensions::Value<int>(Config::PBOverdraftNum);
  const int owned = model::Player().currAssestsData.Get(IdentityValueType::PB);
  const auto periods = model::Player().pbOverdraft.Keys();
  isStar = !periods.empty();
  pbEventGUID = periods.empty() ? "" : periods.back();

  const kit::Node window(view_);
  window["txt_upperLimit"].Text(TxT::pbOverdraft_limitNum, limit);
  window["txt_remaining"].Text(TxT::pbOverdraft_currentUsable, limit + std::min(owned, 0));
  window["txt_Btn"].Text(TxT::pbOverdraft_addValue, ConfigExtensions::Value<int>(kDraw));
  window["AddPBBtn"].Enable(!isStar);
  window["txt_time"].Show(isStar);
  ShowTimeLeft(isStar ? model::Player().pbOverdraft[pbEventGUID].leftTime : 0);
}

void PBOverdraftCtrl::ShowTimeLeft(int seconds) {
  const auto part = [](int number) { return fmt::format("{:02}", number); };
  kit::Node(view_)["txt_time"].Text(TxT::pbOverdraft_liftTime, part(seconds / 3600), part(seconds % 3600 / 60),
                                    part(seconds % 60));
}

void PBOverdraftCtrl::AddPBCallBack() {
  HOOK(&PBOverdraftCtrl::AddPBCallBack, this);
  RequestLock::Send(view_->GetGameObject("AddPBBtn"), PBOverdraftRequest());
}

void PBOverdraftCtrl::Star(const std::string& eventGUID) {
  HOOK(&PBOverdraftCtrl::Star, this, eventGUID);
  InitView();
}

void PBOverdraftCtrl::Complete() {
  HOOK(&PBOverdraftCtrl::Complete, this);
  InitView();
}

void PBOverdraftCtrl::CloseWindow() {
  HOOK(&PBOverdraftCtrl::CloseWindow, this);
  view_->CloseWindow();
}

void PBOverdraftCtrl::Update() {
  HOOK(&PBOverdraftCtrl::Update, this);
  const auto* period = isStar ? model::Player().pbOverdraft.Find(pbEventGUID) : nullptr;
  if (!period) return;
  deltTime += Clock::Delta();
  if (deltTime <= 1) return;
  deltTime -= std::floor(deltTime);
  ShowTimeLeft(period->leftTime);
}

TYPES(PBOverdraftView, PBOverdraftCtrl);
LIVES(InTheMotel, PBOverpraft);

}  // namespace game
