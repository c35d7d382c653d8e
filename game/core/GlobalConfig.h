// GlobalConfig holds the settings of the whole run: the frame rate, the kind of device that the game is played on, and
// the battle's pace.
#pragma once

#include "engine/fixed/FP.h"
#include "game/Common.h"

namespace game {

enum class Platform { EDITOR, STANDALONE, MOBILE };
ENUM(Platform, EDITOR, STANDALONE, MOBILE)

struct GlobalConfig {
  static constexpr int FrameRate = 60;
  static constexpr FP LockTime = FP::FromFloat(0.066f);  // the seconds of one lockstep tick
  static constexpr int Countable_Weight_G = 100;
  static constexpr float Countable_Weight_KG = 0.1f;

  // KeyInput hears only keys on STANDALONE and only on-screen controls on MOBILE. EDITOR, which a checkout has, hears
  // both.
  Platform platform = Platform::EDITOR;

  int FixedTimes = 3;  // physics steps in a tick
  int BatteryNum = 20;
  int BatteryNum_PVE = 5;
  // These times are the seconds that a match lasts.
  int GameTime = 1000;
  int FourGameTime = 600;
  int SingleGameTime = 600;
  int TwoGameTime = 400;
  int TeachPVE_Tns = 300;
  float Heartbeat_Interval = 5;

  // The ASTAR settings limit path searches: how many run in a tick, how long a searcher rests after one, and how many
  // cells one may cover.
  bool ASTAR_MaxSearch = true;
  int ASTAR_MaxSearch_Count = 8;
  bool ASTAR_LimitComplex = true;  // robots rest only when this is on, monsters only when it is off
  int ASTAR_LimitComplex_Param = 5;
  int ASTAR_SearchPool_X = 31;
  int ASTAR_SearchPool_Z = 31;

  bool DEBUG_RELAY = false;
  bool DEBUG_Trigger = false;
  bool DEBUG_Obstacle = false;

  FIELDS(GlobalConfig, platform, FixedTimes, BatteryNum, BatteryNum_PVE, GameTime, FourGameTime, SingleGameTime,
         TwoGameTime, TeachPVE_Tns, Heartbeat_Interval, ASTAR_MaxSearch, ASTAR_MaxSearch_Count, ASTAR_LimitComplex,
         ASTAR_LimitComplex_Param, ASTAR_SearchPool_X, ASTAR_SearchPool_Z, DEBUG_RELAY, DEBUG_Trigger, DEBUG_Obstacle)

  static GlobalConfig& Current() { return PerWorld<GlobalConfig>(); }
  static bool IsOnPhone() { return Current().platform == Platform::MOBILE; }
};

}  // namespace game
