/*
 * Lets the player choose a hero, a place and a number of players, starts the search for a match
 * with them, and shows the wait. LobbyView receives the UILobby events, clicks and slider moves
 * and passes work on to LobbyCtrl, which reads and writes the window's nodes. ToggleGroup builds
 * the hero buttons on first use and keeps them in toggles_; ChosenHero just reads that list, so
 * Open, which reaches ToggleGroup through SetWorkState, has to come before a choice.
 */
#include "game/battle/lobby/scripted/LobbyView.h"

#include <utility>

#include "engine/core/Strings.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/Slider.h"
#include "game/base/work/HeroFacts.h"
#include "game/battle/lobby/RelayGameUtil.h"
#include "game/battle/lobby/RelayLobbyNet.h"
#include "game/battle/lockstep/FrameService.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/ui/UISubManager.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/NetClient.h"

namespace game {
namespace {

constexpr TxT kLobbyTitle{20001}, kLobbyPlace{20002}, kLobbyPlayers{20003}, kLobbyJoin{20004}, kLobbyBuffer{20005},
    kLobbyRate{20006}, kLobbyWaiting{20007}, kLobbyBack{20010}, kLobbyNoHero{20008}, kLobbyNoPlace{20009};
constexpr float kJoinPause = 3;

// HeroOf reads the hero's id from the name of the toggle, such as "1001_Hero".
int HeroOf(const ui::Toggle& toggle) {
  // A name that does not begin with a number gives 0, which ChosenHero takes as no hero.
  // ToggleGroup writes these names, so both must keep the same form.
  return ParseInt(Split(toggle.Owner().name, '_').front()).value_or(0);
}

}  // namespace

// --- LobbyCtrl: what the window does --------------------------------------------------------------------------------

std::vector<ui::Toggle*> LobbyCtrl::ToggleGroup() {
  HOOK_AS("LobbyCtrl.get_toggleGroup", &LobbyCtrl::ToggleGroup, this);
  // The buttons are built once from the heroes known at this call, so a hero gained later gets
  // none while the list is filled. With no heroes it stays empty, and the next call tries again.
  if (toggles_.empty()) {
    kit::Node(uiBase)["LeftScroll/Hero"].Repeat(model::Heroes().allHeroNet.Keys(), [this](kit::Node row, int heroId) {
      const auto* hero = StaticData::Current().StaticFix<RoleFix>(heroId);
      heroes::ShowFace(row["Face_n"], heroId);
      row["Name_n"].Text(hero ? hero->defaultName : "");
      row.Get()->name = Format("{0}_Hero", heroId);
      row.Get()->GetOrAdd<UISubManager>().RegistChildGameObject();
      toggles_.push_back(&row.As<ui::Toggle>());
      toggles_.back()->changed.Add({uiBase.Get(), [this](bool) { SetRoleBg(); }});
    });
  }
  std::vector<ui::Toggle*> toggles;
  for (const Ref<ui::Toggle>& toggle : toggles_)
    if (toggle) toggles.push_back(toggle.Get());
  return toggles;
}

// The field holds the number of the place, not the name of a room: OnJoinButtonClick parses it as
// such and passes JoinRoom an empty room name.
std::string LobbyCtrl::RoomName() const {
  HOOK_AS("LobbyCtrl.get_RoomName", &LobbyCtrl::RoomName, this);
  const auto* field = uiBase->GetGOComponent<ui::InputField>("RoomName");
  return field ? std::string(Trim(field->GetText())) : "";
}

// A missing field, text that is not a number, or a count outside 0 to 255 gives 1. So "4" gives 4,
// while "300" and "-2" give 1 instead of wrapping round to 44 and 254.
uint8_t LobbyCtrl::PlayerCount() const {
  HOOK_AS("LobbyCtrl.get_PlayerCount", &LobbyCtrl::PlayerCount, this);
  const auto* field = uiBase->GetGOComponent<ui::InputField>("PlayerCount");
  const int count = field ? ParseInt(field->GetText()).value_or(1) : 1;
  return std::in_range<uint8_t>(count) ? uint8_t(count) : 1;
}

// Returns 0 when no button is on, and also when ToggleGroup has not yet built them.
int LobbyCtrl::ChosenHero() const {
  for (const Ref<ui::Toggle>& toggle : toggles_)
    if (const int hero = toggle && toggle->IsOn() ? HeroOf(*toggle) : 0) return hero;
  return 0;
}

// Both checks come before the first write, so a click without a hero or a numeric place leaves the
// relay's data as they were. The place, hero and server are set before JoinRoom begins the search.
void LobbyCtrl::OnJoinButtonClick() {
  HOOK(&LobbyCtrl::OnJoinButtonClick, this);
  const int hero = ChosenHero();
  if (hero == 0) return kit::Tell(kLobbyNoHero);
  const auto place = ParseInt(RoomName());
  if (!place) return kit::Tell(kLobbyNoPlace);
  model::Relay().targetGSID = GameSceneID(*place);
  const ServerAddress server = NetClient::GetInstance(NetClientType::GameServer).Address();
  RelayGameUtil::SetPlayerRole(hero);
  RelayGameUtil::SetPlayerServer(server.GameServerHost, server.GameServerPort, server.GameServerHttpHost,
                                 server.GameServerHttpPort);
  RelayLobbyNet::CreateRelayLobbyNet().JoinRoom(PlayerCount(), "");
  uiBase->Run(FreezeButton(kJoinPause));
}

Routine LobbyCtrl::FreezeButton(float seconds) {
  HOOK_ROUTINE(&LobbyCtrl::FreezeButton, this, seconds);
  kit::Node(uiBase)["JoinButton"].Enable(false);
  AWAIT(Seconds(seconds));
  kit::Node(uiBase)["JoinButton"].Enable(true);
}

void LobbyCtrl::UnblockButton(bool unblock) {
  HOOK(&LobbyCtrl::UnblockButton, this, unblock);
  // A FreezeButton that is still waiting would enable JoinButton at the end of its pause and undo
  // the block, so the panel's routines are stopped first.
  if (!unblock) uiBase->StopRoutines();
  for (const char* button : {"ButtonBack", "JoinButton"}) kit::Node(uiBase)[button].Enable(unblock);
  for (ui::Toggle* toggle : ToggleGroup()) toggle->interactable = unblock;
}

void LobbyCtrl::SetPlayName(const std::string& name) {
  HOOK(&LobbyCtrl::SetPlayName, this, name);
  kit::Node(uiBase)["PlayName"].Text(name);
}

void LobbyCtrl::UpdateWaitTime(const std::string& time) {
  HOOK(&LobbyCtrl::UpdateWaitTime, this, time);
  kit::Node(uiBase)["WaitTime"].Text(time);
}

void LobbyCtrl::SelectReady(bool ready) {
  HOOK(&LobbyCtrl::SelectReady, this, ready);
  kit::Node(uiBase)["RoleSelect"].Show(!ready);
  kit::Node(uiBase)["RoleReady"].Show(ready);
}

// Shows a seat for each expected player and lights the first child of those already taken. With
// one seat in the window, allCount 4 and readyCount 2, three copies are made, seats 0 to 3 are
// shown, and 0 and 1 are lit. Surplus seats are hidden, not destroyed, so a later, larger count
// can use them again.
void LobbyCtrl::UpdateReadyCount(int readyCount, int allCount) {
  HOOK(&LobbyCtrl::UpdateReadyCount, this, readyCount, allCount);
  Object* seats = uiBase->GetGameObject("RoleInfo");
  if (!seats || seats->ChildCount() == 0) return;
  while (seats->ChildCount() < allCount) Copy(seats->Child(0), seats);
  for (int seat = 0; seat < seats->ChildCount(); ++seat) {
    seats->Child(seat).SetActive(seat < allCount);
    if (seats->Child(seat).ChildCount() > 0) seats->Child(seat).Child(0).SetActive(seat < readyCount);
  }
}

void LobbyCtrl::SetWorkState() {
  HOOK(&LobbyCtrl::SetWorkState, this);
  for (ui::Toggle* toggle : ToggleGroup()) {
    toggle->SetOn(false);
    if (auto* item = toggle->Owner().Get<UISubManager>()) SetUISubManager(item, false, "");
  }
}

// While a hero is in work, its ChooseButton does not catch pointers, so a touch there cannot pick
// it. An empty message keeps the text that is there.
void LobbyCtrl::SetUISubManager(UISubManager* item, bool inWork, const std::string& message) {
  HOOK(&LobbyCtrl::SetUISubManager, this, item, inWork, message);
  if (!item) return;
  if (auto* face = item->GetChildGOComponent<ui::Visual>("ChooseButton")) face->catchesPointers = !inWork;
  const kit::Node work = kit::Node(item)["InWork"].Show(inWork);
  if (!message.empty()) work.Text(message);
}

// With no hero chosen, the picture is made transparent and its face is left as it was.
void LobbyCtrl::SetRoleBg() {
  HOOK(&LobbyCtrl::SetRoleBg, this);
  const int hero = ChosenHero();
  const kit::Node picture = kit::Node(uiBase)["RoleBg"].Tint(hero ? Color::White() : Color::Clear());
  if (hero) heroes::ShowFace(picture, hero);
}

void LobbyCtrl::BackRequest() {
  HOOK(&LobbyCtrl::BackRequest, this);
  Log::Warning("该请求已弃用，请检查!");
}

void LobbyCtrl::GoToPVPScene() {
  HOOK(&LobbyCtrl::GoToPVPScene, this);
}

// --- LobbyView: what the window shows -------------------------------------------------------------------------------

PanelTables LobbyView::Tables() {
  return {.captions = {{"txt_Title", kLobbyTitle},
                       {"txt_Place", kLobbyPlace},
                       {"txt_Players", kLobbyPlayers},
                       {"txt_Join", kLobbyJoin},
                       {"txt_Back", kLobbyBack},
                       {"txt_Buffer", kLobbyBuffer},
                       {"txt_Rate", kLobbyRate},
                       {"txt_Waiting", kLobbyWaiting}},
          .clicks = {{"JoinButton", [this] { ctrl->OnJoinButtonClick(); }},
                     {"ButtonBack", [this] { ctrl->BackRequest(); }},
                     {"CloseBtn", [this] { CloseWindow(); }}}};
}

void LobbyView::OnCreated() {
  HOOK_OVER(&LobbyView::OnCreated, Component::OnCreated, this);
  ctrl = std::make_shared<LobbyCtrl>(*this);
  On<&LobbyView::Open>(UILobby::Show);
  On<&UIPanel::CloseWindow>(UILobby::Hide);
  On<&LobbyView::ToPVP>(UILobby::ToPVP);
  On<&LobbyView::UnblockToPVP>(UILobby::UnblockToPVP);
  On<&LobbyView::StartWaitTime>(UILobby::StartWaitTime);
  On<&LobbyView::UpdateReadyCount>(UILobby::UpdateReadyCount);
}

void LobbyView::OnStarted() {
  HOOK_OVER(&LobbyView::OnStarted, Component::OnStarted, this);
  if (simpleModel) Initial();
}

void LobbyView::Initial() {
  HOOK_OVER(&LobbyView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  Hide();
}

void LobbyView::Ready() {
  HOOK_OVER(&LobbyView::Ready, UIPanel::Ready, this);
  UIPanel::Ready();
  const kit::Node window(this);
  // The sliders take the current settings before the listeners are added, so that this first
  // filling is not handled as a move by the player.
  window["slider_buffer"].As<ui::Slider>().SetValue(float(FrameBuffers::Current().SMOOTH_BUFFER));
  window["slider_rate"].As<ui::Slider>().SetValue(float(Clock::TargetFrameRate()));
  window["txt_buffer"].Text(FrameBuffers::Current().SMOOTH_BUFFER);
  window["txt_rate"].Text(Clock::TargetFrameRate());
  AddSliderLisenter("slider_buffer", Act<&LobbyView::SliderBufferValue>(this));
  AddSliderLisenter("slider_rate", Act<&LobbyView::SliderRateValue>(this));
}

// The buffer has at least one frame, because without a buffer no frame would ever be merged.
void LobbyView::SliderBufferValue(float value) {
  HOOK(&LobbyView::SliderBufferValue, this, value);
  // The fraction is cut off before the limit applies: 3.7 gives 3, and 0.4 gives 0, which is
  // raised to 1.
  const int frames = std::max(int(value), 1);
  kit::Node(this)["txt_buffer"].Text(frames);
  FrameBuffers::Current().SMOOTH_BUFFER = frames;
}

void LobbyView::SliderRateValue(float value) {
  HOOK(&LobbyView::SliderRateValue, this, value);
  kit::Node(this)["txt_rate"].Text(int(value));
  Clock::SetTargetFrameRate(int(value));
}

void LobbyView::Open() {
  OpenWindow();
  // SetWorkState has to precede SetRoleBg: it builds the hero buttons and switches them off, so
  // that SetRoleBg finds no choice and clears the picture of an earlier one.
  ctrl->SetPlayName(model::Login().Nickname);
  ctrl->SetWorkState();
  ctrl->SetRoleBg();
  ctrl->SelectReady(false);
}

void LobbyView::ToPVP() {
  HOOK(&LobbyView::ToPVP, this);
  Destroy(&Owner());
  ctrl->GoToPVPScene();
}

void LobbyView::UnblockToPVP(bool unblock) {
  HOOK(&LobbyView::UnblockToPVP, this, unblock);
  ctrl->UnblockButton(unblock);
}

void LobbyView::UpdateReadyCount(int readyCount, int allCount) {
  HOOK(&LobbyView::UpdateReadyCount, this, readyCount, allCount);
  ctrl->UpdateReadyCount(readyCount, allCount);
}

void LobbyView::StartWaitTime(bool start) {
  HOOK(&LobbyView::StartWaitTime, this, start);
  const Action<> tick = Act<&LobbyView::ShowWaitTime>(this);
  // A tick may still be pending from an earlier start. Left alone, it would run beside the new one
  // and make the time go twice as fast, and a stop would not end it.
  CancelCall(tick);
  ctrl->SelectReady(start);
  if (!start) return;
  waitSeconds = 0;
  ShowWaitTime();
}

void LobbyView::ShowWaitTime() {
  HOOK(&LobbyView::ShowWaitTime, this);
  constexpr int kMinute = 60;
  const int waited = waitSeconds++;
  // Up to 59 the seconds stand alone; from 60 on, the text takes the seconds first and then the
  // minutes, so 75 gives 15 and 1.
  ctrl->UpdateWaitTime(waited < kMinute
                           ? TxTExtensions::txt_f(TxT::panel_seconds_f1, waited)
                           : TxTExtensions::txt_f(TxT::panel_minutes_f2, waited % kMinute, waited / kMinute));
  CallAfter(1, Act<&LobbyView::ShowWaitTime>(this));
}

TYPES(LobbyView, LobbyCtrl);
LIVE_FIELDS(LobbyView, ctrl);

}  // namespace game
