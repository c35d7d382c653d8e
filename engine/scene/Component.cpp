#include "engine/scene/Component.h"

#include "engine/scene/Scheduler.h"
#include "engine/scene/World.h"

namespace engine {

std::string_view Component::TypeName() const {
  if (!class_) return kName;
  const Type* type = &class_->type();
  while (type->name.empty()) type = &type->base();  // a class without FIELDS uses its base's name
  return type->name;
}

void Component::SetEnabled(bool on) {
  if (std::exchange(enabled, on) == on || !owner_) return;
  owner_->TouchTree();
  if (!created_) return;
  if (on)
    Wake();
  else
    Sleep();
}

RoutineHandle Component::Run(Routine routine) {
  if (retired_ || !owner_) return {};
  if (!owner_->IsActive()) {
    Log::Warning("{} cannot run a routine: \"{}\" is inactive", TypeName(), owner_->name);
    return {};
  }
  ranRoutines_ = true;
  return World::Current().scheduler_->Start(*this, std::move(routine));
}

void Component::StopRoutines() {
  if (ranRoutines_) World::Current().scheduler_->StopRoutines(*this);
}

void Component::CallAfter(float delay, Action<> call, float interval) {
  World::Current().scheduler_->AddCall({this, std::move(call), Clock::PreciseTime() + delay, interval});
}

void Component::CancelCall(const Action<>& call) {
  World::Current().scheduler_->CancelCalls(*this, [&](const DelayedCall& other) { return other.action == call; });
}

void Component::CancelCalls() {
  World::Current().scheduler_->CancelCalls(*this, [](const DelayedCall&) { return true; });
}

bool Component::IsCallPending(const Action<>& call) const {
  return World::Current().scheduler_->HasCall(*this, [&](const DelayedCall& other) { return other.action == call; });
}

void Component::Wake() {
  const auto mayWake = [this] { return !retired_ && !owner_->retired_ && owner_->IsActive(); };
  if (!created_ && mayWake()) {
    created_ = true;
    Call(&Component::OnCreated, "OnCreated");
  }
  if (!enabled || running_ || !mayWake()) return;
  running_ = true;
  if (!started_) World::Current().waitingForStart_.push_back(this);
  Call(&Component::OnEnabled, "OnEnabled");
}

void Component::Sleep() {
  if (std::exchange(running_, false)) Call(&Component::OnDisabled, "OnDisabled");
}

void Component::Retire() {
  if (std::exchange(retired_, true)) return;
  Sleep();
  if (created_) Call(&Component::OnDestroyed, "OnDestroyed");
  StopRoutines();
}

void Component::Call(void (Component::*callback)(), const char* name, std::string* lastFailure) {
  try {
    (this->*callback)();
    if (lastFailure && !lastFailure->empty()) lastFailure->clear();
  } catch (const std::exception& error) {
    if (lastFailure && std::exchange(*lastFailure, error.what()) == error.what()) return;
    Log::Exception(fmt::format("{}::{} of \"{}\"", TypeName(), name, owner_->name), error);
  }
}

}  // namespace engine
