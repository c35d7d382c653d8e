#include "engine/ui/events/Surprise.h"

#include "engine/core/Clock.h"
#include "engine/core/PerWorld.h"

namespace engine::ui {
namespace {

constexpr double kToNotice = 0.4;  // seconds

struct Surprise {
  double end = 0;
};

}  // namespace

void IgnorePresses() {
  PerWorld<Surprise>().end = Clock::RealTime() + kToNotice;
}

bool IgnoresPresses() {
  return Clock::RealTime() < PerWorld<Surprise>().end;
}

}  // namespace engine::ui
