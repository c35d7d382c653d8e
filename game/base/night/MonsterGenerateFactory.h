// Runs one night's waves and says when the fight is over: when its time is up, when the last monster is dead, or when
// no building stands. It sits on the UnitManager's object, and serves one night.
#pragma once

#include "game/Common.h"

namespace game {

// On the monsters' lair. Its children wait there, except for the scenery ("…_n"); one leaves for each that attacks.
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
  // The night's plan. Times are seconds.
  int wavesCount = 2, monsterCount = 6;  // monsters in each wave
  float wavesTimeInterval = 0.3f, timeInterval = 0.6f, sumTimer = 120;
  int monsterMaxCount = 12;      // alive at once
  int bornOtherMonsterNode = 6;  // every so-manyth is of the second kind
  std::string path, path_m, path_b, monsterCavePath;
  std::vector<Ref<Object>> generatePoint;

  // How far it has come.
  float currentTime = 0;
  int currentWaveCount = 0, currentBornMonsterCount = 0;
  bool startGenerateMonster = false, canGenerateMonster = true, finishGenerateMonster = false;
  bool endGenerateMonsterModel = false, defenseDoorDestroyed = false;
  Ref<MonsterHideProcessCtrl> monsterHideCtrl;
  int sum = 0;  // of Task05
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
  void DefenseDoorDestroyedDispose();  // once, when the door has fallen

  // For testers and scripts: monsters at this object's own place, whatever the night's plan.
  Routine GenerateMonster(std::string kind);  // of one kind, and otherwise as planned
  Routine EachWaveGenerate(std::string kind, int wave);
  Routine GenerateMonster(std::string kind, Object* place, int waves, float interval);  // the place is not used
  Object* GenerateMonster(std::string kind, Object* place);                             // the bare figure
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
