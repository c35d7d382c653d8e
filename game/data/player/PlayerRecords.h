// The server's records of the player: account, resources, the day clock, guests and the calls for relief.
#pragma once

#include "engine/core/Type.h"

namespace game {

enum class DayType { Day = 1001, Night = 1002 };
ENUM(DayType, Day, Night)

struct UserInfo {
  std::optional<std::string> userID{};
  std::string nickname{};
  int gameCount = 0, winCount = 0, killCount = 0;
  FIELDS(UserInfo, userID, nickname, gameCount, winCount, killCount)
};

struct UserResource {
  int water = 0, propBuild = 0, fuel = 0, food = 0, score = 0, hope = 0, hopeMax = 0, portal = 0, pb = 0;
  int reputation = 0;
  float gas = 0;
  int gasbonus = 0;
  FIELDS(UserResource, water, propBuild, fuel, food, score, hope, hopeMax, portal, pb, reputation, gas, gasbonus)
};

struct DayNet {
  int dayCount = 0, day = 0, dayOrNight = 0, totalTime = 0, leftTime = 0, pause = 0, isChange = 0, relativeDay = 0;
  int gas = 0;
  FIELDS(DayNet, dayCount, day, dayOrNight, totalTime, leftTime, pause, isChange, relativeDay, gas)
};

// DayResponse is the older form of DayNet: the whole reply to a question about the day.
struct DayResponse {
  int dayCount = 0, day = 0, dayOrNight = 0, totalTime = 0, leftTime = 0, pause = 0, dailyFoodStatus = 0, isChange = 0;
  FIELDS(DayResponse, dayCount, day, dayOrNight, totalTime, leftTime, pause, dailyFoodStatus, isChange)
};

struct StaminaNet {
  int total = 0, left = 0, leftTime = 0, usedTime = 0;
  FIELDS(StaminaNet, total, left, leftTime, usedTime)
};

struct GuestNet {
  std::string guestGUID{};
  int guestID = 0, checkOut = 0;
  FIELDS(GuestNet, guestGUID, guestID, checkOut)
};

struct SalvationNet {
  std::string salvationGUID{}, userID{}, nickname{};
  int level = 0;
  int food = 0, water = 0, fuel = 0;  // 1 if the player asks for it
  std::string message{};
  int status = 0;  // 0 waiting, 1 helped
  std::string salvorID{}, salvorNickname{};
  int bySystem = 0, dayCount = 0;
  FIELDS(SalvationNet, salvationGUID, userID, nickname, level, food, water, fuel, message, status, salvorID,
         salvorNickname, bySystem, dayCount)
};

struct BgmData_PlayerInfo {
  int id = 0;
  std::string name{};
  float volume = 0;
  FIELDS(BgmData_PlayerInfo, id, name, volume)
};

}  // namespace game
