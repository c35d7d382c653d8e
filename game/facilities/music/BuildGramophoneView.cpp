#include "game/facilities/music/BuildGramophoneView.h"

#include "game/base/construction/BuildingCare.h"
#include "game/base/work/BuildingCheck.h"
#include "game/data/depot/Stock.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/facilities/courses/Courses.h"
#include "game/framework/ui/kit/Node.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/net/RequestLock.h"
#include "game/net/handlers/JobSteps.h"

namespace game {
namespace {

constexpr TxT kGramophone{12020}, kShowDiscs{12021}, kNoDiscs{12022}, kWhyMusic{12023}, kOutOfOrder{16031};
constexpr int kFreeDiscType = 1;

}  // namespace

PanelTables BuildGramophoneView::Tables() {
  return {.captions = {{"txt_Title", kGramophone},
                       {"txt_ShowMusic", kShowDiscs},
                       {"txt_Why", kWhyMusic},
                       {"txt_NoMusic", kNoDiscs}},
          .clicks = {{"ShowMusicBtn", [this] { ShowMusicList(isOpenMusicList); }},
                     {"CloseListBtn", [this] { ShowMusicList(true); }},
                     {"CloseBtn", Act<&UIPanel::CloseWindow>(this)}}};
}

void BuildGramophoneView::OnCreated() {
  On<&BuildGramophoneView::Open>(GramophonePanel::Show);
  On<&UIPanel::CloseWindow>(GramophonePanel::Hide);
  On<&BuildGramophoneView::PlayPbMusic>(GramophonePanel::PlayPbMusic);
  On<&BuildGramophoneView::PlayFreeMusic>(GramophonePanel::PlayFreeMusic);
}

void BuildGramophoneView::Open(const std::shared_ptr<BuildingNet>& building) {
  if (building) UIWindows::OpenWindow(WindowID::GramophonePanel, {building});
}

// The disc is read from the building's job, because a window that has been made anew did not get the message that
// started the disc.
void BuildGramophoneView::Activate(const script::Values& args) {
  HOOK_OVER(&BuildGramophoneView::Activate, UIPanel::Activate, this, args);
  if (!args.empty()) buildNet = args[0].As<std::shared_ptr<BuildingNet>>();
  const BuildingProcessNet* job = buildNet ? buildNet->FindProgress(kMainJob) : nullptr;
  if (const int disc = job ? NumberInJob(job->data, "discID") : 0) PlayPbMusic(disc, job->buildLeftTime);
  InitPanel();
}

void BuildGramophoneView::InitPanel() {
  HOOK_AS("BuildGramophoneCtrl.InitPanel", &BuildGramophoneView::InitPanel, this);
  FillAnew();
  ShowMusicList(true);
}

void BuildGramophoneView::FillAnew() {
  HOOK_OVER(&BuildGramophoneView::FillAnew, UIPanel::FillAnew, this);
  OfferCare(*this, buildNet, {.workInIt = {kit::Node(this)["ShowMusicBtn"]}});
  auto discs = StaticData::Current().AllStaticFix<DiscDataFix>().Values();
  std::erase_if(discs, [](const auto& disc) { return disc->DiscType == kFreeDiscType; });
  const kit::Node window(this);
  window["txt_NoMusic"].Show(discs.empty());
  window["GramophoneItem"].Repeat(discs, [this](kit::Node row, const auto& disc) {
    row["txt_Name_n"].Text(disc->DiscName);
    row["txt_About_n"].Text(disc->DiscDesc);
    row["txt_Des_n"].Text(TxT::item_plus_f1, disc->DiscRecover);
    row["PbNum"].Text(Format("{0} PB", disc->DiscCast));
    row["PlayBtn"].OnClick([this, id = disc->DiscId] { PlayCDCallBack(id); });
  });
  ShowPlaying();
}

void BuildGramophoneView::ShowMusicList(bool isOpen) {
  HOOK_AS("BuildGramophoneCtrl.ShowMusicList", &BuildGramophoneView::ShowMusicList, this, isOpen);
  isOpenMusicList = !isOpen;
  kit::Node(this)["MusicList"].Show(isOpenMusicList);
}

void BuildGramophoneView::PlayCDCallBack(int discId) {
  HOOK_AS("BuildGramoPhoneItem.PlayCDCallBack", &BuildGramophoneView::PlayCDCallBack, this, discId);
  if (isPlay) return kit::Tell(TxT::buildWork_otherMusicIsPlaying);
  const auto* disc = StaticData::Current().StaticFix<DiscDataFix>(discId);
  if (!buildNet || !disc || kit::Refused(BuildingCheck::Instance().IsIdleCheck(*buildNet)) ||
      kit::Refused(int(rules::MayWorkIn(buildNet->State()))))
    return;
  const ItemInfo price = Stock::Of(IdentityValueType::PB, disc->DiscCast);
  GramophoneResquest request;
  request.buildingGUID = buildNet->buildingGUID;
  request.discID = discId;
  const Action<> play{this, [this, request, price] {
                        RequestLock::Around(
                            kit::Node(this)["MusicList"].Get(), [&] { request.Resquest(); },
                            RequestLock::Holding({price}));
                      }};
  if (Stock::Unspent(price.itemType, price.itemID) < disc->DiscCast) return kit::AskToBuy(price, disc->DiscName, play);
  play();
}

void BuildGramophoneView::PlayPbMusic(int discId, int seconds) {
  HOOK_AS("BuildGramophoneCtrl.PlayPbMusic", &BuildGramophoneView::PlayPbMusic, this, discId, seconds);
  isPlay = true;
  playId = discId;
  playTimeCache = float(seconds);
  InitPanel();
}

void BuildGramophoneView::PlayFreeMusic() {
  HOOK_AS("BuildGramophoneCtrl.PlayFreeMusic", &BuildGramophoneView::PlayFreeMusic, this);
  isPlay = false;
  ShowPlaying();
}

void BuildGramophoneView::OnFrame() {
  if (!isPlay) return;
  const int shown = int(std::ceil(playTimeCache));
  playTimeCache -= Clock::UnscaledDelta();
  isPlay = playTimeCache > 0;
  if (int(std::ceil(playTimeCache)) != shown) ShowPlaying();
}

void BuildGramophoneView::ShowPlaying() const {
  const auto* disc = StaticData::Current().StaticFix<DiscDataFix>(playId);
  const int left = int(std::ceil(playTimeCache));
  const kit::Node window(this);
  const bool works = !buildNet || rules::MayWorkIn(buildNet->State()) == rules::Refusal::None;
  window["txt_FreeMusic"].Show(!isPlay).Text(works ? TxT::buildWork_noPaidMusic : kOutOfOrder);
  window["txt_PbMusic"].Show(isPlay).Text(TxT::item_emptyColon_f3, disc ? disc->DiscName : "",
                                          Format("{0:D2}", left / 60), Format("{0:D2}", left % 60));
}

TYPES(BuildGramophoneView);
LIVES(InTheMotel, GramophonePanel);

}  // namespace game
