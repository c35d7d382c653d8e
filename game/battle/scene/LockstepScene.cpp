/*
 * Carries a battle from loading to its end. OnStarted builds the world with its services and
 * windows, then sends two messages that Process turns into the lockstep controller and a timed
 * wait for `sceneReady`. If that succeeds, the camera and HUD are set up and LockstepReady starts
 * the run; otherwise the scene is given up. During the run, the scene keeps the camera in range,
 * offers the way out at an exit, and turns deaths and the end of the match into a value in the
 * relay's record. Most methods need `world_`, which lives from InitServices to ClearServices.
 */
#include "game/battle/scene/LockstepScene.h"

#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/WindowFrame.h"
#include "game/battle/hud/HudActions.h"
#include "game/battle/hud/match/MainBeach.h"
#include "game/battle/input/InputService.h"
#include "game/battle/map/GamePVPSceneData.h"
#include "game/battle/map/PVPSceneMap.h"
#include "game/battle/net/SimulateRelayLockstepNet.h"
#include "game/battle/places/BattlePlace.h"
#include "game/battle/robots/Walking.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/views/ViewService.h"
#include "game/core/Application.h"
#include "game/core/GlobalConfig.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/rules/Situations.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/Front.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/input/UICursor.h"
#include "game/input/camera/CameraRange.h"
#include "game/input/camera/SceneCamera.h"

namespace game {
namespace {

// OnCreated changes the step length of the shared clock, so OnDestroyed puts this value back for
// the scenes that follow.
constexpr float kUsualPhysicsStep = 0.02f;

// Nearer than kSeenAround to the edge of a place, the camera looks away from it. The hero strays no farther from the
// middle of the picture than kStray, or he would come under the clock, the health bar or the buttons for thumbs. On a
// phone the rules of the place at the left are wider.
constexpr Vec2 kSeenAround{9, 7};
// The numbers are x, y, width and height. The hero may thus stray from -3 to 3 sideways, but on a
// phone from -2 to 3, so only the left side is tighter.
constexpr Rect kStray{-3, -2, 6, 3.2f}, kStrayOnPhone{-2, -2, 5, 3.2f};
constexpr float kEndless = 10'000;

// The values of the match record's `isGameOver`.
constexpr int kRejoin = 0, kToResult = 1, kToMotel = 2;

void ReadyBattleWindows(GameSceneID place) {
  using enum WindowID;
  UIWindows::ReadyWindows({PVPBlackScreen,         RoleOtherRoleTipPanel,  MsgTip,
                           RoleKillBlood,          MainPVPPanel,           RoleEQMessageBox,
                           RoleCollectBarPanel,    RoleCalculatePanel,     RoleCollectItemBagPanel,
                           RoleItemListPanel,      RoleObjTagIconPanel,    RoleShowLog,
                           RolePickItemInfoPanel,  RoleGameInfoAboutPanel, RoleDamageInfoPanel,
                           RoleLogTyperInfoPanel,  RoleBloodBarOtherPanel, PVP_NewBagBgPanel,
                           PVP_RoleInfoEquipPanel, RoleEquibInfoPanel,     PVPCastItemShopPanel});
  // LockstepReady opens this window under the same condition. The two tests must stay alike, or it
  // would open a window that was not made ready here.
  if (!IDExtensions::IsTeachPVE(place)) UIWindows::ReadyWindow(GameDescPanel);
  UIWindows::ReadyWindow(PVEMiniMapPanel);
  if (GlobalConfig::IsOnPhone())
    UIWindows::ReadyWindows({RoleSkillPanel, RoleJoyStickPanel, RoleCloseAllLv2Panel});
  else
    UIWindows::ReadyWindow(PVP_RoleUseItemTipPanel);
}

// Every player who comes here gets a health bar, but the noises are split: the local player is
// registered as the one who hears, the others as sources. `noise` is null if the view is no
// INoise, and is sent on like that.
void IntroduceToHud(PlayerEntity& player) {
  INoise* noise = dynamic_cast<INoise*>(&player.view());
  MsgCenter::SendMsgEasy(PvP_RoleBloodBarPanel::SetWhichIHpBar, player.view().Bar(), true);
  if (!player.isMain()) return MsgCenter::SendMsgEasy(PvP_RoleOtherRoleTipPanel::SetOtherINoise, noise, true);
  MsgCenter::SendMsgEasy(PvP_RoleOtherRoleTipPanel::SetHearDis, 1.0f);
  MsgCenter::SendMsgEasy(PvP_RoleOtherRoleTipPanel::SetMianPlayer, noise);
}

}  // namespace

// Throws instead of following a null pointer before InitServices or after ClearServices. Code that
// may run without a battle must test first, as RelayGameOver does.
BattleWorld& LockstepScene::world() const {
  HOOK(&LockstepScene::world, this);
  if (!world_) throw std::logic_error("the scene has no battle");
  return *world_;
}

void LockstepScene::OnCreated() {
  HOOK_OVER(&LockstepScene::OnCreated, GameScene::OnCreated, this);
  GameScene::OnCreated();
  Application().CanvasCheck();
  // One lockstep tick is split into `FixedTimes` physics steps. If a tick took 0.06 seconds and
  // `FixedTimes` were 3, each step would take 0.02.
  Clock::SetStepLength(GlobalConfig::LockTime.ToFloat() / float(GlobalConfig::Current().FixedTimes));
}

void LockstepScene::OnStarted() {
  HOOK_OVER(&LockstepScene::OnStarted, GameScene::OnStarted, this);
  GameScene::OnStarted();
  const bool begun = Guarded("the start of a battle", [this] {
    if (simpleModel) SimpleModel();
    InitServices();
    InitScene_Start();
  });
  // After a failed start neither message below is sent, so no controller is made and no wait
  // begins.
  if (!begun) return OnSceneReady_Error();
  // Both messages can follow at once, because a place loads in one go, with its things.
  MsgCenter::SendMsgEasy(PVPSceneCheck::SceneMapReady);
  // This message must come second: the first one adds the controller that will set `sceneReady`,
  // and this one starts the wait for it.
  MsgCenter::SendMsgEasy(PVPSceneCheck::NodeCollisionReady);
}

void LockstepScene::OnDestroyed() {
  HOOK_OVER(&LockstepScene::OnDestroyed, GameScene::OnDestroyed, this);
  GameScene::OnDestroyed();
  Clock::SetStepLength(kUsualPhysicsStep);
  ClearServices();
}

// Does nothing, so that the scene is not entered before the lockstep is ready. LockstepReady calls
// GameScene's version by name when the time has come.
void LockstepScene::EntryScene() {
  HOOK_OVER(&LockstepScene::EntryScene, GameScene::EntryScene, this);
}

std::vector<MsgId> LockstepScene::MessageID() const {
  HOOK_OVER(&LockstepScene::MessageID, GameScene::MessageID, this);
  return {PVPSceneCheck::SceneMapReady, PVPSceneCheck::NodeCollisionReady, PVPSceneCheck::LockstepReady};
}

void LockstepScene::Process(IMessage& message) {
  HOOK_OVER(&LockstepScene::Process, GameScene::Process, this, message);
  if (message.ID == PVPSceneCheck::SceneMapReady) OnMapReady();
  if (message.ID == PVPSceneCheck::NodeCollisionReady) OnThingReady();
  // A match over the relay gets here by message. A battle without one calls LockstepReady directly
  // from OnSceneReady_OK.
  if (message.ID == PVPSceneCheck::LockstepReady) LockstepReady();
}

void LockstepScene::SimpleModel() {
  HOOK(&LockstepScene::SimpleModel, this);
}

// Makes the world first, because everything after it hangs on it. The network service is not added
// here but in InitScene_Start, which picks it by `IsClientMode`.
void LockstepScene::InitServices() {
  HOOK(&LockstepScene::InitServices, this);
  controller = &Object::Create("LockstepController");
  model_ = GameData::Held();
  world_ = std::make_unique<BattleWorld>(GSID(), model::Relay());
  world_->stage = this;
  world_->services.table.viewTans = controller;
  world_->services.AddService<IInputService, InputService>();
  world_->services.AddService<IViewService, ViewService>();
  world_->LoadPlace();
}

void LockstepScene::InitScene_Start() {
  HOOK(&LockstepScene::InitScene_Start, this);
  Object& holder = Object::Create("RelayLockstepNet");
  const bool alone = Service<StateService>().IsClientMode;
  IRelayTransportMaker* relay = Provided<IRelayTransportMaker>();
  // A battle on its own needs no relay, because SimulateRelayLockstepNet takes its place. For any
  // other, the exception ends the start, and OnStarted goes on to OnSceneReady_Error.
  if (!alone && !relay) throw std::runtime_error("there is no way to a relay");
  world_->services.AddService<INetworkService>(alone ? holder.Add<SimulateRelayLockstepNet>()
                                                     : relay->AddTransport(holder));
  // The network service has to be added before this call, so that it is there when the services
  // are initialised.
  world_->InitServices();
  ReadyBattleWindows(GSID());
}

void LockstepScene::OnMapReady() {
  HOOK(&LockstepScene::OnMapReady, this);
  InitialLockstep();
}

void LockstepScene::InitialLockstep() {
  HOOK(&LockstepScene::InitialLockstep, this);
  lockstep = &controller->Add<LockstepController>();
  // The callback only sets the flag. WaitForSceneReady watches it and does the rest.
  lockstep->onReady = [self = Ref<LockstepScene>(this)] { self->sceneReady = true; };
}

void LockstepScene::OnThingReady() {
  HOOK(&LockstepScene::OnThingReady, this);
  Run(WaitForSceneReady(1, 9));
}

Routine LockstepScene::WaitForSceneReady(float waitTime, int waitNumber) {
  HOOK_ROUTINE(&LockstepScene::WaitForSceneReady, this, waitTime, waitNumber);
  // The two arguments are simply multiplied: 1 and 9 give a single deadline nine seconds ahead, in
  // real time.
  const double deadline = Clock::RealTime() + waitTime * float(waitNumber);
  AWAIT(Until([this, deadline] { return sceneReady || Clock::RealTime() >= deadline; }));
  // The flag decides, not the clock, so a scene that becomes ready just at the deadline still
  // counts as ready.
  sceneReady ? OnSceneReady_OK() : OnSceneReady_Error();
}

void LockstepScene::OnSceneReady_OK() {
  HOOK(&LockstepScene::OnSceneReady_OK, this);
  InitScene_Finish();
  INetworkService& network = Service<INetworkService>();
  // With a relay, the client reports that it has loaded, and the run waits for the LockstepReady
  // message. Alone, there is nobody to wait for, so the connection is declared open and the run
  // starts at once.
  if (!Service<StateService>().IsClientMode) return network.ReportLoaded();
  network.IsConnected = true;
  LockstepReady();
}

// The other players must not wait for this client, and its hero must come home.
void LockstepScene::OnSceneReady_Error() {
  HOOK(&LockstepScene::OnSceneReady_Error, this);
  Log::Warning("该请求已弃用，请检查!");
  model::Relay().isGameOver = kToMotel;
  // A start can fail before the world has its services, so this is judged by the sample flag and
  // the place, and no service is asked.
  const bool alone = simpleModel || !IDExtensions::IsPVP(GSID());
  if (IRelayTransportMaker* relay = alone ? nullptr : Provided<IRelayTransportMaker>()) relay->AbandonMatch();
  ToScene(GameSceneID::Main_Motel);
}

// A sample that was started on its own, without a signed-in player, has no motel to return to, so it begins again.
void LockstepScene::ToScene(int target_id) {
  HOOK_OVER(script::overload<void(int)>(&LockstepScene::ToScene), GameScene::ToScene, this, target_id);
  // Without the test of `sceneReady`, a sample that cannot get ready would load itself over and
  // over, because OnSceneReady_Error also leaves through here.
  if (!simpleModel || !sceneReady || !model::Login().UserID.empty()) return GameScene::ToScene(target_id);
  Leave();
  Scenes::Load(Scenes::ActiveName());
}

void LockstepScene::InitScene_Finish() {
  HOOK(&LockstepScene::InitScene_Finish, this);
  camera()->Attach_CameraEffect();
  if (const Camera* eye = Camera::Main()) camera()->fov = eye->fieldOfView;
  ApplyCamera(false);
  camera()->SetFollowTarget(MainFigure(), true);
  MsgCenter::SendMsgEasy(PvP_RoleBlackScreenPanel::Close);
  MsgCenter::SendMsgEasy(PvP_RoleSkillPanel::StoneShow);
  MsgCenter::SendMsgEasy(PvP_RoleJoyStickPanel::Show);
  MsgCenter::SendMsgEasy(PvP_RoleLv2PanelControlPanel::Show);
  MsgCenter::SendMsgEasy(PvP_RoleSkillPanel::Show);

  // A figure implies that there is a main player, so `mainPlayer` can be followed below without a
  // test of its own.
  if (Object* figure = MainFigure()) {
    MsgCenter::SendMsgEasy(PVP_RoleObjTagIconPanel::SetPlayerTransform, figure);
    MsgCenter::SendMsgEasy(PVPServices::SetMainViewTrans, figure);
    MsgCenter::SendMsgEasy(PVPServices::SetMainView, &Service<PlayerService>().mainPlayer->view());
  }
  // IntroduceToHud asks for the player's view, so players without a ViewComponent are passed over.
  for (PlayerEntity* player : AllPlayers())
    if (player->Has<ViewComponent>()) IntroduceToHud(*player);
  UIWindows::OpenWindow(WindowID::PVPBlackScreen);
}

void LockstepScene::AnnounceMatch() const {
  const RelayInfo& match = world().match;
  // The match may hold no role for the local player. The panels then get 0 as role and as kills.
  const std::shared_ptr<RelayRoleNet> own = match.RoleNetMain();
  MsgCenter::SendMsgEasy(PvP_RoleBatteryShowPanel::SetBattery, match.currBatteryNum);
  MsgCenter::SendMsgEasy(PvP_RoleBatteryShowPanel::Show);
  MsgCenter::SendMsgEasy(PvP_MiniMapPanel::Show);
  MsgCenter::SendMsgEasy(PvP_RoleMapDisPanel::Show);
  MsgCenter::SendMsgEasy(PvP_MiniMapPanel::SetTargetPos, world().sceneData->worldCenter.ToFloat());
  MsgCenter::SendMsgEasy(PvP_MiniMapPanel::SetRoleTransform, MainFigure());
  MsgCenter::SendMsgEasy(PvP_RoleMapDisPanel::SetWhichRole, own ? own->RoleId : 0);
  MsgCenter::SendMsgEasy(PvP_RoleMapDisPanel::SetRoleTrans, MainFigure());
  MsgCenter::SendMsgEasy(PVP_RoleKillsLivesPanel::SetLive, match.currRoleNum);
  MsgCenter::SendMsgEasy(PVP_RoleKillsLivesPanel::SetKill, own ? own->kill : 0);
  MsgCenter::SendMsgEasy(PVP_RoleKillsLivesPanel::Show);
}

void LockstepScene::ShowClocks(bool withFuel) {
  auto* strip = Face::facade().RetrieveCtrl<MainBeach_Ctrl>();
  if (!strip || model::Relay().roleNets.empty()) return;  // the record of a match that is over has no roles
  Guarded("the clocks of a match", [&] {
    strip->SyncFrame_Time();
    if (withFuel) strip->SyncFrame_Fuel();
  });
}

void LockstepScene::LockstepReady() {
  HOOK(&LockstepScene::LockstepReady, this);
  GameScene::EntryScene();
  UICursor::SetCursor("Aim");
  if (!IDExtensions::IsTeachPVE(GSID())) UIWindows::OpenWindow(WindowID::GameDescPanel);
  // `lockstep` comes from InitialLockstep, so SceneMapReady must have been handled before. The run
  // starts last, when the scene has been entered.
  lockstep->StartRun();
}

void LockstepScene::ClearServices() {
  HOOK(&LockstepScene::ClearServices, this);
  world_.reset();
}

void LockstepScene::WatchTheWayOut() {
  const PlayerEntity* own = Service<PlayerService>().mainPlayer.Get();
  auto* hands = dynamic_cast<InputService*>(&Service<IInputService>());
  if (!own || !hands) return;
  const std::optional<size_t> exit = ExitAhead();
  // FeelWayOut may answer Stand or Ask only if `isAtStep` is true, because both branches below
  // read `exit` without a test.
  const WayOut::Next next = hands->FeelWayOut({.isAtStep = exit.has_value(),
                                               .isHunted = HudActions::Current().IsChased(),
                                               .health = own->truth().currHp.ToFloat(),
                                               .canAsk = AnswersFor(Now()).unseen == Unseen::StandsStill});
  if (next == WayOut::Next::Stand) TellNote(*own, TxTExtensions::txt(WhatTheStepDoes(*exit)));
  if (next == WayOut::Next::Ask) AskToLeave(WhatTheStepDoes(*exit));
}

void LockstepScene::AskToLeave(TxT whatTheStepDoes) {
  HOOK(&LockstepScene::AskToLeave, this, whatTheStepDoes);
  constexpr TxT kLeave{22002}, kLeaveNow{22013}, kStay{22014};
  const Action<> leave(this, [this] {
    // The answer may come long after the question, when the battle is gone. The input service is
    // therefore looked up when the player answers, not kept from the time of asking.
    auto* hands = HasWorld() ? dynamic_cast<InputService*>(&Service<IInputService>()) : nullptr;
    if (hands) hands->TakeTheStepOut();
  });
  const std::string question = TxTExtensions::txt(kLeaveNow) + "\n" + TxTExtensions::txt(whatTheStepDoes);
  kit::AskWhich(question, {kLeave, leave}, {kStay, {}});
}

TxT LockstepScene::WhatTheStepDoes(size_t) const {
  constexpr TxT kEndsTheMatch{21728};
  return kEndsTheMatch;
}

// Returns the index of an exit that is near both in a straight line and on foot, or nothing.
// Height is ignored in the first test.
std::optional<size_t> LockstepScene::ExitAhead() const {
  constexpr float kOneStep = 2.3f;  // metres; an exit takes players from the cells beside it, too
  constexpr size_t kCellsOfAStep = 5;
  const Vec3 place = Service<PlayerService>().mainPlayer->Get<OPPositionComponent>().value.ToFloat();
  const std::vector<Vec3>& exits = world().sceneData->exitPoints;
  const auto near = std::ranges::find_if(exits, [&](Vec3 exit) { return (exit - place).Flat().Length() < kOneStep; });
  if (near == exits.end()) return std::nullopt;
  const PVPSceneMap& map = *world().map;
  const Int2 from = map.GetNodeOnMap(place);
  WalkMap ground = OpenGround(map);
  // ToolsService marks the cell that a player steps onto as an obstacle. The hero's own cell is
  // opened again, so that the search can start from it.
  ground.SetWalkable(from, true);
  const size_t cells = ground.FindPath(from, map.GetNodeOnMap(*near)).size();
  // An empty path means that there is no way. More than five cells mean a detour, such as round a
  // wall, although the exit is less than 2.3 metres off.
  return cells > 0 && cells <= kCellsOfAStep ? std::optional<size_t>(near - exits.begin()) : std::nullopt;
}

void LockstepScene::ApplyCamera(bool indoors) {
  const GamePVPSceneData& place = *world_->sceneData;
  camera()->SetCameraRotation((indoors ? place.cameraIndoorRotation : place.cameraOutdoorRotation).ToFloat());
  camera()->cameraOffset = (indoors ? place.cameraIndoorOffset : place.cameraOutdoorOffset).ToFloat();
  camera()->cameraSpeed = (indoors ? place.cameraIndoorSpeed : place.cameraOutdoorSpeed).ToFloat();
  KeepLookInside(indoors);
}

// KeepLookInside saves a corner from showing more of the land around the place than of the place. An island has only
// the sea around it. Rooms lie outside the place.
void LockstepScene::KeepLookInside(bool indoors) const {
  Camera* eye = Camera::Main();
  if (!eye) return;
  const PlaceArea& open = world_->place->drawing.areas.front();
  auto& range = eye->Owner().GetOrAdd<CameraRange>();
  // The margin is taken off at both sides: an area 60 wide with its corner at 0 leaves 9 to 51,
  // which is a width of 42.
  range.follow = {float(open.corner.x) + kSeenAround.x, float(open.corner.y) + kSeenAround.y,
                  float(open.Width()) - 2 * kSeenAround.x, float(open.Depth()) - 2 * kSeenAround.y};
  if (open.IsIsland()) range.follow = {-kEndless, -kEndless, 2 * kEndless, 2 * kEndless};
  range.exits = world_->sceneData->exitPoints;
  range.stray = Stray();
  range.SetEnabled(!indoors);
}

// Towards an open window the hero does not stray at all, or it would hide the hero and whoever attacks.
Rect LockstepScene::Stray() const {
  const Rect usual = GlobalConfig::IsOnPhone() ? kStrayOnPhone : kStray;
  float left = usual.Min().x, right = usual.Max().x;
  const float middle = ui::ScreenSize().x / 2;
  for (const Ref<ui::WindowFrame>& frame : kit::OpenFrames()) {
    const ui::Area window = frame->Box().ScreenArea();
    // Only a window wholly in one half of the screen closes that side; one across the middle
    // changes nothing. With a window at the right, the usual range of -3 to 3 becomes -3 to 0, and
    // with windows on both sides the width is 0.
    if (window.min.x > middle) right = 0;
    if (window.max.x < middle) left = 0;
  }
  return {left, usual.y, right - left, usual.height};
}

void LockstepScene::OnFrame() {
  Camera* eye = Camera::Main();
  // Windows open and close during play, so the stray is worked out anew in each frame. There is no
  // range to update until ApplyCamera has made one.
  if (CameraRange* range = eye ? eye->Owner().Get<CameraRange>() : nullptr) range->stray = Stray();
}

Object* LockstepScene::MainFigure() const {
  PlayerEntity* player = Service<PlayerService>().mainPlayer.Get();
  return player ? player->view().Figure() : nullptr;
}

void LockstepScene::SyncSystem(const SystemInputs& infos) {
  HOOK(&LockstepScene::SyncSystem, this, infos);
  BattleStage::SyncSystem(infos);
}

void LockstepScene::SyncSystem_BuyItem(const BuyItemInfo& info) {
  HOOK(&LockstepScene::SyncSystem_BuyItem, this, info);
  BattleStage::SyncSystem_BuyItem(info);
}

void LockstepScene::FovTarget(Object* figure) {
  HOOK(&LockstepScene::FovTarget, this, figure);
  if (fov && fov->center) fov->center->InitTarget(figure);
}

// A player who trades blows with the local player is shown through the fog for a second.
void LockstepScene::Attack_PlayerToPlayer(PlayerEntity& sender, PlayerEntity& reciver) {
  HOOK(&LockstepScene::Attack_PlayerToPlayer, this, sender, reciver);
  if (!fov || (!reciver.isMain() && !sender.isMain())) return;
  // The one to be shown is the opponent: the sender if the local player was hit, otherwise the
  // player who was hit.
  fov->ForceView(dynamic_cast<ViewPlayer*>(&(reciver.isMain() ? sender : reciver).view()), 1);
}

void LockstepScene::OnNetPlayerDead(int deadNr, int deadRe) {
  HOOK(&LockstepScene::OnNetPlayerDead, this, deadNr, deadRe);
  // Deaths of other players end nothing here; only the local player's own number goes on.
  if (deadNr != world_->match.actorNr) return;
  if (deadRe != PlayerEndReport::kKilled)
    return RelayGameOver(deadRe == PlayerEndReport::kEscaped ? kToResult
                         : deadRe == PlayerEndReport::kLeft  ? kToMotel
                                                             : kRejoin);
  // The flag lets only the first of a death and a game over start the routine. Nothing is lost,
  // because both reasons lead to the result.
  if (!showPlayBack) Run(PlayBackDeath(1));
}

void LockstepScene::OnNetGameOver() {
  HOOK(&LockstepScene::OnNetGameOver, this);
  if (!showPlayBack) Run(PlayBackDeath(2));
}

// `overReason` is 1 if the local player was killed, and 2 if the match is over.
Routine LockstepScene::PlayBackDeath(int overReason) {
  HOOK_ROUTINE(&LockstepScene::PlayBackDeath, this, overReason);
  // Set before the wait, so that a game over which arrives during the grey picture does not start
  // a second routine.
  showPlayBack = true;
  if (overReason == 1) {
    camera()->CameraEffect_GrayScale(1);
    AWAIT(Seconds(playBackTime));
    camera()->CameraEffect_GrayScale(0);
    world_->match.failure = true;
  }
  RelayGameOver(overReason ? kToResult : kRejoin);
}

void LockstepScene::RelayGameOver(int over) {
  HOOK(&LockstepScene::RelayGameOver, this, over);
  // The record is written before the connection is cut, so whatever Disconnect sets off already
  // finds the new value. Without a world, only the record changes.
  model::Relay().isGameOver = over;
  if (INetworkService* network = world_ ? world_->services.GetService<INetworkService>() : nullptr)
    network->Disconnect();
}

TYPES(LockstepScene);

}  // namespace game
