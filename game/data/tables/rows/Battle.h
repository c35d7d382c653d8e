// Rows of the battle's rules: monsters, noise, attack timing and collider shapes.
#pragma once

#include "game/data/tables/rows/StaticFix.h"

namespace game {

// Defines the rows that tune a battle, each a plain record found by the id that its Index returns.
// The enumerations classify noises and attack animations and are used as columns of those rows.
// Most quantities are whole numbers, so a reader has to apply the unit or encoding noted at the
// field before calculating with them.
enum class RoleNoiseState { None, Level_One, Level_Two, Level_Three, Level_Four, Level_Five };
ENUM(RoleNoiseState, None, Level_One, Level_Two, Level_Three, Level_Four, Level_Five)

enum class RoleAnimAtkType { None, Empty, BatLight, BatHard, AxeLight, AxeHard, LanceLight, LanceHard };
// Light and hard attacks alternate from BatLight on: BatLight is 2, BatHard 3, AxeLight 4, and so
// on to LanceHard at 7.
ENUM(RoleAnimAtkType, None, Empty, BatLight, BatHard, AxeLight, AxeHard, LanceLight, LanceHard)

// In MonsterFix, speeds, distances and the cool-down are in hundredths.
struct MonsterFix : StaticFix {
  // A RunSpeed of 250 thus stands for 2.5, while HP is not scaled.
  int MonsterId = 0, RunSpeed = 0, HP = 0, ListenRange = 0, WalkSpeed = 0, CanTame = 0, PatrolRadius = 0;
  int AttackCD = 0, Attack = 0, AttackSpeed = 0, ViewRange = 0, LifeTime = 0, Curious = 0, Defence = 0;
  std::string MonsterName{};
  int AtkDis = 0, AtkAngle = 0, TameSpeed = 0, TameTime = 0;
  int ThingAID = 0;  // the thing that the monster leaves behind
  int InterDis = 0, MaxFollow = 0, modelFixPVP = 0, modelFixPVE = 0;
  FIELDS(MonsterFix, MonsterId, RunSpeed, HP, ListenRange, WalkSpeed, CanTame, PatrolRadius, AttackCD, Attack,
         AttackSpeed, ViewRange, LifeTime, Curious, Defence, MonsterName, AtkDis, AtkAngle, TameSpeed, TameTime,
         ThingAID, InterDis, MaxFollow, modelFixPVP, modelFixPVE)

  int Index() const override { return MonsterId; }
};

// One named number for each row; the key is id, not parmName.
struct MonsterParmFix : StaticFix {
  int id = 0;
  std::string parmName{};
  int parmCount = 0;
  FIELDS(MonsterParmFix, id, parmName, parmCount)

  int Index() const override { return id; }
};

struct RoleNoiseFix : StaticFix {
  int noiseID = 0;
  std::string noiseName{};
  // This is a grade and not the key, so several noises can share one level.
  RoleNoiseState noiseLevel{};
  int range = 0, lifeTime = 0;
  FIELDS(RoleNoiseFix, noiseID, noiseName, noiseLevel, range, lifeTime)

  int Index() const override { return noiseID; }
};

struct RoleAtkAnimFix : StaticFix {
  // Role 12 with running number 3 gives 1203; dividing by 100 returns the role and the remainder
  // is the number. This works only while the running number stays below 100.
  int id = 0;  // the role times 100, plus a running number
  RoleAnimAtkType atkType{};
  int animTime = 0, atkTimePercent = 0;
  bool needMove = false;
  int moveEndTime = 0, moveDis = 0, attackMoveSpeed = 0, Acc = 0, AccTime = 0;
  FIELDS(RoleAtkAnimFix, id, atkType, animTime, atkTimePercent, needMove, moveEndTime, moveDis, attackMoveSpeed, Acc,
         AccTime)

  int Index() const override { return id; }
};

struct ModelFix : StaticFix {
  int model = 0;
  // The absolute value gives the shape and the sign tells a trigger from a solid collider: -3 is a
  // capsule trigger. The default 0 is no shape.
  int type = 0;  // 1 box, 2 sphere, 3 capsule; negative for a trigger
  int colliderRadius = 0, colliderHeight = 0;
  int colliderCenterX = 0, colliderCenterY = 0, colliderCenterZ = 0;
  int colliderSizeX = 0, colliderSizeY = 0, colliderSizeZ = 0;
  FIELDS(ModelFix, model, type, colliderRadius, colliderHeight, colliderCenterX, colliderCenterY, colliderCenterZ,
         colliderSizeX, colliderSizeY, colliderSizeZ)

  int Index() const override { return model; }
};

}  // namespace game
