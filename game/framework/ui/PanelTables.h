// PanelTables is what a panel states about its template instead of writing code for it: the children that it keeps,
// their fixed captions and what its buttons do. tools/first-layout prints a plain template from the same tables.
#pragma once

#include <string>
#include <vector>

#include "game/Common.h"
#include "game/data/tables/TxT.h"
#include "game/framework/ui/ClickSound.h"

namespace game {

struct PanelTables {
  // Child is a field to fill with the child of that name, or with the child's component.
  struct Child {
    template <class T>
    Child(const char* childName, Ref<T>& target) : name(childName), field(&target), type(&TypeOf<Ref<T>>()) {
      if constexpr (std::derived_from<T, Component>) component = &kComponentClass<T>;
    }

    const char* name;
    void* field;
    const Type* type;
    const ComponentClass* component = nullptr;  // null: the object itself
  };

  struct Caption {
    const char* name = "";
    TxT text{};
  };

  struct Click {
    const char* name = "";
    Action<> action{};
    SoundClip_UI sound = SoundClip_UI::Normal_btn_c1;
  };

  std::vector<Child> children{};
  std::vector<Caption> captions{};
  std::vector<Click> clicks{};
};

}  // namespace game
