// StaticFix is the base of every design-table row. Rows are plain records, shared by the game and the services.
#pragma once

#include "engine/core/Type.h"

namespace game {

struct StaticFix {
  virtual ~StaticFix() = default;
  // Index returns the row's key in its table.
  virtual int Index() const = 0;
  FIELDS(StaticFix)
};

}  // namespace game
