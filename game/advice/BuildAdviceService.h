// BuildAdviceService judges whether the conditions of a row of the advice table hold now: in general, or for one hero.
// It changes nothing.
#pragma once

#include "game/Common.h"
#include "game/base/heroes/NpcMgr.h"
#include "game/data/tables/rows/Advice.h"

namespace game {

struct EmblemFix;
enum class EmblemType;

class BuildAdviceService : public Hookable {
 public:
  Ref<NpcMgr> npcMgr;
  FIELDS(BuildAdviceService, npcMgr)

  BuildAdviceService();

  // Both throw if something is missing that a condition needs, for example the signal tower.
  bool AcvanceCheck(int id);
  bool AcvanceCheck(int id, int roleId);

  void UpdateInfo();
  bool QueueCheck_First() const;
  bool RoleNumCheck(int id) const;
  bool Check(const AdviceDataBase& data) const;
  bool Check(int id, const AdviceDataBase& data) const;  // for the hero `id`

  // BuildingToRaise returns a building that the player can raise now, if possible one that is not at work. The signal
  // tower does not count.
  static const BuildingNet* BuildingToRaise();

  static bool JudgeCheck(JudgeType type, int data, int judge);
  static bool JudgeCheck(JudgeType type, float data, float judge);
  static bool ItemCheck(JudgeType checkType, ItemType type, int itemId, int itemNum);
  static bool CheckUpdate(const EmblemFix& fix, int roleId);
  // The hero's attribute without what the hero's emblem of that kind adds.
  static float GetRoleBaseValue(int id, HeroPROP type, EmblemType emType);

  // There is one method for each kind of condition.
  bool DayCheckAdvice(const DayCheckAdviceData& data) const;
  bool ItemCheckTypeAllAdvice(const ItemCheckTypeAllAdviceData& data) const;
  bool ItemCheck_TypeOne(const ItemCheckTypeOneAdviceData& data) const;
  bool ItemCheck_Id(const ItemCheckIdAdviceData& data) const;
  bool ItemCheck_DIYPill(const ItemCheckDIYPillAdviceData& data) const;
  bool RecipeCheck_Component(const RecipeCheckComponentAdviceData& data) const;
  bool RecipeCheck_Food(const RecipeCheckFoodAdviceData& data) const;
  bool RecipeCheck_Pill(const RecipeCheckPillAdviceData& data) const;
  bool RecipeCheck_Weapon(const RecipeCheckWeaponAdviceData& data) const;
  bool RecipeCheck_BuildUpdate(const RecipeCheckBuildUpdateAdviceData& data) const;
  bool RecipeCheckTargetBuildUpdateAdvice(const RecipeCheckTargetBuildUpdateAdviceData& data) const;
  bool RecipeCheck_Book(const RecipeCheckBookAdviceData& data) const;
  bool RecipeCheck_Build(const RecipeCheck_BuildAdviceData& data) const;
  bool BuildNumCheckAdvice(const BuildNumCheckAdviceData& data) const;
  bool BuildValueCheck_Hp(const BuildValueCheckHpAdviceData& data) const;
  bool BuildValueCheck_OtherHP(const BuildValueCheckOtherHPAdviceData& data) const;
  bool BuildCheckAdvice(const BuildCheckAdviceData& data) const;
  bool BuildStateCheckWorkAdvice(const BuildStateCheckWorkAdviceData& data) const;
  bool IslandNumCheckAdvice(const IslandNumCheckAdviceData& data) const;
  bool ResourceCheckAdvice(const ResourceCheckAdviceData& data) const;
  bool WeaponNumCheck(const WeaponNumCheckAdviceData& data) const;
  bool DogStateCheck(const DogStateCheckAdviceData& data) const;
  bool RoleAllCheck_Radiation(const RoleAllCheck_RadiationAdviceData& data) const;
  bool AssistCheck(const AssistCheckAdviceData& data) const;
  bool AssistCdCheck(const AssistCdCheckAdviceData& data) const;
  bool AssistDoCheck(const AssistDoCheckAdviceData& data) const;
  bool HavestCheck(const HavestCheckAdviceData& data) const;
  bool QueueCheck(const QueueCheckAdviceData& data) const;
  bool ReadingCheck(const ReadingCheckCheckAdviceData& data) const;
  bool SignalTowerBuildingLvCheck(const SignalTowerBuildingLvCheckAdviceData& data) const;
  bool RoleAllAttributeCheck(const RoleAllAttributeCheckAdviceData& data) const;
  // These conditions are about one hero.
  bool RoleValueCheck(int id, const RoleValueCheck_AdviceData& data) const;
  bool RecipeCheck_Emblem(int id, const RecipeCheckEmblemAdviceData& data) const;
  bool RecipeCheck_BioLv(int id, const RecipeCheck_BioLvAdviceData& data) const;
  bool RoleTrainCheck(int id, const RoleTrainCheckAdviceData& data) const;
  bool RolePillCheck(int id, const RolePillCheckAdviceData& data) const;
  bool RoleReadCheck(int id, const RoleReadCheckAdviceData& data) const;

 private:
  bool Holds(int id, int roleId);
};

}  // namespace game
