#include "game/framework/ui/kit/Hearing.h"

#include "engine/ui/Canvases.h"
#include "engine/ui/controls/Cover.h"
#include "engine/ui/controls/WindowFrame.h"
#include "engine/ui/events/Surprise.h"
#include "engine/ui/visuals/Plate.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Front.h"

namespace game::kit {
namespace {

// Hearing is the decision for this frame.
struct Hearing {
  bool isCovered = false;
  Ref<ui::Cover> cover;                      // the highest
  std::vector<Ref<ui::WindowFrame>> frames;  // the frames above it, the topmost first
};

// ShownCovers returns the highest first.
std::vector<ui::Cover*> ShownCovers() {
  std::vector<ui::Cover*> shown = ui::Cover::All();
  std::erase_if(shown, [](const auto* cover) { return !cover->IsRunning() || !ui::IsShown(cover->Owner()); });
  std::ranges::sort(shown, [](const auto* one, const auto* other) { return LiesAbove(one->Owner(), other->Owner()); });
  return shown;
}

// ShadeOnce leaves only the lowest window's shade dark. The shades above it are lighter, or all that lies behind them
// would be black.
void ShadeOnce(const std::vector<ui::Cover*>& covers) {
  constexpr std::string_view kFirst = "Shade", kFurther = "SecondShade";
  std::string_view style = kFirst;
  for (auto cover = covers.rbegin(); cover != covers.rend(); ++cover) {
    auto* shade = (*cover)->Owner().Get<ui::Plate>();
    if (!shade || (shade->style != kFirst && shade->style != kFurther)) continue;
    if (shade->style != style) shade->style = style;
    style = kFurther;
  }
}

}  // namespace

void RouteKeys() {
  const std::vector<ui::Cover*> covers = ShownCovers();
  ui::Cover* cover = covers.empty() ? nullptr : covers.front();
  Hearing& hearing = PerWorld<Hearing>();
  hearing = {cover != nullptr, cover, OpenFrames()};
  ShadeOnce(covers);
  std::erase_if(hearing.frames, [cover](const auto& frame) {
    return (cover && LiesUnderCover(frame->Owner())) || ui::IgnoresPresses(&frame->Owner());
  });
}

bool GameHearsKeys() {
  return !PerWorld<Hearing>().isCovered;
}

bool HearsKeys(const UIPanel& cover) {
  const Ref<ui::Cover>& highest = PerWorld<Hearing>().cover;
  return highest && highest->Owner().IsInside(cover.Owner());
}

bool MenuMayCome() {
  const auto& [isCovered, cover, frames] = PerWorld<Hearing>();
  return !isCovered || (cover && cover->isPlace);
}

const ui::Cover* HighestCover() {
  return PerWorld<Hearing>().cover.Get();
}

bool LiesUnderCover(const Object& object) {
  const Ref<ui::Cover>& highest = PerWorld<Hearing>().cover;
  return highest && LiesAbove(highest->Owner(), object);
}

std::vector<ui::WindowFrame*> Listeners() {
  std::vector<ui::WindowFrame*> open;
  const auto& [isCovered, cover, frames] = PerWorld<Hearing>();
  for (const Ref<ui::WindowFrame>& frame : frames)
    if (frame && frame->IsOpen() && (!isCovered || open.empty())) open.push_back(frame.Get());
  return open;
}

Object* WindowForKeys() {
  const auto whole = [](const Component& part) {
    const auto* window = part.Owner().GetAbove<UIPanel>();
    return window ? &window->Owner() : &part.Owner();
  };
  for (const ui::WindowFrame* frame : Listeners())
    if (!GameHearsKeys() || frame->CanBeLeft()) return whole(*frame);
  const ui::Cover* cover = HighestCover();
  return cover ? whole(*cover) : nullptr;
}

}  // namespace game::kit
