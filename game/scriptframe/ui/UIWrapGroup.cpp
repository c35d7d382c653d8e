/*
 * Shows a long list with few items by moving them along a scroll view's content. An item's
 * position is the record of its index: GetLocalPosition turns an index into a position and
 * GetRealIndex turns it back. Scrolling calls WrapContent, which moves the distant items and
 * passes them to UpdateItem for refreshing. An optional button group adds selection; each toggle
 * carries its index as bind data, and __cur_check_index keeps the selected index while items are
 * reused.
 */
#include "game/scriptframe/ui/UIWrapGroup.h"

#include "game/core/Logger.h"
#include "game/scriptframe/ui/UIClasses.h"

namespace game::scriptframe {
namespace {

constexpr Vec2 kTopLeft{0, 1};

const bool kUIWrapGroupExposed =
    script::Expose<&UIWrapComponent::OnRefresh, &UIWrapComponent::OnClick, &UIWrapGroup::SetOnRefresh,
                   &UIWrapGroup::SetOnClick, &UIWrapGroup::SetLength, &UIWrapGroup::ResetToBeginning,
                   &UIWrapGroup::ResetChildPositions, &UIWrapGroup::ResetChildBindData, &UIWrapGroup::WrapContent,
                   &UIWrapGroup::GetLocalPosition, &UIWrapGroup::GetRealIndex, &UIWrapGroup::AddButtonGroup,
                   &UIWrapGroup::AddButton, &UIWrapGroup::CheckVirtualIndexExists, &UIWrapGroup::SetOriginal,
                   &UIWrapGroup::ResetButtonGroup>();

int Floor(float value) {
  return int(std::floor(value));
}

std::optional<int> IndexOf(const UIBaseComponent& toggle) {
  return toggle.GetBindData().As<std::optional<int>>();
}

}  // namespace

void UIWrapGroup::OnCreate(const Values& args) {
  UIBaseContainer::OnCreate(args);
  // The grid's measures come first, because AddComponent sizes each item with item_size.
  TakeOverFromGrid();
  MeasureView();

  // Skips the class name; without arguments it adds 0 and stays within the range.
  const Values itemArgs(args.begin() + !args.empty(), args.end());
  for (int i = 0; i < gameObject->ChildCount(); ++i) AddComponent(Argument(args, 0).As<std::string>(), i, itemArgs);
  // Counts whole lines, rounded up: 11 items in 2 columns make 6 lines, which with cells 100 high
  // span 600.
  extents = float((ItemCount() - 1) / constraint_count + 1) * (horizontal ? cell_size.x : cell_size.y);
  half_extents = extents / 2;
  __onmove = engine_scrollrect->moved.Subscribe([this](Vec2) { WrapContent(false); });
}

void UIWrapGroup::TakeOverFromGrid() {
  engine_scrollrect = gameObject->GetAbove<ui::ScrollView>();
  engine_grid = gameObject->Get<ui::GridLayout>();
  engine_sizefitter = gameObject->Get<ui::SizeFitter>();
  if (!engine_scrollrect || !engine_grid)
    throw std::invalid_argument("a recycling list needs a grid on the content of a scroll view");
  // An active grid would put the items back in its own places, and the fitter would override the
  // size that SetLength gives the content.
  engine_grid->SetEnabled(false);
  if (engine_sizefitter) engine_sizefitter->SetEnabled(false);

  item_size = engine_grid->cellSize;
  item_spacing = engine_grid->spacing;
  cell_size = item_size + item_spacing;
  // A cell includes the spacing, half of it on each side of its item. Along x, with items of 100,
  // spacing 10 and a corner of 20, the offset is 15 and the first centre 15 + 55 = 70, which is 20
  // + 50.
  const Vec2 offset = engine_grid->padding.Corner() - item_spacing / 2;
  topleft_offset = {offset.x, offset.y, 0};
  // At least 1, since indices are divided by it.
  constraint_count = std::max(engine_grid->count, 1);
  horizontal = engine_scrollrect->horizontal;
}

void UIWrapGroup::MeasureView() {
  rectTransform->SetAnchors(kTopLeft, kTopLeft);
  rectTransform->SetPivot(kTopLeft);
  // The middle of the view must be measured with the content at its start, because WrapContent
  // later subtracts the scrolled distance from it.
  ScrollToStart();
  rectTransform->ForceLayout();
  const Vec2 middle = engine_scrollrect->Box().LocalArea().Center();
  const Vec3 inContent = gameObject->ToLocal(engine_scrollrect->Owner().ToWorld({middle.x, middle.y, 0}));
  center_original = {inContent.x, inContent.y};
}

void UIWrapGroup::OnDestroy() {
  // Unsubscribed first, so that no scroll movement reaches the list while it is taken apart.
  __onmove.Detach();
  DropSelection();
  cells_.clear();
  __onrefresh = __onclick = {};
  engine_scrollrect = nullptr;
  engine_grid = nullptr;
  engine_sizefitter = nullptr;
  UIBaseContainer::OnDestroy();
}

UIBaseComponent* UIWrapGroup::AddComponent(const std::string& component_target, const Value& var_arg,
                                           const Values& args) {
  auto* item = dynamic_cast<UIWrapComponent*>(UIBaseContainer::AddComponent(component_target, var_arg, args));
  if (!item) throw std::invalid_argument("the items of a recycling list derive from UIWrapComponent");
  ui::Rectangle& box = ui::Rectangle::Of(*item->gameObject);
  box.SetAnchors(kTopLeft, kTopLeft);
  // Centred, because GetLocalPosition returns the middle of a cell.
  box.SetPivot({0.5f, 0.5f});
  box.SetSize(item_size);
  cells_.push_back({item});
  return item;
}

void UIWrapGroup::SetLength(int length) {
  min_index = 0;
  // A length of 0 gives -1, which hides every item and lets no index pass in UpdateItem.
  max_index = length - 1;
  for (int i = 0; i < ItemCount(); ++i) cells_[i].item->SetActive(i <= max_index);

  // Rounded up to full lines, so that the last cell is the far corner: 7 entries in 3 columns make
  // 3 lines and ask for index 8. With 100x100 cells and no offset its centre is (250, -250), and
  // half a cell more gives 300x300.
  const int lines = (length + constraint_count - 1) / constraint_count;
  const Vec3 last = GetLocalPosition(lines * constraint_count - 1);
  rectTransform->SetSize(Vec2{std::abs(last.x), std::abs(last.y)} + cell_size / 2);
}

void UIWrapGroup::ScrollToStart() {
  // Stopped first, or leftover momentum could carry the content away from the start again.
  engine_scrollrect->StopMovement();
  rectTransform->SetAnchoredPosition({});
}

void UIWrapGroup::ResetToBeginning() {
  ScrollToStart();
  // Must precede the forced WrapContent, which reads each item's index from its position.
  ResetChildPositions();
  if (__btngroup) {
    ResetChildBindData();
    ResetButtonGroup();
  }
  WrapContent(true);
}

void UIWrapGroup::ResetChildPositions() {
  for (int i = 0; i < ItemCount(); ++i) cells_[i].item->gameObject->SetLocalPosition(GetLocalPosition(i));
}

void UIWrapGroup::ResetChildBindData() {
  for (const Cell& cell : cells_) cell.item->SetBindData(nullptr);
}

void UIWrapGroup::WrapContent(bool force) {
  // With no more entries than items, each entry has its own item and scrolling needs no moves.
  if (max_index < ItemCount() && !force) return;
  // The visible middle moves against the content: content shifted up by 200 puts it 200 lower in
  // the content's space.
  center = center_original - rectTransform->AnchoredPosition();
  for (int i = 0; i < ItemCount(); ++i) {  // by index: a callback may destroy the list
    Vec3 position = cells_[i].item->gameObject->LocalPosition();
    position.z = 0;
    if (!force) {
      float& along = horizontal ? position.x : position.y;
      const float fromCenter = along - (horizontal ? center.x : center.y);
      if (std::abs(fromCenter) <= half_extents) continue;
      // With a span of 600, an item 350 from the middle moves one span, to -250. One 1000 away
      // needs ceil(700 / 600) = 2 spans and lands at -200.
      const float spans = std::ceil((std::abs(fromCenter) - half_extents) / extents);  // more than one after a jump
      along -= std::copysign(spans * extents, fromCenter);
    }
    UpdateItem(cells_[i], position);
  }
}

// Takes the cell by value, since a callback may destroy the list and with it the elements of
// cells_.
void UIWrapGroup::UpdateItem(Cell cell, Vec3 position) {
  const int index = GetRealIndex(position);
  // The item stays at its old place, so a later scroll tries it again.
  if (index < min_index || index > max_index) return;
  const bool check = index == __cur_check_index;
  cell.item->gameObject->name = std::to_string(index);
  cell.item->gameObject->SetLocalPosition(position);
  if (cell.toggle) {
    // Set before the click below, because OnToggle reads the index from the bind data.
    cell.toggle->SetBindData(index);
    cell.toggle->engine_uibutton->interactable = !check;
    cell.toggle->engine_uibutton->selected = check;
    // Clicks only while the group has no current toggle, so scrolling the selected index back into
    // view doesn't click again.
    if (check && !__btngroup->GetCurrent()) __btngroup->ClickOn(cell.toggle.Get());
  }
  cell.item->OnRefresh(index, check);
  __onrefresh({cell.item.Get(), index, check});
}

Vec3 UIWrapGroup::GetLocalPosition(int index) const {
  const float inLine = float(index % constraint_count);
  const float line = std::floor(float(index) / float(constraint_count));
  const Vec2 middle = ((horizontal ? Vec2{line, inLine} : Vec2{inLine, line}) + Vec2{0.5f, 0.5f}) * cell_size;
  return Vec3{middle.x, -middle.y, 0} + topleft_offset;
}

int UIWrapGroup::GetRealIndex(Vec3 position) const {
  const int column = Floor((position.x - topleft_offset.x) / cell_size.x);
  const int row = Floor(-(position.y - topleft_offset.y) / cell_size.y);
  // The result may lie outside the list; UpdateItem checks the range.
  return horizontal ? row + column * constraint_count : column + row * constraint_count;
}

UIButtonGroup* UIWrapGroup::AddButtonGroup(const std::string& toggle_class, const Values& /*args*/) {
  DropSelection();
  __btngroup.reset(new UIButtonGroup());
  // Set up by hand, because this class's AddComponent would take the group for an item and reject
  // it.
  __btngroup->__init(this, "");
  __btngroup->OnCreate({});
  // Each toggle shares its item's object. Items added later have none until the group is built
  // again.
  for (Cell& cell : cells_)
    cell.toggle = static_cast<UIToggleButton*>(__btngroup->AddComponent(toggle_class, cell.item->gameObject.Get(), {}));
  __btngroup->SetName("__btngroup", false);
  __btngroup->SetOnClick(Act<&UIWrapGroup::OnToggle>(this));
  return __btngroup.get();
}

UIToggleButton* UIWrapGroup::AddButton(const std::string& toggle_class, const Value& element, int virtual_index,
                                       const Values& args) {
  auto* toggle = static_cast<UIToggleButton*>(Selection().AddComponent(toggle_class, element, args));
  // Looked up before the new toggle gets its index, so it can't find itself. A duplicate is logged
  // but still added.
  if (CheckVirtualIndexExists(virtual_index)) Logger::LogError("Aready exists virtual index : {0}", virtual_index);
  toggle->SetBindData(virtual_index);
  return toggle;
}

UIToggleButton* UIWrapGroup::CheckVirtualIndexExists(int virtual_index) const {
  UIToggleButton* found = nullptr;
  if (!__btngroup) return found;
  __btngroup->Walk([&](UIBaseComponent* toggle) {
    // A toggle without bind data yields an empty optional, which equals no index.
    if (IndexOf(*toggle) == virtual_index) found = static_cast<UIToggleButton*>(toggle);
    return found != nullptr;
  });
  return found;
}

// SetOriginal names an original toggle only for an index outside the list. For an index of the list, the item that
// comes to show it is selected then.
void UIWrapGroup::SetOriginal(int index) {
  // Kept even without a group, since UpdateItem compares every refreshed index with it.
  __cur_check_index = index;
  const UIToggleButton* extra = index < 0 ? CheckVirtualIndexExists(index) : nullptr;
  if (__btngroup) __btngroup->SetOriginal(extra ? std::optional(extra->GetName()) : std::nullopt);
}

void UIWrapGroup::ResetButtonGroup() {
  Selection().ResetToBeginning();
}

void UIWrapGroup::OnToggle(UIToggleButton* toggle, bool check) {
  const std::optional<int> index = IndexOf(*toggle);
  if (!index) return;
  // Unchecking leaves the index as it is; only another checked toggle or SetOriginal replaces it.
  if (check) __cur_check_index = *index;
  const auto cell = std::find_if(cells_.begin(), cells_.end(), [&](const Cell& one) { return one.toggle == toggle; });
  // A toggle from AddButton belongs to no cell, so only the list's own callback hears of it, with
  // a null item.
  UIWrapComponent* item = cell != cells_.end() ? cell->item.Get() : nullptr;
  if (item) item->OnClick(toggle, *index, check);
  __onclick({item, toggle, *index, check});
}

UIButtonGroup& UIWrapGroup::Selection() const {
  if (!__btngroup) throw std::logic_error("AddButtonGroup must come first");
  return *__btngroup;
}

void UIWrapGroup::DropSelection() {
  if (!__btngroup) return;
  __btngroup->holder = nullptr;  // the group was never counted among the items
  __btngroup->Delete();
  __btngroup.reset();
}

TYPES_BY(UIClasses::AddAll<UIWrapGroup, UIWrapComponent>);
LIVE_FIELDS(UIWrapGroup, __btngroup, __onmove, __onrefresh, __onclick);

}  // namespace game::scriptframe
