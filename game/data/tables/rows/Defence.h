// Rows of the days and the nights: how long they last, which monsters come, and how the defence door fights them.
#pragma once

#include "game/data/tables/rows/StaticFix.h"

namespace game {

struct WeekFix : StaticFix {
  int WeekID = 0;  // the weekday plus 1000
  std::string WeekName{};
  int Daytime = 0, Totaltime = 0;  // seconds of daylight, and of day and night together
  FIELDS(WeekFix, WeekID, WeekName, Daytime, Totaltime)

  int Index() const override { return WeekID; }
};

struct MonsterLevelFix : StaticFix {
  int id = 0, TowerLevel = 0, BasicHP = 0, BasicATK = 0, BasicSPD = 0;
  FIELDS(MonsterLevelFix, id, TowerLevel, BasicHP, BasicATK, BasicSPD)

  int Index() const override { return id; }
};

struct MonsterWavesFix : StaticFix {
  int id = 0;
  std::string Name{};
  int RelativeDate = 0;               // the day
  int HP = 0, ATK = 0, SPD = 0;       // percent of the monsters' base figures
  int GroupNum = 0, WaveNum = 0;      // monsters in a wave, waves in the night
  int GroupSpace = 0, WaveSpace = 0;  // hundredths of a second
  float Frequency = 0;
  FIELDS(MonsterWavesFix, id, Name, RelativeDate, HP, ATK, SPD, GroupNum, WaveNum, GroupSpace, WaveSpace, Frequency)

  int Index() const override { return RelativeDate; }
};

struct DefenseGateFix : StaticFix {
  int id = 0;  // a level row of the defence door
  int Level = 0, NeedBuildingLevel = 0, Atk = 0, Workcount = 0;
  int SPD = 0;                  // seconds between blasts
  int period = 0, consume = 0;  // seconds of fire that one charge gives, and its fuel
  int Item1Type = 0, Item1ID = 0, Item1Count = 0;
  int Item2Type = 0, Item2ID = 0, Item2Count = 0;
  int totalConsume = 0;  // fuel for a whole night
  FIELDS(DefenseGateFix, id, Level, NeedBuildingLevel, Atk, Workcount, SPD, period, consume, Item1Type, Item1ID,
         Item1Count, Item2Type, Item2ID, Item2Count, totalConsume)

  int Index() const override { return id; }
};

}  // namespace game
