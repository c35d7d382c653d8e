// BuildCell: a building's record, the look of its state, its triggers and its clock.
#include "game/base/yard/BuildCell.h"

#include <charconv>

#include "engine/animation/Tweens.h"
#include "game/Common.h"
#include "game/base/yard/BuildingKind.h"
#include "game/base/yard/GameTrigger.h"
#include "game/base/yard/Yard.h"
#include "game/core/Provided.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/framework/MsgCenter.h"

namespace game {
namespace {

constexpr int kFarmBeds = 4;
constexpr int kMusicJob = 1;
constexpr float kPurifierRise = 3;
constexpr float kPurifierSeconds = 30;

// The id in the job's data, which reads {name:id}; 0 if it has none.
int DiscOf(const BuildingProcessNet& job) {
  const size_t start = job.data.find_first_not_of(" \"", job.data.find(':') + 1);
  int id = 0;
  if (start != std::string::npos) std::from_chars(job.data.data() + start, job.data.data() + job.data.size(), id);
  return id;
}

}  // namespace

std::string BuildCell::TemplatePath(const BuildingFix& type, const BuildingLvFix* level) {
  return "Scene/Build/" + type.Prefab + "/" + (level ? level->Prefab : type.Prefab);
}

void BuildCell::OnCreated() {
  constexpr std::string_view kClone = "(Clone)";
  cellCollider = Owner().GetBelow<Collider>();
  std::string& name = Owner().name;
  if (const size_t at = name.find(kClone); at != name.npos)
    name.replace(at, kClone.size(), fmt::format("_{}", Owner().SiblingIndex()));
}

void BuildCell::OnStarted() {
  MsgCenter::SendMsgEasy<IProgressBar*>(UIProgressBar::AddShowItems, this);
  for (Collider* collider : Owner().GetAllBelow<Collider>()) {
    if (!collider->isTrigger) continue;
    auto& trigger = collider->Owner().GetOrAdd<GameTrigger>();
    trigger.TriggerEnter.AddOnce(Act<&BuildCell::EnterTrigger>(this));
    trigger.TriggerExit.AddOnce(Act<&BuildCell::ExitTrigger>(this));
  }
  if (!IDExtensions::IsTeach(GameScene::CurrentGSID())) AddCompoentBuildingUnit();
}

void BuildCell::OnDestroyed() {
  StopPurifying();
  MsgCenter::SendMsgEasy<IProgressBar*>(UIProgressBar::RemoveShowItems, this);
  MsgCenter::SendMsgEasy<IWaterPump*>(UIProgressBar::WaterProgress, this, false);
}

std::shared_ptr<BuildingNet> BuildCell::Build() const {
  HOOK_AS("BuildCell.get_build", &BuildCell::Build, this);
  return m_build;
}

void BuildCell::SetBuild(const std::shared_ptr<BuildingNet>& building) {
  HOOK_AS("BuildCell.set_build", &BuildCell::SetBuild, this, building);
  if (m_build || !building) return;
  m_build = building;

  const BuildType type = building->Kind();
  if (type == BuildType::VegetationPool && building->State() != BuildState::WaitBuild) {
    for (int i = 0; i < kFarmBeds; ++i) {
      Object* bed = Owner().FindChild(fmt::format("Work{}", i));
      if (ICrops* crops = bed ? Provided<ICrops>() : nullptr) crops->GrowIn(*bed, building);
    }
  } else if (type == BuildType::WaterPump || type == BuildType::TeachWaterPump) {
    MsgCenter::SendMsgEasy<IWaterPump*>(UIProgressBar::WaterProgress, this, true);
    TimerAction_SecondReal.Add(Act<&BuildCell::UpdateWaterUsedTime>(this));
  } else if (type == BuildType::Gramophone) {
    ChooseMusic();
  }
}

void BuildCell::ChooseMusic() {
  const BuildingProcessNet* job = m_build->FindProgress(kMusicJob);
  const auto* disc = job ? StaticData::Current().StaticFix<DiscDataFix>(DiscOf(*job)) : nullptr;
  if (disc) {
    MsgCenter::SendMsgEasy(GramophonePanel::PlayPbMusic, disc->DiscId, job->buildLeftTime);
  } else {
    MsgCenter::SendMsgEasy(GramophonePanel::PlayFreeMusic);
    disc = StaticData::Current().StaticFix<DiscDataFix>(BuildDiscPlayData::kFreeDisc);
  }

  Yard* scene = Yard::Current();
  if (!scene || !disc) return;
  scene->DiscData() = {disc->DiscId, disc->DiscAssets, float(disc->DefaultVolume) / 100};
  scene->UpdateBgm();
}

BuildState BuildCell::State() const {
  HOOK_AS("BuildCell.get_State", &BuildCell::State, this);
  return state_;
}

void BuildCell::SetState(BuildState state) {
  HOOK_AS("BuildCell.set_State", &BuildCell::SetState, this, state);
  if (state == state_) return;
  const bool justFinished = state_ == BuildState::Building && state > state_;
  state_ = state;
  Purify();
  if (justFinished && !IDExtensions::IsTeach(GameScene::CurrentGSID())) AddCompoentBuildingUnit();

  const Object* states = Owner().FindChild("BuildState");
  if (!states) return;
  for (Object* look : states->Children()) look->SetActive(look->name == EnumName(state));
  if (buildingID == BuildType::RadiationMachine) AnimatePurifier(*states);
}

// The float of a purifier rises while the purifier works. In any other state it sinks again, from the height that it
// has reached.
void BuildCell::AnimatePurifier(const Object& states) {
  Object* normal = states.FindChild("Normal");
  Object* shown = states.FindChild(EnumName(state_));
  if (!normal || !shown) return;
  rise_.Kill();
  shown->SetPosition(normal->Position());
  rise_ = tween::MoveLocalAxis(*shown, &Vec3::y, shown == normal ? kPurifierRise : 0, kPurifierSeconds);
}

FigurePoint BuildCell::Point(std::string_view kind, int index) const {
  const Object* point = Owner().FindChild(fmt::format("{}{}", kind, index));
  if (!point) return {Owner().Position(), Owner().Position()};
  return {point->Position(), point->ChildCount() > 0 ? point->Child(0).Position() : Owner().Position()};
}

FigurePoint BuildCell::GetWorkPoint(int workIndex) {
  HOOK(&BuildCell::GetWorkPoint, this, workIndex);
  return Point("WorkPoint", workIndex);
}

FigurePoint BuildCell::GetUsePoint(int workIndex) {
  HOOK(&BuildCell::GetUsePoint, this, workIndex);
  return Point("UsePoint", workIndex);
}

FigurePoint BuildCell::GetActPoint(int workIndex) {
  HOOK(&BuildCell::GetActPoint, this, workIndex);
  return Point("ActPoint", workIndex);
}

// When the clock is more than two seconds behind after a long frame, it catches up over several frames, by about half
// of the rest in each.
void BuildCell::OnFrame() {
  if (!m_build) return;
  cacheTime += Clock::UnscaledDelta();
  if (cacheTime >= 1) UpdateCacheTime();
  if (cacheTime <= 2) return;
  for (int ticks = 0; float(ticks) < cacheTime; ++ticks) UpdateCacheTime();
}

void BuildCell::UpdateCacheTime() {
  HOOK(&BuildCell::UpdateCacheTime, this);
  TimerAction_SecondReal.Raise();
  cacheTime -= 1;
}

void BuildCell::EnterTrigger(Collider* other, GameTrigger* trigger) {
  HOOK(&BuildCell::EnterTrigger, this, other, trigger);
  if (Yard* scene = Yard::Current(); scene && m_build && IsPlayer(other)) scene->EnterBuildCell(this);
}

void BuildCell::ExitTrigger(Collider* other, GameTrigger* trigger) {
  HOOK(&BuildCell::ExitTrigger, this, other, trigger);
  if (Yard* scene = Yard::Current(); scene && m_build && IsPlayer(other)) scene->ExitBuildCell(this);
}

void BuildCell::AddCompoentBuildingUnit() {
  HOOK(&BuildCell::AddCompoentBuildingUnit, this);
  if (auto* garrison = Provided<IGarrison>()) garrison->Enlist(*this);
}

TYPES(BuildCell);
LIVE_FIELDS(BuildCell, TimerAction_SecondReal, buildProgress, progressBar, showHpBar, waterProgress);

}  // namespace game
