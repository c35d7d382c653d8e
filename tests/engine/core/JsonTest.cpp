/*
 * Checks how described types are read from JSON and written back. FIELDS and ENUM give a type its
 * description, and the nested, flat and table forms all work from it, each with its own rules for
 * missing keys and inner types. The sample types have defaults other than zero, so a value that
 * was kept can be told from one that was cleared. Errors are thrown, and their text must lead to
 * the place in the input.
 */
#include "engine/core/Json.h"

#include <gmock/gmock.h>

#include "engine/core/Math.h"
#include "engine/fixed/FP.h"

namespace engine {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

// Grim's number differs from its place in the list, so the two cannot be confused unnoticed.
enum class Mood : uint8_t { Calm, Grim = 7 };
ENUM(Mood, Calm, Grim)

struct Item {
  int id = 0;
  int count = 1;
  FIELDS(Item, id, count)
};

struct Named {
  std::string name = "nobody";
  FIELDS(Named, name)
};

struct Guest : Named {
  int room = 5;
  float tip = 0;
  Mood mood = Mood::Calm;
  std::optional<int> car{};
  Item gift{};
  std::vector<int> nights{};
  std::vector<Item> bags{};
  // Puts tip in group 2: writing nested for group 1 leaves it out, for group 2 includes it.
  static constexpr FieldGroup kGroups[] = {{"tip", 2}};
  FIELDS(Guest, room, tip, mood, car, gift, nights, bags)
};

std::vector<Guest> Rows(std::string_view text) {
  std::vector<Guest> rows;
  // The reader asks for the address of each new row. A growing vector may move its rows, so an
  // address holds only until the next one is asked for.
  ReadTable(text, TypeOf<Guest>(), [&]() -> void* { return &rows.emplace_back(); });
  return rows;
}

TEST(Json, EachModeTreatsAMissingKeyItsOwnWay) {
  const json::value text = ParseJson(R"({"name": "Odell", "id": 3, "bags": [{"id": 9}]})");
  Guest nested, flat;
  ReadNested(nested, text);
  ReadFlat(flat, text.as_object());
  const Guest row = Rows("[" + ToJsonText(text) + "]").at(0);

  EXPECT_EQ(std::tuple(nested.room, nested.gift.id, nested.bags.size()), std::tuple(5, 0, 1u));
  EXPECT_EQ(std::tuple(row.room, row.gift.id, row.bags.size()), std::tuple(5, 0, 1u));
  // Flat reading clears what is missing, so room falls from 5 to 0. The gift has no level of its
  // own there and takes its id, 3, from the outer object, and a list of objects is not read at
  // all.
  EXPECT_EQ(std::tuple(flat.room, flat.gift.id, flat.bags.size()), std::tuple(0, 3, 0u));
}

TEST(Json, WritesBaseFieldsFirstAndFloatsWithSevenDigits) {
  Guest guest;
  guest.tip = 0.1f;
  guest.nights = {1, 2};
  guest.bags = {{9, 2}};
  // The flat form puts the gift's fields among the guest's own and leaves out the empty car and
  // the list of bags. The nested form keeps them, the car as null.
  EXPECT_EQ(ToJsonText(WriteFlat(guest)),
            R"({"name":"nobody","room":5,"tip":0.1,"mood":0,"id":0,"count":1,"nights":[1,2]})");
  EXPECT_EQ(ToJsonText(WriteNested(guest, 1)),
            R"({"name":"nobody","room":5,"mood":0,"car":null,"gift":{"id":0,"count":1},)"
            R"("nights":[1,2],"bags":[{"id":9,"count":2}]})");
  EXPECT_TRUE(WriteNested(guest, 2).as_object().contains("tip"));
}

TEST(Json, CoverReplacesAListAndHatchAppends) {
  Guest guest;
  const json::value text = ParseJson(R"({"nights": [4]})");
  // Read twice, the list becomes [4, 4]; Cover then leaves just [4].
  ReadNested(guest, text, Lists::Hatch);
  ReadNested(guest, text, Lists::Hatch);
  EXPECT_EQ(guest.nights.size(), 2u);
  ReadNested(guest, text, Lists::Cover);
  EXPECT_EQ(guest.nights.size(), 1u);
}

TEST(Json, WholeNumbersComeInThreeSpellingsAndNoOthers) {
  for (const char* spelling : {"12", "12.0", "\"12\""}) {
    EXPECT_EQ(FromJson<int>(ParseJson(spelling)), 12);
    // The table is tested beside the single value throughout, so that both accept and refuse the
    // same spellings. Here the number also has to fit an optional field.
    EXPECT_EQ(Rows(fmt::format(R"([{{"car": {}}}])", spelling)).at(0).car, 12);
  }
  // 3000000000 is whole but above 2147483647, the largest int of 32 bits.
  for (const char* misfit : {"12.5", "\"twelve\"", "3000000000", "1e30", "[1]", "\"nan\""}) {
    EXPECT_ANY_THROW(FromJson<int>(ParseJson(misfit))) << misfit;
    EXPECT_ANY_THROW(Rows(fmt::format(R"([{{"room": {}}}])", misfit))) << misfit;
  }
}

TEST(Json, ReadsTheShortFormsOfHandWrittenFiles) {
  EXPECT_EQ(FromJson<Mood>("Grim"), Mood::Grim);
  EXPECT_EQ(FromJson<Vec3>(ParseJson("[1, 2.5, 3] // metres")), (Vec3{1, 2.5f, 3}));
  // The last two digits are the opacity: hexadecimal 80 is 128 of 255.
  EXPECT_EQ(FromJson<Color>("#FF000080"), Color::Hex(0xFF0000, 128 / 255.0f));
  EXPECT_EQ(FromJson<FP>(0.5), FP(1) / 2);
  // Keys are text in JSON and are turned into numbers here. They keep the order of the file, 7
  // before 3, and the comma after the last entry is allowed.
  const auto map = FromJson<Dictionary<int, std::string>>(ParseJson(R"({"7": "a", "3": "b",})"));
  EXPECT_EQ(ToJsonText(WriteNested(map)), R"({"7":"a","3":"b"})");
}

TEST(Json, ErrorsNameTheirPlace) {
  const auto fails = [](auto read, const char* words) {
    EXPECT_THAT(read, ThrowsMessage<std::exception>(HasSubstr(words)));
  };
  fails([] { ParseJson("{\n\"a\": 1,\n\"b\" 2}"); }, "line 3");
  fails([] { FromJson<Guest>(ParseJson(R"({"gift": {"count": "many"}})")); }, "gift: count: not a number");
  // Rows are counted from 1, so the bad mood in the second is in row 2.
  fails([] { Rows(R"([{}, {"mood": "Jolly"}])"); }, "row 2, mood: not a Mood");
  fails([] { Rows(R"({"room": 1})"); }, "a list of rows");
  fails([] { Rows(R"([{"room": 1})"); }, "row 1");
}

TEST(Json, ATableSkipsUnknownCellsOfAnyShape) {
  // The room inside the unknown notes must not be taken for the row's own. The empty second row
  // keeps its defaults.
  const auto rows = Rows(R"([{"notes": {"room": [1, {"a": null}]}, "name": "Zo\u00eb \"Z\"", "x": 1, "room": 2}, {}])");
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_EQ(rows[0].name, "Zoë \"Z\"");
  EXPECT_EQ(rows[0].room, 2);
  EXPECT_EQ(rows[1].room, 5);
}

TEST(Json, NumbersSurviveBeingWrittenAsText) {
  // Compared exactly: the text must have enough digits to give back the very same double.
  for (const double number : {0.1, -2.5e-9, 1234567.25, 1e21})
    EXPECT_EQ(FromJson<double>(ParseJson(ToJsonText(number))), number);
  const json::value odd = json::object{{"a\"\n\x01", json::array{true, nullptr, "\\中"}}};
  EXPECT_EQ(ParseJson(ToJsonText(odd)), odd);
}

}  // namespace
}  // namespace engine
