#include "services/Faults.h"

#include <algorithm>

namespace services {

void Faults::DropAt(std::string step, int times) {
  Add({.step = std::move(step), .times = times, .kind = Fault::Kind::Drop});
}

void Faults::CutAfter(std::string step, double sentShare) {
  Add({.step = std::move(step), .sentShare = sentShare});
}

void Faults::DropAfter(std::string step) {
  Add({.step = std::move(step), .kind = Fault::Kind::DropAnswer});
}

void Faults::DropOnceAtEach(Fault::Kind how, const std::set<std::string>& spared) {
  const std::lock_guard lock(mutex_);
  atEach_ = how;
  dropped_ = spared;
}

std::set<std::string> Faults::DroppedAt() {
  const std::lock_guard lock(mutex_);
  return dropped_;
}

void Faults::AnswerLate(std::string step, std::chrono::milliseconds delay, int times) {
  Add({.step = std::move(step), .times = times, .kind = Fault::Kind::Late, .delay = delay});
}

void Faults::AnswerWith(std::string step, int code, int times) {
  Add({.step = std::move(step), .times = times, .kind = Fault::Kind::Code, .code = code});
}

void Faults::AnswerText(std::string step, std::string text, int times) {
  Add({.step = std::move(step), .times = times, .kind = Fault::Kind::Text, .text = std::move(text)});
}

void Faults::Clear() {
  const std::lock_guard lock(mutex_);
  waiting_.clear();
  atEach_.reset();
  ++round_;
  cleared_.notify_all();
}

void Faults::Wait(const Fault& fault) {
  std::unique_lock lock(mutex_);
  cleared_.wait_for(lock, fault.delay, [&] { return round_ != fault.round; });
}

std::optional<Fault> Faults::Take(const std::string& step) {
  const std::lock_guard lock(mutex_);
  const auto found = std::find_if(waiting_.begin(), waiting_.end(), [&](const Fault& f) { return f.step == step; });
  if (found == waiting_.end()) {
    const bool isMeant = step.starts_with("logic.") || step.starts_with("relay.");
    const bool isDue = atEach_ && isMeant && dropped_.insert(step).second;
    return isDue ? std::optional(Fault{.step = step, .kind = *atEach_}) : std::nullopt;
  }
  const Fault fault = *found;
  if (--found->times <= 0) waiting_.erase(found);
  return fault;
}

void Faults::Add(Fault fault) {
  const std::lock_guard lock(mutex_);
  fault.round = round_;
  waiting_.push_back(std::move(fault));
}

}  // namespace services
