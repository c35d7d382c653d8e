/*
 * Turns the general battle scene into a match: it adds the fog, the windows of each mode, the
 * music, the notice of open exits and the question before giving up. OnStarted decides whether a
 * sample is played, and simpleModel then steers later steps, up to the wiping of the relay model.
 * InitServices, InitScene_Start and InitScene_Finish let the base go first, because they build on
 * what it has set up. Once the loop runs, SyncFrame does the work of each tick.
 */
#include "game/battle/scene/PVPScene.h"

#include "game/audio/AudioController.h"
#include "game/battle/LocalMatch.h"
#include "game/battle/hud/match/MainBeach.h"
#include "game/battle/lockstep/FrameService.h"
#include "game/battle/map/GamePVPSceneData.h"
#include "game/battle/net/RelayLockstepNet.h"
#include "game/battle/net/SimulateRelayLockstepNet.h"
#include "game/battle/places/BattlePlace.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/MonsterService.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/rules/SafeZones.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Outings.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/input/camera/SceneCamera.h"
#include "game/net/News.h"

namespace game {
namespace {

constexpr int kMatchMusic = 9001;

}  // namespace

void PVPScene::OnStarted() {
  HOOK_OVER(&PVPScene::OnStarted, LockstepScene::OnStarted, this);
  // The flag must be settled before the base begins the start, since later steps branch on it. A
  // scene already set to play its sample stays so, even if there are role nets.
  simpleModel = simpleModel || model::Relay().roleNets.empty();
  LockstepScene::OnStarted();
}

void PVPScene::ClearServices() {
  HOOK_OVER(&PVPScene::ClearServices, LockstepScene::ClearServices, this);
  LockstepScene::ClearServices();
  if (simpleModel) model::Relay().Initialize();  // the next scene would otherwise take the sample for its match
}

void PVPScene::SimpleModel() {
  HOOK_OVER(&PVPScene::SimpleModel, LockstepScene::SimpleModel, this);
  PrepareSampleMatch(GSID(), simpleMaxRole);
}

void PVPScene::InitServices() {
  HOOK_OVER(&PVPScene::InitServices, LockstepScene::InitServices, this);
  LockstepScene::InitServices();
  Service<StateService>().IsClientMode = simpleModel;
}

void PVPScene::InitScene_Start() {
  HOOK_OVER(&PVPScene::InitScene_Start, LockstepScene::InitScene_Start, this);
  LockstepScene::InitScene_Start();
  // The cast is unchecked and rests on simpleModel, which stands for a match over the simulated
  // net.
  if (simpleModel) static_cast<SimulateRelayLockstepNet&>(Service<INetworkService>()).PlayReferee();
  Service<MonsterService>().level = 1;
  InitFOV();
  // The tests are independent, so an id that passes several of them gets the windows of each mode.
  if (IDExtensions::IsPharosPVP(GSID())) InitPharos();
  if (IDExtensions::IsFuelPVP(GSID())) InitFuel();
  if (IDExtensions::IsPlumbumPVP(GSID())) InitPlumbum();
  if (IDExtensions::IsZPharosPVP(GSID())) InitZPharos();
  MsgCenter::SendMsgEasy(GameDescPanel::SetPVPSceneDesc, GSID());
  UIWindows::ReadyWindows({WindowID::Chat, WindowID::SettleAccounts, WindowID::RoleKillsLivesPanel});
  UIWindows::OpenWindow(WindowID::PVEMiniMapPanel);
}

void PVPScene::InitPharos() {
  HOOK(&PVPScene::InitPharos, this);
  UIWindows::ReadyWindows(
      {WindowID::MiniMapPanel, WindowID::RoleBatteryShowPanel, WindowID::RoleMapDisPanel, WindowID::PVPGreenScreen});
  // This mode must have a zone. It is announced after the windows are readied, so that the panels
  // are there to take the news.
  CurrentZone()->Announce();
}

void PVPScene::InitZPharos() {
  HOOK(&PVPScene::InitZPharos, this);
  UIWindows::ReadyWindows({WindowID::RoleMapDisPanel, WindowID::PVPGreenScreen, WindowID::RoleBatteryShowPanel});
  CurrentZone()->Announce();
}

void PVPScene::InitFuel() {
  HOOK(&PVPScene::InitFuel, this);
  UIWindows::ReadyWindow(WindowID::MainBeach);
}

void PVPScene::InitPlumbum() {
  HOOK(&PVPScene::InitPlumbum, this);
  // InitFuel comes first because it readies the MainBeach window, whose controller the next line
  // fetches.
  InitFuel();
  Face::facade().RetrieveCtrl<MainBeach_Ctrl>()->EnergyPart(false);
}

void PVPScene::InitFOV() {
  HOOK(&PVPScene::InitFOV, this);
  fov = &FOVCenter::Cover(world().place->drawing);
}

void PVPScene::InitScene_Finish() {
  HOOK_OVER(&PVPScene::InitScene_Finish, LockstepScene::InitScene_Finish, this);
  LockstepScene::InitScene_Finish();
  AudioController::Instance().BGMPlay(kMatchMusic, "BGM_Match", 1);
  AnnounceMatch();
}

void PVPScene::SyncFrame() {
  HOOK(&PVPScene::SyncFrame, this);
  BattleStage::SyncFrame();
  ShowClocks(IDExtensions::IsFuelPVP(GSID()));
  if (CurrentZone()) TellOfOpenExits();
  WatchTheWayOut();
}

// TellOfOpenExits is for matches with a zone. The others have the strip of clock and fuel, which says it.
void PVPScene::TellOfOpenExits() {
  const auto* mission = StaticData::Current().StaticFix<MarchMissionFix>(IDExtensions::GetMarchID(GSID()));
  // The frame count times the length of a tick gives the time played. Were kTick 0.5 and
  // ThornsShowTime 60, the exits would count as open from frame 120 on. Without a row, or with
  // IsThornsShow off, no notice comes.
  const bool open =
      mission && mission->IsThornsShow && Service<FrameService>().selfFrame * kTick >= mission->ThornsShowTime;
  // The flag is exchanged only once open holds, so earlier ticks leave it false and the text is
  // posted a single time.
  if (open && !std::exchange(toldOfOpenExits_, true)) PostToHud(PVP_RoleShowLogPanel::ShowStringData, mission->OutText);
}

void PVPScene::CameraClose(int room) {
  HOOK(&PVPScene::CameraClose, this, room);
  roomID = room;
  // inPortal and the black screen stay on until CameraOpen ends them, so each close needs its
  // open.
  Service<IInputService>().inPortal = true;
  MsgCenter::SendMsgEasy(PvP_RoleBlackScreenPanel::Open);
}

void PVPScene::CameraOpen(int room) {
  HOOK(&PVPScene::CameraOpen, this, room);
  Service<IInputService>().inPortal = false;
  if (std::exchange(roomID, room) != room) {
    ApplyCamera(room >= 1);
    MsgCenter::SendMsgEasy(room >= 1 ? PvP_MiniMapPanel::Hide : PvP_MiniMapPanel::Show);
  }
  camera()->SetFollowTarget(MainFigure(), true);
  MsgCenter::SendMsgEasy(PvP_RoleBlackScreenPanel::Close);
}

void PVPScene::PlayerDead(PlayerEntity& player) {
  HOOK(&PVPScene::PlayerDead, this, player);
}

void PVPScene::MonsterDead(MonsterEntity& monster) {
  HOOK(&PVPScene::MonsterDead, this, monster);
}

void PVPScene::BackScene() {
  HOOK_OVER(&PVPScene::BackScene, LockstepScene::BackScene, this);
  // The answer may come after the battle has ended, so the action keeps a Ref to the world and
  // tests it before use.
  const Action<> giveUp = [battle = Ref<BattleWorld>(&world())] {
    OutingEnd::Of("") = {.isRead = true};  // the question has already told the player
    if (battle) battle->services.GetService<IInputService>()->OffLine();
  };
  kit::AskForGood(TxT::menu_backMotelMsg, giveUp);
}

// Now says that the match is over as soon as it has ended for the local player. It is over also for a player whom the
// game server has signed out, because they cannot get back into a match.
Doing PVPScene::Now() const {
  HOOK_OVER(&PVPScene::Now, LockstepScene::Now, this);
  // Now may be asked while there is no world. The lookups then yield null, and only the relay
  // model and the sign-in decide.
  const PlayerService* players = HasWorld() ? world().services.GetService<PlayerService>() : nullptr;
  const PlayerEntity* own = players ? players->mainPlayer.Get() : nullptr;
  const bool isOut = own && (own->isDead() || own->truth().scoreData);
  // A sample needs no sign-in, so IsSignedIn is asked only for a real match.
  const bool isOver = model::Relay().isGameOver != 0 || !(simpleModel || RelayLockstepNet::IsSignedIn());
  return isOut || isOver ? Doing::MatchsEnd : Doing::Match;
}

void PVPScene::ExitScene() {
  HOOK_OVER(&PVPScene::ExitScene, LockstepScene::ExitScene, this);
  LockstepScene::ExitScene();
  MsgCenter::SendMsgEasy(MainPVPView::Delete);
  MsgCenter::SendMsgEasy(UISettleAccounts::ToBuild);
}

TYPES(PVPScene);

}  // namespace game
