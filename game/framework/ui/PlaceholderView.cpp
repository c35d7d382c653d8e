/*
 * Fills a fixed panel with the name, id and view of the requested window. Tables binds the texts
 * and the close button, and Initial writes the texts.
 */
#include "game/framework/ui/PlaceholderView.h"

#include "engine/ui/visuals/Text.h"
#include "game/Common.h"

namespace game {

constexpr TxT kNotBuiltYet{6900};

PanelTables PlaceholderView::Tables() {
  return {.children = {{"txt_Title", title_}, {"txt_Details", details_}},
          .captions = {{"txt_Note", kNotBuiltYet}},
          .clicks = {{"CloseBtn", Act<&UIPanel::CloseWindow>(this)}}};
}

void PlaceholderView::Initial() {
  // The base call comes first, because title_ and details_ must be bound before they are used.
  UIPanel::Initial();
  title_->SetText(EnumName(WindowID(Fix()->UIID)));
  details_->SetText(fmt::format("{} · {}", Fix()->UIID, Fix()->PanelView));
}

TYPES(PlaceholderView);

}  // namespace game
