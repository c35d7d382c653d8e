// Stepped calls Advance on every running component of one kind, at its stage of the frame.
#pragma once

#include "engine/render/RunningSet.h"
#include "engine/scene/World.h"

namespace engine {

template <class T, Stage kStage>
class Stepped {
 public:
  Stepped() { World::Current().At(kStage, Act<&Stepped::Step>(this)); }

  static void Join(T* member) {
    PerWorld<Stepped>();
    RunningSet<T>::Join(member);
  }
  static void Leave(T* member) { RunningSet<T>::Leave(member); }

 private:
  void Step() {
    walk_.assign(RunningSet<T>::Members().begin(), RunningSet<T>::Members().end());  // listeners may change the set
    for (const Ref<T>& member : walk_)
      if (member && member->IsRunning()) member->Advance(Clock::Delta());
  }

  std::vector<Ref<T>> walk_;
};

}  // namespace engine
