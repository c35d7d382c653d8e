#include "game/base/heroes/Cure.h"

#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/rules/Fighting.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/kit/Front.h"
#include "game/framework/ui/kit/Kit.h"

namespace game::heroes {
namespace {

// The windows that were open are closed, because they would still show the hero as free.
void LeadToTreatment(int heroId) {
  constexpr TxT kNoTreatmentRoom{12025}, kRoomIsBroken{12033};
  const auto rooms = model::Buildings().GetFinishBuilding(BuildType::TreatMent);
  if (rooms.empty()) return kit::Tell(kNoTreatmentRoom);
  if (rooms.front()->State() == BuildState::Broken) return kit::Tell(kRoomIsBroken);
  kit::LeaveWindows();
  MsgCenter::SendMsgEasy(BuildTreatPanel::Show, BuildFunc::Make, rooms.front());
  MsgCenter::SendMsgEasy(BuildTreatPanel::ShowSelectPerson, std::vector<int>{heroId});
}

}  // namespace

std::string HealthText(int heroId) {
  const float full = Attribute(heroId, HeroPROP::HP);
  const int left = int(rules::HealthLeft(full, Record(heroId).currRadiation));
  const std::string health = std::to_string(int(full));
  return left < int(full) ? kit::Inked(std::to_string(left), kit::Ink::Short) + "/" + health : health;
}

void OfferCure(kit::Node button, int heroId) {
  constexpr TxT kTreat{12026};
  button.Tip(TxTExtensions::txt(kTreat));
  button.Show(Record(heroId).currRadiation >= 1 && IsFree(heroId)).OnClick([heroId] { LeadToTreatment(heroId); });
}

}  // namespace game::heroes
