#include "game/framework/ui/ScrollViewTool.h"

#include "game/framework/tools/GOTools.h"

namespace game {

// The listeners are on the scroll view, because a listener on the content would take the drag away from the scroll
// view.
void ScrollViewTool::OnStarted() {
  rectTrans = &ui::Rectangle::Of(Owner());
  rect = Owner().GetAbove<ui::ScrollView>();
  if (const auto* grid = Owner().Get<ui::GridLayout>()) itemHigh = int(grid->cellSize.y);
  Object* dragged = rect ? &rect->Owner() : &Owner();
  GOTools::AddEvent(dragged, ui::EventKind::BeginDrag, Act<&ScrollViewTool::OnBeginDrag>(this));
  GOTools::AddEvent(dragged, ui::EventKind::EndDrag, Act<&ScrollViewTool::OnEndDrag>(this));
}

void ScrollViewTool::OnBeginDrag(const ui::Event& event) {
  HOOK(&ScrollViewTool::OnBeginDrag, this, event);
  isUp = isDown = false;
}

void ScrollViewTool::OnEndDrag(const ui::Event& event) {
  HOOK(&ScrollViewTool::OnEndDrag, this, event);
  if (rect) rect->StopMovement();
  // At the end of the list the last row must stay in view, even if the first row is then cut off.
  if (itemHigh <= 0 || (rect && rect->NormalizedPosition().y <= 0)) return;
  const int y = int(rectTrans->AnchoredPosition().y);
  lockWhich = y / itemHigh;
  disWhich = y % itemHigh;
  isDown = disWhich > itemHigh / 2;
  isUp = !isDown;
}

void ScrollViewTool::OnFrame() {
  constexpr float kUnitsPerFrame = 5;
  if (!isUp && !isDown) return;
  const float goal = float(itemHigh * (lockWhich + (isDown ? 1 : 0)));
  Vec2 position = rectTrans->AnchoredPosition() + Vec2{0, isDown ? kUnitsPerFrame : -kUnitsPerFrame};
  if (isDown ? position.y >= goal : position.y <= goal) {
    position = {0, goal};
    isUp = isDown = false;
  }
  rectTrans->SetAnchoredPosition(position);
  isDown = isDown && (!rect || rect->NormalizedPosition().y > 0);
}

TYPES(ScrollViewTool);

}  // namespace game
