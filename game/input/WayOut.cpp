#include "game/input/WayOut.h"

#include <utility>

#include "engine/core/Clock.h"

namespace game {

void WayOut::Press() {
  if (state_ != State::TakesTheStep) state_ = wasTold_ ? State::TakesTheStep : State::Walks;
}

WayOut::Next WayOut::Feel(const Here& here) {
  constexpr double kAfterAWound = 3;  // seconds
  if (here.health < std::exchange(health_, here.health)) isSafeFrom_ = engine::Clock::PreciseTime() + kAfterAWound;
  wasTold_ &= here.isAtStep;
  if (state_ == State::TakesTheStep) return Next::GoOn;
  if (state_ != State::Walks) return Next::Nothing;
  if (!here.isAtStep) return Next::Lead;
  const bool isInDanger = here.isHunted || engine::Clock::PreciseTime() < isSafeFrom_;
  if (isInDanger && !here.canAsk) return Next::GoOn;
  wasTold_ = true;
  state_ = State::Stands;
  return isInDanger ? Next::Ask : Next::Stand;
}

}  // namespace game
