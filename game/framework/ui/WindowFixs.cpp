#include "game/framework/ui/WindowFixs.h"

#include "game/framework/ui/WindowID.h"

namespace game {
namespace {

struct Row {
  uint16_t id = 0;
  WindowType layer{};
  WindowMode mode{};
  int depth = 0;
  const char* path = "";
  const char* view = "";
  bool retired = false;
};

constexpr Row kRows[] = {
    {uint16_t(kLoadingWindow), WindowType::Overlay, WindowMode::Normal, 930, "UIPanel/LoadingPanel", "LoadingView"},
#define WINDOW(name, id, layer, mode, ...) {id, WindowType::layer, WindowMode::mode, __VA_ARGS__},
#define RETIRED(...) WINDOW(__VA_ARGS__, true)
#define UNLISTED(name, id)
#include "game/framework/ui/WindowList.h"
};

}  // namespace

WindowFixs::WindowFixs() {
  HOOK_NEW();
  for (const Row& row : kRows) {
    array.push_back(
        std::make_shared<WindowFix>(row.id, uint16_t(row.layer), uint16_t(row.mode), row.depth, row.path, row.view, 0));
  }
}

WindowMap& WindowFixs::Fixs() {
  HOOK_AS("WindowFixs.get_Fixs", &WindowFixs::Fixs, this);
  if (!dict_) {
    dict_.emplace();
    for (const auto& row : array) dict_->Add(row->UIID, row);
  }
  return *dict_;
}

bool WindowFixs::IsPlannedView(std::string_view name) {
  return std::any_of(std::begin(kRows), std::end(kRows),
                     [&](const Row& row) { return !row.retired && row.view == name; });
}

TYPES(WindowFixs);
LIVE_FIELDS(WindowFixs, dict_);

}  // namespace game
