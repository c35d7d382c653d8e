/*
 * Answers searches for components by type or type name, and for objects by path or name. Typed
 * searches pass VisitOwn or VisitBelow a cast and a visitor; casts go through one shared table,
 * and a visitor that returns true ends the walk. The walks use the live lists, so a visitor must
 * not change them.
 */
#include <array>

#include "engine/scene/ComponentCast.h"
#include "engine/scene/Object.h"

namespace engine {
namespace {

// KnownCasts keeps the answers of dynamic_cast, which took a quarter of a frame when it was asked each time. Whether a
// component is of the type that a search wants, and at which address inside the component that type begins, depends on
// the two classes alone. A newer answer may take the place of an older one.
class KnownCasts {
 public:
  void* operator()(ComponentCaster cast, Component& component) {
    Known& known = known_[PlaceOf(cast, component.Class())];
    if (known.cast != cast || known.from != &component.Class()) {
      void* match = cast(&component);
      // An offset, not an address, is stored, so the answer serves every instance of the class. An
      // interface that begins 16 bytes into the component is kept as 16.
      known = {cast, &component.Class(), match ? static_cast<char*>(match) - Start(component) : kNoMatch};
    }
    return known.offset == kNoMatch ? nullptr : Start(component) + known.offset;
  }

 private:
  static constexpr int kBits = 12;
  // 0 is a valid offset, so a miss needs a value that no distance within an object reaches.
  static constexpr ptrdiff_t kNoMatch = PTRDIFF_MIN;

  struct Known {
    ComponentCaster cast = nullptr;
    const ComponentClass* from = nullptr;
    ptrdiff_t offset = 0;
  };

  static char* Start(Component& component) { return reinterpret_cast<char*>(&component); }

  static size_t PlaceOf(ComponentCaster cast, const ComponentClass& from) {
    constexpr uint64_t kSpread = 0x9E3779B97F4A7C15;
    const uint64_t both = reinterpret_cast<uintptr_t>(cast) * 31 + reinterpret_cast<uintptr_t>(&from);
    // The shift by 52 keeps the top 12 bits: 0 to 4095, the size of known_.
    return both * kSpread >> (64 - kBits);
  }

  std::array<Known, 1 << kBits> known_{};
};

KnownCasts knownCasts;

}  // namespace

bool IsA(const Component& component, std::string_view typeName) {
  // Climbs from the class to its bases, so a component is also found by the name of a base type.
  for (TypeGetter type = component.Class().type; type; type = type().base)
    if (type().name == typeName) return true;
  return false;
}

void* CastAsBefore(ComponentCaster cast, Component& component) {
  return knownCasts(cast, component);
}

bool Object::VisitOwn(Caster cast, Visitor visit) const {
  for (const auto& component : components_) {
    void* match = component->doomed_ ? nullptr : knownCasts(cast, *component);
    if (match && visit(match)) return true;
  }
  return false;
}

bool Object::VisitBelow(Caster cast, Inactive inactive, Visitor visit) const {
  if (VisitOwn(cast, visit)) return true;
  for (const auto& child : children_) {
    // The object where the search starts is not tested, so even an inactive one yields its own
    // components.
    if (child->doomed_ || (inactive == Inactive::Skip && !child->activeSelf_)) continue;
    if (child->VisitBelow(cast, inactive, visit)) return true;
  }
  return false;
}

void* Object::FirstOwn(Caster cast) const {
  void* found = nullptr;
  VisitOwn(cast, [&](void* match) { return (found = match) != nullptr; });
  return found;
}

void* Object::FirstBelow(Caster cast, Inactive inactive) const {
  void* found = nullptr;
  VisitBelow(cast, inactive, [&](void* match) { return (found = match) != nullptr; });
  return found;
}

void* Object::FirstAbove(Caster cast) const {
  void* found = FirstOwn(cast);
  return found || !parent_ ? found : parent_->FirstAbove(cast);
}

Component* Object::Get(std::string_view typeName) const {
  for (const auto& component : components_)
    if (!component->doomed_ && IsA(*component, typeName)) return component.get();
  return nullptr;
}

Object* Object::FindChild(std::string_view path) const {
  if (path.empty()) return const_cast<Object*>(this);
  // "a/b" splits into "a" and "b"; without a slash the step is the whole path, and the empty rest
  // ends the search at that child. The first child of that name decides: no later namesake is
  // tried.
  const size_t slash = path.find('/');
  const std::string_view step = path.substr(0, slash);
  const std::string_view rest = slash == path.npos ? "" : path.substr(slash + 1);
  if (step == "..") return parent_ ? parent_->FindChild(rest) : nullptr;
  for (const auto& child : children_)
    if (!child->doomed_ && child->name == step) return child->FindChild(rest);
  return nullptr;
}

Object* Object::FindBelow(std::string_view wanted) const {
  if (name == wanted) return const_cast<Object*>(this);
  for (const auto& child : children_)
    if (Object* found = child->doomed_ ? nullptr : child->FindBelow(wanted)) return found;
  return nullptr;
}

}  // namespace engine
