#include "game/account/log/NoticeText.h"

#include <gmock/gmock.h>

#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;
using Kind = MessageCenterID;

using NoticeTextTest = WorldTest;

std::string Word(Kind kind, const std::string& data) {
  return WordNotice({.messageType = int(kind), .data = data}).body;
}

TEST_F(NoticeTextTest, EveryKindNamesWhatItIsAbout) {
  const std::tuple<Kind, const char*, std::vector<const char*>> cases[] = {
      {Kind::BuildOK, "[1020, 3]", {"Kitchen"}},
      {Kind::BuildingLevelUpOK, "[1024, 4, 3]", {"Signal tower", "4"}},
      {Kind::BuildingBackout, "[1020, 3]", {"Kitchen"}},
      {Kind::BuildindRepairOK, "[1029, 3]", {"Defence door"}},
      {Kind::TurretOK, "[4, 3]", {"turret", "4"}},
      {Kind::GuestsPaid, "[24, 3]", {"guests", "24 PB"}},
      {Kind::TowerFuel, "[40, 3]", {"tower", "40 fuel"}},
      {Kind::PVPBack, "[1002, 0, 5001, 3]", {"Wren", "The hospital"}},
      {Kind::PVPBack, "[1002, 0, 5001, [[1, 1001], [1, 1002]], 3]", {"Wren", "Wooden bat, "}},
      {Kind::PVPBack,
       "[1002, 0, 5001, [[1, 1001], [1, 1002]], 1, 3]",
       {"Wren is home, but the bag is not", "Wooden bat, "}},
      {Kind::DogBack, "[3]", {"dog"}},
      {Kind::DogBack, "[23, 1002, 4, 15, 1002, 2, 3]", {"Water\u00A0X4, Iron\u00A0X2."}},
      {Kind::MakeComponmentOK, "[3]", {"parts"}},
      {Kind::ResolveRubbishOK, "[3]", {"rubbish"}},
      {Kind::MakeEquipOK, "[1, 1001, 1, 150, 100, 3]", {"Wooden bat", "+18"}},
      {Kind::MakeEquipOK, "[1, 1001, 3, 150, 134, 3]", {"+18", "+4"}},
      {Kind::ReadBookOK, "[1003, 1001, 0, 1, 3]", {"Amos", "Do It Yourself", "(1/3)"}},
      {Kind::ReadBookOK, "[1003, 1001, 1, 3, 3]", {"(3/3)", "last page"}},
      {Kind::TrainOK, "[1001, 1001, 1, 3]", {"Dot", "dry pool"}},
      {Kind::DoingDrugOK, "[1001, 1011, 1, 3]", {"Dot", "Iron tonic I"}},
      {Kind::WearingBadges, "[1001, 1002, 3]", {"Dot", "level 2", "Health badge"}},
      {Kind::HeroDoingLevelUpDrug, "[1001, 2, 3]", {"Dot", "2"}},
      {Kind::CropMaturity, "[3]", {"warehouse"}},
      {Kind::CropRipe, "[3]", {"Harvest all"}},
      {Kind::CookingOK, "[36, 3]", {"36"}},
      {Kind::WaterPumpOK, "[60, 3]", {"60"}},
      {Kind::TreatOK, "[1002, 30, 3]", {"Wren", "30"}},
      {Kind::TreatOK, "[1002, 0, 3]", {"Wren has been treated."}},
      {Kind::RadiationDrug, "[1002, 20, 3]", {"Wren", "20"}},
      {Kind::MakeDrug, "[3]", {"medicine"}},
      {Kind::PVEBack, "[1001, 3]", {"Dot", "island"}},
      {Kind::FeedDog, "[3]", {"dog"}},
      {Kind::Salvation, R"([1, "", 3])", {"lorry"}},
      {Kind::Salvation, R"([0, "<size=99>Bea", 3])", {"＜size=99>Bea"}},
      {Kind::Salvation, R"([0, "[1]", 3])", {"[1]"}},
      {Kind::CarUpdate, "[1, 1002, 3]", {"26 litres"}},
      {Kind::SessionOK, "[1001, 1018, 120, 24, 3]", {"Dot", "+1.2,", "+0.24"}},
      {Kind::SessionOK, "[1001, 1026, 0, 0, 3]", {"Dot", "Reading desk."}},
      {Kind::HireOK, "[1002, 23, 1005, 12, 3]", {"Wren", "PB +12"}},
      {Kind::HireOK, "[1002, 23, 1005, 0, 3]", {"Wren is done with the work for hire."}},
      {Kind::DiscOK, "[1003, 5, 3]", {"Vacancy Waltz", "+5"}},
      {Kind::NightOver, "[0, 3]", {"held"}},
      {Kind::NightOver, "[1, 3]", {"got past"}},
      {Kind::DungeonBack, "[1004, [], 3]", {"Gus", "outing."}},
      {Kind::DungeonBack, "[1004, [[1, 1001]], 1, 3]", {"Gus", "bag", "Worn out on the way: Wooden bat"}},
  };
  std::set<Kind> worded;
  for (const auto& [kind, data, names] : cases) {
    worded.insert(kind);
    for (const char* name : names)
      EXPECT_THAT(Word(kind, data), AllOf(HasSubstr(name), Not(HasSubstr("{")))) << int(kind) << data;
  }
  EXPECT_EQ(int(worded.size()), StaticData::Current().AllStaticFix<MessageCenterFix>().Size());
}

TEST_F(NoticeTextTest, TheLastNumberIsTheDayAndWhatCannotBeWordedThrows) {
  EXPECT_EQ(WordNotice({.messageType = 1001, .data = "[1020, 12]"}).day, "Day 12");
  EXPECT_EQ(WordNotice({.messageType = 1023, .data = R"([1, "", 5])"}).day, "Day 5");
  EXPECT_EQ(WordNotice({.messageType = 1021, .data = "[1001, 7, [[1, 1001]]]"}).day, "Day 7");
  for (const char* data : {"", "{}", "[]", "[4711, 3]", "[\"x\"]"})
    EXPECT_ANY_THROW(WordNotice({.messageType = 1001, .data = data})) << data;
  EXPECT_ANY_THROW(WordNotice({.messageType = 4711, .data = "[3]"}));
}

}  // namespace
}  // namespace game
