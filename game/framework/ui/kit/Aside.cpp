#include "game/framework/ui/kit/Aside.h"

#include "engine/ui/Canvases.h"
#include "engine/ui/controls/WindowFrame.h"
#include "engine/ui/visuals/Group.h"
#include "game/core/GlobalConfig.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Front.h"

namespace game {
namespace {

struct BesideTheGame {
  std::vector<Aside*> asides;
  std::vector<KeepClear*> kept;
};

ui::Area PlaceOf(const Component& part) {
  return ui::Rectangle::Of(part.Owner()).ScreenArea();
}

}  // namespace

void KeepClear::OnCreated() {
  PerWorld<BesideTheGame>().kept.push_back(this);
}

void KeepClear::OnDestroyed() {
  if (auto* all = PerWorldIfMade<BesideTheGame>()) std::erase(all->kept, this);
}

void Aside::OnCreated() {
  PerWorld<BesideTheGame>().asides.push_back(this);
}

void Aside::OnDestroyed() {
  if (auto* all = PerWorldIfMade<BesideTheGame>()) std::erase(all->asides, this);
}

bool Aside::HasRoom(Vec2 beside) const {
  const ui::Area own = PlaceOf(*this).Moved(PlaceOf(*this).Size() * beside);
  const auto* window = Owner().GetAbove<UIPanel>();
  const auto inTheWay = [this, &own](const Component* other) {
    return !other->Owner().IsInside(Owner()) && ui::IsShown(other->Owner()) && !PlaceOf(*other).Within(own).IsEmpty();
  };
  const auto isWindowInTheWay = [&inTheWay](const ui::WindowFrame* frame) {
    Object* tag = frame->Owner().FindChild("Tag_n");  // stands out above the frame
    return inTheWay(frame) || (tag && inTheWay(&ui::Rectangle::Of(*tag)));
  };
  const auto& [asides, kept] = PerWorld<BesideTheGame>();
  return std::ranges::none_of(kept, [&](const KeepClear* thing) { return thing->rank >= rank && inTheWay(thing); }) &&
         std::ranges::none_of(asides, [&](const Aside* other) { return other->rank > rank && inTheWay(other); }) &&
         std::ranges::none_of(ui::WindowFrame::All(), [&](const ui::WindowFrame* frame) {
           return frame->IsOpen() && kit::WindowOf(*frame) != window && isWindowInTheWay(frame);
         });
}

void Aside::OnEnabled() {
  hadRoom_ = false;
  Owner().GetOrAdd<ui::Group>().alpha = 0;  // until OnLate has looked
}

// OnLate shows the aside from the second frame on in which it has room. Windows that come up by themselves open one
// frame after the one before has closed, and the aside would flash between them.
void Aside::OnLate() {
  const bool hasRoom = ui::IsShown(Owner()) && HasRoom();
  auto& group = Owner().GetOrAdd<ui::Group>();
  group.catchesPointers = std::exchange(hadRoom_, hasRoom) && hasRoom;
  group.alpha = group.catchesPointers ? 1 : 0;
}

void kit::LayBesideFight(ui::Rectangle& frame) {
  constexpr float kMargin = 32;
  const Vec2 corner{0, GlobalConfig::IsOnPhone() ? 1.f : 0.f};  // a phone has the stick at the bottom
  frame.SetAnchors(corner, corner);
  frame.SetPivot(corner);
  frame.SetAnchoredPosition({kMargin, corner.y > 0 ? -kMargin : kMargin});
}

TYPES(Aside, KeepClear);

}  // namespace game
