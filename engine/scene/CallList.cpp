#include "engine/scene/CallList.h"

#include <algorithm>

#include "engine/core/Profiler.h"

namespace engine {

void CallList::Add(Component& component) {
  Item item{component.Class().order, component.serial_, &component};
  const auto earlier = [](const Item& a, const Item& b) {
    return a.order != b.order ? a.order < b.order : a.serial < b.serial;
  };
  const auto place = std::upper_bound(items_.begin(), items_.end(), item, earlier);
  items_.insert(place, std::move(item));
}

void CallList::Run(void (Component::*callback)(), const char* name) {
  const Profiler::Section pass(name);
  bool anyGone = false;
  for (Item& item : items_) {
    Component* component = item.component.Get();
    if (!component) {
      anyGone = true;
    } else if (component->running_) {
      const Profiler::Section section(Profiler::IsRecording() ? component->TypeName() : "");
      component->Call(callback, name, &item.failure);
    }
  }
  if (anyGone) std::erase_if(items_, [](const Item& item) { return !item.component; });
}

}  // namespace engine
