// ClassIndex has all classes and enumerations that scripts can reach: those with hooks or exposed methods, those of the
// type table, and those that their fields and signatures lead to.
#pragma once

#include <map>
#include <set>
#include <unordered_map>
#include <unordered_set>

#include "engine/script/Defaults.h"
#include "engine/script/Slot.h"
#include "engine/script/bridge/Lineage.h"

namespace engine::script {

using Overloads = std::vector<Slot*>;

// NameOf is for messages: it returns "game::Bag::Add", or for a constructor "Bag".
std::string NameOf(const Slot& slot);

struct ScriptClass {
  std::string qualifiedName{};
  const std::type_info* info = nullptr;  // null for a class known only by its static methods
  const Type* type = nullptr;
  std::span<const Field> liveFields{};
  std::vector<const ScriptClass*> lineage{};  // this class, then its bases, nearest first
  std::map<std::string, Overloads, std::less<>> methods{};

  std::string_view Name() const { return ShortName(qualifiedName); }

  // OwnMethod and Method find X and SetX also as `get_X` and `set_X`.
  const Overloads* OwnMethod(std::string_view name) const;
  const Overloads* Method(std::string_view name) const;
};

inline constexpr std::string_view kConstructorName = ".ctor";
// An exposed function of this name serves as a constructor: `Class(…)` calls it.
inline constexpr std::string_view kMakerName = "New";

class ClassIndex {
 public:
  ClassIndex();

  // Find takes a short name, or one with namespaces in front: "scriptframe.Timer". Of equal names the game's own comes
  // first, then the one with the shorter path. A class also has the names that TypeTable::AddAs has given it.
  const ScriptClass* Find(std::string_view name) const;

  // FindFamily returns the same class and, if it is a template, all its other instances.
  std::vector<const ScriptClass*> FindFamily(std::string_view name) const;

  Defaults DefaultsOf(const Slot& slot) const;

  std::vector<const ScriptClass*> All() const;

  const ScriptClass& Of(const std::type_info& info) { return Add(info); }
  void Learn(const Type& type);

 private:
  struct KnownName {
    std::string_view qualified;
    const ScriptClass* named = nullptr;
    bool isAlias = false;  // then `qualified` lacks the namespace
  };

  ScriptClass& Add(const std::type_info& info);
  ScriptClass& Add(std::string_view qualifiedName);
  void AddAlias(std::string_view name, const ScriptClass& named);
  void Learn(const Signature& signature);
  void AddMethod(Slot& slot);
  void AddMethod(Slot& slot, ScriptClass& owning, std::string_view name);

  std::map<std::string, ScriptClass, std::less<>> classes_;
  std::multimap<std::string_view, KnownName> byShortName_;
  std::set<std::string> aliases_;
  std::unordered_map<const std::type_info*, ScriptClass*> byInfo_;
  std::unordered_set<const Type*> learnt_;
  std::unordered_map<const Slot*, std::pair<const ScriptClass*, std::string_view>> names_;
};

}  // namespace engine::script
