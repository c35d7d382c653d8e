// MonsterGenerateFactory sends one night's waves, and says when the fight is over: when its time is up, when the last
// monster is dead, or when no building stands. It is a component of the UnitManager's object, and serves one night.
#pragma once

#include "game/Common.h"

namespace game {

// MonsterHideProcessCtrl is a component of the monsters' lair. The lair's children, except for the scenery ("…_n"), are
// waiting monsters; one of them disappears for each monster that attacks.
class MonsterHideProcessCtrl : public Component {
 public:
  Dictionary<std::string, Ref<Object>> monsters;
  FIELDS(MonsterHideProcessCtrl)

  void AddMonstersMember(Object* root);
  void HideMonster();
  void HideCar();  // removes the whole lair

  void OnStarted() override { AddMonstersMember(&Owner()); }
};

enum class MonsterKind { None, MonsterOne, MonsterTwo };
ENUM(MonsterKind, None, MonsterOne, MonsterTwo)

class MonsterGenerateFactory : public Component {
 public:
  // The plan of the night. Times are seconds.
  int wavesCount = 2, monsterCount = 6;  // `monsterCount`: monsters in each wave
  float wavesTimeInterval = 0.3f, timeInterval = 0.6f, sumTimer = 120;
  int monsterMaxCount = 12;      // alive at the same time
  int bornOtherMonsterNode = 6;  // every n-th monster is of the second kind
  std::string path, path_m, path_b, monsterCavePath;
  std::vector<Ref<Object>> generatePoint;

  // The progress of the night.
  float currentTime = 0;
  int currentWaveCount = 0, currentBornMonsterCount = 0;
  bool startGenerateMonster = false, canGenerateMonster = true, finishGenerateMonster = false;
  bool endGenerateMonsterModel = false, defenseDoorDestroyed = false;
  Ref<MonsterHideProcessCtrl> monsterHideCtrl;
  int sum = 0;  // used by Task05 only
  FIELDS(MonsterGenerateFactory, wavesCount, monsterCount, wavesTimeInterval, timeInterval, sumTimer, monsterMaxCount,
         bornOtherMonsterNode, path, path_m, path_b, monsterCavePath, generatePoint, currentTime, currentWaveCount,
         currentBornMonsterCount, startGenerateMonster, canGenerateMonster, finishGenerateMonster,
         endGenerateMonsterModel, defenseDoorDestroyed, monsterHideCtrl, sum)

  void GenerateMonsterCtrl();
  void DistoryAllMonsterCtrl();  // also ends the fight, in the next frame
  void DistoryAllMonster();

  void LoadDefenseModleMonsterFixData();
  void SetGeneratePoint();
  static std::string SetMonsterPath(const std::string& kind);
  static std::string SetMonsterCavePath();

  Routine GenerateMonster(std::string firstKind, std::string secondKind);
  Routine EachWaveGenerate(std::string firstKind, std::string secondKind, int wave);

  void MonsterGenerateCountDown();
  void JudgmentAllMonsterIsDistroy();
  void JudgmentAllBuildingIsDistroy();
  void JudgmentMaxMonsterNum();
  void EndGenerateMonsterModel();
  void DefenseDoorDestroyedJudgment();
  void DefenseDoorDestroyedDispose();  // acts once, when the door has fallen

  // For testers and scripts: makes monsters at this object's own position, whatever the night's plan says.
  Routine GenerateMonster(std::string kind);  // monsters of one kind, otherwise as planned
  Routine EachWaveGenerate(std::string kind, int wave);
  Routine GenerateMonster(std::string kind, Object* place, int waves, float interval);  // `place` is not used
  Object* GenerateMonster(std::string kind, Object* place);  // the figure alone, without a unit
  Routine GenerateMonsterAll(int waves, std::string kind, float interval);
  Routine EachWaveMonsterAll(int count, std::string kind, int wave);
  Routine Task05();
  static Object* LoadShowUI(const std::string& templatePath, float delay, Object* parent);

  void OnCreated() override;
  void OnFrame() override;

 private:
  static void Spawn(const std::string& kind, const Object& point, int wave, int number);

  bool firstEnterDoorDestroyedDispose = true;
};

}  // namespace game
