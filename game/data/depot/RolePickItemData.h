// What the notice of a gained item or arm shows.
#pragma once

#include "game/Common.h"

namespace game {

struct RolePickItemData {
  std::string name{};
  int num = 0, quality = 0;
  bool isEquip = false;
  FIELDS(RolePickItemData, name, num, quality, isEquip)
};

}  // namespace game
