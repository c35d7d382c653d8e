#include "game/base/yard/BuildingKind.h"

#include "game/data/tables/rows/BuildType.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/net/handlers/JobSteps.h"

namespace game {
namespace {

using Building = std::shared_ptr<BuildingNet>;
using Id = WindowID;

template <MsgId message>
void EnterByGuid(const Building& building) {
  MsgCenter::SendMsgEasy(message, building->buildingGUID);
}

template <MsgId message>
void Enter(const Building& building) {
  MsgCenter::SendMsgEasy(message, building);
}

void EnterTheRepairShop(const Building&) {
  MsgCenter::SendMsgEasy(RepairToolShop::Show);
}

template <MsgId message>
void Make(const Building& building) {
  MsgCenter::SendMsgEasy(message, BuildFunc::Make, building);
}

template <WindowID window>
void Open(const Building&) {
  UIWindows::OpenWindow(window);
}

void TendThePlot(const Building& plot) {
  const bool ripe = plot->State() == BuildState::Making &&
                    std::ranges::any_of(plot->progressDict.Values(), [](auto& job) { return job->buildLeftTime <= 0; });
  MsgCenter::SendMsgEasy(ripe ? SeedingPanel::ProductPlant : SeedingPanel::Show, plot);
}

void LookIntoTheCabinet(const Building&) {
  kit::Tell("兵器架占位使用");
  Log::Info("the weapon cabinet has no job");
}

constexpr BuildingKind::Crew kWorkers{NpcAiState::WorkMake, TxT::UIState_Agent, TxT::role_inWork};
constexpr TxT kTurret{11006}, kArm{11007}, kMakingArms{11013}, kMakeArms{13012};

constexpr BuildingKind kKinds[] = {
    {.type = BuildType::None, .panel = Id::ConstructControl},
    {.type = BuildType::Fence, .panel = Id::ConstructControl},
    {.type = BuildType::ThroughDoor, .panel = Id::ConstructControl},
    {.type = BuildType::VegetationPool,
     .panel = Id::ConstructControl,
     .entry = Id::VegetationPoolEnterPanel,
     .enter = EnterByGuid<VgtaionPoolDevelop::OpenEnterPanel>,
     .work = {{.open = TendThePlot}},
     .jobMoves = true},
    {.type = BuildType::BigIronDoor, .panel = Id::ConstructControl},
    {.type = BuildType::CraftsmanTable,
     .panel = Id::ConstructControl_CraftsmanTable,
     .work = {{Make<BuildMakeComponentPanel::Show>, TxT::build_make_part, TxT::build_task_part}},
     .crew = kWorkers,
     .agent = {{1001, TxT::UIAgent_Craf}},
     .mostAtOnce = Config::ProduceSelectMax},
    {.type = BuildType::MixMachine, .panel = Id::ConstructControl, .mostAtOnce = Config::ComposeSelectMax},
    {.type = BuildType::CrushMachine,
     .panel = Id::ConstructControl_CrushMachine,
     .work = {{Make<BuildResolveRubbishPanel::Show>, TxT::build_make_crush, TxT::build_task_crush}},
     .crew = kWorkers,
     .agent = {{1003, TxT::UIAgent_Crush}},
     .mostAtOnce = Config::DeComposeSelectMax},
    {.type = BuildType::Training,
     .panel = Id::ConstructControl,
     .entry = Id::TrainEnterPanel,
     .enter = EnterByGuid<TrainDevelop::OpenEnterPanel>,
     .work = {{.open = Make<BuildTrainPanel::Show>}},
     .crew = {{NpcAiState::Train, TxT::UIState_Train, TxT::role_inTrain}}},
    {.type = BuildType::WaterPump,
     .panel = Id::ConstructControl,
     .entry = Id::WaterPumpEnterPanel,
     .enter = EnterByGuid<WaterPumpDevelop::OpenEnterPanel>,
     .work = {{.open = Make<AddFuelPanel::Show>}},
     .jobMoves = true},
    {.type = BuildType::Cook,
     .panel = Id::ConstructControl_Cook,
     .work = {{Make<BuildMakeFoodPanel::Show>, TxT::build_make_food, TxT::build_task_food}},
     .crew = kWorkers,
     .agent = {{1004, TxT::UIAgent_Cook}},
     .mostAtOnce = Config::CookSelectMax},
    {.type = BuildType::RadiationMachine, .panel = Id::ConstructControl},
    {.type = BuildType::BiochemicalTable,
     .panel = Id::ConstructControl_BiochemicalTable,
     .work = {{Open<Id::MakeDrugPanel>, TxT::build_make_pill, TxT::build_task_pill}},
     .crew = kWorkers,
     .agent = {{1002, TxT::UIAgent_Bio}},
     .mostAtOnce = Config::ProduceDrugSelectMax},
    {.type = BuildType::TreatMent,
     .panel = Id::ConstructControl,
     .entry = Id::TreatMentEnterPanel,
     .enter = Enter<TreatMent::GetBuildingNet>,
     .work = {{.open = Make<BuildTreatPanel::Show>}},
     .crew = {{NpcAiState::Treat, TxT::UIState_Treat, TxT::role_inTreat}}},
    {.type = BuildType::SignalTower,
     .panel = Id::ConstructControl_SignalTower,
     .work = {{Open<Id::SignalTowerProducePanel>, TxT::build_make_core}}},
    {.type = BuildType::Fence5, .panel = Id::ConstructControl},
    {.type = BuildType::Desk,
     .panel = Id::ConstructControl,
     .entry = Id::DeskEnterPanel,
     .enter = EnterByGuid<DeskDevelop::OpenEnterUIPanel>,
     .work = {{.open = Make<BuildReadPanel::Show>}},
     .crew = {{NpcAiState::Reading, TxT::UIState_Read, TxT::role_inRead}}},
    {.type = BuildType::WeaponFactory,
     .panel = Id::ConstructControl_WeaponFactory,
     .work = {{Make<BuildMakeEquipPanel::Show>, kMakeArms, kMakingArms}}},
    {.type = BuildType::Gramophone,
     .panel = Id::ConstructControl,
     .enter = Enter<GramophonePanel::Show>,
     .work = {{.open = Enter<GramophonePanel::Show>}},
     .jobMoves = true},
    {.type = BuildType::DefenseDoor, .panel = Id::ConstructControl_DefenseDoor, .work = {{nullptr, kArm, kTurret}}},
    {.type = BuildType::RepairToolShop, .panel = Id::ConstructControl, .enter = EnterTheRepairShop, .jobMoves = true},
    {.type = BuildType::Car,
     .panel = Id::ConstructControl_Car,
     .work = {{Open<Id::CarUpPanel>, TxT::build_make_remould, TxT::build_task_remould}}},
    {.type = BuildType::WeaponCabinet, .panel = Id::ConstructControl, .work = {{.open = LookIntoTheCabinet}}},
    {.type = BuildType::Rubbish1, .panel = Id::ConstructControl_Rubbish},
    {.type = BuildType::Rubbish2, .panel = Id::ConstructControl_Rubbish},
    {.type = BuildType::Rubbish3, .panel = Id::ConstructControl_Rubbish},
    {.type = BuildType::Rubbish4, .panel = Id::ConstructControl_Rubbish},
    {.type = BuildType::TeachWaterPump, .panel = Id::ConstructControl},
    {.type = BuildType::Rubbish5, .panel = Id::ConstructControl_Rubbish},
    {.type = BuildType::Rubbish6, .panel = Id::ConstructControl_Rubbish},
};

constexpr const BuildingKind* RowOf(BuildType type) {
  for (const BuildingKind& kind : kKinds)
    if (kind.type == type) return &kind;
  return nullptr;
}

static_assert(std::ranges::all_of(EnumMemberList(BuildType()),
                                  [](const EnumMember& member) { return RowOf(BuildType(member.value)) != nullptr; }),
              "a kind of building has no row");

}  // namespace

const BuildingKind& BuildingKind::Of(BuildType type) {
  const BuildingKind* kind = RowOf(type);
  return kind ? *kind : kKinds[0];
}

NpcAiState BuildingKind::WorkAt(const BuildingNet& building) {
  const auto& crew = Of(building.Kind()).crew;
  return crew ? NpcAiState(crew->atWork) : WorkStateFor(building.State());
}

void BuildingKind::CloseWindowsBut(WindowID kept) {
  for (const BuildingKind& kind : kKinds) {
    for (const std::optional<WindowID> window : {std::optional<WindowID>(kind.panel), kind.entry})
      if (window && *window != kept) UIWindows::CloseWindow(*window);
  }
}

}  // namespace game
