// The scene of a stop, from its beginning to its end.
#include "engine/render/Camera.h"
#include "engine/render/Daylight.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "game/audio/AudioController.h"
#include "game/base/heroes/WayHome.h"
#include "game/core/Application.h"
#include "game/core/GlobalConfig.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/framework/Configs.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/dialogs/BoxDetails.h"
#include "game/input/UICursor.h"
#include "game/input/camera/CameraRange.h"
#include "game/input/camera/SceneCamera.h"
#include "game/net/News.h"
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

constexpr int kStandAloneRole = 1001;
// The longest that Report waits for a move between bag and boot to end.
constexpr float kLongestMove = 20;     // seconds
constexpr float kBetweenLooks = 0.5f;  // seconds

// StatusOf returns the server's number for the end of a stop.
int StatusOf(int reason) {
  // A stop that was given up is reported with the same status as a death, because only kLeftByExit
  // is told apart.
  return int(reason == OffLineScene::kLeftByExit ? PVEFinishStatus::returnBuild : PVEFinishStatus::PlayerDie);
}

// The road map's music goes on at the stop, unless it is dark there.
void PlayRoadMusic() {
  constexpr int kByDay = 2201, kByNight = 2202;
  constexpr float kNightfall = 19, kVolume = 1.2f;
  const auto* light = World::Current().FindByType<Daylight>();
  // A scene without a Daylight counts as day. Nightfall itself is already dark: 18.9 plays the
  // day's music, 19 the evening's.
  const bool isDark = light && light->Hour() >= kNightfall;
  AudioController::Instance().BGMPlay(isDark ? kByNight : kByDay, isDark ? "BGM_Evening" : "BGM_Outing", kVolume);
}

// LookSouth keeps the hero above the middle of the picture, so that the health bar and the slots below it hide nobody
// who comes near from the south.
void LookSouth(Camera& camera) {
  constexpr float kAhead = 0.8f, kEndless = 10'000;  // metres
  auto& range = camera.Owner().GetOrAdd<CameraRange>();
  range.follow = {-kEndless, -kEndless, 2 * kEndless, 2 * kEndless};
  // Only kAhead is a limit that can be felt. The other numbers lie so far out that they never hold
  // the camera back at a stop.
  range.stray = {-kEndless, kAhead, 2 * kEndless, kEndless};
}

// The lambda confines the using enum to itself, so the window names do not spill into the rest of
// the file.
const std::vector<WindowID> kHudWindows = [] {
  using enum WindowID;
  return std::vector{PVPBlackScreen,         RoleOtherRoleTipPanel, MsgTip,
                     RoleKillBlood,          MainPVPPanel,          RoleEQMessageBox,
                     RoleCollectBarPanel,    RoleCalculatePanel,    RoleCollectItemBagPanel,
                     RoleItemListPanel,      RoleShowLog,           RolePickItemInfoPanel,
                     RoleGameInfoAboutPanel, RoleDamageInfoPanel,   RoleLogTyperInfoPanel,
                     RoleBloodBarOtherPanel, PVP_NewBagBgPanel,     PVP_RoleInfoEquipPanel,
                     RoleEquibInfoPanel,     PVPCastItemShopPanel,  RoleObjTagIconPanel,
                     GameDescPanel,          PVEMiniMapPanel,       PVENPCTalk,
                     PVECarTrunkPanel,       HouseMapPanel,         TeachLogShowPanel};
}();

}  // namespace

float GameOffLineSceneData::FactorAt(int pointID) const {
  // pointID counts from 1, so 2 gives pV2. A number outside 1 to 5, such as 0 before the first
  // point, gives the neutral factor 1.
  const float factors[] = {pV1, pV2, pV3, pV4, pV5};
  return pointID >= 1 && pointID <= int(std::size(factors)) ? factors[pointID - 1] : 1;
}

// Settles first whether the scene stands alone, then the settings, then the hero. The hero's
// registration leads to InitScene_Finish, which reads sceneData without a check, so the settings
// must be there before CreateHero.
void OffLineScene::OnCreated() {
  HOOK_OVER(&OffLineScene::OnCreated, GameScene::OnCreated, this);
  GameScene::OnCreated();
  Application().CanvasCheck();
  DungeonInfo& outing = model::Dungeon();
  roleNet = outing.heroNet;
  // The scene stands alone if it has no hero from the server or no outing is under way. The |=
  // keeps a true that was set beforehand.
  simpleModel |= !roleNet || !outing.IsInPVE();
  if (simpleModel) SimpleModel();  // must come before the NPCs ask how strong they are
  if (!sceneData) sceneData = Configs::Manager().GetData<GameOffLineSceneData>("Forest_01");
  // The defaults of the struct stand in if the configuration has no such entry, so sceneData is
  // not null from here on.
  if (!sceneData) sceneData = std::make_shared<GameOffLineSceneData>();
  CreateHero();
  // SimpleModel has marked the same outing as single, so a scene that stands alone does not
  // advance a drive either.
  if (!outing.isSingle) outing.NextPoint();
}

void OffLineScene::SimpleModel() {
  HOOK(&OffLineScene::SimpleModel, this);
  model::Dungeon().isSingle = true;
}

void OffLineScene::CreateHero() {
  // The place of birth is optional. Without it the hero appears at the origin and keeps the
  // default direction.
  const Object* born = World::Current().FindByTag(kBornTag);
  const int role = simpleModel ? kStandAloneRole : roleNet->RoleId;
  // The name ends in an underscore: role 1001 loads "PlayerCharacter/OffLine_1001_". What is
  // loaded serves as the template for the copy that becomes the hero.
  const Ref<Object> figure = game::Resources::Load(fmt::format("PlayerCharacter/OffLine_{}_", role));
  playerView = Copy(*figure, born ? born->Position().Flat() : Vec3{}, {}).Get<PlayerOffLineView>();
  if (const Object* look = born ? born->FindChild("LookPoint") : nullptr) playerView->Face(look->Position());
  // roleNet can be null only in a scene that stands alone, so this test also guards the
  // dereference.
  if (!simpleModel) playerView->InitData(*roleNet);
  playerView->SetEnabled(false);  // the hero's start fills the HUD, so the scene must start first
}

std::vector<MsgId> OffLineScene::MessageID() const {
  HOOK_OVER(&OffLineScene::MessageID, GameScene::MessageID, this);
  return {OffLineSceneCheck::InfoReady};
}

void OffLineScene::Process(IMessage& message) {
  HOOK_OVER(&OffLineScene::Process, GameScene::Process, this, message);
  if (message.ID != OffLineSceneCheck::InfoReady) return;
  // The hero's unit sends InfoReady too, with itself as the body. player is taken only from a body
  // that holds the view, but the scene is staged after either message.
  if (PlayerOffLineView** hero = message.Body ? message.Body->Get<PlayerOffLineView*>() : nullptr)
    player = &(*hero)->Owner();
  InitScene_Finish();
}

void OffLineScene::InitScene_Finish() {
  HOOK(&OffLineScene::InitScene_Finish, this);
  SceneCamera& eye = *camera();
  eye.Attach_CameraEffect();
  eye.SetCameraRotation(sceneData->cameraOutdoorRotation);
  eye.cameraOffset = sceneData->cameraOutdoorOffset;
  eye.cameraSpeed = sceneData->cameraOutdoorSpeed;
  // Without a main camera the eye keeps its own field of view, and no range is set.
  if (Camera* main = Camera::Main()) {
    eye.fov = main->fieldOfView;
    LookSouth(*main);
  }
  if (const PlayerOffLineView* hero = LNPCGlobalInfo::Manager()._PlayerView())
    eye.SetFollowTarget(&hero->Owner(), true);
  // This is one half of what EnterOnceReady waits for. EntryScene supplies the other half, and the
  // two may come in either order.
  isStaged_ = true;
  EnterOnceReady();
}

// EnterOnceReady enters the scene only when the loader is done. The loader removes its cover when the scene is entered,
// and would miss that while it is still working.
void OffLineScene::EnterOnceReady() {
  if (!isStaged_ || !isPrepared_) return;
  // The call must name GameScene. A virtual call would reach OffLineScene::EntryScene, which calls
  // EnterOnceReady again without end.
  GameScene::EntryScene();
  UICursor::SetCursor("Aim");
}

void OffLineScene::OnStarted() {
  HOOK_OVER(&OffLineScene::OnStarted, GameScene::OnStarted, this);
  // Lifts the hold that CreateHero has put on the hero.
  playerView->SetEnabled(true);
  InitScene_Start();
  PlayRoadMusic();
  GameScene::OnStarted();
  if (!simpleModel) Run(WatchTheBag());
}

Routine OffLineScene::WatchTheBag() {
  // CloseScene ends this loop by setting closed_. Until then the kept result lags behind the bag
  // by about half a second at most.
  while (!closed_) {
    KeepFinds();
    AWAIT(RealSeconds(kBetweenLooks));
  }
}

void OffLineScene::KeepFinds() {
  HOOK(&OffLineScene::KeepFinds, this);
  // Once the scene is closed, Report alone decides the result. A later call, for instance from
  // OnQuitting, would otherwise turn a stop that was given up into one left by the exit.
  if (!playerView || simpleModel || closed_) return;
  hasFallen_ = playerView->IsDead();
  // While the hero lives, each look keeps the result as if the hero were leaving by the exit now,
  // so a game that is cut off still brings the bag home.
  KeepResultOf(hasFallen_ ? kDied : kLeftByExit);
}

void OffLineScene::KeepResultOf(int reason) {
  // Any other reason keeps an empty list, which replaces the finds kept by earlier looks. The camp
  // value is kept in every case.
  model::Dungeon().KeepFinds(StatusOf(reason), reason == kLeftByExit ? playerView->Finds() : std::vector<ItemNet>{},
                             playerView->Numbers().campValue);
}

void OffLineScene::OnQuitting() {
  HOOK_OVER(&OffLineScene::OnQuitting, GameScene::OnQuitting, this);
  // One last look, so that finds made since the last round of WatchTheBag are not lost.
  KeepFinds();
  GameScene::OnQuitting();
}

void OffLineScene::InitScene_Start() {
  HOOK(&OffLineScene::InitScene_Start, this);
  // The windows are made ready before anything is opened or sent, because the messages below are
  // meant for panels among them.
  UIWindows::ReadyWindows(kHudWindows);
  if (GlobalConfig::IsOnPhone())
    UIWindows::ReadyWindows({WindowID::RoleSkillPanel, WindowID::RoleJoyStickPanel, WindowID::RoleCloseAllLv2Panel});
  else
    UIWindows::ReadyWindow(WindowID::PVP_RoleUseItemTipPanel);

  // Process has set player when the hero's view registered. That must have happened before the
  // scene starts, or the panels are handed null.
  MsgCenter::SendMsgEasy(PVP_RoleObjTagIconPanel::SetPlayerTransform, player.Get());
  MsgCenter::SendMsgEasy(PvP_RoleSkillPanel::SetPlayer, player.Get());
  UIWindows::OpenWindow(WindowID::PVEMiniMapPanel);
  UIWindows::OpenWindow(WindowID::TeachLogShowPanel);
  MsgCenter::SendMsgEasy(PVEMiniMapPanel::Player, player.Get());
  MsgCenter::SendMsgEasy(GameDescPanel::SetOfflineSceneDesc);
  if (!simpleModel) MsgCenter::SendMsgEasy(PvP_RoleInfo_New::InitRole, roleNet.get());
}

void OffLineScene::EntryScene() {
  HOOK_OVER(&OffLineScene::EntryScene, GameScene::EntryScene, this);
  // The loader's call only records that it is done. If the hero has not registered yet,
  // InitScene_Finish enters the scene later.
  isPrepared_ = true;
  EnterOnceReady();
}

Doing OffLineScene::Now() const {
  HOOK_OVER(&OffLineScene::Now, GameScene::Now, this);
  // hasFallen_ is as fresh as the last KeepFinds, so a hero who has died counts as on the way home
  // even before CloseScene is called.
  if (closed_ || hasFallen_) return Doing::WayHome;
  return model::Dungeon().isSingle ? Doing::Stop : Doing::DrivesStop;
}

void OffLineScene::BackScene() {
  HOOK_OVER(&OffLineScene::BackScene, GameScene::BackScene, this);
  // A dead hero or a closed scene has nothing left to give up, so no question is asked.
  if (playerView->state == CharactorState::Die || closed_) return;
  constexpr TxT kBootComesHome{22006};
  std::string question = TxTExtensions::txt(TxT::PVEbacktip);
  // On a drive the question gets a second line about the boot. A single stop shows the first line
  // alone.
  if (!model::Dungeon().isSingle) question += '\n' + TxTExtensions::txt(kBootComesHome);
  const BoxDetails theBagStays{.ok = {this, [this] { GiveUp(); }}, .stake = Stake::CannotBeUndone};
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowLeftOkCancel, question, theBagStays);
}

void OffLineScene::GiveUp() {
  // The assignment replaces the whole record, so its other fields fall back to their defaults.
  OutingEnd::Of(model::Dungeon().dungeonGUID) = {.isRead = true};  // the question has said that the bag stays
  CloseScene(kGivenUp);
}

void OffLineScene::CloseScene(int reason) {
  HOOK(&OffLineScene::CloseScene, this, reason);
  // The exchange sets the flag and tests its old value in one step, so a second call changes
  // neither the reason nor the report. The flag also stops WatchTheBag and KeepFinds.
  if (std::exchange(closed_, true)) return;
  if (playerView->IsDead() && reason == kLeftByExit) reason = kDied;  // the hero has died while the question was open
  playerView->sound->SearchSound(false);
  playerView->InitFinishData(reason);
  model::Dungeon().reason = reason;
  // Without an outing there is nothing to report. The return also keeps the lines below from using
  // roleNet, which may be null here.
  if (simpleModel) {
    Run(BeginAgain());
    return;
  }
  Run(Report(reason));
  model::Heroes().StopNpcWork(roleNet->RoleId);
  MsgCenter::SendMsgEasy(NpcEvent::StopNpcWork, roleNet->RoleId);
}

// Only the server's answer leads out of the scene, so Report repeats the result until it is answered.
Routine OffLineScene::Report(int reason) {
  // The result is kept before the wait, so that a game closed during those seconds still has it.
  KeepResultOf(reason);
  // Things on their way between the bag and the boot must count in only one of them.
  const auto isMoving = [this] { return playerView->checkItem || playerView->setItem; };
  if (isMoving()) {
    // Looks every tenth of a second, about 200 times at most. After 20 seconds the report goes out
    // even if something is still on its way.
    for (float waited = 0; isMoving() && waited < kLongestMove; waited += 0.1f) AWAIT(RealSeconds(0.1f));
    // The move may have changed the bag, so the finish data and the kept result are made again
    // before finishItem is copied.
    playerView->InitFinishData(reason);
    KeepResultOf(reason);
  }
  const int campValue = playerView->Numbers().campValue;
  std::vector<ItemNet> items = playerView->Numbers().finishItem;
  while (id() == sceneID) {
    DungeonInfo& outing = model::Dungeon();
    // A single stop hands its items over once: with three items the first call passes three, and
    // each repeat passes none. On a drive each repeat passes the full list again.
    if (outing.isSingle)
      outing.DungeoFinishSingle(StatusOf(reason), std::exchange(items, {}), campValue);  // the boot keeps them
    else
      outing.DungeoFightFinish(items, campValue);
    AWAIT(TimeToReportAgain());
  }
}

Routine OffLineScene::BeginAgain() {
  AWAIT(Seconds(1));
  ExitScene();  // otherwise the windows would keep the bag of the last round
  Scenes::Load(Scenes::ActiveName());
}

void OffLineScene::ExitScene() {
  // The base class leaves the scene first, and then MainPVPView is told to delete its contents.
  HOOK_OVER(&OffLineScene::ExitScene, GameScene::ExitScene, this);
  GameScene::ExitScene();
  MsgCenter::SendMsgEasy(MainPVPView::Delete);
}

void OffLineScene::SetSearchRoomRandomRule() {
  HOOK(&OffLineScene::SetSearchRoomRandomRule, this);
  // A stop without a "Room" is left alone, and GetOrAdd keeps a second call from adding a second
  // controller.
  if (Object* room = World::Current().FindByName("Room")) room->GetOrAdd<PVESearchDoorRandomCtrller>();
}

void OffLineScene::OnBattaleStart() {
  HOOK(&OffLineScene::OnBattaleStart, this);
}

void OffLineMapScene::OnStarted() {
  HOOK_OVER(&OffLineMapScene::OnStarted, GameScene::OnStarted, this);
  GameScene::OnStarted();
  PlayRoadMusic();
  // InitialScenes makes the map panel ready, so it must come before the window is opened.
  InitialScenes();
  UIWindows::OpenWindow(WindowID::PVEMapPanel);
}

void OffLineMapScene::AllRequestOK() {
  HOOK(&OffLineMapScene::AllRequestOK, this);
  // Naming GameScene avoids a loop, since this class's own EntryScene calls AllRequestOK. Unlike a
  // stop, the map has no hero to wait for and is entered at once.
  GameScene::EntryScene();
}

void OffLineMapScene::InitialScenes() {
  HOOK(&OffLineMapScene::InitialScenes, this);
  UIWindows::ReadyWindows({WindowID::PVEMapPanel, WindowID::PVECarTrunkPanel, WindowID::MsgTip});
}

Doing OffLineMapScene::Now() const {
  HOOK_OVER(&OffLineMapScene::Now, GameScene::Now, this);
  return Doing::RoadMap;
}

void OffLineMapScene::EntryScene() {
  HOOK_OVER(&OffLineMapScene::EntryScene, GameScene::EntryScene, this);
  AllRequestOK();
}

void OffLineMapScene::ExitScene() {
  HOOK_OVER(&OffLineMapScene::ExitScene, GameScene::ExitScene, this);
  GameScene::ExitScene();
  UIWindows::CloseWindow(WindowID::MsgTip);
}

void OffLineMapScene::BackScene() {
  HOOK_OVER(&OffLineMapScene::BackScene, GameScene::BackScene, this);
  // The scene does not close itself here. It leaves the question, and what follows from it, to
  // whoever handles the message.
  MsgCenter::SendMsgEasy(RoadMap::AskToGoHome);
}

TYPES(OffLineScene, OffLineMapScene, GameOffLineSceneData);

}  // namespace game::offline
