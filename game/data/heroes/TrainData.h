// TrainData is a hero's progress in one programme, pill, emblem or book. It gives the server's two numbers names that
// fit.
#pragma once

#include "game/data/heroes/HeroRecords.h"
#include "game/data/tables/rows/EmblemTypes.h"

namespace game {

struct TrainData {
  virtual ~TrainData() = default;

  TrainType trainType = TrainType::Train;
  int trainId = 0;
  FIELDS(TrainData, trainType, trainId)
};

struct TrainData_Train : TrainData {
  int peListId = 0, trainNum = 0;
  FIELDS(TrainData_Train, peListId, trainNum)
};

struct TrainData_Drug : TrainData {
  int pillId = 0, eatNum = 0;
  FIELDS(TrainData_Drug, pillId, eatNum)
};

struct TrainData_Emblem : TrainData {
  EmblemType emblemType = EmblemType::None;
  EmblemLevel emblemLv = EmblemLevel::Level_Zero;
  FIELDS(TrainData_Emblem, emblemType, emblemLv)
};

struct TrainData_Read : TrainData {
  int bookId = 0, readNum = 0;
  bool readCompelete = false;
  FIELDS(TrainData_Read, bookId, readNum, readCompelete)
};

struct TrainData_WorkLevel : TrainData {
  int level = 0;
  FIELDS(TrainData_WorkLevel, level)
};

}  // namespace game
