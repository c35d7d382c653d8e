// UIClasses has the classes of components, views, models and controls, by the names that window descriptions and
// scripts use.
#pragma once

#include "game/Common.h"
#include "game/scriptframe/Owned.h"

namespace game::scriptframe {

class UIClasses {
 public:
  // Add registers a class, and returns its name.
  template <class T>
  static std::string Add() {
    PerWorld<Makers>().Add(T::kName, []() -> Entry* { return new T(); });
    TypeTable& types = TypeTable::Current();
    if (!types.Find(T::kName)) types.Add<T>();
    return T::kName;
  }

  // AddAll is for a source file's TYPES_BY line.
  template <class... T>
  static void AddAll(TypeTable&) {
    (Add<T>(), ...);
  }

  // Make throws if no class of that name derives from Base.
  template <class Base>
  static Owned<Base> Make(const std::string& name) {
    const auto make = PerWorld<Makers>().Get(name);
    Owned<Entry> made(make ? make() : nullptr);
    if (!dynamic_cast<Base*>(made.get()))
      throw std::invalid_argument(fmt::format("\"{}\" is no {}", name, Base::kName));
    return Owned<Base>(static_cast<Base*>(made.release()));
  }

 private:
  struct Makers : Dictionary<std::string, Entry* (*)()> {};
};

}  // namespace game::scriptframe
