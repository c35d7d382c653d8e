// What the button "Set out" does for each kind of mission. A match is requested at once; every other request waits
// until the hero has reached the portal.
#include "game/base/heroes/Departure.h"
#include "game/base/work/HeroFacts.h"
#include "game/battle/lobby/RelayGameUtil.h"
#include "game/core/MatchPlaces.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/outings/PortalInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/outings/Teach_PveModel.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/CarRules.h"
#include "game/data/rules/Visits.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/MatchRequests.h"
#include "game/outings/island/PVE_IslandModel.h"
#include "game/outings/launcher/ParkedDepartures.h"
#include "game/outings/launcher/RedarPanelView.h"

namespace game {
namespace {

constexpr int kIslandMission = 5000;
constexpr TxT kFetchTheCan{683}, kCanTomorrow{684}, kOutEnough{21706}, kNoHeroFree{1166}, kHeroIsOutAlready{20803};
constexpr Vec3 kLessonPortal{38.5f, 0, 33.5f};

const std::string& GuidOf(int heroId) {
  return model::Heroes().allHeroNet[heroId]->heroGUID;
}

void Walk(int heroId, NpcAiState state, Vec3 goal) {
  MsgCenter::SendMsgEasy(NpcEvent::SetNpcWork, NpcMsgBase{heroId, state, goal, goal});
}

ItemInfo PriceOfTheBoat() {
  const auto* island = StaticData::Current().StaticFix<MarchMissionFix>(kIslandMission);
  return Stock::Of(IdentityValueType::Energy, island ? island->CastValue : 0);
}

std::string WhyNoBoat() {
  return Stock::CanPay(PriceOfTheBoat()) ? "" : TxTExtensions::txt(TxT::outMission_tip2);
}

bool IsCanToFetch() {
  constexpr int kToFetch = PlayerInfo::kGasBonusHeld | PlayerInfo::kGasOfDayOpen;
  return (model::Player().gasState & kToFetch) == kToFetch;
}

std::string WhyNoDrive() {
  const auto& config = StaticData::Current().AllStaticFix<ConfigFix>();
  const auto car = model::Buildings().Find(model::Dungeon().carData.CarGUID);
  const bool isAWreck = car && car->State() == BuildState::Broken;
  const float petrol = model::Player().gas;
  const rules::Refusal no = rules::MayDrive(Departure::IsCarInPieces(), isAWreck, petrol, config);
  if (no == rules::Refusal::TooLittlePetrol)
    return TxTExtensions::txt_f(IsCanToFetch() ? kFetchTheCan : kCanTomorrow, rules::LeastPetrol(config), petrol);
  return no == rules::Refusal::None ? "" : TxTExtensions::txt(TxT(no));
}

// If the player closes the game during a match, the hero still stands at the portal after the next sign-in.
bool IsHeroAtPortal() {
  const auto& heroes = model::Heroes().allHeroNet.Values();
  if (!NetRequest::Awaited(PvpPortalStartRequest::kRoute.route).empty()) return true;
  return std::ranges::any_of(heroes, [](const auto& hero) { return hero->currNpcState == NpcAiState::GoPVP; });
}

// A parked request names its hero. A request without a hero has never been parked.
bool Send(const auto& request) {
  return !request.heroGUID.empty() && request.Request();
}

class Launcher : public IParkedDepartures {
 public:
  static Launcher* Instance() {
    static Launcher launcher;
    return &launcher;
  }

  bool SendParked(TaskType task) override {
    Face& face = Face::facade();
    switch (task) {
      case TaskType::PVETask:
        return SetSail(face.ModifyModel<PVE_IslandModel>().start);
      case TaskType::OffLine:
        return Send(face.ModifyModel<PVE_OffLineModel>().req);
      case TaskType::OffLineMap:
        return Send(face.ModifyModel<PVE_OffLineMapModel>().dungeonStartRequest);
      default:
        return false;
    }
  }

 private:
  bool SetSail(const PVE_IslandStartRequest& order) {
    model::Relay().fare.reset();  // now the request holds the fare
    return !order.heroGUID.empty() && RequestLock::Pay({PriceOfTheBoat()}, order);
  }
};

}  // namespace

// WhyNot returns why the chosen hero may not set out for the open mission; empty if the hero may.
std::string RedarPanelCtrl::WhyNot() const {
  const MarchMissionFix& mission = *m_marchMission;
  const auto task = TaskType(mission.BehaviorType);
  if (sRId == 0) return TxTExtensions::txt(kNoHeroFree);
  if (const auto no = rules::MayVisit(mission, model::Missions().GetMissionCount(mission.MissionID).used);
      no != rules::Refusal::None)
    return TxTExtensions::txt(TxT(no));
  if (task == TaskType::TeachPve) return "";
  if (task == TaskType::PVPTask) {
    if (IsHeroAtPortal()) return TxTExtensions::txt(kHeroIsOutAlready);
    if (mission.OutCount > heroes::Record(sRId).GetActivityCout(ActivityType::OutCout))
      return TxTExtensions::txt_f(kOutEnough, heroes::Role(sRId).defaultName);
    return mission.UseTicketCheck && TicketCount() < 1 ? TxTExtensions::txt(TxT::NoEnoughTicket) : "";
  }
  if (const TxT reason = Departure::WhyNobodyGoes(); reason != TxT::null_null) return TxTExtensions::txt(reason);
  return task == TaskType::PVETask ? WhyNoBoat() : task == TaskType::OffLineMap ? WhyNoDrive() : "";
}

std::string RedarPanelCtrl::LastCall() const {
  constexpr TxT kSoonTooLate{21019};
  constexpr int kSoon = 180;
  const auto task = TaskType(m_marchMission->BehaviorType);
  const bool isAtAnyTime = task == TaskType::PVPTask || task == TaskType::TeachPve;
  return isAtAnyTime || Departure::SecondsToSetOut() > kSoon
             ? ""
             : TxTExtensions::txt_f(kSoonTooLate, FormatClock(Departure::SecondsToSetOut()));
}

void RedarPanelCtrl::GoBtnCallBack() {
  HOOK(&RedarPanelCtrl::GoBtnCallBack, this);
  if (!m_marchMission) return;
  switch (TaskType(m_marchMission->BehaviorType)) {
    case TaskType::PVPTask:
      return OnJoinButtonClick();
    case TaskType::PVETask:
      return OnJoinPVE();
    case TaskType::TeachPve:
      return OnJoinTeachPve();
    case TaskType::OffLineMap:
      return OnJoinOffLineMap();
    case TaskType::OffLine:
      return OnJoinOffLine();
    default:
      return;
  }
}

bool RedarPanelCtrl::PVEOutAvailable() {
  HOOK(&RedarPanelCtrl::PVEOutAvailable, this);
  const TxT refusal = sRId == 0 ? TxT::outMission_tip1 : Departure::WhyNobodyGoes();
  if (refusal != TxT::null_null) kit::Tell(refusal);
  return refusal == TxT::null_null;
}

void RedarPanelCtrl::SendToPortal(TaskType task, NpcAiState state) {
  MsgCenter::SendMsgEasy(UIRoleState_Panel::Refresh, sRId, task);
  Walk(sRId, state, model::Portal().GetPortalHeroPos());
  MsgCenter::SendMsgEasy(UIRedarPanel::Hide);
}

void RedarPanelCtrl::OnJoinButtonClick() {
  HOOK(&RedarPanelCtrl::OnJoinButtonClick, this);
  const GameSceneID scene = RelayGameUtil::MissionIDToGSID(m_marchMission->SceneID);
  model::Relay().targetGSID = scene;
  if (sRId == 0) return kit::Tell(TxT::outMission_tip1);
  Dictionary<int, std::string> arms;
  for (const auto& [slot, guid] : chooseArmDic)
    if (!guid.empty()) arms.Add(int(slot), guid);
  RelayGameUtil::SetOut(*model::Heroes().allHeroNet[sRId], scene, PlayerCount(), arms);
  MsgCenter::SendMsgEasy(UIRedarPanel::Hide);
}

int RedarPanelCtrl::PlayerCount() {
  HOOK(&RedarPanelCtrl::PlayerCount, this);
  const MatchPlace* place = FindMatchPlace(model::Relay().targetGSID);
  if (!place) return 1;
  // The settings may lower the number of players in matches of these sizes.
  constexpr struct {
    int spawns;
    Config setting;
    int most;
  } kSizes[] = {
      {16, Config::PvpPlayerCount, 16}, {4, Config::PVPPlayerCount2, 4}, {1, Config::PVESinglePlayerCount, 4}};
  for (const auto& [spawns, setting, most] : kSizes) {
    if (spawns != place->spawns) continue;
    playerCount = ConfigExtensions::Value<int>(setting);
    return playerCount >= 1 && playerCount <= most ? playerCount : most;
  }
  return playerCount = place->spawns;
}

void RedarPanelCtrl::OnJoinPVE() {
  HOOK(&RedarPanelCtrl::OnJoinPVE, this);
  if (const std::string reason = WhyNoBoat(); !reason.empty()) return kit::Tell(reason);
  if (!PVEOutAvailable()) return;
  PVE_IslandStartRequest& request = Face::facade().ModifyModel<PVE_IslandModel>().start;
  request.heroGUID = GuidOf(sRId);
  request.weapons = ChosenArms();
  RelayInfo& match = model::Relay();
  match.Initialize();
  match.role_pvpe = true;
  match.roleId_pvpe = sRId;
  match.fare = Stock::SetAside({PriceOfTheBoat()});
  MsgCenter::SendMsgEasy(BuildObj::SetPortalMove, false);
  SendToPortal(TaskType::PVETask, NpcAiState::GoPVP);
}

void RedarPanelCtrl::OnJoinTeachPve() {
  HOOK(&RedarPanelCtrl::OnJoinTeachPve, this);
  if (sRId == 0) return kit::Tell(TxT::outMission_tip1);
  Face::facade().ModifyModel<Teach_PveModel>().selectRoleId = sRId;
  MsgCenter::SendMsgEasy(UIRedarPanel::Hide);
  Walk(sRId, NpcAiState::GoTargetPoint, kLessonPortal);
  const int lesson = m_marchMission->MissionID;
  if (lesson == 7001) Face::facade().SendNotice(ProcessID::Start_PVE_Teach);
  if (lesson == 7002) Face::facade().SendNotice(ProcessID::Start_Smk_Teach);
  MsgCenter::SendMsgEasy(TeachMain::RedarControl, false);
}

void RedarPanelCtrl::OnJoinOffLine() {
  HOOK(&RedarPanelCtrl::OnJoinOffLine, this);
  if (!PVEOutAvailable()) return;
  model::Dungeon().isSingle = true;
  DungeonSingleStartRequest& request = Face::facade().ModifyModel<PVE_OffLineModel>().req;
  request.sceneID = m_marchMission->SceneID;
  request.missionID = m_marchMission->MissionID;
  request.heroGUID = GuidOf(sRId);
  request.weapons = ChosenArms();
  model::Relay().roleId_pvpe = sRId;
  SendToPortal(TaskType::OffLine, NpcAiState::GoPVP);
}

void RedarPanelCtrl::OnJoinOffLineMap() {
  HOOK(&RedarPanelCtrl::OnJoinOffLineMap, this);
  if (!PVEOutAvailable()) return;
  if (const std::string reason = WhyNoDrive(); !reason.empty()) return kit::Tell(reason);
  model::Relay().roleId_pvpe = sRId;
  model::Dungeon().isMap = true;
  DungeonStartRequest& request = Face::facade().ModifyModel<PVE_OffLineMapModel>().dungeonStartRequest;
  request.heroGUID = GuidOf(sRId);
  request.weapons = ChosenArms();
  MsgCenter::SendMsgEasy(BuildObj::SetPortalMove, false);
  SendToPortal(TaskType::OffLineMap, NpcAiState::GoPVE);
}

PROVIDES(IParkedDepartures, Launcher::Instance());

TYPES(PVE_OffLineModel, PVE_OffLineMapModel);

}  // namespace game
