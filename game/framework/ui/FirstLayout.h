// A plain template made from a panel's tables, so that a window opens before anybody has designed it.
#pragma once

#include <string>

#include "game/framework/ui/PanelTables.h"

namespace game {

// The file's text: a window with one line for every child that the tables name.
std::string FirstLayout(std::string_view title, const PanelTables& tables);

}  // namespace game
