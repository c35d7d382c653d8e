/*
 * Checks the game's tables against their row types, the rules in TableRules.h, each other and the
 * assets they name, and returns the faults as lines of text. All files are read first, and a fault
 * there ends the run. Then the raw JSON rows and their translations are checked, which also
 * gathers the pairs of English and translated texts that the check of quoted names needs
 * afterwards. The last steps work on the rows as StaticData loads them. Every fault starts with
 * the place that the running step has set, and an exception inside a guarded step becomes a fault
 * too.
 */
#include "tests/game/data/tables/TableChecker.h"

#include <algorithm>
#include <set>

#include "engine/assets/Resources.h"
#include "engine/ui/Sprite.h"
#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/ArmTypes.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/Loot.h"
#include "tests/game/data/tables/TableRules.h"

namespace game {
namespace {

template <class List, class T>
bool Holds(const List& list, const T& value) {
  return std::find(std::begin(list), std::end(list), value) != std::end(list);
}

// Searches the row type's own fields first and then those of its base types, since rows may
// inherit columns. A type without a base ends the search.
bool HasColumn(const Type& row, std::string_view name) {
  for (const Field& field : row.fields)
    if (field.name == name) return true;
  return row.base && HasColumn(row.base(), name);
}

// Tells which columns need a translation. Atlas and sprite names are strings too, but they name
// assets and must be the same in every language. A column without a field, such as a remark, does
// not count either.
bool IsForPlayers(TableId table, std::string_view column) {
  for (const auto& icon : rules::kIconColumns)
    if (column == icon.atlas || column == icon.sprite) return false;
  return !Holds(rules::kUntranslatedTables, table) && !Holds(rules::kUntranslatedColumns, column) &&
         HasColumn(InfoOf(table).row(), column);
}

// PlacesOf returns the numbers of a pattern's places: "{1} of {0:D2}" has 0 and 1.
std::set<char> PlacesOf(std::string_view pattern) {
  // A set ignores order and repetition, so a translation may move its places around: "{1} of {0}"
  // matches "{0}/{1}".
  std::set<char> places;
  // Comparing i + 1 with the size keeps the look at the next character in range and also holds for
  // an empty pattern, where size() - 1 would wrap around.
  for (size_t i = 0; i + 1 < pattern.size(); ++i)
    if (pattern[i] == '{' && std::isdigit(static_cast<unsigned char>(pattern[i + 1]))) places.insert(pattern[i + 1]);
  return places;
}

// Puts a digit in place of each #, so "id#" with '3' gives "id3". A name without # comes back
// unchanged.
std::string Numbered(std::string_view column, char digit) {
  std::string name(column);
  std::replace(name.begin(), name.end(), '#', digit);
  return name;
}

// QuotesIn returns all that stands in Chinese quotation marks: names of buttons, lists and errands, and spoken words.
std::vector<std::string_view> QuotesIn(std::string_view text) {
  constexpr std::string_view kOpening = "“", kClosing = "”";
  std::vector<std::string_view> quotes;
  for (size_t start = text.find(kOpening); start != text.npos; start = text.find(kOpening, start)) {
    // The marks take several bytes in UTF-8, so the search moves on by the length of the mark and
    // not by one.
    start += kOpening.size();
    // Without a closing mark, find returns npos and the count becomes huge; substr cuts it down,
    // so the quote runs to the end of the text.
    quotes.push_back(text.substr(start, text.find(kClosing, start) - start));
  }
  return quotes;
}

// A quote that ends like a sentence is taken for spoken words, which need not match any name.
bool IsSpeech(std::string_view quote) {
  for (std::string_view end : {"。", "？", "！", "…"})
    if (quote.ends_with(end)) return true;
  return false;
}

class Checker {
 public:
  std::vector<std::string> Run() {
    for (int id = 0; id < int(TableId::Count); ++id) Attempt(InfoOf(TableId(id)).path, [&] { Read(TableId(id)); });
    if (!faults_.empty()) return faults_;  // all other faults would follow from these

    // This loop must run before CheckNamesInTexts, because it fills texts_.
    for (const auto& [table, rows] : files_) CheckTable(table, rows);
    CheckNamesInTexts();
    CheckCells();
    CheckLootItems();
    CheckBuildingFigures();
    CheckNamedRows();
    return faults_;
  }

 private:
  struct Text {
    std::string place;
    std::string english;
    std::string translated;
  };

  // Runs one step and turns an exception into a fault, so a bad row ends only its own check and
  // the next one still runs. The place is set before the step because both the step and the
  // handler report through it.
  void Attempt(std::string_view file, FunctionRef<void()> step) {
    place_ = file;
    try {
      step();
    } catch (const std::exception& error) {
      Fault("{}", error.what());
    }
  }

  template <class... A>
  void Fault(fmt::format_string<A...> pattern, A&&... arguments) {
    faults_.push_back(place_ + ": " + fmt::format(pattern, std::forward<A>(arguments)...));
  }

  // Relies on Attempt having set place_ to the table's path, which is also the file to read.
  void Read(TableId table) {
    const auto text = engine::Resources::ReadFile("DataSheet/" + place_);
    // This needs its own check because StaticData treats a missing file as an empty table.
    if (!text) return Fault("the file is missing");
    data_.Load(table);
    // The raw rows are kept because loading ignores unknown columns, which CheckRow has to find.
    files_.Add(table, ParseJson(*text).as_array());
  }

  void CheckTable(TableId table, const json::array& rows) {
    const TableInfo& info = InfoOf(table);
    for (const json::value& row : rows) {
      const std::string place = fmt::format("{}, row {}", info.path, JsonValue<int>(row.as_object(), info.key));
      Attempt(place, [&] { CheckRow(table, row.as_object()); });
    }
    // A missing translation file counts as an empty list. It is then reported text by text, as
    // rows that have none, and a table without texts for players needs no file.
    for (std::string_view language : rules::kLanguages) {
      const std::string file = fmt::format("Translations_{}/{}", language, info.path);
      Attempt(file,
              [&] { CheckTranslation(table, rows, ParseJson(engine::Resources::ReadFile(file).value_or("[]"))); });
    }
  }

  void CheckRow(TableId table, const json::object& row) {
    for (const auto& cell : row)
      if (cell.key() != rules::kRemarkColumn && !HasColumn(InfoOf(table).row(), cell.key()))
        Fault("there is no column {}", std::string_view(cell.key()));
    for (const auto& link : rules::kLinks)
      if (link.table == table) CheckLink(row, link.column, link.target);
    for (const auto& link : rules::kCommonLinks) CheckLink(row, link.column, link.target);
    for (const auto& columns : rules::kItemColumns) CheckItems(row, columns);
    for (const auto& columns : rules::kArmColumns) CheckArm(row, columns);
    for (const auto& columns : rules::kIconColumns) CheckIcon(row, columns);
    for (const auto& columns : rules::kFileColumns) CheckFile(row, columns);
    // Zero is a fault as well as a negative number, since these columns are divided by.
    for (const auto& column : rules::kDivisors)
      if (column.table == table && JsonValue<float>(row, column.name) <= 0) Fault("{} must be above 0", column.name);
    // The value itself is dropped. The call is made for the exception it throws when the text does
    // not suit the declared type, which Attempt then records.
    if (table == TableId::ConfigFix) data_.StaticFix<ConfigFix>(JsonValue<int>(row, "configID"))->Value();
  }

  void CheckLink(const json::object& row, std::string_view column, TableId target) {
    const int key = JsonValue<int>(row, column);
    // A key of 0 means that the row links to nothing.
    if (key != 0 && !data_.Load(target).Find(key)) Fault("{} {} is not in {}", column, key, InfoOf(target).path);
  }

  void CheckItems(const json::object& row, const rules::KindAndId& columns) {
    const bool numbered = columns.id.find('#') != columns.id.npos;
    // A column name with # stands for six columns, numbered 0 to 5. Any other name gets a single
    // pass, in which Numbered changes nothing.
    for (char digit = '0'; digit <= (numbered ? '5' : '0'); ++digit) {
      const json::value* kind = row.if_contains(Numbered(columns.kind, digit));
      const int id = JsonValue<int>(row, Numbered(columns.id, digit));
      // A slot is skipped if it has no kind cell or if its id is 0, which marks it as unused.
      if (kind && id != 0) CheckItem(Numbered(columns.id, digit), FromJson<ItemType>(*kind), id);
    }
  }

  void CheckItem(std::string_view column, ItemType kind, int id) {
    if (!data_.FindItem(kind, id)) Fault("{} names {} {}, which is no item", column, EnumName(kind), id);
  }

  // The kind decides which table the id belongs to; an id of any other kind is not checked.
  void CheckArm(const json::object& row, const rules::KindAndId& columns) {
    const auto kind = JsonValue<ArmWeaponType>(row, columns.kind);
    if (kind == ArmWeaponType::Weapon) CheckLink(row, columns.id, TableId::WeaponCommonFix);
    if (kind == ArmWeaponType::Defense) CheckLink(row, columns.id, TableId::EquipCommonFix);
  }

  void CheckIcon(const json::object& row, const rules::AtlasAndSprite& columns) {
    const auto atlas = JsonValue<std::string>(row, columns.atlas);
    const auto sprite = JsonValue<std::string>(row, columns.sprite);
    // Only a named sprite is looked up, so an atlas without a sprite passes.
    if (!sprite.empty() && !ui::Sprite::Load(atlas, sprite)) Fault("there is no icon {}/{}", atlas, sprite);
  }

  void CheckFile(const json::object& row, const rules::FileColumns& columns) {
    const auto name = JsonValue<std::string>(row, columns.name);
    // The file name fills place 0 of the pattern and the folder place 1.
    if (!name.empty()) RequireFile(Format(columns.pattern, name, JsonValue<std::string>(row, columns.folder)));
  }

  void RequireFile(const std::string& path) {
    if (!engine::Resources::ReadFile(path)) Fault("there is no file {}", path);
  }

  // The template of a building's type is the preview; the templates of its levels lie beside it.
  void CheckBuildingFigures() {
    // The building type gives the folder and the row gives the file: a type with Prefab "A" and a
    // level with Prefab "A2" need Scene/Build/A/A2.json.
    const auto require = [&](std::string_view table, int key, const BuildingFix& type, const std::string& name) {
      place_ = fmt::format("{}, row {}", table, key);
      RequireFile(fmt::format("Scene/Build/{}/{}.json", type.Prefab, name));
    };
    for (const auto& [id, type] : data_.AllStaticFix<BuildingFix>())
      require(kTablePath<BuildingFix>, id, *type, type->Prefab);
    for (const auto& [id, level] : data_.AllStaticFix<BuildingLvFix>())
      if (const auto* type = data_.StaticFix<BuildingFix>(level->BuildingId))
        require(kTablePath<BuildingLvFix>, id, *type, level->Prefab);
  }

  // Works in two passes: the first looks for rows and cells that the translation should not have,
  // and the second goes through the table's own rows, so that those without a translation are
  // noticed as well.
  void CheckTranslation(TableId table, const json::array& rows, const json::value& translation) {
    const std::string_view keyColumn = InfoOf(table).key;
    Dictionary<int, json::object> translated;
    for (const json::value& row : translation.as_array()) {
      const int key = JsonValue<int>(row.as_object(), keyColumn);
      if (!translated.Add(key, row.as_object())) Fault("row {} is there twice", key);
      if (!data_.Load(table).Find(key)) Fault("row {} is not in the table", key);
      // A number in a translation would make the rules differ between languages.
      for (const auto& cell : row.as_object())
        if (cell.key() != keyColumn && !(cell.value().is_string() && IsForPlayers(table, cell.key())))
          Fault("row {}: {} is not a text for players", key, std::string_view(cell.key()));
    }
    for (const json::value& row : rows) {
      const int key = JsonValue<int>(row.as_object(), keyColumn);
      CompareTexts(table, key, row.as_object(), translated.Get(key));
    }
  }

  void CompareTexts(TableId table, int key, const json::object& english, const json::object& translated) {
    for (const auto& cell : english) {
      const std::string_view column = cell.key();
      // Numbers, empty cells and columns that players do not see need no counterpart.
      if (!cell.value().is_string() || cell.value().as_string().empty() || !IsForPlayers(table, column)) continue;
      const auto text = JsonValue<std::string>(translated, column);
      if (text.empty())
        Fault("row {} has no {}", key, column);
      else if (PlacesOf(text) != PlacesOf(cell.value().as_string()))
        Fault("row {}: {} has other places to fill than in English", key, column);
      // The pair is stored even after a fault, because CheckNamesInTexts searches all of them for
      // names.
      texts_.push_back({fmt::format("{}, row {}", InfoOf(table).path, key), cell.value().as_string().c_str(), text});
    }
  }

  // If a text names a button, there must be a button of that name, and it must be the same one in both languages.
  void CheckNamesInTexts() {
    for (const Text& text : texts_) {
      place_ = text.place;
      for (std::string_view name : QuotesIn(text.translated)) {
        // A quoted name passes if some text has exactly this translation and its English form
        // occurs in the English sentence. With “出发” in the translation of "Press GO", the pair
        // "Go" and "出发" will do, as case is ignored.
        const auto isNamed = [&](const Text& other) {
          return other.translated == name && ToLower(text.english).find(ToLower(other.english)) != text.english.npos;
        };
        if (!IsSpeech(name) && std::none_of(texts_.begin(), texts_.end(), isNamed))
          Fault("“{}” is no name that the English text has too", name);
      }
    }
  }

  // The parsers log the cells that they cannot read.
  void CheckCells() {
    // Lines already waiting are delivered before the subscription starts, so that they are not
    // counted as faults of these tables.
    Log::Deliver();
    const Subscription listening = Log::Received().Subscribe([this](const LogLine& line) { Fault("{}", line.text); });
    const auto parse = [&](std::string_view file, auto getter) {
      place_ = file;
      (data_.*getter)();
      // Delivering after each getter matters because Fault uses the place that is set at that
      // moment; later delivery would blame the wrong file.
      Log::Deliver();
    };
    parse(kTablePath<BonusConfigFix>, &StaticData::GetBonusConfigFixData);
    parse(kTablePath<AdviceFix>, &StaticData::GetAdiveFix);
    parse(kTablePath<BattleBuffFix>, &StaticData::GetBattleBuffData);
    // The item tables are spread over several files in this folder, so a fault can only be placed
    // by the folder.
    parse("ItemDataBase", &StaticData::GetItemFixData);
  }

  void CheckLootItems() {
    for (const auto& [id, row] : data_.AllStaticFix<BonusConfigFix>()) {
      place_ = fmt::format("{}, row {}", kTablePath<BonusConfigFix>, id);
      for (const BonusConfigData& entry : row->safeList) CheckItem("SafeBonus", entry.type, entry.id);
      // Random loot may contain entries that stand for no item, and these have nothing to look up.
      for (const BonusConfigData& entry : row->randomList)
        if (!entry.isEmpty) CheckItem("RandomBonus", entry.type, entry.id);
    }
  }

  // CheckNamedRows checks the rows that code asks for by name or number.
  void CheckNamedRows() {
    for (const EnumMember& text : TypeOf<TxT>().members) {
      // The same split at 1000 as in the text lookup, used here only to name the right file in a
      // fault.
      place_ = text.value < 1000 ? kTablePath<Language_WaFix> : kTablePath<LanguageFix>;
      // Value 0 stands for no text. Fixed is asked because txt would hide a missing row behind the
      // enumerator's name.
      if (text.value > 0 && !TxTExtensions::Fixed(int(text.value))) Fault("{} ({}) is missing", text.name, text.value);
    }
    for (const EnumMember& config : TypeOf<Config>().members) Require(TableId::ConfigFix, int(config.value));
    for (const auto& rows : rules::kRequiredRows)
      for (int key = rows.first; key <= rows.last; ++key) Require(rows.table, key);
  }

  void Require(TableId table, int key) {
    place_ = InfoOf(table).path;
    if (!data_.Load(table).Find(key)) Fault("row {} is missing", key);
  }

  // This is the shared instance, so it must not be dropped during a run, and the tables loaded
  // here stay loaded afterwards.
  StaticData& data_ = StaticData::Current();
  Dictionary<TableId, json::array> files_;
  std::vector<Text> texts_;
  // The prefix of the next fault. Each step has to set it before it reports, or the fault will
  // carry the place of an earlier step.
  std::string place_;
  std::vector<std::string> faults_;
};

}  // namespace

// Each call starts with a new Checker, so no faults or texts carry over. An empty result means
// that no fault was found.
std::vector<std::string> CheckTables() {
  return Checker().Run();
}

}  // namespace game
