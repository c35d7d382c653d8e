/*
 * Turns plan text into header lines and drawn areas, and offers typed access to both. Load reads
 * the file and hands its text to Read, which sorts the rows one by one and, after the last, has
 * Finish pad and check each area. Word is the base of the typed readers, so a missing word fails
 * the same way in all of them. Errors leave as PlanError, with the place that was noted while
 * reading.
 */
#include "game/maps/plans/Plan.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/assets/Resources.h"
#include "engine/core/Strings.h"

namespace game {

using namespace engine;

namespace {

PlanLine ReadLine(std::string place, std::string_view text) {
  PlanLine line{std::move(place)};
  // Empty pieces are skipped, so extra spaces neither become the key nor shift the word indexes.
  for (const std::string_view word : Split(text, ' ')) {
    if (line.key.empty())
      line.key = word;
    else if (!word.empty())
      line.words.emplace_back(word);
  }
  return line;
}

// Padding has to come before EachCell, which takes the width of the first row for all rows. The
// check for no rows also protects the dereference of the largest element.
void Finish(PlanArea& area, const PlanLegend& legend) {
  if (area.rows.empty()) area.heading.Fail("no rows follow");
  const size_t width = std::ranges::max_element(area.rows, {}, &std::string::size)->size();
  for (std::string& row : area.rows) row.resize(width, ' ');
  area.EachCell([&](Int2 cell, char sign) {
    if (sign != ' ' && legend.signs.find(sign) == legend.signs.npos) area.Fail(cell, "is not in the legend");
  });
}

}  // namespace

const std::string& PlanLine::Word(size_t index) const {
  if (index >= words.size()) Fail(fmt::format("needs at least {} words after it", index + 1));
  return words[index];
}

std::string PlanLine::Rest(size_t from) const {
  // The start is clamped to the end, so a `from` past the last word gives an empty string.
  return fmt::format("{}", fmt::join(words.begin() + std::min(from, words.size()), words.end(), " "));
}

int PlanLine::Int(size_t index) const {
  if (const auto number = ParseInt(Word(index))) return *number;
  Fail(fmt::format("\"{}\" is no whole number", Word(index)));
}

float PlanLine::Float(size_t index) const {
  if (const auto number = ParseFloat(Word(index))) return *number;
  Fail(fmt::format("\"{}\" is no number", Word(index)));
}

std::vector<float> PlanLine::Numbers(size_t index, char separator) const {
  std::vector<float> numbers;
  for (const std::string_view part : Split(Word(index), separator)) {
    const auto number = ParseFloat(part);
    if (!number) Fail(fmt::format("\"{}\" is not numbers with '{}' between them", Word(index), separator));
    numbers.push_back(*number);
  }
  return numbers;
}

Vec2 PlanLine::Point(size_t index) const {
  const std::vector<float> numbers = Numbers(index);
  if (numbers.size() < 2) Fail(fmt::format("\"{}\" is no point", Word(index)));
  return {numbers[0], numbers[1]};
}

void PlanLine::Fail(std::string_view why) const {
  throw PlanError(fmt::format("{}: {}: {}", place, key, why));
}

void PlanArea::EachCell(FunctionRef<void(Int2, char)> visit) const {
  for (int row = 0; row < Depth(); ++row)
    for (int column = 0; column < Width(); ++column) visit({column, row}, rows[row][column]);
}

void PlanArea::Fail(Int2 cell, std::string_view why) const {
  throw PlanError(fmt::format("{}:{}:{}: '{}' {}", file, firstLine + cell.y, cell.x + 1, At(cell), why));
}

Plan Plan::Read(std::string file, std::string_view text, const PlanLegend& legend) {
  Plan plan{std::move(file)};
  bool inArea = false;
  int number = 0;
  const auto openArea = [&](PlanLine heading) {
    plan.areas.push_back({std::move(heading), {}, plan.file, number + 1});
    inArea = true;
  };
  for (std::string_view row : Split(text, '\n')) {
    if (row.ends_with('\r')) row.remove_suffix(1);
    std::string place = fmt::format("{}:{}", plan.file, ++number);
    // Inside an area even a row of spaces or one that begins with two strokes is drawing. Rows are
    // not trimmed, since leading spaces count as columns.
    if (inArea && !row.empty()) {
      plan.areas.back().rows.emplace_back(row);
    } else if (Trim(row).empty()) {
      // This must precede openArea, which sets the flag again. A second empty line directly after
      // the opening one closes the area without rows, and Finish then throws.
      inArea = false;
      if (legend.areaKeys.empty() && plan.areas.empty()) openArea({std::move(place), "the header's end"});
    } else if (!row.starts_with("//")) {
      PlanLine line = ReadLine(std::move(place), row);
      if (std::ranges::count(legend.areaKeys, line.key) > 0)
        openArea(std::move(line));
      else
        plan.header.push_back(std::move(line));
    }
  }
  for (PlanArea& area : plan.areas) Finish(area, legend);
  return plan;
}

Plan Plan::Load(const std::string& path, const PlanLegend& legend) {
  const std::string file = path + ".txt";
  const auto text = engine::Resources::ReadFile(file);
  if (!text) throw PlanError(file + ": there is no such plan");
  return Read(file, *text, legend);
}

// The first line with the key wins. The pointer leads into `header`, so it holds only while that
// vector is unchanged.
const PlanLine* Plan::Find(std::string_view key) const {
  const auto line = std::ranges::find(header, key, &PlanLine::key);
  return line == header.end() ? nullptr : &*line;
}

const PlanLine& Plan::Get(std::string_view key) const {
  if (const PlanLine* line = Find(key)) return *line;
  throw PlanError(fmt::format("{}: the header lacks \"{}\"", file, key));
}

std::vector<PlanLine> Plan::All(std::string_view key) const {
  std::vector<PlanLine> lines;
  std::ranges::copy_if(header, std::back_inserter(lines), [key](const PlanLine& line) { return line.key == key; });
  return lines;
}

uint32_t ChanceAt(Int2 spot, int salt) {
  // Unsigned arithmetic wraps, so negative coordinates are fine too. The sum alone would change by
  // a fixed amount from cell to cell; the shifts and multiplications below break up that pattern.
  uint32_t mixed = uint32_t(spot.x) * 0x9E3779B1u + uint32_t(spot.y) * 0x85EBCA77u + uint32_t(salt) * 0xC2B2AE3Du;
  mixed = (mixed ^ mixed >> 16) * 0x7FEB352Du;
  mixed = (mixed ^ mixed >> 15) * 0x846CA68Bu;
  return mixed ^ mixed >> 16;
}

}  // namespace game
