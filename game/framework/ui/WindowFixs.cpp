#include "game/framework/ui/WindowFixs.h"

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

// Rows returns the rows of WindowList.h, and those that source files have added.
std::vector<Row>& Rows() {
  static std::vector<Row> rows(std::begin(kRows), std::end(kRows));
  return rows;
}

}  // namespace

bool WindowFixs::Add(WindowID id, WindowType layer, int depth, const char* path, const char* view) {
  Rows().push_back({uint16_t(id), layer, WindowMode::Normal, depth, path, view});
  return true;
}

WindowFixs::WindowFixs() {
  HOOK_NEW();
  for (const Row& row : Rows()) {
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
  return std::ranges::any_of(Rows(), [&](const Row& row) { return !row.retired && row.view == name; });
}

TYPES(WindowFixs);
LIVE_FIELDS(WindowFixs, dict_);

}  // namespace game
