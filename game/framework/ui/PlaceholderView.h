// Stands in for a window whose view class is still to be written, so that every id can be tried: a plain panel that
// names the window and can be closed.
#pragma once

#include "game/framework/ui/UIPanel.h"

namespace engine::ui {
class Text;
}

namespace game {

class PlaceholderView : public UIPanel {
 public:
  static constexpr const char* kTemplate = "UIPanel/Utility/PlaceholderPanel";
  FIELDS(PlaceholderView)

  PanelTables Tables() override;
  void Initial() override;

 private:
  Ref<ui::Text> title_;
  Ref<ui::Text> details_;
};

}  // namespace game
