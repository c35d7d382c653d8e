// UpdateManager gives the frame, the late frame and the physics step to objects that are no components.
#pragma once

#include "game/Common.h"
#include "game/core/Singleton.h"

namespace game::scriptframe {

// A tick runs its list as it was at the start of the tick. A callback that throws ends that tick.
class UpdateManager : public MonoSingleton<UpdateManager> {
 public:
  FIELDS(UpdateManager)

  void AddUpdate(const Action<>& handle) { update_.Add(handle); }
  void AddLateUpdate(const Action<>& handle) { lateUpdate_.Add(handle); }
  void AddFixedUpdate(const Action<>& handle) { fixedUpdate_.Add(handle); }
  void RemoveUpdate(const Action<>& handle) { update_.Remove(handle); }
  void RemoveLateUpdate(const Action<>& handle) { lateUpdate_.Remove(handle); }
  void RemoveFixedUpdate(const Action<>& handle) { fixedUpdate_.Remove(handle); }
  void Dispose() override;

  void OnFrame() override { update_.Run(); }
  void OnLate() override { lateUpdate_.Run(); }
  void OnStep() override { fixedUpdate_.Run(); }

 private:
  struct Handles {
    void Add(const Action<>& handle) { list.push_back(handle); }
    void Remove(const Action<>& handle);
    void Run();

    std::vector<Action<>> list;
    std::vector<Action<>> running;  // a member, so that its memory is reused
  };

  Handles update_;
  Handles lateUpdate_;
  Handles fixedUpdate_;
};

// UpdateHandles are the callbacks of one object for the three phases; any of them may be empty.
struct UpdateHandles {
  Action<> update{};
  Action<> lateUpdate{};
  Action<> fixedUpdate{};

  void Register() const;
  void Unregister();  // also empties the callbacks
};

// Updatable is the base of plain objects with per-frame methods. A derived class returns its methods from
// UpdateMethods.
class Updatable : public Entry {
 public:
  FIELDS(Updatable)

  void AddUpdate();
  void RemoveUpdate() { handles_.Unregister(); }
  void EnableUpdate(bool enable);
  void __init() { EnableUpdate(true); }
  virtual void __delete() { RemoveUpdate(); }

 protected:
  virtual UpdateHandles UpdateMethods() { return {}; }

 private:
  UpdateHandles handles_;
};

}  // namespace game::scriptframe
