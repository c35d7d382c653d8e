#include "game/battle/rules/Lessons.h"

#include "game/battle/entities/MonsterEntity.h"
#include "game/battle/goods/LootThings.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/outings/Teach_PveModel.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/IdentityValueType.h"

namespace game {
namespace {

Teach_PveModel* LessonOf(const PlayerEntity& player) {
  if (!player.isMain() || !IDExtensions::IsTeachPVE(BattleWorld::Current().sceneId)) return nullptr;
  return Face::facade().RetrieveModel<Teach_PveModel>();
}

bool IsStationLesson() {
  return BattleWorld::Current().sceneId == GameSceneID::TrainStation_PVE_Teach;
}

bool IsSupper(ItemType type) {
  return type == ItemType::Food || type == ItemType::Water;
}

}  // namespace

void CountForLesson(PlayerEntity& player, ItemType type, int id, int num) {
  Teach_PveModel* lesson = LessonOf(player);
  if (!lesson) return;
  const ItemService& items = Service<ItemService>();
  const auto count = [](int& counter, int amount, IdentityValueType shown) {
    counter += amount;
    PostToHud(TeachLogPanel::ShowPoint, shown);
  };
  if (IsStationLesson()) {
    if (type == ItemType::Fuel) count(lesson->energy, items.SetPveEnergy(id, num), IdentityValueType::Energy);
    return;
  }
  if (type == ItemType::Water) count(lesson->Water, items.SetPveWater(id, num), IdentityValueType::Water);
  if (type == ItemType::Food) count(lesson->Food, items.SetPveFood(id, num), IdentityValueType::Food);
}

void EndLesson(PlayerEntity& player, const std::string& toldAtHome) {
  Teach_PveModel* lesson = LessonOf(player);
  if (!lesson) return;
  for (const auto& [type, stacks] : player.role().currItemBag) {
    for (const auto& [id, stack] : stacks) {
      if (stack.itemNum < 1) continue;
      lesson->currItemBag[type].Add(id, ItemNumData(type, id));
      lesson->currItemBag[type][id].AddNum(stack.itemNum);
    }
  }
  lesson->toldAtHome = toldAtHome;
  BattleWorld::Current().stage->LeaveFor(IsStationLesson() ? GameSceneID::Teach_Basement_ItemCheck
                                                           : GameSceneID::Teach_Basement_WFCheck);
}

void EndLessonOfFallen(PlayerEntity& player) {
  constexpr TxT kFellToRival{25060}, kFellToMonster_f1{25061}, kFellToRadiation{25062};
  if (player.truth().playerMurder) return EndLesson(player, TxTExtensions::txt(kFellToRival));
  // At full radiation a player has no health that a monster could have taken.
  MonsterEntity* monster = player.MaxHp() > 0 ? player.Get<PlayTameComponent>().attakerMonster.Get() : nullptr;
  EndLesson(player, monster ? TxTExtensions::txt_f(kFellToMonster_f1, monster->monsData().monsterName)
                            : TxTExtensions::txt(kFellToRadiation));
}

bool IsKeptForLesson(const ThingStatePVP& thing) {
  if (BattleWorld::Current().sceneId != GameSceneID::Teach_PVE) return false;
  if (const auto* box = dynamic_cast<const ThingStatePVPSearchList*>(&thing))
    return std::ranges::any_of(box->GetAllAndItem(), IsSupper, &SearchListData::itemType);
  const auto* pile = dynamic_cast<const ThingStatePVPPick*>(&thing);
  const auto* loot = pile ? StaticData::Current().StaticFix<BounsDataFix>(pile->thingBonusID) : nullptr;
  return loot && std::ranges::any_of(loot->Slots(), IsSupper, &BounsDataFix_Item::itemType);
}

}  // namespace game
