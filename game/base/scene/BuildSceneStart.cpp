// The steps that bring BuildScene to life, in their order, and the one that ends it.
#include <fmt/ranges.h>

#include "engine/core/Preferences.h"
#include "engine/render/Camera.h"
#include "engine/render/Lighting.h"
#include "engine/scene/World.h"
#include "game/audio/AudioController.h"
#include "game/base/avatar/CharactorView.h"
#include "game/base/day/DayMgr.h"
#include "game/base/day/SunRiseView.h"
#include "game/base/guests/GuestManager.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/base/night/UnitManager.h"
#include "game/base/scene/BuildScene.h"
#include "game/base/yard/BuildSceneMap.h"
#include "game/base/yard/BuildStore.h"
#include "game/core/Application.h"
#include "game/core/GlobalConfig.h"
#include "game/core/Logger.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/ArmInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/data/tables/rows/Outings.h"
#include "game/framework/Configs.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/UIWindows.h"
#include "game/input/KeyInput.h"
#include "game/input/camera/SceneCamera.h"
#include "game/net/News.h"
#include "game/net/handlers/TellAtHome.h"
#include "game/net/requests/DayRequests.h"

namespace game {
namespace {

constexpr float kPhysicsStep = 0.02f;
constexpr float kBuildingsWait = 3;
constexpr int kBuildingsWaits = 3;
constexpr int kPortalRows = 1000;
constexpr TxT kSettingsLost{28105};

const char* SettingsName(GameSceneID id) {
  if (IDExtensions::IsMainBuild(id)) return "GameBuildSceneData";
  return IDExtensions::IsTeachMainBuild(id) ? "GameTeachBuildSceneData" : "GameTeachSceneData";
}

Int2 ConfiguredCell(Config x, Config z) {
  return {ConfigExtensions::Value<int>(x), ConfigExtensions::Value<int>(z)};
}

void TellOfLostSettings() {
  const bool settings = Preferences::TakeLoss(), keys = KeyInput::TakeLoss();
  if (settings || keys) TellAtHome(TxTExtensions::txt(kSettingsLost));
}

void TellOfForgottenOrders() {
  constexpr TxT kComma{10519}, kNothingPaid_f1{11026};
  std::vector<std::string> names;
  for (const int id : std::exchange(PerWorld<ForgottenOrders>(), {}).heroes)
    if (const auto* hero = StaticData::Current().StaticFix<RoleFix>(id)) names.push_back(hero->defaultName);
  if (names.empty()) return;
  TellAtHome(TxTExtensions::txt_f(kNothingPaid_f1, fmt::format("{}", fmt::join(names, TxTExtensions::txt(kComma)))));
}

}  // namespace

void BuildScene::OnCreated() {
  HOOK_OVER(&BuildScene::OnCreated, GameScene::OnCreated, this);
  GameScene::OnCreated();
  sceneData = Configs::Manager().GetData<GameBuildSceneData>(SettingsName(GSID()));
  if (!sceneData) sceneData = std::make_shared<GameBuildSceneData>();
  Application().CanvasCheck();
}

void BuildScene::OnStarted() {
  HOOK_OVER(&BuildScene::OnStarted, GameScene::OnStarted, this);
  GameScene::OnStarted();
  camera()->SetBlind(true);
  if (const Camera* eye = Camera::Main()) camera()->fov = eye->fieldOfView;  // or it would drift during loading
  model::Relay().Initialize();
  InitialScenes();
  MsgCenter::SendMsgEasy(UIMainBuild::Hide);
  MsgCenter::SendMsgEasy(UIDepot::Hide);
  Clock::SetStepLength(kPhysicsStep);
  if (IDExtensions::IsTeachMainBuild(GSID())) CallAfter(1, Act<&BuildScene::OnBuildOk>(this), 1);
}

void BuildScene::InitialScenes() {
  HOOK(&BuildScene::InitialScenes, this);
  UIWindows::ReadyWindow(WindowID::MsgTip);  // ExitScene of the last yard has deleted it
  if (IsMotel()) {
    UIWindows::ReadyWindowsOf(WindowHome::InTheMotel);
    TellOfLostSettings();
    TellOfForgottenOrders();
  }
  if (IDExtensions::IsTeach(GSID())) UIWindows::ReadyWindow(WindowID::TeachLogPanel);
  if (GlobalConfig::Current().platform != Platform::STANDALONE) UIWindows::ReadyWindow(WindowID::Input);
  MsgCenter::SendMsgEasy(TeachPanel::SetSp_Build);
  CreateMap();
}

void BuildScene::CreateMap() {
  constexpr const char* kMaterials = "Scene/Build/Node/Materials/";
  constexpr const char* kTextures = "Scene/Build/Node/Textures/";
  auto& map = Object::Create("SceneMap").Add<BuildSceneMap>();
  buildMap = &map;
  map.cameraOffsetBuild = sceneData->cameraOffsetBuild;
  map.normalMaterial = Resources::Load<Material>("marker_square", kMaterials);
  map.occupyMaterial = Resources::Load<Material>("marker_square_gblue", kMaterials);
  map.obstacleMaterial = Resources::Load<Material>("marker_square_gred", kMaterials);
  map.normalTex = Resources::Load<Texture>("marker_square", kTextures);
  map.normalUsingTex = Resources::Load<Texture>("marker_square_using", kTextures);
  if (IsMotel()) {
    map.buildSpaceMin = ConfiguredCell(Config::BuildSpaceMinX, Config::BuildSpaceMinZ);
    map.buildSpaceMax = ConfiguredCell(Config::BuildSpaceMaxX, Config::BuildSpaceMaxZ);
  } else {
    map.buildSpaceMin = sceneData->teachMinPos;
    map.buildSpaceMax = sceneData->teachMinPos + sceneData->teachOffSet;
  }
}

std::vector<MsgId> BuildScene::MessageID() const {
  HOOK_OVER(&BuildScene::MessageID, GameScene::MessageID, this);
  return {BuildSceneCheck::AllMapReady, BuildSceneCheck::AllBuildReady, BuildSceneCheck::AllRequestOK};
}

void BuildScene::Process(IMessage& message) {
  HOOK_OVER(&BuildScene::Process, GameScene::Process, this, message);
  if (id() == kLeft) return;  // the player was sent to another scene during loading
  switch (message.ID) {
    case BuildSceneCheck::AllMapReady:
      if (IsMotel()) Run(WaitForAllBuildData(kBuildingsWait, kBuildingsWaits));
      if (IDExtensions::IsTeach(GSID())) MsgCenter::SendMsgEasy(BuildSceneCheck::AllBuildReady);
      break;
    case BuildSceneCheck::AllBuildReady:
      InitialCharacter();
      ScanAStar();
      IsMotel() ? UpdateBgm() : AudioController::Instance().BGMStop();
      break;
    case BuildSceneCheck::AllRequestOK:
      AllRequestOK();
      break;
  }
}

Routine BuildScene::WaitForAllBuildData(float waitTime, int waitNumber) {
  HOOK(&BuildScene::WaitForAllBuildData, this, waitTime, waitNumber);
  return WaitForBuildings(waitTime, waitNumber);
}

Routine BuildScene::WaitForBuildings(float waitTime, int waitNumber) {
  for (; waitNumber > 0 && !model::Buildings().allBuildingsLoaded; --waitNumber) AWAIT(Seconds(waitTime));
  if (model::Buildings().allBuildingsLoaded) {
    BuildingsInfo::List buildings;
    for (const auto& entry : model::Buildings().allBuildings) buildings.push_back(entry.second);
    MsgCenter::SendMsgEasy(BuildSceneBuilding::LoadConstruction, buildings);
  } else {
    Logger::LogError("waiting-timeout! [all buildings loaded]");
    Application().ReLogin();
  }
}

void BuildScene::InitialCharacter() {
  HOOK(&BuildScene::InitialCharacter, this);
  oldMan = Resources::LoadGO("Role_OldMan", "Character/Role/");
  const GridNode* born = buildMap->GetNodeGrid(sceneData->bornPos.at(GameBuildSceneData::kAvatarPlace));
  oldMan->Add<CharactorView>().Initial(born ? born->nodePosition : Vec3{});
  InitialCamera(oldMan.Get());
  if (IsMotel()) {
    StartDay();
    CreatePortal();
    CreateStore();
    // While the connection is being restored, no request can leave. The clock then runs on locally until the server's
    // update of the day sets it after the reconnection.
    if (model::Player().dayReady && !DayAndNightRequest().Request()) model::Player().recordTime = true;
  } else {
    oldMan->SetLocalScale({});
  }
  npcMgr = &Owner().Add<NpcMgr>();
  npcMgr->Initial();
  if (IsMotel()) Owner().Add<GuestManager>();
  guestSimu = Owner().Add("MotelSimulationManager");
  MsgCenter::SendMsgEasy(BuildSceneCheck::AllRequestOK);
}

void BuildScene::InitialCamera(Object* man) {
  HOOK(&BuildScene::InitialCamera, this, man);
  SceneCamera& eye = *camera();
  eye.SetBlind(false);
  eye.Attach_CameraEffect();
  eye.Attach_CameraGesture();
  eye.Attach_EventRaycaster();
  eye.SetCameraRotation(sceneData->cameraRotation);
  eye.cameraSpeed = sceneData->cameraSpeed;
  roleTrans_ = man;
  eye.SetFollowTarget(man, sceneData->cameraOffset, true);
}

void BuildScene::StartDay() {
  if (Object* sun = World::Current().FindByName("SunLight")) sun->Add<SunRiseView>().Initial();
  Owner().Add<DayMgr>().Initial();
}

void BuildScene::CreatePortal() {
  HOOK(&BuildScene::CreatePortal, this);
  Object& portals = Object::Create("PortalObj");
  const int count = ConfigExtensions::Value<int>(Config::InitPVEPortalCount) + model::Player().addPortal;
  for (int number = 1; number <= count; ++number) {
    const auto* place = StaticData::Current().StaticFix<PVEPortalFix>(kPortalRows + number);
    Object* portal = place ? Resources::LoadGO("Goods/Special/PVEPortal/PvePortal") : nullptr;
    if (!portal) return;
    portal->SetParent(&portals);
    portal->SetPosition({float(place->PosX), 0, float(place->PosZ)});
  }
}

void BuildScene::CreateStore() {
  HOOK(&BuildScene::CreateStore, this);
  if (Object* store = World::Current().FindByName("BuildStoreOBJ")) store->Add<BuildStore>();
}

void BuildScene::AllRequestOK() {
  HOOK(&BuildScene::AllRequestOK, this);
  MsgCenter::SendMsgEasy(UIMainPanel::Show);
  MsgCenter::SendMsgEasy(UIInputPanel::Show);
  MsgCenter::SendMsgEasy(UIMainPanel::UpdateBuildAndHope);
  UIWindows::OpenWindow(WindowID::RoleState);
  PVPBackLog();
  MsgCenter::SendMsgEasy(EventSceneCheck::StartEvent);
  if (IsMotel())
    UIWindows::ReadyWindows({WindowID::RoleSelectPanel, WindowID::AdvicePanel, WindowID::NewAchievementPanel});
  GameScene::EntryScene();
  if (IDExtensions::IsTeach(GSID())) UIWindows::DeleteWindow(WindowID::Input);
}

void BuildScene::PVPBackLog() {
  HOOK(&BuildScene::PVPBackLog, this);
  while (!model::Arms().messageStringStack.empty()) {
    const std::string text = model::Arms().PopMessage();
    if (!text.empty()) MsgCenter::SendMsgEasy(BuildMessageLog::ShowString, text);
  }
}

// The loader calls EntryScene when the assets are loaded, which is too early, so it does nothing here: AllRequestOK
// calls GameScene::EntryScene.
void BuildScene::EntryScene() {
  HOOK_OVER(&BuildScene::EntryScene, GameScene::EntryScene, this);
}

void BuildScene::ExitScene() {
  HOOK_OVER(&BuildScene::ExitScene, GameScene::ExitScene, this);
  if (npcMgr) npcMgr->FinishTasks();
  OutingEnd::ForgetAll();  // how the last outing ended is no news of the next one
  GameScene::ExitScene();
  MsgCenter::SendMsgEasy(UIMainPanel::Delete);
  MsgCenter::SendMsgEasy(UILobby::ToPVP);
  UIWindows::DeleteWindow(WindowID::MsgTip);  // the yard's messages matter nowhere else
  AudioController::Instance().BGMStop();
}

TYPES(BuildScene);

Doing BuildScene::Now() const {
  HOOK_OVER(&BuildScene::Now, GameScene::Now, this);
  if (!IsMotel()) return Doing::Lesson;
  const UnitManager* units = UnitManager::Instance();
  switch (units ? units->stage : NightStage::Day) {
    case NightStage::Dusk:
      return Doing::Supper;
    case NightStage::Fight:
      return Doing::Watch;
    case NightStage::Dawn:
      return Doing::Morning;
    case NightStage::Day:
      break;
  }
  const RelayInfo& match = model::Relay();
  return match.role_pvpe && IDExtensions::IsPVP(match.targetGSID) ? Doing::AtThePortal : Doing::Day;
}

void BuildScene::OnDestroyed() {
  HOOK_OVER(&BuildScene::OnDestroyed, GameScene::OnDestroyed, this);
  GameScene::OnDestroyed();
  PerWorld<Lighting>().fog = true;  // CameraBuild may have switched it off
}

}  // namespace game
