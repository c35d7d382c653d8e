// The descriptions of parts and emblems promise what the rule gives, in both languages.
#include "engine/core/Format.h"
#include "engine/core/Strings.h"
#include "game/Common.h"
#include "game/bundles/LocalManager.h"
#include "game/data/rules/Gear.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using FittingTexts = WorldTest;

// A missing effect ends only this call, so the loops go on to the remaining items.
void ExpectPromise(const Item_Fix& item, const rules::FittingEffect* effect, int level) {
  ASSERT_TRUE(effect) << item.itemName;
  // Load is kept in grams but described in kilograms: 500 points at level 3 would make 1500, and
  // the text must then contain "+1.5".
  const bool inKilograms = effect->attribute == HeroPROP::LOAD;
  const std::string amount = Format("+{0}", effect->points * float(level) / (inKilograms ? 1000 : 1));
  EXPECT_NE(item.Desc.find(amount), std::string::npos) << item.itemName << ": " << item.Desc << " lacks " << amount;
}

TEST_F(FittingTexts, SayWhatTheRuleAdds) {
  StaticData& data = StaticData::Current();
  for (const char* language : {"EN_US", "ZH_CN"}) {
    // Run comes first, so that the language is in place when ResetLang has the tables follow it.
    data.Run(LocalManager::Instance().ResetLang(language));
    RunFrames(10);
    data.ResetLang();
    for (const auto& [id, part] : data.AllStaticFix<Item_31ArmParts_FixedData>())
      ExpectPromise(*part, rules::EffectOfPart(part->armPartsType), part->armPartsLv);
    for (const auto& [id, emblem] : data.AllStaticFix<Item_30ArmEmblem_FixedData>()) {
      ExpectPromise(*emblem, rules::EffectOfSuit(emblem->emblemType), emblem->emblemLv);
      // Suits are numbered from one and their names stand in that order from UISuits_Leech on, so
      // type 1 gives the first name and type 3 the one two further.
      constexpr int kFirstSetsName = int(TxT::UISuits_Leech);
      const std::string set = TxTExtensions::String(kFirstSetsName + emblem->emblemType - 1);
      EXPECT_NE(ToLower(emblem->itemName).find(ToLower(set)), std::string::npos) << emblem->itemName << " of " << set;
    }
  }
}

}  // namespace
}  // namespace game
