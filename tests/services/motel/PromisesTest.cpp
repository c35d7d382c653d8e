// The tables' texts promise effects: each thing is done, and its text is compared with what has changed.
#include <cmath>
#include <regex>

#include "engine/core/Format.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/tables/rows/Emblems.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/Items.h"
#include "services/motel/Heroes.h"
#include "services/motel/NewAccount.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

using game::EmblemType;
using game::HeroPROP;
using Gains = std::map<HeroPROP, float>;

// The names are in lower case because PromisedBy lowers what it has read before it compares. Each
// attribute stands here once, so a badge can also look up its name by the attribute.
constexpr std::pair<const char*, HeroPROP> kPromisedNames[] = {
    {"health", HeroPROP::HP},        {"vitality", HeroPROP::ENERGY},   {"attack speed", HeroPROP::ATTACK_SPPED},
    {"speed", HeroPROP::MOVE_SPEED}, {"attack", HeroPROP::ATTACK},     {"critical", HeroPROP::CRITICAL},
    {"defence", HeroPROP::DEFENCE},  {"searching", HeroPROP::EXPLORE}, {"healing", HeroPROP::TREAT},
    {"work", HeroPROP::WORK}};

// PromisedBy reads a text: "Attack speed +3. It tingles." promises three points of attack speed, and nothing else.
Gains PromisedBy(const std::string& words) {
  // Words that are not in the table promise nothing here: "Bio level +1" gives an empty result. If
  // a name comes twice, the last number counts.
  Gains gains;
  // "attack speed" is tried before the single word. Without it, "Attack speed +3" would match from
  // "speed" on and be taken for the speed of moving. The number may take in the full stop that
  // ends a sentence; stof reads "3." as 3.
  const std::regex promise("(attack speed|[a-z]+) \\+([0-9.]+)", std::regex::icase);
  for (std::sregex_iterator found(words.begin(), words.end(), promise), end; found != end; ++found) {
    std::string name = (*found)[1];
    // The letter is taken as unsigned char because tolower is undefined for negative values, which
    // a plain char may have in texts beyond ASCII.
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
    for (const auto& [known, attribute] : kPromisedNames)
      if (name == known) gains[attribute] = std::stof((*found)[2]);
  }
  return gains;
}

// The constructor builds a motel in which nothing but the hero's level stands in the way, and
// keeps it as fresh_. A test calls StartAnew before each thing that it tries, so that no gain of
// one row is counted for the next.
class PromisesTest : public ServicesTest {
 protected:
  PromisesTest() {
    Enter();
    Edit([this](Player& player) {
      for (const BuildType type : {BuildType::Desk, BuildType::BiochemicalTable})
        if (!player.FindFinished(type))
          player.account.buildings.push_back(NewBuilding(player, design.Get<game::BuildingFix>(int(type))));
      // A level names the one that follows it, and 0 ends the chain, so every building reaches its
      // highest level. It is mended after that, by the hit points of the new level and not of the
      // old one.
      for (Building& building : player.account.buildings) {
        while (const int next = player.LevelOf(building).NextBuildingLvID) building.buildingLvID = next;
        player.Mend(building, player.LevelOf(building).HP);
      }
      player.account.resource.water = player.account.resource.fuel = player.account.resource.pb = 100000;
    });
    // Taken last, so that StartAnew brings back the finished motel with its buildings and stocks.
    fresh_ = Stored();
  }

  // Everything goes back to the fresh account except the clock. The tests skip time between their
  // rows, and the account must not be put back to an hour that has passed. The level is set
  // because pills, courses, books and badges ask for one.
  void StartAnew(int heroLevel = 1) {
    Edit([&](Player& player) {
      const int64_t clock = player.account.clock;
      player.account = fresh_;
      player.account.clock = clock;
      player.account.heroes.at(0).level = heroLevel;
    });
  }

  // The GUIDs are read from the stored account at the time of the call, so a body belongs to one
  // trial and is built after StartAnew.
  json::object At(BuildType type, json::object body = {}) {
    body["buildingGUID"] = BuildingOf(type).buildingGUID;
    body["heroGUID"] = Stored().heroes.at(0).heroGUID;
    return body;
  }
  // A failed ASSERT leaves this function but not its caller, so a test goes on after a refusal and
  // usually reports a missing gain as well.
  void Do(const std::string& route, const json::object& body) {
    ASSERT_EQ(CodeOf(Ask("logic." + route, body)), Code::Ok) << route << " " << body;
  }

  // AttributesNow leaves the building site's work attribute out, because the windows show one number for both.
  Gains AttributesNow() {
    // Edit is used here to get hold of the Player that AttributesOf needs; nothing is changed.
    Gains attributes;
    Edit([&](Player& player) {
      for (const game::PropNet& record : AttributesOf(player, player.account.heroes.at(0)))
        if (HeroPROP(record.id) <= HeroPROP::WORK) attributes[HeroPROP(record.id)] = record.val;
    });
    return attributes;
  }

  // The difference must equal the promise as a whole: an attribute that rose without being
  // promised fails as much as one that did not rise. The second check is for texts in which
  // PromisedBy finds nothing, since an act without effect would otherwise agree with them.
  // Attributes that appear during the act make before.at throw.
  void ExpectGains(const std::string& promise, const std::function<void()>& act) {
    const Gains before = AttributesNow();
    act();
    Gains gains;
    for (const auto& [attribute, points] : AttributesNow())
      if (const float gain = points - before.at(attribute); gain != 0) gains[attribute] = gain;
    EXPECT_EQ(gains, PromisedBy(promise)) << promise;
    EXPECT_FALSE(gains.empty()) << promise;
  }

 private:
  Account fresh_;
};

// A pill promises one of three things: points of attributes, less radiation or a higher level. The
// first goes through ExpectGains. For the others the sentence is built from what has changed and
// must equal the description to the letter.
TEST_F(PromisesTest, AMedicineDoesWhatItSays) {
  for (const auto& [id, pill] : design.All<game::Item_22DIYPiFix>()) {
    StartAnew(pill->NeedBioLevel);
    const auto& effect = design.Get<game::PillEffectFixedData>(pill->EffectID);
    // High enough to leave room for the removal: if 80 falls to 50, the sentence says 30.
    constexpr int kIrradiated = 80;
    Edit([&, id = id](Player& player) {
      player.Give({ItemType::DIYPill, id, 1});
      GrowthOf(player, player.account.heroes.at(0)).radiation = kIrradiated;
    });
    const auto take = [&, id = id] {
      Do("itemHandler.use", At(BuildType::Cook, {{"item", {{"itemType", 22}, {"itemID", id}, {"count", 1}}}}));
    };
    if (!PromisedBy(effect.Description).empty()) {
      ExpectGains(effect.Description, take);
      continue;
    }
    take();
    int radiation = 0;
    Edit([&](Player& player) { radiation = GrowthOf(player, player.account.heroes.at(0)).radiation; });
    // Radiation is looked at first, and if it has not fallen, the pill must have raised the level.
    // StartAnew set the hero to NeedBioLevel, so that is the level to count from.
    const std::string done = radiation < kIrradiated
                                 ? engine::Format("Removes {0} radiation.", kIrradiated - radiation)
                                 : engine::Format("Bio level +{0}", Stored().heroes.at(0).level - pill->NeedBioLevel);
    EXPECT_EQ(done, effect.Description) << pill->itemName;
  }
}

TEST_F(PromisesTest, ACourseBringsWhatItSays) {
  // Has to be longer than any course or sitting in the tables, because the points are compared
  // right after the skip.
  constexpr int kLongest = 10000;
  for (const auto& [id, programme] : design.All<game::TrainFix>()) {
    StartAnew(programme->UnLockLevel);
    // The text in the table has a place for the number, so it is filled in with AddEnergy before
    // it is read as a promise.
    ExpectGains(engine::Format(programme->AbilityClassName, programme->AddEnergy), [&, id = id] {
      Do("trainHandler.train", At(BuildType::Training, {{"trainID", id}}));
      servers->SkipTime(kLongest);
    });
  }
  for (const auto& [id, book] : design.All<game::Item_25BookFix>()) {
    StartAnew(book->NeedBioLevel);
    Edit([id = id](Player& player) { player.Give({ItemType::Book, id, 1}); });
    EXPECT_NE(book->AbilityDesc.find("three sittings"), std::string::npos);
    // The number in a book's text is the gain of all three sittings together, so ExpectGains
    // encloses the whole loop and not a single reading.
    ExpectGains(engine::Format(book->AbilityDesc, book->AddEnergy), [&, id = id] {
      for (int sitting = 0; sitting < 3; ++sitting) {
        Edit([](Player& player) { player.account.activities.clear(); });  // as on another day
        Do("readHandler.read", At(BuildType::Desk, {{"bookID", id}}));
        servers->SkipTime(kLongest);
      }
    });
  }
}

// The hero gets the score that the step costs, and stands at the level and exp from which it
// starts. One enhancement must then add enhanceValue to the one attribute of the badge.
TEST_F(PromisesTest, EachStepOfABadgeAddsWhatItSays) {
  for (const auto& badge : design.All<game::BadgeFixedData>().Values()) {
    StartAnew(badge->level);
    Edit([&](Player& player) {
      player.Give(Score(badge->enhanceItemCount));
      game::TrainItemNet& worn =
          TrainingOf(player, player.account.heroes.at(0), game::TrainType::EmblemUpdate, badge->type);
      worn.level = badge->level;
      worn.exp = badge->baseValue;
    });
    // The table gives the attribute as a number, so the name is looked up in kPromisedNames and
    // read back from there by PromisedBy. An attribute that a badge raises has to be in that list.
    const auto name =
        std::ranges::find(kPromisedNames, HeroPROP(badge->propType), &std::pair<const char*, HeroPROP>::second);
    ExpectGains(engine::Format("{0} +{1}", name->first, badge->enhanceValue), [&] {
      Do("emblemHandler.enhance", At(BuildType::Training, {{"emblemType", badge->type}}));
    });
  }
}

TEST_F(PromisesTest, TheEmblemOfWorkAddsWhatItSays) {
  for (const auto& emblem : design.All<game::EmblemFix>().Values()) {
    if (emblem->EmblemType != EmblemType::Work || emblem->EmblemLevel == game::EmblemLevel::Level_Zero) continue;
    StartAnew();
    // The level is set directly and not earned, so the gain comes from the emblem alone.
    ExpectGains(engine::Format(emblem->Desc, emblem->Value1), [&] {
      Edit([&](Player& player) {
        TrainingOf(player, player.account.heroes.at(0), game::TrainType::EmblemUpdate, int(EmblemType::Work)).level =
            int(emblem->EmblemLevel);
      });
    });
  }
}

// The text of each level contains a number: by how many percent something takes less, or is done faster.
TEST_F(PromisesTest, AnEmblemOfACraftHelpsAsMuchAsItSays) {
  constexpr int kLots = 100;  // large, so that rounding loses nothing
  const auto order = [&](ItemType type, int id) {
    return json::object{{"items", json::array{{{"itemType", int(type)}, {"itemID", id}, {"count", kLots}}}}};
  };
  // Adds up how far the stacks of items have shrunk. What the order adds is cut off at 0 and
  // cannot hide what it takes; water and fuel are not among the items and do not count. The result
  // is a float because it is divided later.
  const auto spends = [this](const std::string& route, const json::object& body) {
    const Account before = Stored();
    Do(route, body);
    int spent = 0;
    for (const Stack& stack : before.items)
      spent += std::max(0, stack.count - Owned({ItemType(stack.itemType), stack.itemID}));
    return float(spent);
  };
  const auto takes = [this](const std::string& route, const json::object& body) {
    return float(IntAt(Ask("logic." + route, body), "/process/buildLeftTime"));
  };
  // Each craft has a trial that returns one number, an amount of material or a time, and less is
  // better in both. The trials hold references to the lambdas above, so they cannot outlive this
  // test.
  const std::map<EmblemType, std::function<float()>> trials{
      {EmblemType::Build_MakeItem,
       [&] { return spends("workHandler.produce", At(BuildType::CraftsmanTable, order(ItemType::Components, 1002))); }},
      {EmblemType::Build_MakeMedicine,
       [&] {
         return spends("workHandler.produceDrug", At(BuildType::BiochemicalTable, order(ItemType::DIYPill, 1011)));
       }},
      {EmblemType::Build_Cook,
       [&] { return spends("workHandler.cook", At(BuildType::Cook, order(ItemType::CookFood, 1001))); }},
      {EmblemType::Build_Treatment,
       [&] {
         return takes("trainHandler.train", At(BuildType::Training, {{"trainID", 1001}}));
       }},
      {EmblemType::Build_BuildAbility,
       [&] {
         int seconds = 0;
         Edit([&](Player& player) {
           const std::string& builder = player.account.heroes.at(0).heroGUID;
           seconds = WorkTime(player, player.account.buildings.at(0), 100000, {builder});
         });
         return float(seconds);
       }},
  };
  for (const auto& [type, trial] : trials) {
    // Filled by the row of Level_Zero, which has to come before the other levels of its type, as
    // they are all measured against it. That row is compared with itself, so its own text must
    // promise 0%.
    float without = 0;
    for (const auto& emblem : design.All<game::EmblemFix>().Values()) {
      if (emblem->EmblemType != type) continue;
      StartAnew();
      Edit([&](Player& player) {
        // Enough of every material that exists in this range, so that an order for a hundred
        // pieces does not fail for want of one.
        for (const auto kind : {ItemType::Material_Chip, ItemType::OriginalMatOfFood, ItemType::OringinalMatOfPill,
                                ItemType::Pills, ItemType::Components})
          for (int material = 1001; material < 4010; ++material)
            if (player.design.HasItem(int(kind), material)) player.Give({kind, material, 2000});
        TrainingOf(player, player.account.heroes.at(0), game::TrainType::EmblemUpdate, int(emblem->EmblemType)).level =
            int(emblem->EmblemLevel);
      });
      const float taken = trial();
      if (emblem->EmblemLevel == game::EmblemLevel::Level_Zero) without = taken;
      const std::string promise = engine::Format(emblem->Desc, emblem->Value1);
      std::smatch percent;
      ASSERT_TRUE(std::regex_search(promise, percent, std::regex("([0-9]+)% (less|faster)"))) << promise;
      // The two words mean different sums. If 100 becomes 80, that is 1 - 80/100 = 20% less, but
      // 100/80 - 1 = 25% faster.
      const float helps = percent[2] == "less" ? 1 - taken / without : without / taken - 1;
      EXPECT_NEAR(100 * helps, std::stof(percent[1]), 1) << promise;
    }
  }
}

}  // namespace
}  // namespace services
