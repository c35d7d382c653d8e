// UIWrapGroup is a list of any length made of a fixed set of items. It lives on the content of a scroll view, whose
// children are the items and whose grid gives the measures: an item that scrolls out on one side is moved to the other
// and shows another index.
#pragma once

#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/SizeFitter.h"
#include "game/scriptframe/ui/UIButtons.h"

namespace game::scriptframe {

class UIWrapComponent : public UIBaseContainer {
 public:
  FIELDS(UIWrapComponent)

  // OnRefresh is called when the item shows another index; `check` tells whether that index is selected.
  virtual void OnRefresh(int /*real_index*/, bool /*check*/) {}
  virtual void OnClick(UIToggleButton* /*toggle_btn*/, int /*real_index*/, bool /*check*/) {}
};

// A UIWrapGroup is created with the class of its items, then their arguments. After every change of the data call
// SetLength, then ResetToBeginning.
class UIWrapGroup : public UIBaseContainer {
 public:
  Ref<ui::ScrollView> engine_scrollrect;
  Ref<ui::GridLayout> engine_grid;
  Ref<ui::SizeFitter> engine_sizefitter;
  Vec2 item_size;
  Vec2 item_spacing;
  Vec2 cell_size;
  Vec3 topleft_offset;
  int constraint_count = 1;  // columns, or rows if the list scrolls sideways
  bool horizontal = false;
  Vec2 center;  // of the visible area, in the content's space
  Vec2 center_original;
  int min_index = 0;
  int max_index = 0;
  float extents = 0;  // the span of all items along the scroll axis
  float half_extents = 0;
  FIELDS(UIWrapGroup, engine_scrollrect, engine_grid, engine_sizefitter, item_size, item_spacing, cell_size,
         topleft_offset, constraint_count, horizontal, center, center_original, min_index, max_index, extents,
         half_extents, __cur_check_index)

  void OnCreate(const Values& args) override;
  void OnDestroy() override;
  UIBaseComponent* AddComponent(const std::string& component_target, const Value& var_arg, const Values& args) override;

  // `func` gets the item, its index and whether that index is selected.
  void SetOnRefresh(const Callable& func, const Values& args = {}) { __onrefresh = {func, args}; }
  // `func` gets the item (nil for an extra toggle), the toggle, its index and whether the toggle is checked.
  void SetOnClick(const Callable& func, const Values& args = {}) { __onclick = {func, args}; }

  void SetLength(int length);  // moves and refreshes nothing
  void ResetToBeginning();
  void ResetChildPositions();
  void ResetChildBindData();

  // WrapContent moves each item that is too far from the middle by whole spans. If forced, it moves none and refreshes
  // all.
  void WrapContent(bool force);

  Vec3 GetLocalPosition(int index) const;
  int GetRealIndex(Vec3 position) const;

  // Selection: toggles outside the list join it under virtual indices, which are negative.
  UIButtonGroup* AddButtonGroup(const std::string& toggle_class, const Values& args = {});
  UIToggleButton* AddButton(const std::string& toggle_class, const Value& element, int virtual_index,
                            const Values& args = {});
  UIToggleButton* CheckVirtualIndexExists(int virtual_index) const;
  void SetOriginal(int index);
  void ResetButtonGroup();

 private:
  struct Cell {
    Ref<UIWrapComponent> item{};
    Ref<UIToggleButton> toggle{};
  };

  void TakeOverFromGrid();
  void MeasureView();
  void ScrollToStart();
  void UpdateItem(Cell cell, Vec3 position);
  void OnToggle(UIToggleButton* toggle, bool check);
  UIButtonGroup& Selection() const;
  void DropSelection();
  int ItemCount() const { return int(cells_.size()); }

  std::vector<Cell> cells_;
  Owned<UIButtonGroup> __btngroup;
  int __cur_check_index = -1;
  Subscription __onmove;
  BoundCallback __onrefresh;
  BoundCallback __onclick;
};

}  // namespace game::scriptframe
