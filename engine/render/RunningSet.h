// RunningSet lists the components of one kind that are running, in the order in which they were enabled.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/core/PerWorld.h"

namespace engine {

template <class T>
class RunningSet {
 public:
  static void Join(T* member) { All().push_back(member); }

  // Leave searches from the end, because trees are usually disabled in the reverse order of their making.
  static void Leave(T* member) {
    const auto found = std::find(All().rbegin(), All().rend(), member);
    if (found != All().rend()) All().erase(std::next(found).base());
  }

  // Members returns the live list, for walks that enable and disable nothing.
  static const std::vector<T*>& Members() { return All(); }

 private:
  static std::vector<T*>& All() { return PerWorld<RunningSet>().members_; }

  std::vector<T*> members_;
};

}  // namespace engine
