#include "game/battle/rules/Lessons.h"

#include "game/battle/rules/Hud.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/expeditions/Teach_PveModel.h"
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

void EndLesson(PlayerEntity& player) {
  Teach_PveModel* lesson = LessonOf(player);
  if (!lesson) return;
  for (const auto& [type, stacks] : player.role().currItemBag) {
    for (const auto& [id, stack] : stacks) {
      if (stack.itemNum < 1) continue;
      lesson->currItemBag[type].Add(id, ItemNumData(type, id));
      lesson->currItemBag[type][id].AddNum(stack.itemNum);
    }
  }
  BattleWorld::Current().stage->LeaveFor(IsStationLesson() ? GameSceneID::Teach_Basement_ItemCheck
                                                           : GameSceneID::Teach_Basement_WFCheck);
}

}  // namespace game
