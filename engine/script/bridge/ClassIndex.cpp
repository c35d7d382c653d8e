#include "engine/script/bridge/ClassIndex.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/core/PerWorld.h"
#include "engine/core/Strings.h"
#include "engine/scene/TypeTable.h"
#include "engine/script/Hook.h"

// These are the linker's bounds of the section that HOOK fills.
extern engine::script::Slot* const __start_hooks[] __attribute__((weak));
extern engine::script::Slot* const __stop_hooks[] __attribute__((weak));

namespace engine::script {
namespace {

// List appends to this chain, which is complete before main begins.
constinit Slot endOfListed;
constinit Slot* lastListed = &endOfListed;

std::vector<Slot*> AllSlots() {
  std::vector<Slot*> slots;
  for (Slot* slot = lastListed; slot != &endOfListed; slot = slot->next) slots.push_back(slot);
  slots.insert(slots.end(), std::make_reverse_iterator(+__stop_hooks), std::make_reverse_iterator(+__start_hooks));
  std::reverse(slots.begin(), slots.end());
  return slots;
}

constinit std::span<const Defaults> listedDefaults;

auto& ListedLiveFields() {
  static std::vector<std::pair<TypeGetter, std::span<const Field>>> listed;
  return listed;
}

bool NamesItsClass(const Slot* slot) {
  return slot->owner || slot->kind == SlotKind::NamedHook;
}

// EndsWithName is true for "game::KeyBind::BindType" and "KeyBind::BindType".
bool EndsWithName(std::string_view qualified, std::string_view name) {
  if (!qualified.ends_with(name)) return false;
  qualified.remove_suffix(name.size());
  return qualified.empty() || qualified.ends_with("::");
}

std::string WithColons(std::string_view dotted) {
  return ReplaceAll(dotted, ".", "::");
}

}  // namespace

std::string NameOf(const Slot& slot) {
  if (slot.kind == SlotKind::Constructor) return NameOf(slot.self());
  return slot.kind == SlotKind::NamedHook ? WithColons(slot.name) : QualifiedFunctionName(slot.name);
}

bool List(Slot& slot) {
  if (!slot.next) slot.next = std::exchange(lastListed, &slot);  // two files may expose the same method
  return true;
}

bool ListLiveFields(TypeGetter type, std::span<const Field> fields) {
  ListedLiveFields().emplace_back(type, fields);
  return true;
}

bool ListDefaults(std::span<const Defaults> all) {
  listedDefaults = all;
  return true;
}

std::string ClassName(const std::type_info& info) {
  return std::string(ShortName(QualifiedName(info)));
}

const Overloads* ScriptClass::OwnMethod(std::string_view name) const {
  auto found = methods.find(name);
  if (found == methods.end() && name.starts_with("get_")) found = methods.find(name.substr(4));
  if (found == methods.end() && name.starts_with("set_")) found = methods.find("Set" + std::string(name.substr(4)));
  return found == methods.end() ? nullptr : &found->second;
}

const Overloads* ScriptClass::Method(std::string_view name) const {
  for (const ScriptClass* ancestor : lineage)
    if (const Overloads* found = ancestor->OwnMethod(name)) return found;
  return nullptr;
}

ClassIndex::ClassIndex() {
  for (const auto& [name, row] : TypeTable::Current().Rows()) Learn(*row.type);
  for (const auto& [type, fields] : ListedLiveFields()) {
    Learn(type());
    Add(*type().info).liveFields = fields;
    for (const Field& field : fields) Learn(field.type());
  }

  // Slots that give a class name join a class that may be known already, so they come last.
  std::vector<Slot*> slots = AllSlots();
  std::stable_partition(slots.begin(), slots.end(), std::not_fn(NamesItsClass));
  for (const Slot* slot : slots) {
    if (slot->self) Learn(slot->self());
    Learn(*slot->signature);
  }
  for (Slot* slot : slots) AddMethod(*slot);

  for (const auto& [name, row] : TypeTable::Current().Rows())
    if (!Find(name)) AddAlias(name, Add(*row.type->info));
}

const ScriptClass* ClassIndex::Find(std::string_view name) const {
  const std::string path = WithColons(name);
  const auto rank = [](const KnownName& candidate) {
    return std::tuple(!candidate.qualified.starts_with("game::"), candidate.qualified.size());
  };
  const KnownName* best = nullptr;
  for (auto [each, end] = byShortName_.equal_range(ShortName(path)); each != end; ++each) {
    const KnownName& candidate = each->second;
    const bool isMeant =
        path == each->first || EndsWithName(candidate.qualified, path) ||
        (candidate.isAlias && candidate.qualified != each->first && EndsWithName(path, candidate.qualified));
    if (!isMeant) continue;
    if (!best || rank(candidate) < rank(*best)) best = &candidate;
  }
  return best ? best->named : nullptr;
}

std::vector<const ScriptClass*> ClassIndex::FindFamily(std::string_view name) const {
  const ScriptClass* found = Find(name);
  if (!found) return {};
  if (!found->qualifiedName.ends_with('>')) return {found};
  std::vector<const ScriptClass*> family;
  for (auto [each, end] = byShortName_.equal_range(found->Name()); each != end; ++each)
    family.push_back(each->second.named);
  return family;
}

std::vector<const ScriptClass*> ClassIndex::All() const {
  std::vector<const ScriptClass*> all;
  for (const auto& [name, known] : classes_) all.push_back(&known);
  return all;
}

void ClassIndex::Learn(const Type& type) {
  if (!learnt_.insert(&type).second) return;
  if (type.kind == Kind::Record || type.kind == Kind::Enum) Add(*type.info).type = &type;
  if (type.kind == Kind::Enum) {
    // A type that is wrapped in a struct, and described by the struct's name, goes by that name.
    const std::string_view wrapper = SplitLastName(Add(*type.info).qualifiedName).first;
    if (!wrapper.empty() && ShortName(wrapper) == type.name) Add(wrapper).type = &type;
  }
  for (const TypeGetter related : {type.base, type.element, type.key})
    if (related) Learn(related());
  for (const Field& field : type.fields) Learn(field.type());
}

void ClassIndex::Learn(const Signature& signature) {
  if (signature.result.type) Learn(signature.result.type());
  for (const Parameter& parameter : std::span(signature.parameters, signature.count)) Learn(parameter.type());
}

ScriptClass& ClassIndex::Add(const std::type_info& info) {
  if (const auto known = byInfo_.find(&info); known != byInfo_.end()) return *known->second;
  ScriptClass& added = Add(QualifiedName(info));
  byInfo_[&info] = &added;
  if (added.info) return added;

  added.info = &info;
  for (const std::type_info* base : DirectBases(info))
    for (const ScriptClass* ancestor : Add(*base).lineage) added.lineage.push_back(ancestor);
  return added;
}

ScriptClass& ClassIndex::Add(std::string_view qualifiedName) {
  const auto [entry, isNew] = classes_.try_emplace(std::string(qualifiedName));
  ScriptClass& added = entry->second;
  if (isNew) {
    added.qualifiedName = qualifiedName;
    added.lineage = {&added};
    byShortName_.emplace(added.Name(), KnownName{added.qualifiedName, &added});
  }
  return added;
}

void ClassIndex::AddAlias(std::string_view name, const ScriptClass& named) {
  const std::string_view alias = *aliases_.insert(WithColons(name)).first;
  byShortName_.emplace(ShortName(alias), KnownName{alias, &named, true});
}

void ClassIndex::AddMethod(Slot& slot) {
  if (slot.kind == SlotKind::Constructor) return AddMethod(slot, Add(*slot.self().info), kConstructorName);

  const std::string function = NameOf(slot);
  auto [owner, method] = SplitLastName(function);
  if (slot.owner) owner = slot.owner;
  if (const ScriptClass* known = NamesItsClass(&slot) ? Find(owner) : nullptr) owner = known->qualifiedName;

  ScriptClass* const own = slot.self ? &Add(*slot.self().info) : nullptr;
  ScriptClass& owning = own && !NamesItsClass(&slot) ? *own : Add(owner);
  AddMethod(slot, owning, ShortName(method));
  // A named hook also becomes a method of the object's own class, because scripts may hold the object itself.
  if (own && slot.kind == SlotKind::NamedHook && own != &owning) AddMethod(slot, *own, ShortName(method));
}

void ClassIndex::AddMethod(Slot& slot, ScriptClass& owning, std::string_view name) {
  auto& [keptName, overloads] = *owning.methods.try_emplace(std::string(name)).first;
  overloads.push_back(&slot);
  // A slot with an owner is not the function of that name in the header, so the header's defaults do not apply to it.
  if (!slot.owner) names_[&slot] = {&owning, keptName};
}

Defaults ClassIndex::DefaultsOf(const Slot& slot) const {
  const auto known = names_.find(&slot);
  if (known == names_.end()) return {};
  const std::string method = std::string(known->second.first->Name()).append(".").append(known->second.second);
  for (const Defaults& defaults : listedDefaults)
    if (defaults.method == method && defaults.parameters == slot.signature->count) return defaults;
  return {};
}

}  // namespace engine::script
