/*
 * Turns the legend's text into a table of meanings, indexed by the sign's character code.
 * OfAllSets only collects which signs exist, so that a plan can be parsed before its set is known.
 * The constructor then fills the table for one set: lines before the first "set" hold for all
 * plans, and those under "set all" or the plan's own set are laid over them in the order of the
 * text.
 */
#include "game/battle/places/Legend.h"

namespace game {
namespace {

using Role = PlanSign::Role;

Plan LegendText() {
  return Plan::Load(std::string(Legend::kFolder) + "legend", {.areaKeys = {"area"}});
}

// SignsOf reads one sign, as in "c", or a range of them, as in "1-9".
std::string SignsOf(const std::string& word) {
  // Any word of three characters counts as a range, so "1-3" gives "123". The limit of 127 keeps
  // `sign` from overflowing, which would make the loop endless.
  if (word.size() != 3) return word;
  std::string signs;
  for (char sign = word[0]; sign <= word[2] && sign < 127; ++sign) signs += sign;
  return signs;
}

Int2 SizeAt(const PlanLine& line, size_t index) {
  const std::vector<float> sides = line.Numbers(index, 'x');
  if (sides.size() != 2 || std::min(sides[0], sides[1]) < 1) line.Fail("a size is WIDTHxDEPTH");
  return {int(sides[0]), int(sides[1])};
}

std::vector<std::string> WordsFrom(const PlanLine& line, size_t index) {
  line.Word(index);
  return {line.words.begin() + index, line.words.end()};
}

bool DefinesASign(const PlanLine& line) {
  return line.key == "floor" || line.key == "wall" || line.key == "thing" || line.key == "mark";
}

}  // namespace

PlanLegend Legend::OfAllSets() {
  PlanLegend legend{.areaKeys = {"area", "room", "island"}};
  for (const PlanLine& line : LegendText().header) {
    if (line.key.size() == 1) legend.signs += line.key;
    // Within a set, the first word of a "wall" line is a model and not a sign, so longer words are
    // skipped.
    if (DefinesASign(line) && line.Word(0).size() <= 3) legend.signs += SignsOf(line.Word(0));
  }
  return legend;
}

Legend::Legend(const PlanLine& set) : text(LegendText()) {
  std::string current;
  bool found = false;
  for (const PlanLine& line : text.header) {
    if (line.key == "set") current = line.Word(0);
    found |= current == set.Word(0);
    if (current.empty() && DefinesASign(line)) Read(line);
    if (current == "all" || current == set.Word(0)) ReadOfSet(line);
  }
  if (!found) set.Fail("the legend has no such set");
}

void Legend::Read(const PlanLine& line) {
  PlanSign sign{.models = {line.Word(1)}, .how = line.Word(2)};
  if (line.key == "thing") {
    // The words of a thing are SIGN MODEL SIZE KIND BODY ROW, so its `how` comes from the fifth
    // word and not from the third.
    sign = {Role::Thing, sign.models, line.Word(4), SizeAt(line, 2), line.Int(3), line.Int(5)};
  } else if (line.key == "mark") {
    sign.role = Role::Mark;
    if (sign.how == "monster") sign.row = line.Int(3);
  } else {
    sign.role = line.key == "floor" ? Role::Floor : Role::Wall;
  }
  // All signs of a range share one meaning. The mask keeps the index within the table's 128
  // places.
  for (const char each : SignsOf(line.Word(0))) signs[each & 127] = sign;
}

void Legend::ReadOfSet(const PlanLine& line) {
  if (line.key.size() == 1) {
    signs[line.key[0] & 127] = {Role::Scenery, WordsFrom(line, 2), line.Word(1), SizeAt(line, 0)};
  } else if (line.key == "wall" || line.key == "indoor") {
    // A set changes only the look of '#' and '+'. Their role stays as the common lines gave it,
    // and so does `how` if the set's line doesn't name one.
    PlanSign& sign = signs[line.key == "wall" ? '#' : '+'];
    sign.models = {line.Word(0)};
    if (line.words.size() > 1) sign.how = line.Word(1);
  } else if (line.key == "ground" || line.key == "sea") {
    groundColour = line.Word(0);
    if (line.key == "sea") seaLevel = line.Float(1);
  } else if (line.key == "strew") {
    strewn.push_back({line.Word(0), line.Int(1), WordsFrom(line, 2)});
  } else if (line.key == "beyond") {
    // A count of 0 clears what an earlier line set, and needs no models after it.
    beyond = line.Int(0) > 0 ? Strewing{"", line.Int(0), WordsFrom(line, 1)} : Strewing{};
  } else if (line.key != "set") {
    line.Fail("a set has no such line");
  }
}

}  // namespace game
