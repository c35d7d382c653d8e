/*
 * Keeps two records per world: whose doing the present work is, and which places came up too
 * recently to be pressed. CausedByPlayer scopes set and restore the first; IgnorePresses adds to
 * the second, and both queries on it drop expired entries before they look.
 */
#include "engine/ui/events/Surprise.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/PerWorld.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/controls/Cover.h"

namespace engine::ui {
namespace {

constexpr double kToNotice = 0.4;  // seconds

struct Causes {
  std::optional<bool> isPlayer;  // of the innermost scope
  int64_t askedKeyIn = -1;       // a frame
};

struct Surprise {
  Ref<Object> place;
  double end = 0;
};

// Drops those that the player has had time to notice.
const std::vector<Surprise>& Surprises() {
  auto& all = PerWorld<std::vector<Surprise>>();
  std::erase_if(all, [](const Surprise& it) { return !it.place || Clock::RealTime() >= it.end; });
  return all;
}

}  // namespace

// The exchange keeps the outer scope's answer for the destructor, so scopes must end in the
// reverse order of their start.
CausedByPlayer::CausedByPlayer(bool isPlayer) : outer_(std::exchange(PerWorld<Causes>().isPlayer, isPlayer)) {}

CausedByPlayer::~CausedByPlayer() {
  PerWorld<Causes>().isPlayer = outer_;
}

void NoteAskedKey() {
  PerWorld<Causes>().askedKeyIn = Clock::FrameNumber();
}

bool IsCausedByPlayer() {
  const auto& [isPlayer, askedKeyIn] = PerWorld<Causes>();
  // An open scope decides, even if it says false; the asked key counts only outside all scopes.
  return isPlayer.value_or(askedKeyIn == Clock::FrameNumber());
}

void IgnorePresses(Object& place) {
  auto& all = PerWorld<std::vector<Surprise>>();
  // A place noted again starts its time afresh: noted at 10.0 and 10.3, it ignores presses until
  // 10.7.
  std::erase_if(all, [&place](const Surprise& it) { return it.place == &place; });
  all.push_back({&place, Clock::RealTime() + kToNotice});
}

bool IgnoresPresses(const Object* hit) {
  return hit && std::ranges::any_of(Surprises(), [hit](const Surprise& it) { return hit->IsInside(*it.place); });
}

bool IgnoresKeys() {
  const auto covers = [](const Surprise& it) {
    return std::ranges::any_of(Cover::All(), [&it](const Cover* cover) {
      return cover->IsRunning() && cover->Owner().IsInside(*it.place) && IsShown(cover->Owner());
    });
  };
  return std::ranges::any_of(Surprises(), covers);
}

}  // namespace engine::ui
