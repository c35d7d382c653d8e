// Parameter names the constants of the battle's formulas. They are rows of Parameter_Common.json, whose descriptions
// say what each means.
#pragma once

#include "engine/fixed/FP.h"
#include "game/core/GlobalConfig.h"

namespace game {

enum class Parameter {
  ArmourFactor = 2014,
  ArmourDenominator = 2045,
  ArmourBase = 2046,
  LightLoadSpeed = 3101,
  BareHands = 3201,
  FirstBat,
  FirstAxe,
  FirstLance,
  BreathDelay = 3302,
  JoggingTime = 3401,
  WalkSpeed = 3501,
  SprintSpeed,
  SneakSpeed,
  JoggingSpeed,
  SprintCost = 3601,
  HurtClip = 3701,
  ChangeWeaponTime,
  StunTime = 3704,
  MakeTime,
  ThrowTime,
  LayDownTime,
  RepairTime,
  BareHead = 3901,
  BareBody,
  BareHand,
  FrontalHit = 4101,
  HitFromBehind,
  PureHit,
  CriticalHit,
  SkillCooldown = 4201,
  PickTime = 4401,
  EmptySearchTime,
  ItemPacking = 4501,
  CircleSpeed = 4605,
  RecoveryInterval = 4801,
  LoudestNoise = 5101,
  FaintestNoise,
  GuardLightVit = 5701,
  GuardSkillVit,
  GuardStoneVit,
  GuardLightHp,
  GuardSkillHp,
  GuardStoneHp,
  GuardedHit = 5801,
};

// Whole returns the row's value as it stands. Without the row it returns 0, and logs an error.
int Whole(Parameter id);

// Hundredths converts a table's fraction, which is kept in hundredths, to fixed point. It goes by way of single
// precision, on every client alike.
constexpr FP Hundredths(int value) {
  return FP::FromFloat(float(value) / 100.0f);
}

inline FP Hundredths(Parameter id) {
  return Hundredths(Whole(id));
}

inline constexpr FP kTick = GlobalConfig::LockTime;

// CountDown takes one tick off a cool-down, which ends at 0.
constexpr void CountDown(FP& seconds) {
  seconds = seconds > kTick ? seconds - kTick : FP();
}

}  // namespace game
