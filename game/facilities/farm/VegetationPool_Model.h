// VegetationPool_Model has the farm plot that the plot's four windows are about. What grows there is read from the
// plot's jobs each time.
#pragma once

#include "game/data/depot/DepotInfo.h"
#include "game/data/tables/rows/Items.h"
#include "game/facilities/strengthen/FacilityModel.h"

namespace game {

class VegetationPool_Model : public FacilityModel {
 public:
  DepotDataBase currSelectSeed;
  Dictionary<std::string, int> newSeeds;  // by plot: a seed that is in, but not known to grow yet
  std::string sownPlot;                   // the plot of the next UpdateSeedItemData, which tells only the seed
  FIELDS(VegetationPool_Model, currSelectSeed, newSeeds, sownPlot)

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
  const Item_18SeFix* CurrSeed() const;  // the first seed that grows, or else the new one
  int CurrGrowTimes() const;
  int CurrMaxGrowTiems() const;
  int CurrGrowTime() const;
  int CurrGrowInterval() const;
  int CurrLeftTime() const;  // until the next picking
  int SecondsToTheEnd() const;
  bool IsHarvestedByHand() const;  // the crop was sown by position, and waits when it is ripe
  std::vector<int> RipePositions() const;
  std::vector<std::shared_ptr<BuildingProcessNet>> Jobs() const;
  float CurrTotalProduce() const;  // of one picking
  void GetSeedsInfo() const;       // writes them to the log

 private:
  float InItsUnit(float effect) const override { return effect / 10; }  // as BaseEffectValue and StrengthenEffectValue
};

// The seed that grows in a plot's job, or 0.
int SeedOfJob(const BuildingProcessNet& job);

}  // namespace game
