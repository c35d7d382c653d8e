// DispelInfo holds the fuel left in the buildings that burn it. A pump without a record counts as full.
#pragma once

#include "game/Common.h"

namespace game {

struct DispelNet {
  std::string buildingGUID{};
  int fuel = 0;
  int status = 0;  // the building's status after the change
  int totalWater = 0;
  FIELDS(DispelNet, buildingGUID, fuel, status, totalWater)
};

class DispelInfo : public Hookable {
 public:
  void AddDispelNetData(const std::string& buildingGUID, const DispelNet& record) {
    HOOK_INLINE(&DispelInfo::AddDispelNetData, this, buildingGUID, record);
    allDispel.Set(buildingGUID, record);
  }

  Dictionary<std::string, DispelNet> allDispel;  // by building GUID

  FIELDS(DispelInfo, allDispel)
};

}  // namespace game
