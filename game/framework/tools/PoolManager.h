// PoolManager has the pools from which list screens take their items, one for each template name. The pools last until
// the game ends.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/Common.h"

namespace game {

// EPoolName lists the templates whose pools the screens look up by name.
// clang-format off
enum class EPoolName {
  MakeFoodItem, ResolveRubbishItem, SetMakeItem, MakeMaterialItem, MaterialNeedItem, WareHouseItem, ArmItem,
  EquipItem, EmblemNode, DeposeItem, UseRecordItem, HeroInfoGrid, SeedListItem, InfoText_GetItem, ShopInfoItem,
  MsgMaterialItem, ExpeditionTaskItem, EmblemGO, ListGO, ChooseArmGridGO, ExpeditionAwardItem, BuildingCountItem,
  StarItem, HandBookDirectoryItem, BuildInfoItem, MarchTaskItem, HeadIconToggle, BuildingStateNormal, RoleInfoItem,
  TrainItem, TreatMentItem, RoleStateItem, EmailItem, EmailAwardItems, TeachSelectItem, IntegralStoreItem,
  CashBuyItem, WeaponFactoryItem, GramophoneItem, BookItem, MaterialItem, MakeComponentItem, ReadingBookItem,
  TreatItem, BuildEquipItem, SetMakeDrugItem, AchievementItem, Chat
};
// clang-format on
ENUM(EPoolName, MakeFoodItem, ResolveRubbishItem, SetMakeItem, MakeMaterialItem, MaterialNeedItem, WareHouseItem,
     ArmItem, EquipItem, EmblemNode, DeposeItem, UseRecordItem, HeroInfoGrid, SeedListItem, InfoText_GetItem,
     ShopInfoItem, MsgMaterialItem, ExpeditionTaskItem, EmblemGO, ListGO, ChooseArmGridGO, ExpeditionAwardItem,
     BuildingCountItem, StarItem, HandBookDirectoryItem, BuildInfoItem, MarchTaskItem, HeadIconToggle,
     BuildingStateNormal, RoleInfoItem, TrainItem, TreatMentItem, RoleStateItem, EmailItem, EmailAwardItems,
     TeachSelectItem, IntegralStoreItem, CashBuyItem, WeaponFactoryItem, GramophoneItem, BookItem, MaterialItem,
     MakeComponentItem, ReadingBookItem, TreatItem, BuildEquipItem, SetMakeDrugItem, AchievementItem, Chat)

// Pool holds the copies of one template. Copies that were destroyed with their scene are dropped, never handed out.
class Pool : public Hookable {
 public:
  double CurTime = 0;  // for its owner's use
  std::string PoolName;
  std::vector<Ref<Object>> Spawnls;    // in use
  std::vector<Ref<Object>> DeSpawnls;  // free, the oldest first
  FIELDS(Pool, CurTime, PoolName, Spawnls, DeSpawnls)

  // Spawn activates and returns the oldest free copy, or null.
  Object* Spawn();
  Object* Spawn(Vec3 pos, Quat rotation);

  // CreatePrefab makes a new copy, in use, with exactly the template's name.
  Object* CreatePrefab(Object* o);
  Object* CreatePrefab(Object* o, Vec3 pos, Quat rotation);

  // Despawn lists a copy that is free already only once.
  void Despawn(Object* obj);
  void Despawn(Object* obj, bool setActive);
  void HideAll();
  void CleanAll();

 private:
  Object* TakeFree();
  Object* Adopt(Object& copy, const Object& source);
};

class PoolManager {
 public:
  using Pools = Dictionary<std::string, std::shared_ptr<Pool>>;
  static Pools& PoolDic();

  // GetPrefabFromCachePool returns a free copy of the template's name if there is one, otherwise a new one. It is put
  // under `parent`, unless that is null.
  static Object* GetPrefabFromCachePool(Object* o, Object* parent);
  static Object* GetPrefabFromCachePool(Object* o, Vec3 pos, Quat rotation, Object* parent);

  // UnLoadPool destroys the copies; the pool stays registered.
  static void UnLoadPool(const std::string& name);
  static void UnLoadAllPool();
};

}  // namespace game
