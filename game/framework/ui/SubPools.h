// SubPools has the row templates of a panel or of a row, by name, each with the pool of its clones.
#pragma once

#include <string>

#include "engine/scene/Pool.h"
#include "game/Common.h"

namespace game {

class UISubManager;

inline bool IsRowName(std::string_view name) {
  return name.ends_with("_c");
}

inline bool IsSkippedName(std::string_view name) {
  return name.ends_with("_n");
}

// A template is hidden when its pool is first asked for.
class SubPools {
 public:
  bool AddTemplate(UISubManager& item);  // false if its name is taken
  UISubManager* Template(std::string_view name) const;
  void ForgetTemplates() { templates_.Clear(); }

  // Take puts the clones in use behind the first child of their parent, in the order in which they were handed out.
  UISubManager* Take(std::string_view name);
  void GiveBack(UISubManager* clone);
  int CountInUse(std::string_view name) const;

  // ForPools calls the operation for the pool of that name, or for all pools if the name is empty.
  void ForPools(std::string_view name, void (engine::ObjectPool::*operation)());

 private:
  engine::ObjectPool* PoolOf(std::string_view name);

  Dictionary<std::string, Ref<UISubManager>> templates_;
  Dictionary<std::string, engine::ObjectPool> pools_;
};

}  // namespace game
