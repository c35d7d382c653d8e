#include "game/data/rules/Care.h"

namespace game::rules {
namespace {

constexpr int kFirstAttributeLimit = 5602;

constexpr CareSession kCareSessions[] = {
    {BuildType::Training,
     ActivityType::Train,
     Config::TrainOnceTime,
     {{HeroPROP::ENERGY, 1}, {HeroPROP::MOVE_SPEED, 0.2f}}},
    {BuildType::TreatMent,
     ActivityType::Treat,
     Config::TreatOnceTime,
     {{HeroPROP::DEFENCE, 0.1f}, {HeroPROP::HP, 1}},
     15},
    {BuildType::Desk, ActivityType::Read, Config::ReadOnceTime, {{HeroPROP::TREAT, 1}, {HeroPROP::EXPLORE, 1}}},
};

}  // namespace

int AttributeLimit(int bioLevel, const Table<ParameterFix>& parameters) {
  if (bioLevel < 1 || bioLevel > kTopBioLevel) return 0;
  const auto row = parameters.Get(kFirstAttributeLimit + bioLevel - 1);
  return row ? row->value : 0;
}

const CareSession* SessionAt(BuildType building) {
  for (const CareSession& session : kCareSessions) {
    if (session.building == building) return &session;
  }
  return nullptr;
}

Refusal MayBeginCare(const Admission& asked) {
  if (asked.isTaken) return asked.isOwnPlace ? Refusal::SessionIsNotOver : Refusal::PlaceIsTaken;
  if (const Refusal unfit = MayWorkIn(asked.building); unfit != Refusal::None) return unfit;
  if (asked.jobRuns || asked.building != BuildState::Normal) return Refusal::AtWork;
  return asked.sessionsLeft < 1 ? Refusal::HadSessionToday : Refusal::None;
}

std::optional<ActivityType> RationOfCourses(BuildType building) {
  if (building == BuildType::TreatMent) return {};
  const CareSession* session = SessionAt(building);
  return session ? std::optional(session->activity) : std::nullopt;
}

float CourseSeconds(int listed, const BuildingLvFix* level, int emblemPercent) {
  if (!level || level->TimeSavingRate <= 0) return float(listed);
  return float(listed) / level->TimeSavingRate * float(100 - emblemPercent) / 100;
}

Refusal MayTrain(const TrainFix& programme, int buildingLevel, int heroLevel, int sessions) {
  if (buildingLevel < programme.UnLockLevel) return Refusal::BuildingTooLow;
  if (heroLevel < programme.UnLockLevel) return Refusal::HeroTooLow;
  return sessions < programme.MaxTrainCount ? Refusal::None : Refusal::CourseIsFinished;
}

Refusal MayRead(const Item_25BookFix& book, int heroLevel, bool knowsIt) {
  if (heroLevel < book.NeedBioLevel) return Refusal::HeroTooLow;
  return knowsIt ? Refusal::CourseIsFinished : Refusal::None;
}

// `isDigesting` is checked apart from `hadItsKindToday`, because the ration is renewed in the morning, but a pill of
// the last evening may still have its effect.
Refusal MayTake(const Dose& dose) {
  if (dose.hadItsKindToday) return Refusal::HadItsKindToday;
  if (dose.isDigesting) return Refusal::StillDigesting;
  switch (dose.effect) {
    case PillEffect::Radiation:
      return MayCure(dose.radiation);
    case PillEffect::Attributes:
      if (dose.heroLevel < dose.needsLevel) return Refusal::HeroTooLow;
      return dose.hadAllThatHelps ? Refusal::HadAllThatHelps : Refusal::None;
    case PillEffect::BioLevel:
      if (dose.heroLevel >= kTopBioLevel) return Refusal::HighestLevel;
      return dose.heroLevel >= dose.towerLevel ? Refusal::TowerTooLow : Refusal::None;
    default:
      return Refusal::NotForHome;
  }
}

PillEffect EffectOf(const ItemEffectFix* plain, const PillEffectFixedData* homeMade) {
  return PillEffect(plain ? plain->EffectType : homeMade ? homeMade->EffectType : 0);
}

std::optional<ActivityType> RationOf(const Item_22DIYPiFix& pill) {
  if (pill.PillType < 1 || pill.PillType > 3) return {};
  return ActivityType(int(ActivityType::PillType_1) + pill.PillType - 1);
}

}  // namespace game::rules
