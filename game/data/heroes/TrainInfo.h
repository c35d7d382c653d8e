// TrainInfo holds the heroes' training records twice: as the server sent them, and typed, with an entry for everything
// that can be trained.
#pragma once

#include "game/Common.h"
#include "game/data/heroes/TrainData.h"

namespace game {

struct TrainBaseData {
  Dictionary<TrainType, Dictionary<int, TrainItemNet>> trainData{};  // by type, then by train id
  FIELDS(TrainBaseData, trainData)
};

class TrainInfo : public Hookable {
 public:
  // The keys are hero id, type and train id.
  using TypedRecords = Dictionary<int, Dictionary<TrainType, Dictionary<int, std::shared_ptr<TrainData>>>>;

  void AddTrainNetData(const std::string& heroGUID, const TrainItemNet& record);
  void AddTrainNetData_New(const std::string& heroGUID, const TrainItemNet& record);
  void InitDicData();
  TypedRecords& TrainDic_New();

  // GetTrainNetData returns all zeros for what the server has never mentioned.
  TrainItemNet GetTrainNetData(const std::string& heroGUID, int trainType, int trainID) const;
  // These return sums of `level` over all heroes.
  int GetAllTrainTotalCount(int trainType) const;
  int GetAllTrainCountByTrainID(int trainType, int trainID) const;

  Dictionary<std::string, TrainBaseData> allTrainNet;  // by hero GUID

  FIELDS(TrainInfo, allTrainNet, trainDic_New, initDic)

 private:
  void Store(int heroId, TrainType type, int trainID, int level = 0, int exp = 0);

  TypedRecords trainDic_New;
  bool initDic = false;
};

}  // namespace game
