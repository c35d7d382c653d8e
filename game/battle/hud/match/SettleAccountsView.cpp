#include "game/battle/hud/match/SettleAccountsView.h"

#include "engine/input/Input.h"
#include "game/audio/AudioController.h"
#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/hud/HudActions.h"
#include "game/battle/rules/Parameters.h"
#include "game/data/Model.h"
#include "game/data/outings/Destination.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Config.h"
#include "game/framework/ui/kit/Front.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/News.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

// CauseOfDeath says that the player has left the match if nothing has killed the hero.
std::string CauseOfDeath(const PlayerEntity* fallen) {
  constexpr TxT kLeft{19152}, kFellToPlayer{19143}, kFellToMonsters{19144}, kFellToRadiation{19145};
  constexpr int kLethalRadiation = 100;
  if (!fallen) return TxTExtensions::txt(kLeft);
  PlayerEntity* killer = fallen->truth().playerMurder.Get();
  if (const IHpBar* known = killer ? killer->view().Bar() : nullptr)  // the name of a robot is known only to its figure
    return TxTExtensions::txt_f(kFellToPlayer, HudActions::Current().NameOf(*known));
  const bool hasPerished = fallen->truth().currHp <= 0;
  const TxT cause = fallen->Value(Prop_PVP::RADIATION) >= kLethalRadiation ? kFellToRadiation : kFellToMonsters;
  return TxTExtensions::txt(hasPerished ? cause : kLeft);
}

struct Ending {
  TxT title;
  const char* pose;  // of the hero: content/Pictures/Heroes has a picture of each
  const char* tag;   // the style of the emblem's plate
  const char* emblem;
  const char* sound;
  Color light = Color::White();  // at the place
};

Ending EndingOf(SettleAccountsType type) {
  constexpr TxT kFallen{19120}, kSurvived{19119}, kTimeIsUp{19121}, kLighthouseIsDark{19138};
  if (type == SettleAccountsType::Dead)
    return {kFallen, "lost", "LostTag", "skull", "Sound/defeat", Color::Hex(0x8080A8)};
  const bool lastCellTaken = model::Relay().currBatteryNum < 1;  // the last battery ends a match early
  if (type == SettleAccountsType::TimeOver && !lastCellTaken)
    return {kTimeIsUp, "late", "LateTag", "clock", "Sound/time_up", Color::Hex(0xB8BDFF)};
  const TxT title = type == SettleAccountsType::Winner ? kSurvived : kLighthouseIsDark;
  return {title, "won", "KeyTag", "trophy", "Sound/victory"};
}

}  // namespace

PanelTables SettleAccountsView::Tables() {
  return {.captions = {{"hopePoint", TxT::pvpSummary_hopePoint}, {"back_ok", TxT::panel_confirm}},
          .clicks = {{"ButtonExit", [this] {
                        OutingEnd::Of("").isRead = true;
                        GoToBuildScene();
                      }}}};
}

void SettleAccountsView::OnCreated() {
  HOOK_OVER(&SettleAccountsView::OnCreated, Component::OnCreated, this);
  On<&SettleAccountsView::Open>(UISettleAccounts::Show);
  On<&SettleAccountsView::OpenAsWon>(UISettleAccounts::Show);
  On<&SettleAccountsView::Remove>(UISettleAccounts::Delete);
  On<&SettleAccountsView::Remove>(UISettleAccounts::ToBuild);
  On<&SettleAccountsView::SetAcccountData>(UISettleAccounts::SetAcccountData);
}

void SettleAccountsView::Initial() {
  HOOK_OVER(&SettleAccountsView::Initial, HudPanel::Initial, this);
  constexpr Parameter kSecondsToLook{5601};
  HudPanel::Initial();
  defaultBackTime = Whole(kSecondsToLook);
}

void SettleAccountsView::SetAcccountData(const AcccountData& record) {
  HOOK(&SettleAccountsView::SetAcccountData, this, record);
  constexpr Config kHopeOfSurvivors = Config(10032);
  if (record.accountType == SettleAccountsType::None) return;
  const bool dead = record.accountType == SettleAccountsType::Dead;
  const Ending ending = EndingOf(record.accountType);
  Child("txt_Title").Text(ending.title);
  Child("Tag_n").Style(ending.tag);
  Child("Emblem").Icon(ending.emblem);
  ShowHeroAtPlace(ending.pose, ending.light);
  sound_ = ending.sound;
  const std::string downfall = dead ? CauseOfDeath(record.player.Get()) : "";
  OutingEnd::Of("").downfall = downfall;  // `isRead` stays: a player who gives up knows it before this record comes
  Child("txt_Fallen").Show(dead).Text(downfall);

  const PlayerInfo& player = model::Player();
  const int raised =
      std::min(player.currHopeValue + StaticData::Current().ConfigData<int>(kHopeOfSurvivors), player.maxHopeValue);
  const kit::Node hope = Child("txt_HopeAdd").Tint(dead ? kit::Ink::Text : kit::Ink::Good);
  dead ? hope.Text(TxT::pvpSummary_hopeValueDown, player.currHopeValue)
       : hope.Text(TxT::pvpSummary_hopeValueUp, raised);
}

void SettleAccountsView::ShowHeroAtPlace(const std::string& pose, Color light) {
  const std::string place = Destination::Of(GameScene::CurrentGSID()).picture;
  Child("Place_n").Icon(ui::Sprite::Find(place)).Tint(light);
  const std::shared_ptr<RelayRoleNet> role = model::Relay().RoleNetMain();
  const std::string hero = role ? fmt::format("Pictures/Heroes/{}-{}", role->RoleId, pose) : "";
  Child("Hero_n").Icon(ui::Sprite::Find(hero)).Tint(Lerp(Color::White(), light, 0.5f));
}

void SettleAccountsView::Open(bool failure) {
  HOOK(&SettleAccountsView::Open, this, failure);
  Child("txt_Failure").Show(failure).Text(TxT::Tip_Pvp_Lose);
  // All other windows are closed. The settings would look out from behind the result, and a question whether to go home
  // has become pointless.
  if (!IsVisible()) kit::LeaveEveryWindow();
  AudioController::Instance().SoundPlay(failure ? "Sound/defeat" : sound_);
  OpenWindow();
  StopRoutines();
  Run(AutoBack());
}

Routine SettleAccountsView::AutoBack() {
  HOOK_ROUTINE(&SettleAccountsView::AutoBack, this);
  const Vec2 pointer = Input::PointerPosition();
  for (int left = defaultBackTime; left >= 0; --left) {
    Child("BackText").Text(TxT::pvpSummary_backCountdown, left);
    if (left == 0) {
      // If the pointer has not moved, the player may have looked away.
      OutingEnd::Of("").isRead |= Input::PointerPosition() != pointer;
      GoToBuildScene();
    }
    AWAIT(Seconds(1));
  }
}

void SettleAccountsView::GoToBuildScene() {
  HOOK_AS("SettleAccountsCtrl.GoToBuildScene", &SettleAccountsView::GoToBuildScene, this);
  GameScene* scene = GameScene::scene();
  if (scene && !std::exchange(back, true)) scene->ToScene(GameSceneID::Main_Motel);
}

void SettleAccountsView::Remove() {
  HOOK(&SettleAccountsView::Remove, this);
  UIWindows::DeleteWindow(WindowID::SettleAccounts);
}

TYPES(SettleAccountsView);

}  // namespace game
