#include "game/data/heroes/HeroAttribute.h"

#include "engine/core/EnumMembers.h"
#include "game/Common.h"
#include "game/data/GameData.h"
#include "game/data/rules/Allowances.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"

namespace game {
namespace {

template <class Key, class Value>
void ZeroEveryMember(Dictionary<Key, Value>& values) {
  for (Key member : MembersOf<Key>()) values.Add(member, 0);
}

}  // namespace

HeroAttribute::HeroAttribute() {
  HOOK_NEW();
  ZeroEveryMember(heroAttributePoint);
  ZeroEveryMember(currHeroPerformanceData);
  ZeroEveryMember(heroActivityAccumulated);
}

const BioLevelFix* HeroAttribute::BioLevel() const {
  HOOK_AS("HeroAttribute.get_bioLevelFix", &HeroAttribute::BioLevel, this);
  return GameData::Static().StaticFix<BioLevelFix>(bioLevel);
}

void HeroAttribute::UpdateProcess(const std::shared_ptr<BuildingProcessNet>& job) {
  HOOK(&HeroAttribute::UpdateProcess, this, job);
  processNet = job;
}

void HeroAttribute::RemoveProgress() {
  HOOK(&HeroAttribute::RemoveProgress, this);
  processNet.reset();
}

void HeroAttribute::UpdateActivityCout(ActivityType type, int count) {
  HOOK(&HeroAttribute::UpdateActivityCout, this, type, count);
  heroActivityAccumulated.Set(type, count);
  MsgCenter::SendMsgEasy(UIRoleState_Panel::Refresh, heroId, TaskType::None);
}

int HeroAttribute::GetActivityCout(ActivityType type) const {
  HOOK(&HeroAttribute::GetActivityCout, this, type);
  return Allowance(type) - heroActivityAccumulated.Get(type);
}

int HeroAttribute::Allowance(ActivityType type) const {
  return rules::AllowanceOf(type, BioLevel(), GameData::Static().AllStaticFix<ConfigFix>());
}

struct JobOfHero {
  static std::shared_ptr<BuildingProcessNet> get_ProcessNet(const HeroAttribute& hero) { return hero.processNet; }
};
const bool kJobOfHeroExposed = script::Expose<&JobOfHero::get_ProcessNet>("HeroAttribute");
TYPES(HeroAttribute, HeroLockState, HeroPerformanceType);

}  // namespace game
