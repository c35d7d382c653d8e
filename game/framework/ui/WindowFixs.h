// WindowFixs is the window registry: for every id the layer, mode, depth, template and view class. The rows are in
// WindowList.h.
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

  // Fixs builds the map at the first call. If an id has two rows, the first one counts.
  WindowMap& Fixs();

  // Add must be called before main starts. NEW_WINDOW calls it.
  static bool Add(WindowID id, WindowType layer, int depth, const char* path, const char* view);

  // IsPlannedView says whether a row that is not retired names this view class, even if the class is not registered.
  static bool IsPlannedView(std::string_view name);

 private:
  std::optional<WindowMap> dict_;
};

}  // namespace game

// NEW_WINDOW adds a window that is not in WindowList.h, from the window's own source file:
//   constexpr WindowID kAlbum{12100};
//   NEW_WINDOW(kAlbum, Normal, 830, "UIPanel/AlbumPanel", "AlbumView");
#define NEW_WINDOW(id, layer, depth, path, view)             \
  [[maybe_unused]] static const bool ENGINE_UNIQUE(kAdded) = \
      ::game::WindowFixs::Add(id, ::game::WindowType::layer, depth, path, view)
