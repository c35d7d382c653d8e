// Systems change entities. A feature runs its systems in the order in which they were added; a reactive system runs
// only for the entities on which its trigger was added or replaced since its last run.
#pragma once

#include "engine/entity/Context.h"

namespace engine {

class System : public Hookable {
 public:
  System() = default;
  System(const System&) = delete;
  virtual ~System() = default;

  virtual void Initialize() {}
  virtual void Run() = 0;
  virtual void TearDown() {}
  // DeactivateReactiveSystems drops what the reactive systems have collected, and stops their collecting.
  virtual void DeactivateReactiveSystems() {}
};

class Feature : public System {
 public:
  template <class... S, class... A>
  void Add([[maybe_unused]] A&... arguments) {
    (systems_.push_back(std::make_unique<S>(arguments...)), ...);
  }

  void Initialize() override { Each(&System::Initialize); }
  void Run() override { Each(&System::Run); }
  void TearDown() override { Each(&System::TearDown); }
  void DeactivateReactiveSystems() override { Each(&System::DeactivateReactiveSystems); }

 private:
  void Each(void (System::*step)()) {
    for (const auto& system : systems_) (*system.*step)();
  }

  std::vector<std::unique_ptr<System>> systems_;
};

template <class E>
class ReactiveSystem : public System {
 public:
  using Batch = std::vector<E*>;

  // `trigger` is the index of a component: PlayerEntity::kIndex<SyncCmdComponent>.
  ReactiveSystem(ContextBase& context, int trigger) : collector_(context, trigger) {}

  // All entities are filtered before the first is handled.
  virtual bool Filter(E& entity) = 0;
  virtual void Execute(const Batch& entities) = 0;

  void Run() final {
    if (collector_.Collected().empty()) return;
    batch_.clear();
    for (Entity* entity : collector_.Collected())
      if (Filter(static_cast<E&>(*entity))) batch_.push_back(static_cast<E*>(entity));
    collector_.Clear();
    if (!batch_.empty()) Execute(batch_);
  }

  void DeactivateReactiveSystems() final { collector_.Deactivate(); }

 private:
  Collector collector_;
  Batch batch_;
};

}  // namespace engine
