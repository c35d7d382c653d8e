// CallList holds the started components that have one kind of per-frame callback, by order number and then by creation.
#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace engine {

class CallList {
 public:
  // Add is never called during Run: components start between the walks.
  void Add(Component& component);
  void Run(void (Component::*callback)(), const char* name);

 private:
  struct Item {
    int order = 0;
    uint64_t serial = 0;
    Ref<Component> component{};
    std::string failure{};  // what the last call threw; empty if it threw nothing
  };

  std::vector<Item> items_;
};

}  // namespace engine
