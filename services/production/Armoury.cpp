#include "services/production/Armoury.h"
#include "game/net/requests/ItemRequests.h"

#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Production.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/Recipes.h"
#include "services/motel/Heroes.h"
#include "services/motel/Notices.h"
#include "services/production/Producing.h"

namespace services {
namespace {

constexpr Code kNoSuchArm{13803};

game::ArmRareType RollRarity(Player& player, const game::WeaponQualityFixedData& odds) {
  const int chances[] = {odds.ChanceWhite, odds.ChanceGreen, odds.ChanceBlue, odds.ChancePurple};
  int roll = player.Roll(0, chances[0] + chances[1] + chances[2] + chances[3]);
  for (int i = 0; i < int(std::size(chances)); ++i) {
    if ((roll -= chances[i]) < 0) return game::ArmRareType(i + 1);
  }
  return game::ArmRareType::White;
}

Answer MakeArm(Player& player, const game::WeaponFatoryRequset& order) {
  const Building* works = player.FindBuilding(order.buildingGUID);
  if (const Code code = CheckWorkshop(works, BuildType::WeaponFactory); code != Code::Ok) return code;
  const auto* recipe = player.design.Find<game::WeaponFactoryFixedData>(order.weaponID);
  const auto* odds = player.design.Find<game::WeaponQualityFixedData>(order.randomQualityID);
  if (!recipe || !odds) return Code::BadRequest;
  if (recipe->EquipLevel > player.LevelOf(*works).BuildingLv) return Code::LevelTooLow;
  const int saved =
      SavedBy(player, game::rules::CraftOf(BuildType::WeaponFactory, game::ArmWeaponType(recipe->ArmType)));
  if (const Code code = player.Pay(game::rules::UsedUp(recipe->Materials(), saved)); code != Code::Ok) return code;
  if (const Code code = player.PayWaterFor(recipe->WorkPoint, saved); code != Code::Ok) return code;
  if (const Code code = player.Pay(Pb(odds->pbConsumeCount)); code != Code::Ok) return code;

  const OwnedArm& arm =
      GiveArm(player, game::ArmWeaponType(recipe->ArmType), recipe->EquipID, RollRarity(player, *odds));
  player.Report({happened::kArmMade, arm.weaponID, 1, arm.weaponType, order.buildingGUID});
  Notify(player, Notice::MakeEquipOK, {arm.weaponType, arm.weaponID, arm.quality, arm.value1Percent, arm.value2Percent},
         Shown::InTheLog);
  return player.WithStock({{"weapon", WriteNested(arm)}});
}

Answer DiscardArms(Player& player, const game::Equipment_DEL_Request& request) {
  for (const std::string& guid : request.weaponGUIDs) {
    const auto isIt = [&guid](const OwnedArm& arm) { return arm.weaponGUID == guid; };
    if (std::erase_if(player.State<Armoury>().arms, isIt) == 0) return kNoSuchArm;
  }
  return WriteNested(request).as_object();
}

// PushArms also sends an empty list, because the game may not have heard that the last arms have worn out.
void PushArms(Player& player) {
  player.Push("OnUpdateWeapon", {{"weapons", WriteNested(player.State<Armoury>().arms)}, {"isAll", true}});
}

}  // namespace

const game::ArmCommonFix* ArmRow(const Design& design, game::ArmWeaponType type, int armID) {
  if (type == game::ArmWeaponType::Weapon) return design.Find<game::WeaponCommonFix>(armID);
  return design.Find<game::EquipCommonFix>(armID);
}

const OwnedArm& GiveArm(Player& player, game::ArmWeaponType type, int armID, game::ArmRareType rarity) {
  const auto& grade = player.design.Get<game::WeaponRandomValueData>(int(rarity));
  OwnedArm arm{player.NewGuid('w'), armID, int(type), int(rarity), grade.QualityDur};
  for (int* percent : {&arm.value1Percent, &arm.value2Percent, &arm.value3Percent})
    *percent = player.Roll(grade.MinPoint, grade.MaxPoint + 1);
  return player.State<Armoury>().arms.emplace_back(std::move(arm));
}

FEATURE(Armoury) {
  feature.Keeps<Armoury>();
  feature.Serves(MakeArm);
  feature.Serves(DiscardArms);
  feature.AtLogin(PushArms, Burst::Stock);
}

}  // namespace services
