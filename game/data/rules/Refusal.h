// Refusal says why a rule forbids something: it is the id of the text that tells the player. The server answers with
// the same number.
#pragma once

namespace game::rules {

enum class Refusal {
  None = 0,
  TooFewItems = 553,
  TooLittleWater = 562,
  TooLittlePb = 582,
  TooLittleScore = 585,
  CarIsInPieces = 676,
  AtWork = 907,
  NotNow = 914,
  LevelTooLow = 917,
  TooFewBuildPoints = 1220,
  TowerTooLow = 1223,
  TooLittleFuel = 1297,
  HighestLevel = 1441,
  NoRadiation = 1462,
  StillDigesting = 1693,
  TooLittleFood = 1716,
  BuildingTooLow = 1940,
  HeroTooLow = 1941,
  HadItsKindToday = 2154,
  HadAllThatHelps = 2155,
  EnoughForToday = 2258,
  HadSessionToday = 6032,
  PlaceIsTaken = 6034,
  NotForHome = 12011,
  CourseIsFinished = 12800,
  SessionIsNotOver = 12803,
  TooDamaged = 13800,
  ArmTooHeavy = 17801,
  HeroTooWeak = 17809,
  PlaceIsDoneForToday = 21807,
  CarIsAWreck = 21809,
  TooLittlePetrol = 28800,
};

}  // namespace game::rules
