// What a hero can do at a care building besides the day's session: a training programme, a cure or a book. All three
// are listed, priced and started alike.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/data/heroes/HeroRecords.h"
#include "game/data/rules/Refusal.h"
#include "game/data/tables/TxT.h"
#include "game/data/tables/rows/ItemType.h"
#include "game/framework/MessageIds.h"
#include "game/net/requests/HeroRequests.h"

namespace game {

// One of them, as it stands for one hero at one building.
struct Course {
  int id = 0;
  std::string name{}, description{}, gain{}, progress{};
  std::string atlas{}, icon{};
  float seconds = 0;
  std::vector<ItemInfo> price{};
  std::string lock{};  // why it is not open to them yet
  bool finished = false;
  std::optional<int> pbToBuy{};  // a book that the warehouse lacks

  bool CanBeChosen() const { return lock.empty() && !finished; }
};

struct CourseKind {
  BuildType building{};
  const char* key = "";  // of its id in a job's data
  TxT name{}, start{};
  MsgId show = 0;  // opens its window
  std::vector<Course> (*list)(const BuildingNet& building, int heroId) = nullptr;
  // False without a line.
  bool (*send)(const std::string& buildingGUID, const std::string& heroGUID, int courseId, int processID) = nullptr;

  static const CourseKind* At(BuildType building);
};

// Why a hero cannot begin anything there just now that counts against this ration, if it is rationed.
rules::Refusal WhatBarsCare(const BuildingNet& building, int heroId, std::optional<ActivityType> ration);

// The number under that key in a job's data, or 0.
int NumberInJob(const std::string& data, std::string_view key);

// The one that is being taken there, running or paused.
std::optional<Course> CourseUnderWay(const BuildingNet& building);

}  // namespace game
