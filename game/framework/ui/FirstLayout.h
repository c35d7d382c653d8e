// FirstLayout makes a plain template from a panel's tables, so that a window can open before its template has been
// designed.
#pragma once

#include <string>

#include "game/framework/ui/PanelTables.h"

namespace game {

// FirstLayout returns the file's text: a window with one line for every child that the tables name.
std::string FirstLayout(std::string_view title, const PanelTables& tables);

}  // namespace game
