// TableChecker finds faults that a designer would otherwise find by playing: rows that point nowhere, texts that are
// missing in a language, misspelt columns and cells that do not parse. It reads the content through Resources.
#pragma once

#include <string>
#include <vector>

namespace game {

// CheckTables returns one line for each fault, beginning with its file; none if the tables are sound.
std::vector<std::string> CheckTables();

}  // namespace game
