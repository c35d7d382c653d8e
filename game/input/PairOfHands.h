// What the player holds, and what he has asked for while his hands are full.
//
// An order remembers what was held as it was given. That means nothing while he is at it, until it is let go, or turned
// by more than 60 degrees. Anything pressed anew cancels the order, unless it leads to what was asked for; else the
// order is carried out as soon as the hands are free, and it is spent only when it has been.
//
//   hands.Feel(controls, isAtWork, leadsTo);           // first, in every frame or tick
//   if (hands.Way() != Vec2{}) Walk(hands.Way());      // what he holds and means
//   if (PressesBandage()) hands.Ask(bandage);
//   if (const Order* order = hands.Waiting(); order && AreFreeFor(*order)) Begin(*order), hands.Forget();
//
// Where it is known only later whether an order has been carried out, Send and Hear take the place of that Forget.
#pragma once

#include <bitset>
#include <optional>

#include "engine/core/FunctionRef.h"
#include "game/input/KeyBindings.h"

namespace game {

struct Controls {
  using Keys = std::bitset<size_t(KeyBtn::GetAllList) + 1>;

  Vec2 way{};  // on the screen
  Keys held{};
  Keys pressed{};  // since the last time, however shortly
};

enum class OrderResult { Done, HandsWereFull, Refused };

template <class Order>
class PairOfHands {
 public:
  // `isAtWork` for as long as he does something that he has asked for. `leadsTo` says whether what he presses
  // anew still leads to an order.
  void Feel(const Controls& now, bool isAtWork, FunctionRef<bool(const Order&)> leadsTo) {
    now_ = now;
    old_.held &= now.held & ~now.pressed;
    // Letting go of one of two keys turns it by 45 degrees, and a thumb is never quite still; a quarter turn is meant.
    if (Dot(now.way.Normalized(), old_.way.Normalized()) <= 0.5f) old_.way = {};
    if (!order_ && !isAtWork) old_ = {};
    const bool isAnew = Way() != Vec2{} || now.pressed[size_t(KeyBtn::Defense)];
    if (!order_ || !isAnew) return;
    if (!leadsTo(*order_)) return Forget();
    if (waits_) Overlook();
  }

  Vec2 Way() const { return old_.way == Vec2{} ? now_.way : Vec2{}; }
  bool Hold(KeyBtn key) const { return ((now_.held | now_.pressed) & ~old_.held)[size_t(key)]; }
  // From now on what he holds means nothing.
  void Overlook() { old_ = {now_.way, now_.held & ~now_.pressed}; }

  void Ask(Order order) {
    order_ = std::move(order);
    waits_ = true;
    sentWith_ = 0;
    Overlook();
  }
  void Forget() { order_.reset(); }
  const Order* Latest() const { return order_ ? &*order_ : nullptr; }  // unless it is spent
  const Order* Waiting() const { return waits_ ? Latest() : nullptr; }

  // The command of that number carries the order. If it comes too early, the order waits again; but a blow that is held
  // may be struck by one of the next commands.
  void Send(int command) {
    sentWith_ = command;
    waits_ = false;
  }
  bool WasSentWith(int command) const { return order_ && !waits_ && command == sentWith_; }
  void Hear(int command, OrderResult result) {
    if (sentWith_ == 0 || command < sentWith_) return;
    if (result == OrderResult::Done || (result == OrderResult::Refused && !waits_)) return Forget();
    waits_ = true;
  }

 private:
  Controls now_, old_;
  std::optional<Order> order_;
  bool waits_ = false;
  int sentWith_ = 0;
};

}  // namespace game
