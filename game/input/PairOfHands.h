// PairOfHands keeps what the player holds and the one order that waits until the hero's hands are free.
//
// Keys and a direction that were already held when the order was given mean nothing while the order waits or is being
// carried out, until the key is released or the direction turns by more than 60 degrees. A new press of Sprint makes
// the held direction a new one. A new direction, or a new press of Defense, cancels the order, unless it leads to what
// was ordered. Otherwise the order is carried out as soon as the hands are free, and is kept until that has succeeded.
//
//   hands.Feel(controls, isAtWork, leadsTo);           // first, in every frame or tick
//   if (hands.Way() != Vec2{}) Walk(hands.Way());      // the direction, unless it was held before the order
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

  Vec2 way{};  // the direction on the screen
  Keys held{};
  Keys pressed{};  // since the last Feel, however shortly
};

// MeansSameBlow is true for a second press in the first moments of a blow. A later press asks for the next blow.
constexpr bool MeansSameBlow(float secondsIntoIt) {
  return secondsIntoIt <= 0.2f;
}

enum class OrderResult { Done, HandsWereFull, Refused };

template <class Order>
class PairOfHands {
 public:
  // `isAtWork` is true while the hero does something that the player has ordered. `leadsTo` says whether what is
  // pressed anew still leads to the order.
  void Feel(const Controls& now, bool isAtWork, FunctionRef<bool(const Order&)> leadsTo) {
    now_ = now;
    old_.held &= now.held & ~now.pressed;
    // Releasing one of two direction keys turns the direction by 45 degrees, and a thumb is never quite still. Only a
    // turn by more than 60 degrees counts as a new direction.
    const bool hasTurned = Dot(now.way.Normalized(), old_.way.Normalized()) <= 0.5f;
    if (hasTurned || now.pressed[size_t(KeyBtn::Sprint)]) old_.way = {};
    if (!order_ && !isAtWork) old_ = {};
    const bool isAnew = Way() != Vec2{} || now.pressed[size_t(KeyBtn::Defense)];
    if (!order_ || !isAnew) return;
    if (!leadsTo(*order_)) return Forget();
    if (waits_) Overlook();
  }

  Vec2 Way() const { return old_.way == Vec2{} ? now_.way : Vec2{}; }
  bool Hold(KeyBtn key) const { return ((now_.held | now_.pressed) & ~old_.held)[size_t(key)]; }
  // RunsFrom says whether the player sprints, or steers away from what lies in the direction `ahead` on the screen.
  // Then a blow that would have to wait must not be ordered, or it would keep the hero there.
  bool RunsFrom(Vec2 ahead) const {
    return now_.way != Vec2{} && (now_.held[size_t(KeyBtn::Sprint)] || Dot(now_.way, ahead) < 0);
  }
  // Overlook makes everything that is held now mean nothing until it is pressed anew.
  void Overlook() { old_ = {now_.way, now_.held & ~now_.pressed}; }

  void Ask(Order order) {
    order_ = std::move(order);
    waits_ = true;
    sentWith_ = 0;
    Overlook();
  }
  void Forget() { order_.reset(); }
  const Order* Latest() const { return order_ ? &*order_ : nullptr; }  // null once it has been carried out or cancelled
  const Order* Waiting() const { return waits_ ? Latest() : nullptr; }

  // Send notes that the command with this number carries the order. Hear takes the result of that command or of a later
  // one, because an attack whose key is held may happen with one of the next commands. If the hands were still full,
  // the order waits again.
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
