// EnumLabelAttribute is the label under which an editing tool offers an enumeration field, and the order of its values
// there.
#pragma once

#include <string>
#include <vector>

namespace game {

struct EnumLabelAttribute {
  std::string label{};
  std::vector<int> order{};
};

}  // namespace game
