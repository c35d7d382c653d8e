#include "game/facilities/farm/VegetationWork.h"

#include "game/base/yard/BuildCell.h"
#include "game/core/Provided.h"
#include "game/facilities/farm/VegetationPool_Model.h"

namespace game {
namespace {

const BuildingProcessNet* GrowingIn(const BuildingNet& plot) {
  return plot.State() == BuildState::Making ? plot.FindProgress(1) : nullptr;
}

struct Crops : ICrops {
  int SeedIn(const BuildingNet& plot) const override {
    const BuildingProcessNet* job = GrowingIn(plot);
    return job ? SeedOfJob(*job) : 0;
  }
  void GrowIn(Object& bed, const std::shared_ptr<BuildingNet>& plot) override {
    bed.GetOrAdd<VegetationWork>().InitData(plot);
  }
};

PROVIDES(ICrops, &PerWorld<Crops>());

}  // namespace

void VegetationWork::InitData(const std::shared_ptr<BuildingNet>& plot) {
  HOOK(&VegetationWork::InitData, this, plot);
  buildNet = plot;
}

void VegetationWork::OnCreated() {
  constexpr std::pair<int, const char*> kCrops[] = {
      {1001, "plant_guwu"}, {1002, "plant_shulei"}, {1003, "plant_beans"}, {1004, "plant_herbs"}};
  for (const auto& [seed, name] : kCrops) {
    if (Object* crop = Owner().FindChild(name)) plantDic.Add(seed, crop);
  }
  ShowCrop(0);
}

void VegetationWork::ShowCrop(int seedID) {
  itemID = seedID;
  isPlant = seedID != 0;
  for (const auto& [seed, crop] : plantDic) crop->SetActive(seed == seedID);
}

void VegetationWork::OnFrame() {
  constexpr float kSeedling = 0.3f;
  const BuildingProcessNet* job = buildNet ? GrowingIn(*buildNet) : nullptr;
  if (isPlant != (job != nullptr)) ShowCrop(job ? SeedOfJob(*job) : 0);
  if (!isPlant) return;
  const int length = job->usedTime + job->buildLeftTime;
  percent = length > 0 ? float(job->usedTime) / float(length) : 0;
  const float size = kSeedling + (1 - kSeedling) * percent;
  if (Owner().LocalScale().y != size) Owner().SetLocalScale(Vec3::One() * size);
}

TYPES(VegetationWork);
LIVE_FIELDS(VegetationWork, plantDic);

}  // namespace game
