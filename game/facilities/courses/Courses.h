// Courses are what a hero can do at a care building besides the day's session: a training programme, a cure or a book.
// All three are listed, priced and started in the same way.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/data/heroes/HeroRecords.h"
#include "game/data/rules/Refusal.h"
#include "game/data/tables/TxT.h"
#include "game/data/tables/rows/ItemType.h"
#include "game/framework/MessageIds.h"
#include "game/net/requests/HeroRequests.h"

namespace game {

// One course, as it stands for one hero at one building.
struct Course {
  int id = 0;
  std::string name{}, description{}, gain{}, progress{};
  std::string atlas{}, icon{}, backAtlas{}, backIcon{};  // the background is optional
  float seconds = 0;
  std::vector<ItemInfo> price{};
  std::string lock{};  // why the course is not open to the hero yet
  bool finished = false;
  std::optional<int> pbToBuy{};  // the price in PB of a book that the warehouse lacks

  bool CanBeChosen() const { return lock.empty() && !finished; }
};

struct CourseKind {
  BuildType building{};
  const char* key = "";  // the key of the course's id in a job's data
  TxT name{}, start{};
  MsgId show = 0;  // the message that opens the window
  std::vector<Course> (*list)(const BuildingNet& building, int heroId) = nullptr;
  // `send` returns false if the request could not be sent.
  bool (*send)(const std::string& buildingGUID, const std::string& heroGUID, int courseId, int processID) = nullptr;

  static const CourseKind* At(BuildType building);
};

// Why the hero cannot begin anything at the building now. `ration` is the daily ration that it would count against, if
// there is one.
rules::Refusal WhatBarsCare(const BuildingNet& building, int heroId, std::optional<ActivityType> ration);

// A reason of WhatBarsCare in words. If this hero has had the day's ration and another one has not, they say so.
std::string WhyNoCare(int bar, const BuildingNet& building, std::optional<ActivityType> ration);

// The number with that key in a job's data, or 0.
int NumberInJob(const std::string& data, std::string_view key);

// The course that a hero is taking at the building, running or paused.
std::optional<Course> CourseUnderWay(const BuildingNet& building);

}  // namespace game
