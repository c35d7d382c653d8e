// Small classes about items and workshops that only scripts use.
#include "engine/ui/Rectangle.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"
#include "game/framework/ui/UIBases.h"

namespace game {

// BuildProcessTimeTool counts a job's time down in steps, and posts the remaining time after each step.
class BuildProcessTimeTool : public Component {
 public:
  float lastTime = 0, curTime = 0;
  Ref<UIBases> uibase;  // the panel to post through, if there is one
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

  // The name of each type of effect, from the first row that has the type.
  Dictionary<int, std::string> GetAllType() const;
};

Dictionary<int, std::string> ItemEffectCI::GetAllType() const {
  HOOK(&ItemEffectCI::GetAllType, this);
  Dictionary<int, std::string> names;
  for (const auto& [id, effect] : StaticData::Current().AllStaticFix<ItemEffectFix>())
    names.Add(effect->EffectType, effect->EffectName);
  return names;
}

// BuildMakeItemScrollViewTool scrolls a list back to its start. It is a component of the object that the list scrolls.
class BuildMakeItemScrollViewTool : public Component {
 public:
  Ref<Object> up, down;
  FIELDS(BuildMakeItemScrollViewTool, up, down)

  void Show();
  void SetUpDown(Object* upArrow, Object* downArrow);  // hides both arrows
};

void BuildMakeItemScrollViewTool::Show() {
  HOOK(&BuildMakeItemScrollViewTool::Show, this);
  ui::Rectangle::Of(Owner()).SetAnchoredPosition({});
}

void BuildMakeItemScrollViewTool::SetUpDown(Object* upArrow, Object* downArrow) {
  HOOK(&BuildMakeItemScrollViewTool::SetUpDown, this, upArrow, downArrow);
  up = upArrow;
  down = downArrow;
  for (const Ref<Object>& arrow : {up, down}) {
    if (arrow) arrow->SetLocalScale({0, 0, 0});
  }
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

// Types of rows for which there is no table.
struct SanatoriumFixedData : StaticFix {
  int ID = 0, BuildingLevel = 0, BasicOutput = 0, UpgradeLimit = 0;
  FIELDS(SanatoriumFixedData, ID, BuildingLevel, BasicOutput, UpgradeLimit)

  int Index() const override { return BuildingLevel; }
};

enum class ArmsType { None, Stone, Gun };
ENUM(ArmsType, None, Stone, Gun)

struct ArmsFix : StaticFix {
  int armsId = 0;
  std::string armsName{}, armsDesc{};
  int baseDamage = 0;
  ArmsType type{};
  int maxNum = 0, useCd = 0, useVit = 0, flySpeed = 0, flyLateTime = 0, flyMaxTime = 0;
  FIELDS(ArmsFix, armsId, armsName, armsDesc, baseDamage, type, maxNum, useCd, useVit, flySpeed, flyLateTime,
         flyMaxTime)

  int Index() const override { return armsId; }
};

namespace {

using Pill = Item_22DIYPiFix;

const bool kRecipeExposed =
    script::Expose<&Pill::I_ID, &Pill::I_WorkPoint, &Pill::I_ProductType, &Pill::I_ProductID, &Pill::I_ProductCount,
                   &Pill::I_Mat1Type, &Pill::I_Mat1ID, &Pill::I_Mat1Count, &Pill::I_Mat2Type, &Pill::I_Mat2ID,
                   &Pill::I_Mat2Count, &Pill::I_Mat3Type, &Pill::I_Mat3ID, &Pill::I_Mat3Count>();

}  // namespace

TYPES(BuildProcessTimeTool, BuildMakeItemScrollViewTool, ItemEffectCI, NeedItem_Data, WeaponFatoryNet,
      SanatoriumFixedData, ArmsFix);

}  // namespace game
