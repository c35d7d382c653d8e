// The farm plot that its four windows are about. What grows is read from the plot's jobs when asked.
#pragma once

#include "game/data/depot/DepotInfo.h"
#include "game/data/tables/rows/Items.h"
#include "game/facilities/strengthen/FacilityModel.h"

namespace game {

class VegetationPool_Model : public FacilityModel {
 public:
  DepotDataBase currSelectSeed;
  Dictionary<std::string, int> newSeeds;  // by plot: put in, and not known to grow yet
  FIELDS(VegetationPool_Model, currSelectSeed, newSeeds)

  VegetationPool_Model() : FacilityModel(BuildType::VegetationPool) {}
  static VegetationPool_Model& Current() { return Face::facade().ModifyModel<VegetationPool_Model>(); }

  float BaseEffectValue() const override;
  float StrengthenEffectValue() const override;
  int needConsume() const override;

  bool newSeed() const {
    HOOK_INLINE(&VegetationPool_Model::newSeed, this);
    return newSeeds.Contains(buildingGUID);
  }
  std::vector<int> Seeds() const;
  const Item_18SeFix* CurrSeed() const;  // the first that grows, or else the new one
  int CurrGrowTimes() const;
  int CurrMaxGrowTiems() const;
  int CurrGrowTime() const;
  int CurrGrowInterval() const;
  int CurrLeftTime() const;  // until the next picking
  int SecondsToTheEnd() const;
  float CurrTotalProduce() const;  // of one picking
  void GetSeedsInfo() const;       // logs them

 private:
  std::vector<std::shared_ptr<BuildingProcessNet>> Jobs() const;
};

// The seed that a plot's job grows, or 0.
int SeedOfJob(const BuildingProcessNet& job);

}  // namespace game
