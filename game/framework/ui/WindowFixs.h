// The window registry: for every id the layer, mode, depth, template and view class. The rows stand in WindowList.h.
#pragma once

#include <memory>
#include <vector>

#include "game/Common.h"
#include "game/data/tables/rows/WindowFix.h"
#include "game/framework/ui/WindowID.h"

namespace game {

using WindowMap = Dictionary<int, std::shared_ptr<WindowFix>>;

class WindowFixs : public Hookable {
 public:
  std::vector<std::shared_ptr<WindowFix>> array;
  FIELDS(WindowFixs, array)

  WindowFixs();

  // Built on the first call; the first row with an id wins.
  WindowMap& Fixs();

  // Before main starts; NEW_WINDOW says it.
  static bool Add(WindowID id, WindowType layer, int depth, const char* path, const char* view);

  // Whether a row that is not retired names this view class, be it registered or not.
  static bool IsPlannedView(std::string_view name);

 private:
  std::optional<WindowMap> dict_;
};

}  // namespace game

// A window that WindowList.h does not have, in its own source:
//   constexpr WindowID kAlbum{12100};
//   NEW_WINDOW(kAlbum, Normal, 830, "UIPanel/AlbumPanel", "AlbumView");
#define NEW_WINDOW(id, layer, depth, path, view)             \
  [[maybe_unused]] static const bool ENGINE_UNIQUE(kAdded) = \
      ::game::WindowFixs::Add(id, ::game::WindowType::layer, depth, path, view)
