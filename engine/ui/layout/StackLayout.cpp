#include "engine/ui/layout/StackLayout.h"

#include "engine/scene/TypeTable.h"

#include <numeric>

namespace engine::ui {

float StackLayout::Measure(Axis axis, float width) {
  const Rectangles items = Items();
  const float innerWidth = width - padding.Total().x;
  if (axis == Along()) return NeededLength(items, innerWidth) + On(padding.Total(), axis);

  const std::vector<float> widths = horizontal ? ShareOut(items, {innerWidth, 0}) : std::vector<float>(items.size());
  float broadest = 0;
  for (size_t i = 0; i < items.size(); ++i) broadest = std::max(broadest, items[i]->WantedSize(axis, widths[i]));
  return broadest + On(padding.Total(), axis);
}

void StackLayout::Arrange(Vec2 size) {
  const Rectangles items = Items();
  const Vec2 inner = size - padding.Total();
  const float room = horizontal ? inner.y : inner.x;
  const std::vector<float> lengths = ShareOut(items, inner);
  const float used = std::accumulate(lengths.begin(), lengths.end(), Gaps(items));

  float along = (On(inner, Along()) - used) * RoomBefore(justify);
  for (size_t i = 0; i < items.size(); ++i) {
    const float breadth = Breadth(*items[i], room, lengths[i]);
    const float aside = (room - breadth) * (align == Align::Stretch ? 0.5f : RoomBefore(align));
    if (horizontal) {
      items[i]->PutAt(padding.Corner() + Vec2{along, aside}, {lengths[i], breadth});
    } else {
      items[i]->PutAt(padding.Corner() + Vec2{aside, along}, {breadth, lengths[i]});
    }
    along += lengths[i] + spacing;
  }
}

float StackLayout::Gaps(const Rectangles& items) const {
  return items.empty() ? 0 : spacing * static_cast<float>(items.size() - 1);
}

float StackLayout::Breadth(Rectangle& item, float room, float length) const {
  const Axis across = horizontal ? kUp : kAcross;
  if (item.HasOwnSize(across)) return item.WantedSize(across, length);
  if (align == Align::Stretch) return std::min(room, On(item.maxSize, across));
  return std::min(room, item.WantedSize(across, length));
}

float StackLayout::WantedLength(Rectangle& item, float innerWidth) const {
  return horizontal ? item.WantedSize(kAcross) : item.WantedSize(kUp, Breadth(item, innerWidth, 0));
}

// Items that grow keep their proportions, so the one that needs the most room decides for all of them.
float StackLayout::NeededLength(const Rectangles& items, float innerWidth) const {
  float fixed = Gaps(items);
  float shares = 0;
  float perShare = 0;
  for (Rectangle* item : items) {
    const float length = WantedLength(*item, innerWidth);
    shares += item->grow;
    if (item->grow > 0) {
      perShare = std::max(perShare, length / item->grow);
    } else {
      fixed += length;
    }
  }
  return fixed + shares * perShare;
}

// ShareOut makes items without a width of their own narrower if the row is too narrow, so that their text wraps.
std::vector<float> StackLayout::ShareOut(const Rectangles& items, Vec2 inner) const {
  std::vector<float> lengths;
  float spare = On(inner, Along()) - Gaps(items);
  float shares = 0;
  float yielding = 0;
  for (Rectangle* item : items) {
    lengths.push_back(item->grow > 0 ? 0 : WantedLength(*item, inner.x));
    spare -= lengths.back();
    shares += item->grow;
    if (horizontal && !item->HasOwnSize(kAcross)) yielding += lengths.back();
  }
  for (size_t i = 0; i < items.size(); ++i) {
    if (spare > 0 && shares > 0) lengths[i] += spare * items[i]->grow / shares;
    if (spare < 0 && yielding > 0 && !items[i]->HasOwnSize(kAcross)) lengths[i] *= Clamp01(1 + spare / yielding);
  }
  return lengths;
}

TYPES(StackLayout);

}  // namespace engine::ui
