// Small things about items and workshops that only scripts use.
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"
#include "game/framework/ui/UIBases.h"

namespace game {

// Counts a job's time down in steps, and posts what is left after each.
class BuildProcessTimeTool : public Component {
 public:
  float lastTime = 0, curTime = 0;
  Ref<UIBases> uibase;  // it posts through this panel, if it has one
  bool IsTimeOn = false;
  int LeftTime = 0, Interval = 0;
  FIELDS(BuildProcessTimeTool, lastTime, curTime, uibase, IsTimeOn, LeftTime, Interval)

  void OnStarted() override { lastTime = Clock::Time(); }

  void OnFrame() override {
    if (!IsTimeOn) return;
    curTime = Clock::Time();
    if (curTime - lastTime < float(Interval)) return;
    Log::Info("work");
    lastTime = curTime;
    IsTimeOn = LeftTime >= 1;
    if (!IsTimeOn) return;
    LeftTime -= Interval;
    uibase ? uibase->SendMsgEasy(UIBuildInfo::UpdateBuildProcess, LeftTime)
           : MsgCenter::SendMsgEasy(UIBuildInfo::UpdateBuildProcess, LeftTime);
  }
};

struct ItemEffectCI : Hookable {
  FIELDS(ItemEffectCI)

  // The name of each type of effect, by the first row that has it.
  Dictionary<int, std::string> GetAllType() const;
};

Dictionary<int, std::string> ItemEffectCI::GetAllType() const {
  HOOK(&ItemEffectCI::GetAllType, this);
  Dictionary<int, std::string> names;
  for (const auto& [id, effect] : StaticData::Current().AllStaticFix<ItemEffectFix>())
    names.Add(effect->EffectType, effect->EffectName);
  return names;
}

struct NeedItem_Data {
  int need_item_id = 0, need_item_num = 0;
  FIELDS(NeedItem_Data, need_item_id, need_item_num)
};

struct WeaponFatoryNet {
  std::string buildingGUID{};
  int status = 0, buildLeftTime = 0;
  std::string heroIdList{};
  FIELDS(WeaponFatoryNet, buildingGUID, status, buildLeftTime, heroIdList)
};

// A row without a table.
struct SanatoriumFixedData : StaticFix {
  int ID = 0, BuildingLevel = 0, BasicOutput = 0, UpgradeLimit = 0;
  FIELDS(SanatoriumFixedData, ID, BuildingLevel, BasicOutput, UpgradeLimit)

  int Index() const override { return BuildingLevel; }
};

TYPES(BuildProcessTimeTool, ItemEffectCI, NeedItem_Data, WeaponFatoryNet, SanatoriumFixedData);

}  // namespace game
