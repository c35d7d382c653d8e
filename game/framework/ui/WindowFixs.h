// The window registry: for every id the layer, mode, depth, template and view class. The rows stand in WindowList.h.
#pragma once

#include <memory>
#include <vector>

#include "game/Common.h"
#include "game/data/tables/rows/WindowFix.h"

namespace game {

using WindowMap = Dictionary<int, std::shared_ptr<WindowFix>>;

class WindowFixs : public Hookable {
 public:
  std::vector<std::shared_ptr<WindowFix>> array;
  FIELDS(WindowFixs, array)

  WindowFixs();

  // Built on the first call; the first row with an id wins.
  WindowMap& Fixs();

  // Whether a row that is not retired names this view class, be it registered or not.
  static bool IsPlannedView(std::string_view name);

 private:
  std::optional<WindowMap> dict_;
};

}  // namespace game
