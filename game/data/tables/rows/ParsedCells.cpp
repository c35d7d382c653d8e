/*
 * Turns the packed text cells of loot rows and buff rows into lists. Both ParseCells overloads
 * split a cell into entries and read each entry's numbers from left to right through one
 * cells::Entry. They differ in how they treat placeholders and bad input, so the loot and buff
 * readers can't be swapped.
 */
#include "game/data/tables/rows/ParsedCells.h"

#include "engine/core/Log.h"
#include "game/data/tables/rows/Buffs.h"
#include "game/data/tables/rows/Cells.h"
#include "game/data/tables/rows/Loot.h"

namespace game {
namespace {

BonusConfigData ReadSafeEntry(cells::Entry& entry) {
  // Braced initializers run in written order, so each Int() takes the next number: "2-15-1-3"
  // gives type 2, id 15, minNum 1, maxNum 3. Moving a field would shift the numbers.
  return {.type = ItemType(entry.Int()), .id = entry.Int(), .minNum = entry.Int(), .maxNum = entry.Int()};
}

BonusConfigData ReadRandomEntry(cells::Entry& entry) {
  // Reading a real item overwrites this whole value, which sets isEmpty back to false. In both
  // cases the weight is the last number: "EMPTY-30" becomes an empty draw of weight 30. minWeight
  // and maxWeight stay 0 here.
  BonusConfigData draw{.isEmpty = true};
  if (entry.Head() == "EMPTY")
    entry.Skip();
  else
    draw = ReadSafeEntry(entry);
  draw.weight = entry.Int();
  return draw;
}

std::vector<BonusConfigData> ReadList(std::string_view cell, BonusConfigData (*read)(cells::Entry&),
                                      std::string_view complaint, int bonusId) {
  std::vector<BonusConfigData> list;
  for (std::string_view text : engine::Split(cell, cells::kEventSplit)) {
    cells::Entry entry(text);
    // A placeholder ends the list, so entries after it are not read. EntriesOf, in contrast, only
    // drops its placeholders and goes on.
    if (entry.Head() == "NULL" || entry.Head() == "X") break;
    const BonusConfigData data = read(entry);
    if (entry.IsSound())
      list.push_back(data);
    else
      engine::Log::Info("{0}:ID:{1}", complaint, bonusId);
  }
  return list;
}

constexpr char kPotencySplit = '/';  // not a dash, because its values may be negative

std::vector<std::string_view> EntriesOf(std::string_view cell) {
  std::vector<std::string_view> entries = engine::Split(cell, cells::kEventSplit);
  std::erase_if(entries, [](std::string_view entry) { return entry == "X" || entry == "Null"; });
  return entries;
}

void Complain(const BattleBuffFix& row, const std::string& cell) {
  engine::Log::Error("ErroId:{0},String:{1}", row.buffId, cell);
}

void ReadExclusions(BattleBuffFix& row) {
  row.buffMutexData.clear();
  for (std::string_view entry : EntriesOf(row.buffMutex_Str)) {
    const std::optional<int> id = engine::ParseInt(entry);
    // A bad id ends the reading, but the ids before it stay in the list. ReadPotency skips just
    // the bad entry.
    if (!id) return Complain(row, row.buffMutex_Str);
    row.buffMutexData.push_back({*id, GroupOfBuff(*id)});
  }
}

void ReadPotency(BattleBuffFix& row) {
  row.paramaData.clear();
  for (std::string_view text : EntriesOf(row.potency)) {
    cells::Entry entry(text, kPotencySplit);
    // The order matters here too: "1/2/0.5/1" gives targetIndex 1, activeType 2, targetValue 0.5
    // and desWhenRemove true.
    const PVPBattleBuff_Paramas effect{.targetIndex = entry.Int(),
                                       .activeType = entry.Int(),
                                       .targetValue = engine::FP::FromFloat(entry.Float()),
                                       .desWhenRemove = entry.Int() != 0};
    if (entry.IsSound())
      row.paramaData.push_back(effect);
    else
      Complain(row, row.potency);
  }
}

}  // namespace

void ParseCells(BonusConfigFix& row) {
  // A reversed range is only logged; the row keeps it, and its lists are still read.
  if (row.RandomMax < row.RandomMin) engine::Log::Info("RandomDataErro:{}", row.BonusId);
  row.safeList = ReadList(row.SafeBonus, ReadSafeEntry, "SafeListErro", row.BonusId);
  row.randomList = ReadList(row.RandomBonus, ReadRandomEntry, "RandomErro", row.BonusId);
}

void ParseCells(BattleBuffFix& row) {
  row.buffType = GroupOfBuff(row.buffId);
  ReadExclusions(row);
  ReadPotency(row);
}

}  // namespace game
