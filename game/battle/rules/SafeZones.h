// A SafeZone is the area outside which players take radiation: a circle that shrinks, or an area behind a line that
// sweeps north. It changes in stages, each of which waits and then moves to its target. Views draw it from `center` and
// `realSafeDis`.
#pragma once

#include "game/battle/world/Services.h"
#include "game/core/GlobalConfig.h"

namespace game {

struct PharosLogicData {
  int workTime = 0;  // the number of the stage, from 1
  FP targetCdTime{}, targetRange{}, workSpeed{};
  FP currCd{};  // seconds waited so far
  FIELDS(PharosLogicData, workTime, targetCdTime, targetRange, workSpeed, currCd)
};

class SafeZone : public ServiceHolder {
 public:
  void DoStart() override;
  void Hash(StateHash& hash) const override;

  // PharosUpdate and RadiationUpdate run once in every true frame, in this order. The station's lesson passes the
  // length of its physics step instead.
  void PharosUpdate(FP wait = GlobalConfig::LockTime);
  void RadiationUpdate();

  virtual FP pharosRangePercent() const = 0;
  virtual FP realSafeDis() const = 0;  // the circle's radius in metres, or the line's z
  virtual bool IsOutside(FPVec3 position) const = 0;
  // Announce sends the distance panel all that it shows. A panel that is loaded after the start needs it again.
  void Announce() const;

  FPVec3 center;
  PharosLogicData pharosData;
  bool finishWork = false;
  bool go = false;  // the zone is moving
  FP initPharosRange, pharosRange, maxDisRange;
  FP workSpeed;  // change of `pharosRange` in a second; below 0 if it falls
  int stages = 3;
  FIELDS(SafeZone, center, pharosData, finishWork, go, initPharosRange, pharosRange, maxDisRange, workSpeed, stages)

 protected:
  virtual FP Progress() const = 0;  // the share that the distance panel shows

 private:
  void BeginStage(int stage);
};

class WorldLogicPharosService : public SafeZone {
 public:
  FIELDS(WorldLogicPharosService)

  void DoInit(const ServiceTable& table) override;
  void InitPharosObj(FPVec3 middle);

  FP pharosRangePercent() const override;
  FP realSafeDis() const override;
  bool IsOutside(FPVec3 position) const override;

 private:
  FP Progress() const override { return 1 - pharosRangePercent(); }
};

class WorldLogicZPharosService : public SafeZone {
 public:
  FIELDS(WorldLogicZPharosService)

  void DoInit(const ServiceTable& table) override;
  void InitZPharosObj(FPVec3 start);

  FP pharosRangePercent() const override;
  FP realSafeDis() const override;
  bool IsOutside(FPVec3 position) const override;

 private:
  FP Progress() const override { return pharosRangePercent(); }
};

// CurrentZone returns that of the current battle, or null if its place has none.
SafeZone* CurrentZone();

}  // namespace game
