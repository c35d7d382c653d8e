// BarLender lends bars of one kind to the things that they hang over, their owners, for as long as those are on the
// screen. An owner holds at most one bar. The lender remembers which one, so each bar comes back exactly once, even if
// its owner no longer exists.
#pragma once

#include "engine/scene/Template.h"
#include "game/Common.h"

namespace game {

class BarPool {
 public:
  // The pattern is switched off. Its copies get the same parent.
  void Use(Object* pattern) {
    pattern_ = pattern;
    if (pattern) pattern->SetActive(false);
  }

  Object* Take() {
    if (free_.empty() && pattern_) free_.push_back(&Copy(*pattern_, pattern_->Parent()));
    if (free_.empty()) return nullptr;
    Object* bar = free_.back().Get();
    free_.pop_back();
    if (bar) bar->SetActive(true);
    return bar;
  }

  void GiveBack(Object* bar) {
    if (!bar || std::ranges::count(free_, Ref<Object>(bar)) > 0) return;
    bar->SetActive(false);
    free_.push_back(bar);
  }

 private:
  Ref<Object> pattern_;
  std::vector<Ref<Object>> free_;
};

// NoteBar tells an owner which bar it holds now, or null for none. It has an overload for each kind of owner.
class IHpBar;
class IProgressBar;
class IWaterPump;
void NoteBar(IProgressBar& owner, Object* bar);
void NoteBar(IWaterPump& owner, Object* bar);
void NoteBar(IHpBar& owner, Object* bar);

template <class Owner>
class BarLender {
 public:
  BarLender(std::function<Object*()> take, std::function<void(Object*)> giveBack)
      : take_(std::move(take)), giveBack_(std::move(giveBack)) {}

  void Add(Owner* owner) {
    if (owner && !LoanOf(owner)) loans_.push_back({owner, nullptr});
  }

  void Remove(Owner* owner) {
    Loan* loan = owner ? LoanOf(owner) : nullptr;
    if (!loan) return;
    TakeBack(*loan);
    loan->owner = nullptr;  // keeps the entry, because Pass may be going through the list
  }

  // Pass calls show(owner, bar, point, isNew) for each owner whose point is in view, the latest first.
  template <class InView, class Show>
  void Pass(InView inView, Show show) {
    for (size_t i = loans_.size(); i-- > 0;) {
      Owner* owner = loans_[i].owner.Get();
      const Vec3 point = owner ? owner->ScreenPoint() : Vec3{};
      if (!owner || !inView(point)) {
        TakeBack(loans_[i]);
        continue;
      }
      const bool isNew = !loans_[i].bar;
      if (isNew) NoteBar(*owner, (loans_[i].bar = take_()).Get());
      if (Object* bar = loans_[i].bar.Get()) show(*owner, *bar, point, isNew);
    }
    std::erase_if(loans_, [](const Loan& loan) { return !loan.owner && !loan.bar; });
  }

 private:
  struct Loan {
    Ref<Owner> owner;
    Ref<Object> bar;
  };

  Loan* LoanOf(const Owner* owner) {
    const auto found = std::ranges::find_if(loans_, [owner](const Loan& loan) { return loan.owner.Get() == owner; });
    return found == loans_.end() ? nullptr : &*found;
  }

  void TakeBack(Loan& loan) {
    if (!loan.bar) return;
    giveBack_(std::exchange(loan.bar, nullptr).Get());
    if (loan.owner) NoteBar(*loan.owner, nullptr);
  }

  std::function<Object*()> take_;
  std::function<void(Object*)> giveBack_;
  std::vector<Loan> loans_;
};

}  // namespace game
