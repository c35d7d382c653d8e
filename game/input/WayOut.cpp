#include "game/input/WayOut.h"

#include <utility>

#include "engine/core/Clock.h"

namespace game {

void WayOut::Press() {
  constexpr double kToRead = 1;  // seconds
  if (state_ == State::TakesTheStep) return;
  if (!toldAt_)
    state_ = State::Walks;
  else if (engine::Clock::PreciseTime() > *toldAt_ + kToRead)
    state_ = State::TakesTheStep;
}

WayOut::Next WayOut::Feel(const Here& here) {
  constexpr double kAfterAWound = 3;  // seconds
  if (here.health < std::exchange(health_, here.health)) {
    isSafeFrom_ = engine::Clock::PreciseTime() + kAfterAWound;
    if (state_ == State::Stands && !here.canAsk) state_ = State::Walks;
  }
  if (!here.isAtStep) toldAt_.reset();
  if (state_ == State::TakesTheStep) return Next::GoOn;
  if (state_ != State::Walks) return Next::Nothing;
  if (!here.isAtStep) return Next::Lead;
  const bool isInDanger = here.isHunted || engine::Clock::PreciseTime() < isSafeFrom_;
  if (isInDanger && !here.canAsk) return Next::GoOn;
  state_ = State::Stands;
  if (isInDanger) return Next::Ask;
  toldAt_ = engine::Clock::PreciseTime();
  return Next::Stand;
}

}  // namespace game
