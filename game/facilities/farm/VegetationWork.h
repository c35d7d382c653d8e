// VegetationWork is one bed of a farm plot. It shows the crop of the plot's first job, which grows until it is picked.
#pragma once

#include "game/data/buildings/BuildingNet.h"

namespace game {

struct VegetationWork : Component {
  std::shared_ptr<BuildingNet> buildNet;
  Dictionary<int, Ref<Object>> plantDic;  // by seed
  float percent = 0;                      // 0 to 1
  bool isPlant = false;
  int itemID = 0;
  FIELDS(VegetationWork, buildNet, percent, isPlant, itemID)

  void InitData(const std::shared_ptr<BuildingNet>& plot);

  void OnCreated() override;
  void OnFrame() override;

 private:
  void ShowCrop(int seedID);  // 0: no crop
};

}  // namespace game
