#include "game/base/hud/InfoText.h"

#include "tests/support/WindowTest.h"

namespace game {
namespace {

class InfoTextTest : public WindowTest {
 protected:
  InfoTextTest() {
    AddContent("DataSheet/ItemDataBase/15Chip_Common.json", R"([
      {"itemID": 1, "itemName": "Wire", "itemType": 15, "itemQuality": 3},
      {"itemID": 2, "itemName": "Dust", "itemType": 15, "itemQuality": 0}])");
  }

  InfoText& line = *CopyTemplate("UIPanel/Parts/InfoText_GetItem", &UIWindows::canvas()->Owner())->Get<InfoText>();
  const ui::Text& label = *line.Owner().GetBelow<ui::Text>();
};

TEST_F(InfoTextTest, NamesAreColouredByQualityButNotThoseOfResources) {
  const std::pair<ItemInfo, std::string> kLines[] = {{{ItemType(15), 1, 5}, "<color=#A6D391>Wire</color> X5"},
                                                     {{ItemType(15), 2, 1}, "Dust X1"},
                                                     {{ItemType::Resource, 1001, 120}, "Food X120"}};
  for (const auto& [item, text] : kLines) {
    line.InitItem(item);
    EXPECT_EQ(label.GetText(), text);
  }
}

TEST_F(InfoTextTest, ALineUsedAgainWhileItMovesStaysWhereItArrives) {
  line.FlyTo();
  RunSeconds(1);
  line.InitItem({ItemType(15), 1, 5});
  EXPECT_EQ(label.color.a, 0);
  RunSeconds(3);
  EXPECT_EQ(ui::Rectangle::Of(line.Owner()).AnchoredPosition(), (Vec2{103, 216}));
  EXPECT_EQ(label.color.a, 1);
}

}  // namespace
}  // namespace game
