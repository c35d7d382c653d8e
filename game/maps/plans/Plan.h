// Plan is a place drawn in text: header lines, and areas in which one sign is one square metre. The code that builds
// from a plan gives the words and signs their meaning.
//
//   const Plan plan = Plan::Load("Plans/Road/PVE021", {.signs = ".,:=T@"});
//   for (const PlanLine& put : plan.All("put")) Place(put.Word(0), put.Point(1));
//   plan.areas[0].EachCell([&](Int2 cell, char sign) { … });
//
// Any fault in the text throws a PlanError that names the file and the line.
#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/FunctionRef.h"
#include "engine/core/Int2.h"
#include "engine/core/Math.h"

namespace game {

struct PlanError : std::runtime_error {
  using runtime_error::runtime_error;
};

struct PlanLegend {
  // `areaKeys` are the keys of the header lines that are followed by an area's rows, up to an empty line. Without such
  // keys, a plan has one area, after its first empty line.
  std::vector<std::string> areaKeys{};
  std::string signs{};  // all signs that rows may hold, beside the space
};

// PlanLine is a line "KEY WORD WORD …".
struct PlanLine {
  std::string place{};  // "file:line"
  std::string key{};
  std::vector<std::string> words{};

  const std::string& Word(size_t index) const;
  std::string Rest(size_t from = 0) const;  // the words from `from` on
  int Int(size_t index) const;
  float Float(size_t index) const;
  std::vector<float> Numbers(size_t index, char separator = ',') const;  // the numbers in one word
  engine::Vec2 Point(size_t index) const;                                // "COLUMN,ROW"; more numbers may follow

  [[noreturn]] void Fail(std::string_view why) const;
};

// PlanArea is a drawing. A cell is (column, row), from 0 at the top left.
struct PlanArea {
  PlanLine heading{};
  std::vector<std::string> rows{};  // north first, all of one length
  std::string file{};
  int firstLine = 0;

  int Width() const { return rows.empty() ? 0 : int(rows[0].size()); }
  int Depth() const { return int(rows.size()); }
  bool Contains(engine::Int2 cell) const { return cell.x >= 0 && cell.y >= 0 && cell.x < Width() && cell.y < Depth(); }
  char At(engine::Int2 cell) const { return Contains(cell) ? rows[cell.y][cell.x] : ' '; }
  void EachCell(engine::FunctionRef<void(engine::Int2, char)> visit) const;  // in reading order

  [[noreturn]] void Fail(engine::Int2 cell, std::string_view why) const;
};

struct Plan {
  std::string file{};
  std::vector<PlanLine> header{};
  std::vector<PlanArea> areas{};

  // Outside areas, a line that begins with two strokes is a comment.
  static Plan Read(std::string file, std::string_view text, const PlanLegend& legend);
  static Plan Load(const std::string& path, const PlanLegend& legend);  // the content's "<path>.txt"

  const PlanLine* Find(std::string_view key) const;
  const PlanLine& Get(std::string_view key) const;
  std::vector<PlanLine> All(std::string_view key) const;
};

// ChanceAt returns a random number that depends on the spot alone, so that a place always looks the same. Each use
// should have a `salt` of its own.
uint32_t ChanceAt(engine::Int2 spot, int salt = 0);

}  // namespace game
