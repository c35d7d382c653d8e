// MonsterService makes the monsters of a battle, scaled to its level: singly, or in groups that wait for a trigger.
#pragma once

#include "game/battle/entities/MonsterEntity.h"
#include "game/battle/goods/GoodsFiles.h"
#include "game/battle/world/Services.h"
#include "game/data/tables/rows/Table.h"

namespace game {

FPVec3 PositionOf(const MonsterEntity& monster);

class MonsterService : public ServiceHolder {
 public:
  static constexpr int kLevels = 5;

  void Hash(StateHash& hash) const override;

  // GetLevelFix returns null for a kind or a level that the tables lack.
  std::shared_ptr<MonsterFix> GetLevelFix(int id, int atLevel);
  std::shared_ptr<MonsterFix> CloneFix(const MonsterFix& row, int atLevel) const;
  MonsterEntity* CreateMonster(const CharacterWrapper& entry);
  MonsterEntity* CreateMonster(int id, MonsterType type, FPVec3 position, FPVec3 forward, int searchTimeMin,
                               int searchTimeMax, PatrolType patrolType, const std::vector<FPVec3>& patrolPoints);

  void AfterHit(MonsterEntity& monster);  // the monster flinches, or dies and leaves its drop
  void DestroyMonster(int number);        // the monster dies and leaves nothing
  bool MonsterDeadOrNull(int number) const;

  // A spawn group has one wave of monsters at a time.
  void AddSpawnMonster(const CharacterWrapper& entry);
  void CreateSpawnMonster(int group);
  void DestroySpawnMonster(int group);  // spares a tamed monster, which goes with its master
  bool SpawnMonsterAllDead(int group);  // true if the group may get a new wave

  int level = 1;
  int monsterIndex = 0;  // the number of the next monster
  Dictionary<int, std::vector<int>> spawnNumbers;
  FIELDS(MonsterService, level, monsterIndex, spawnNumbers, spawnWrappers)

 private:
  Table<MonsterFix> monsterLevelFixs[kLevels];
  Dictionary<int, std::vector<CharacterWrapper>> spawnWrappers;
};

}  // namespace game
