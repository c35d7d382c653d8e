/*
 * Draws the stops of a drive and decides how many boxes each stop keeps. InitOffLineGame draws up
 * to five different stops by weight, and each gets four road lengths and a share of boxes, real.
 * TakeRoad then sets the share by the road taken, so it needs the list to be filled first. When a
 * stop starts, OffLineBoxChoose finds its entry through the outing's pointID and destroys random
 * boxes to match the share. BoxesLeft foretells the number with the same rounding.
 */
#include "game/offline/scene/OffLineSceneChoose.h"

#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/rules/CarRules.h"
#include "game/data/tables/rows/Outings.h"
#include "game/offline/Offline.h"
#include "game/offline/road/StopPlan.h"

namespace game::offline {
namespace {

// The number of entries also sets how many stops are drawn and how many RealAt takes to be still
// to come.
constexpr int OffLineSceneFix::*kWeightAtStop[] = {&OffLineSceneFix::Value_1, &OffLineSceneFix::Value_2,
                                                   &OffLineSceneFix::Value_3, &OffLineSceneFix::Value_4,
                                                   &OffLineSceneFix::Value_5};
constexpr int kRoadsToAStop = 4;
constexpr float kKeepsAllAt = 30;  // kilometres
constexpr float kLessPerStopToCome = 0.0667f;

// DrawDistance draws a third of the roads from the longer half, and a third from the shorter half.
int DrawDistance(int least, int most) {
  const int span = most - least;
  const int bias = Random::Range(0, 3);
  // The upper end of Range is exclusive. For 10 to 20 the span is 10, so least rises by 5 to 9 and
  // the road is drawn from at least 15.
  if (bias == 0) least += Random::Range(span / 2, span);
  if (bias == 1) most -= Random::Range(span / 2, span);
  return Random::Range(least, most + 1);
}

// StopUnderWay returns null at a stop that is not part of a drive, because the list is still that of the last drive.
const OffLineSceneData* StopUnderWay() {
  const std::vector<OffLineSceneData>& stops = OffLineSceneChoose::singleton().sceneDataList;
  const DungeonInfo& outing = model::Dungeon();
  // A pointID of 0 wraps round to a huge index, which the range check below turns into null.
  const auto stop = size_t(outing.pointData.pointID - 1);
  return outing.isSingle || stop >= stops.size() ? nullptr : &stops[stop];
}

}  // namespace

int BoxesToRemove(float real, int count) {
  // Rounds to the nearest whole box: a share of 0.75 of 10 boxes gives 2.5 + 0.5, so 3 go. A share
  // of 1 or more removes none.
  return std::isnan(real) ? 0 : int(Clamp01(1 - real) * float(count) + 0.5f);
}

OffLineSceneData::OffLineSceneData(int sceneId, std::string name, int min, int max, int depth)
    : id(sceneId),
      sceneName(std::move(name)),
      maxDis(max + depth),
      minDis(min + depth),
      configMin(min),
      configMax(max) {
  HOOK_NEW(id, sceneName, min, max, depth);
  for (int road = 0; road < kRoadsToAStop; ++road) disList.push_back(DrawDistance(minDis, maxDis));
  // Until TakeRoad is called, the share is that of the last road drawn.
  real = RealAt(disList.back());
}

float OffLineSceneData::RealAt(int kilometres) const {
  HOOK(&OffLineSceneData::RealAt, this, kilometres);
  const int depth = minDis - configMin, stopsToCome = int(std::size(kWeightAtStop)) - (depth / 2 + 1);
  const float least = float(minDis) / kKeepsAllAt;
  const float most = float(maxDis) / kKeepsAllAt - float(stopsToCome) * kLessPerStopToCome;
  // Interpolates between the shares of the shortest and the longest road. With limits 10 and 20
  // and a depth of 4, the roads run from 14 to 24 with two stops to come. The shares are about
  // 0.467 and 0.667, so 19 kilometres give 0.567. If both ends are equal, 0 / 0 gives NaN, and
  // BoxesToRemove then removes nothing.
  return least + (most - least) * float(kilometres - minDis) / float(maxDis - minDis);
}

int OffLineSceneData::BoxesLeft(int kilometres) const {
  HOOK(&OffLineSceneData::BoxesLeft, this, kilometres);
  const StopPlan plan(sceneName);
  const auto all = int(plan.CellsOf(StopPlan::kLootBoxes).size());
  // Prizes are not subject to the share and are added in full.
  return all - BoxesToRemove(RealAt(kilometres), all) + int(plan.CellsOf(StopPlan::kPrizes).size());
}

OffLineSceneChoose& OffLineSceneChoose::singleton() {
  HOOK(&OffLineSceneChoose::singleton);
  return PerWorld<OffLineSceneChoose>();
}

void OffLineSceneChoose::InitOffLineGame() {
  HOOK(&OffLineSceneChoose::InitOffLineGame, this);
  sceneDataList.clear();
  auto left = StaticData::Current().AllStaticFix<OffLineSceneFix>().Values();
  for (const auto weight : kWeightAtStop) {
    int sum = 0;
    for (const auto& row : left) {
      row->min = sum + 1;
      // Weights 3, 0 and 2 give the ranges 1 to 3, an empty one, and 4 to 5. A lot of 4 passes
      // over the first two, so a weight of 0 is never drawn.
      row->max = sum += (*row).*weight;
    }
    const int lot = Random::Range(1, sum + 1);
    const auto drawn = std::find_if(left.begin(), left.end(), [lot](const auto& row) { return lot <= row->max; });
    if (drawn == left.end()) continue;
    const OffLineSceneFix& row = **drawn;
    sceneDataList.push_back(
        {row.ID, row.SceneName, row.DisMin, row.DisMax, rules::kFurtherAtEachStop * int(sceneDataList.size())});
    // A drawn row leaves the pool, so no stop comes twice in a drive.
    left.erase(drawn);
  }
}

void OffLineSceneChoose::TakeRoad(int stage, int kilometres) {
  HOOK(&OffLineSceneChoose::TakeRoad, this, stage, kilometres);
  // stage counts from 0, while pointID counts from 1.
  if (stage < 0 || stage >= int(sceneDataList.size())) return;
  OffLineSceneData& stop = sceneDataList[size_t(stage)];
  stop.real = stop.RealAt(kilometres);
}

void OffLineBoxChoose::OnStarted() {
  // Inactive boxes count too, so the share applies to all boxes below the owner.
  std::vector<BoxCollectionUnit*> boxes = Owner().GetAllBelow<BoxCollectionUnit>(Inactive::Include);
  const OffLineSceneData* stop = StopUnderWay();
  for (int surplus = stop ? BoxesToRemove(stop->real, int(boxes.size())) : 0; surplus > 0; --surplus) {
    const auto box = boxes.begin() + Random::Range(0, int(boxes.size()));
    DestroyNow(&(*box)->Owner());
    boxes.erase(box);
  }
  currSceneBoxCount = int(boxes.size());
}

TYPES(OffLineSceneChoose, OffLineSceneData, OffLineBoxChoose);

}  // namespace game::offline
