/*
 * Works out what a hero and the chosen arms are worth in a fight, and wears the arms afterwards.
 * FighterOf goes through the arms in the order given, skips those that fail a check and adds the
 * abilities of the others to the hero's attributes. WearOut later takes the uses off. Both find
 * arms by GUID in the Armoury's state, and the outings of the other heroes show which arms are
 * already taken along.
 */
#include "services/outings/Fighters.h"

#include <set>

#include "game/data/rules/Fighting.h"
#include "services/outings/Outings.h"
#include "services/production/Armoury.h"

namespace services {
namespace {

constexpr Code kNoSuchArm{17800}, kSlotTaken{17802}, kTakenAlong{17810};

const game::ArmCommonFix* RowOf(const Player& player, const OwnedArm& arm) {
  return ArmRow(player.design, game::ArmWeaponType(arm.weaponType), arm.weaponID);
}

// Whatever is not gear counts as None, so all weapons share one slot, and a second weapon is
// refused with kSlotTaken.
game::EquipmentType SlotOf(const game::ArmCommonFix& row) {
  const auto* gear = dynamic_cast<const game::EquipCommonFix*>(&row);
  return gear ? gear->EquipType : game::EquipmentType::None;  // the slot of weapons
}

// An outing that is over still lists its arms, so only heroes who are away now hold theirs back.
// The hero in question is skipped, because arms cannot be withheld from the one who has them.
bool IsOutWithAnother(const Player& player, const std::string& heroGUID, const std::string& armGUID) {
  return FindIn(player.account.heroes, [&](const Hero& other) {
    const Outing* outing = other.heroGUID == heroGUID ? nullptr : OutingOf(player, other.heroGUID);
    return outing && IsAway(player, *outing) && FindIn(outing->arms, [&](const auto& arm) { return arm == armGUID; });
  });
}

OwnedArm* FindArm(const Player& player, const std::string& guid) {
  return FindIn(player.State<Armoury>().arms, [&](const OwnedArm& arm) { return arm.weaponGUID == guid; });
}

}  // namespace

Fighter FighterOf(const Player& player, const std::string& heroGUID, const std::vector<std::string>& armGUIDs,
                  Code* refusal) {
  Code passedOn = Code::Ok;
  // Callers may pass no `refusal`. The reason then goes into a local variable, and the code below
  // need not ask each time.
  Code& reason = refusal ? *refusal : passedOn;
  reason = Code::Ok;
  const Hero* hero = player.FindHero(heroGUID);
  if (!hero) {
    reason = Code::NoSuchHero;
    return {};
  }

  Fighter fighter{.heroGUID = heroGUID, .heroID = hero->heroID, .bioLevel = hero->level};
  game::rules::Attributes attributes = AttributesOf(player, *hero);
  std::set<game::EquipmentType> taken;
  for (const std::string& guid : armGUIDs) {
    const OwnedArm* arm = FindArm(player, guid);
    const game::ArmCommonFix* row = arm ? RowOf(player, *arm) : nullptr;
    const auto tooHeavy = row ? game::rules::MayCarry(*row, hero->level) : game::rules::Refusal::None;
    // The order matters. The row must be known to exist before it is used, and the slot is taken
    // last, because insert changes `taken`. So if the first of two arms for a slot is too heavy,
    // the second can still have it.
    const Code code = !row                                       ? kNoSuchArm
                      : tooHeavy != game::rules::Refusal::None   ? Code(tooHeavy)
                      : IsOutWithAnother(player, heroGUID, guid) ? kTakenAlong
                      : !taken.insert(SlotOf(*row)).second       ? kSlotTaken
                                                                 : Code::Ok;
    if (code != Code::Ok) {
      reason = code;
      continue;
    }
    std::vector<game::PropNet> abilities = game::rules::AbilitiesOf(*row, *arm);
    // PutOn has to come before the abilities are moved into the weapon below.
    game::rules::PutOn(attributes, abilities);
    fighter.weapons.push_back(
        {guid, arm->weaponID, arm->weaponType, arm->quality, arm->leftTime, std::move(abilities)});
  }
  // The conversion waits until all arms are put on, so that their effect is in the result.
  fighter.props = game::rules::InAFight(attributes, GrowthOf(player, *hero).radiation);
  for (const game::TrainItemNet& train : GrowthOf(player, *hero).trains)
    if (game::TrainType(train.trainType) == game::TrainType::EmblemUpdate) fighter.trains.push_back(train);
  return fighter;
}

std::vector<OwnedArm> WearOut(Player& player, const std::vector<std::string>& armGUIDs) {
  json::array worn;
  std::vector<OwnedArm> usedUp;
  for (const std::string& guid : armGUIDs) {
    if (OwnedArm* arm = FindArm(player, guid); arm && arm->leftTime > 0) {
      // An arm with 1 use left goes to 0 and is copied here, before it is erased below. It is also
      // among the worn ones, so the client gets its 0.
      if (--arm->leftTime == 0) usedUp.push_back(*arm);
      worn.push_back(WriteNested(*arm));
    }
  }
  // If no arm lost a use, the client is told nothing.
  if (worn.empty()) return {};
  std::erase_if(player.State<Armoury>().arms, [](const OwnedArm& arm) { return arm.leftTime < 1; });
  player.Push("OnUpdateWeapon", {{"weapons", std::move(worn)}});
  return usedUp;
}

}  // namespace services
