// Where the flat and the nested mapping differ, and reading by path.
#include "game/data/json/JsonNet.h"

#include <gtest/gtest.h>

#include "game/data/buildings/NightResultInfo.h"
#include "game/net/requests/SampleRequests.h"

namespace game {
namespace {

// Holds one inner record, one plain value and one list of records, the three cases that the two
// mappings treat differently. The order in FIELDS is the order of the output.
struct Purchase {
  ItemNet item{};
  int shop = 0;
  std::vector<BuildingInfoPartNet> buildings{};
  FIELDS(Purchase, item, shop, buildings)
};

template <class T>
std::string Flat(const T& record) {
  JsonObject output;
  JsonNetSerializer::Serialize(record, output);
  return output.ToString();
}

TEST(JsonNetTest, TheTwoWritersDifferOnInnerRecordsGroupsAndAbsentValues) {
  const Purchase purchase{{1, 2, 3}, 4, {{"door", 50, 3}}};
  // The flat writer lifts the fields of the inner record to the outer level and leaves out the
  // list of records.
  EXPECT_EQ(Flat(purchase), R"({"itemType":1,"itemID":2,"count":3,"shop":4})");
  // The nested writer keeps both under their names. With the flag ONE the status of the part is
  // missing; without it, as below, it is written.
  EXPECT_EQ(
      JsonNet::Json(purchase, JsonNetFlag::ONE).ToString(),
      R"({"item":{"itemType":1,"itemID":2,"count":3},"shop":4,"buildings":[{"buildingGUID":"door","curHp":50}]})");
  EXPECT_EQ(JsonNet::Json(purchase).Objects("buildings")[0].Get<int>("status"), 3);

  const NetMessageSampleResponse sample{.nameInt = 3, .nameFloat = 2, .nameListIntString = {{{2, "x"}}}};
  // A list of pairs is written flat, unlike a list of records. Fields without a value are left out
  // here, whereas the nested writer puts null.
  EXPECT_EQ(Flat(sample), R"({"nameInt":3,"nameFloat":2,"nameListIntString":[{"Key":2,"Value":"x"}]})");
  EXPECT_NE(JsonNet::Json(sample).ToString().find(R"("nameString":null)"), std::string::npos);

  // Flat output has one level for all names, so a name that is already taken is an error instead
  // of being overwritten.
  JsonObject taken = JsonObject().Add("shop", 1);
  EXPECT_THROW(JsonNetSerializer::Serialize(purchase, taken), std::exception);
}

TEST(JsonNetTest, TheFlatReaderZeroesWhatTheNestedOneKeeps) {
  const JsonObject object = JsonObject::Parse(R"({"count": 5, "buildings": [{"curHp": 2}]})");
  const Purchase old{.shop = 7, .buildings = {{"old", 1, 0}}};

  // The old record is passed in, but fields that the JSON does not name come back as zero. The
  // count on the outer level finds its way into the inner item.
  const Purchase flat = JsonNetDeserializer::Deserialize(object, old);
  EXPECT_EQ(flat.shop, 0);
  EXPECT_EQ(flat.item.count, 5);
  EXPECT_TRUE(flat.buildings.empty());

  Purchase hatched = old, covered = old;
  // Both keep the shop that is not named. They differ on lists: Hatch appends, 1 + 1 = 2, and
  // Cover replaces the old entry.
  JsonNet::Hatch(hatched, object);
  JsonNet::Cover(covered, object);
  EXPECT_EQ(hatched.shop, 7);
  EXPECT_EQ(hatched.buildings.size(), 2u);
  EXPECT_EQ(covered.buildings.size(), 1u);
}

TEST(JsonNetTest, PairsWithoutAKeyOrAValueAreSkipped) {
  // The first pair has no value and is dropped. The other two have the same key, once as text and
  // once as a number, and both survive in their order.
  const auto sample = JsonNetDeserializer::Deserialize<NetMessageSampleResponse>(JsonObject::Parse(
      R"({"nameListIntString": [{"Key": 1}, {"Key": "1", "Value": "a"}, {"Key": 1, "Value": "b"}]})"));
  EXPECT_EQ(ListKVTools::GetAll(sample.nameListIntString.value(), 1), (std::vector<std::string>{"a", "b"}));
  EXPECT_FALSE(sample.nameListStringString);
}

TEST(JsonNetTest, APathFindsOnlyWhatIsThere) {
  const char* path = "hero.heroGUID";
  EXPECT_EQ(JsonObject::Parse(R"({"hero": {"heroGUID": "h1"}})").Find<std::string>(path), "h1");
  // The four ways to miss: no first step, a first step that is no object, no last step, and a last
  // step that is null. Find returns nothing for each of them, and Require throws.
  for (const char* text : {"{}", R"({"hero": 3})", R"({"hero": {}})", R"({"hero": {"heroGUID": null}})"}) {
    EXPECT_FALSE(JsonObject::Parse(text).Find<std::string>(path)) << text;
    EXPECT_THROW(JsonObject::Parse(text).Require<std::string>(path), std::exception) << text;
  }
}

}  // namespace
}  // namespace game
