#include "engine/scene/World.h"

#include <algorithm>

#include "engine/core/Profiler.h"
#include "engine/scene/Scheduler.h"

namespace engine {
namespace {

World* current = nullptr;

// VisitActive visits the active objects below `parent` in hierarchy order, until `visit` returns true.
bool VisitActive(const Object& parent, FunctionRef<bool(Object&)> visit) {
  for (int i = 0; i < parent.ChildCount(); ++i) {
    Object& child = parent.Child(i);
    if (!child.IsActive() || child.IsDoomed()) continue;
    if (visit(child) || VisitActive(child, visit)) return true;
  }
  return false;
}

int CountBelow(const Object& parent) {
  int count = parent.ChildCount();
  for (int i = 0; i < parent.ChildCount(); ++i) count += CountBelow(parent.Child(i));
  return count;
}

}  // namespace

World::World() : root_(new Object()), shelf_(new Object()), scheduler_(new Scheduler()) {
  if (current) throw std::logic_error("only one world exists at a time");
  current = this;
  shelf_->activeSelf_ = shelf_->activeInScene_ = false;
}

World::~World() {
  quitting_ = true;
  TellAll([](Component& component) { component.OnQuitting(); });
  for (Object* top : {root_.get(), shelf_.get()})
    while (top->ChildCount() > 0) DestroyNow(&top->Child(top->ChildCount() - 1));
  *scheduler_ = {};
  grave_.clear();
  for (Signal<>& stage : stages_) stage.Clear();
  Log::Deliver();
  EndPerWorldState();
  current = nullptr;
}

World& World::Current() {
  if (!current) throw std::logic_error("there is no world");
  return *current;
}

bool World::Exists() {
  return current != nullptr;
}

void World::Frame(double realSeconds) {
  const Profiler::Section frame("Frame");
  Clock::Advance(realSeconds);
  Run(Stage::Input);
  Run(Stage::Background);
  Log::Deliver();
  Run(Stage::SceneSwitch);
  StartWaiting();
  RunPhysicsSteps();
  Run(Stage::PointerEvents);
  StartWaiting();
  frameCalls_.Run(&Component::OnFrame, "OnFrame");
  scheduler_->ResumeRoutines(false);
  scheduler_->RunDueCalls();
  {
    const Profiler::Section section("Movement");
    for (const Stage stage : {Stage::Tweens, Stage::Animation, Stage::Particles, Stage::Navigation}) Run(stage);
  }
  lateCalls_.Run(&Component::OnLate, "OnLate");
  CarryOutDestructions();
  {
    const Profiler::Section section("Drawing");
    for (const Stage stage : {Stage::Audio, Stage::Layout, Stage::BeforeDraw, Stage::Draw}) Run(stage);
  }
  scheduler_->ResumeRoutines(true);
  while (!grave_.empty()) std::exchange(grave_, {}).clear();  // a destructor may destroy more
}

void World::StartWaiting() {
  while (!waitingForStart_.empty()) {
    for (const Ref<Component>& waiting : std::exchange(waitingForStart_, {})) {
      Component* component = waiting.Get();
      // A component that has been switched off meanwhile is queued again when it next wakes.
      if (!component || component->started_ || !component->running_) continue;
      component->started_ = true;
      if (component->class_->hasStep) stepCalls_.Add(*component);
      if (component->class_->hasFrame) frameCalls_.Add(*component);
      if (component->class_->hasLate) lateCalls_.Add(*component);
      component->Call(&Component::OnStarted, "OnStarted");
    }
  }
}

void World::RunPhysicsSteps() {
  stepTimeOwed_ += Clock::Delta();
  while (stepTimeOwed_ >= Clock::StepLength()) {
    stepTimeOwed_ -= Clock::StepLength();
    StartWaiting();
    Clock::SetInStep(true);
    stepCalls_.Run(&Component::OnStep, "OnStep");
    Run(Stage::Physics);
    Clock::SetInStep(false);
  }
}

void World::CarryOutDestructions() {
  // The loop goes by index, because an OnDestroyed may doom more: they go in this same step.
  for (size_t i = 0; i < dooms_.size(); ++i) {
    const Doom doom = dooms_[i];
    if (doom.time > Clock::PreciseTime()) continue;
    DestroyNow(doom.object.Get());
    DestroyNow(doom.component.Get());
  }
  std::erase_if(dooms_, [](const Doom& doom) { return !doom.object && !doom.component; });
}

Object* World::FindByName(std::string_view nameOrPath) const {
  const size_t slash = nameOrPath.find('/');
  const std::string_view first = nameOrPath.substr(0, slash);
  const std::string_view rest = slash == nameOrPath.npos ? "" : nameOrPath.substr(slash + 1);
  Object* found = nullptr;
  VisitActive(*root_, [&](Object& object) {
    Object* target = object.name == first ? object.FindChild(rest) : nullptr;
    if (target && target->IsActive()) found = target;
    return found != nullptr;
  });
  return found;
}

Object* World::FindByTag(std::string_view tag) const {
  Object* found = nullptr;
  VisitActive(*root_, [&](Object& object) {
    if (object.tag == tag) found = &object;
    return found != nullptr;
  });
  return found;
}

std::vector<Object*> World::FindAllByTag(std::string_view tag) const {
  std::vector<Object*> found;
  VisitActive(*root_, [&](Object& object) {
    if (object.tag == tag) found.push_back(&object);
    return false;
  });
  return found;
}

int World::LivingObjects() const {
  return CountBelow(*root_);
}

void World::SetPaused(bool paused) {
  if (std::exchange(paused_, paused) != paused) TellAll([=](Component& component) { component.OnPaused(paused); });
}

void World::SetSeen(bool seen) {
  seen_ = seen;
  SetPaused(!seen_ && !runsInBackground_);
}

void World::SetRunsInBackground(bool runs) {
  if (std::exchange(runsInBackground_, runs) != runs && !seen_) SetPaused(!runs);
}

void World::SetFocused(bool focused) {
  if (std::exchange(focused_, focused) != focused) TellAll([=](Component& component) { component.OnFocused(focused); });
}

void World::TellAll(FunctionRef<void(Component&)> tell) {
  for (Component* component : FindAllByType<Component>())
    if (component->created_ && !component->retired_) Guarded(component->TypeName(), [&] { tell(*component); });
}

}  // namespace engine
