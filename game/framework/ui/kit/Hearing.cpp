#include "game/framework/ui/kit/Hearing.h"

#include "engine/ui/Canvases.h"
#include "engine/ui/controls/Cover.h"
#include "engine/ui/controls/WindowFrame.h"
#include "engine/ui/events/Surprise.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Front.h"
#include "game/framework/ui/kit/Node.h"

namespace game::kit {
namespace {

// Hearing is the decision for this frame.
struct Hearing {
  bool isCovered = false;
  Ref<ui::Cover> cover;                      // the highest
  std::vector<Ref<ui::WindowFrame>> frames;  // the frames above it, the topmost first
};

ui::Cover* FindHighestCover() {
  std::vector<ui::Cover*> shown = ui::Cover::All();
  std::erase_if(shown, [](const auto* cover) { return !cover->IsRunning() || !ui::IsShown(cover->Owner()); });
  const auto isHigher = [](const auto* one, const auto* other) { return LiesAbove(one->Owner(), other->Owner()); };
  return shown.empty() ? nullptr : *std::ranges::min_element(shown, isHigher);
}

// Only the lowest window darkens the game. Those above it have a lighter shade, or all behind them would be black.
void ShadeOnce(const std::vector<Ref<ui::WindowFrame>>& frames) {
  const char* style = "Shade";
  for (auto frame = frames.rbegin(); frame != frames.rend(); ++frame) {
    const Object* window = (*frame)->Owner().Parent();
    Object* shade = window ? window->FindChild("Shade_n") : nullptr;
    if (shade) Node(shade).Style(std::exchange(style, "SecondShade"));
  }
}

}  // namespace

void RouteKeys() {
  ui::Cover* cover = FindHighestCover();
  Hearing& hearing = PerWorld<Hearing>();
  hearing = {cover != nullptr, cover, OpenFrames()};
  ShadeOnce(hearing.frames);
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
