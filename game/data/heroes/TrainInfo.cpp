/*
 * Keeps two stores of training records that are filled separately. AddTrainNetData files the
 * server's record unchanged under the hero's GUID, and the lookups and sums read only that store.
 * AddTrainNetData_New turns the same kind of record into a typed one under the hero id. The typed
 * store is first filled with blank records from the design tables, once, on its first use. Neither
 * adder touches the other's store, so a record has to go through both to appear in both.
 */
#include "game/data/heroes/TrainInfo.h"

#include "engine/core/EnumMembers.h"
#include "engine/script/ExposeAs.h"
#include "game/Common.h"
#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/data/tables/rows/Items.h"

namespace game {
namespace {

// InitDicData counts emblem ids from 1 up to this value, so a type numbered above it would get no
// blank record.
constexpr int kLastEmblemType = static_cast<int>(EmblemType::PVP_Fire);

// What `level` and `exp` mean depends on the type. For training and pills `level` is a count, and
// for books it is a flag while `exp` holds the progress: Read with id 7, level 1 and exp 30 gives
// readNum 30 and readCompelete true. A number outside the five types gives null.
std::shared_ptr<TrainData> MakeTyped(TrainType type, int id, int level, int exp) {
  switch (type) {
    case TrainType::Train: {
      auto training = std::make_shared<TrainData_Train>();
      training->peListId = id;
      training->trainNum = level;
      return training;
    }
    case TrainType::EatHealthyProducts: {
      auto pill = std::make_shared<TrainData_Drug>();
      pill->pillId = id;
      pill->eatNum = level;
      return pill;
    }
    case TrainType::EmblemUpdate: {
      auto emblem = std::make_shared<TrainData_Emblem>();
      emblem->emblemType = static_cast<EmblemType>(id);
      emblem->emblemLv = static_cast<EmblemLevel>(level);
      return emblem;
    }
    case TrainType::Read: {
      auto book = std::make_shared<TrainData_Read>();
      book->bookId = id;
      book->readNum = exp;
      book->readCompelete = level == 1;
      return book;
    }
    case TrainType::WorkLV: {
      auto work = std::make_shared<TrainData_WorkLevel>();
      work->level = level;
      return work;
    }
  }
  return nullptr;
}

}  // namespace

void TrainInfo::Store(int heroId, TrainType type, int trainID, int level, int exp) {
  std::shared_ptr<TrainData> typed = MakeTyped(type, trainID, level, exp);
  // Leaving before the dictionaries are indexed keeps an unknown type from creating an entry.
  if (!typed) return;
  typed->trainType = type;
  typed->trainId = trainID;
  // The entry gets a new object, so a pointer taken from it earlier keeps the old values.
  trainDic_New[heroId][type].Set(trainID, std::move(typed));
}

void TrainInfo::InitDicData() {
  HOOK(&TrainInfo::InitDicData, this);
  if (initDic) return;
  StaticData& tables = GameData::Static();
  for (const auto& [hero, role] : tables.AllStaticFix<RoleFix>()) {
    // Each type gets its dictionary first, so it is present even when its table has no rows.
    for (TrainType type : MembersOf<TrainType>()) trainDic_New[hero].Add(type, {});
    for (const auto& [id, row] : tables.AllStaticFix<TrainFix>()) Store(hero, TrainType::Train, id);
    for (const auto& [id, row] : tables.AllStaticFix<Item_25BookFix>()) Store(hero, TrainType::Read, id);
    for (const auto& [id, row] : tables.AllStaticFix<Item_22DIYPiFix>()) Store(hero, TrainType::EatHealthyProducts, id);
    for (int emblem = 1; emblem <= kLastEmblemType; ++emblem) Store(hero, TrainType::EmblemUpdate, emblem);
    // The work level is a single record under id 0. It starts at level 1, where the others start
    // at 0.
    Store(hero, TrainType::WorkLV, 0, 1);
  }
  initDic = true;
}

TrainInfo::TypedRecords& TrainInfo::TrainDic_New() {
  HOOK_AS("TrainInfo.get_TrainDic_New", &TrainInfo::TrainDic_New, this);
  InitDicData();
  return trainDic_New;
}

// A later record with the same type and id replaces the earlier one. Type numbers without a typed
// form are kept here too.
void TrainInfo::AddTrainNetData(const std::string& heroGUID, const TrainItemNet& record) {
  HOOK(&TrainInfo::AddTrainNetData, this, heroGUID, record);
  allTrainNet[heroGUID].trainData[static_cast<TrainType>(record.trainType)].Set(record.trainID, record);
}

void TrainInfo::AddTrainNetData_New(const std::string& heroGUID, const TrainItemNet& record) {
  HOOK(&TrainInfo::AddTrainNetData_New, this, heroGUID, record);
  // The blank records must be in place before the server's record is stored. Otherwise the first
  // fill would come later and overwrite it.
  InitDicData();
  int hero = model::Heroes().GetHeroIdFromGUID(heroGUID);
  Store(hero, static_cast<TrainType>(record.trainType), record.trainID, record.level, record.exp);
}

TrainItemNet TrainInfo::GetTrainNetData(const std::string& heroGUID, int trainType, int trainID) const {
  HOOK(&TrainInfo::GetTrainNetData, this, heroGUID, trainType, trainID);
  // Find is used at both levels because a lookup must not create entries for heroes or types that
  // have none.
  const TrainBaseData* hero = allTrainNet.Find(heroGUID);
  const auto* records = hero ? hero->trainData.Find(static_cast<TrainType>(trainType)) : nullptr;
  return records ? records->Get(trainID) : TrainItemNet{};
}

// Heroes with levels 3, 2 and 1 give 6. For books, where a finished one has level 1, the sum is
// the number of finished books.
int TrainInfo::GetAllTrainTotalCount(int trainType) const {
  HOOK(&TrainInfo::GetAllTrainTotalCount, this, trainType);
  int total = 0;
  for (const auto& [guid, hero] : allTrainNet)
    if (const auto* records = hero.trainData.Find(static_cast<TrainType>(trainType)))
      for (const auto& [id, record] : *records) total += record.level;
  return total;
}

int TrainInfo::GetAllTrainCountByTrainID(int trainType, int trainID) const {
  HOOK(&TrainInfo::GetAllTrainCountByTrainID, this, trainType, trainID);
  int total = 0;
  // A hero without the record adds 0, because GetTrainNetData then returns zeros.
  for (const auto& [guid, hero] : allTrainNet) total += GetTrainNetData(guid, trainType, trainID).level;
  return total;
}

const bool kTrainDictExposed = script::ExposeAs<&TrainInfo::allTrainNet>("TrainInfo", "get_allTrainDict");
TYPES(TrainInfo);

}  // namespace game
