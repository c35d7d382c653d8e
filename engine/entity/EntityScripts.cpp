#include "engine/entity/EntityScripts.h"

#include <fmt/core.h>

#include <deque>

namespace engine {
namespace {

using script::Slot;
using PartChange = ScriptPart::Change;

// What the slots of one component point to. Like all slots, it lasts as long as the program.
struct PartAccessors {
  ScriptPart part{};
  Slot get{}, has{};
  std::vector<script::Parameter> fields{};
  script::Signature fromFields{}, toComponent{};
  std::deque<std::string> names{};
};

std::deque<PartAccessors>& AllPartAccessors() {
  static auto& all = *new std::deque<PartAccessors>();
  return all;
}

const ScriptPart& PartOf(const Slot& slot) {
  for (const PartAccessors& each : AllPartAccessors()) {
    const PartSlots& slots = *each.part.slots;
    for (const Slot* own : {&each.get, &each.has, &slots.add, &slots.replace, &slots.remove, &slots.setFlag})
      if (own == &slot) return each.part;
  }
  throw std::logic_error("not the accessor of a component");
}

void ListFields(const Type& type, std::vector<script::Parameter>& parameters) {
  if (type.base) ListFields(type.base(), parameters);
  for (const Field& field : type.fields) parameters.push_back({.type = field.type, .passing = script::Passing::Read});
}

template <PartChange kChange>
void* PutFields(const Slot& slot, void* self, void** arguments) {
  const ScriptPart& part = PartOf(slot);
  const Type& type = part.component();
  const std::unique_ptr<void, void* (*)(void*)> value(type.make(nullptr), type.make);
  EachField(type, value.get(), [&](const Field& field, void* place) { CopyValue(field.type(), place, *arguments++); });
  part.change(self, kChange, value.get());
  return nullptr;
}

void* RemovePart(const Slot& slot, void* self, void**) {
  PartOf(slot).change(self, PartChange::Remove, nullptr);
  return nullptr;
}

void* SetPartFlag(const Slot& slot, void* self, void** arguments) {
  PartOf(slot).change(self, *static_cast<bool*>(*arguments) ? PartChange::Raise : PartChange::Lower, nullptr);
  return nullptr;
}

void* GetPart(const Slot& slot, void* self, void**) {
  return PartOf(slot).get(self);
}

void* AskForPart(const Slot& slot, void* self, void**) {
  return new bool(static_cast<Entity*>(slot.self().entry(self))->HasPart(PartOf(slot).index));
}

}  // namespace

void ExposePart(const ScriptPart& part) {
  using script::detail::Types;
  PartAccessors& made = AllPartAccessors().emplace_back(PartAccessors{.part = part});
  std::string_view name = part.component().name;
  if (name.ends_with("Component")) name.remove_suffix(std::string_view("Component").size());

  const auto list = [&](Slot& slot, const char* prefix, const script::Signature& signature, Slot::Invoke invoke) {
    made.names.push_back(fmt::format("{}.{}{}", part.entity().name, prefix, name));
    slot = {.kind = script::SlotKind::NamedHook,
            .name = made.names.back().c_str(),
            .signature = &signature,
            .self = part.entity,
            .invoke = invoke};
    script::List(slot);
  };

  ListFields(part.component(), made.fields);
  if (made.fields.empty()) {
    list(made.has, "Is", Types<bool>::kSignature, AskForPart);
    return list(part.slots->setFlag, "SetIs", Types<void, bool>::kSignature, SetPartFlag);
  }
  made.fromFields = {.parameters = made.fields.data(), .count = uint8_t(made.fields.size())};
  made.toComponent = {.result = {.type = part.component, .passing = script::Passing::Write}};
  list(made.get, "", made.toComponent, GetPart);
  list(made.has, "Has", Types<bool>::kSignature, AskForPart);
  list(part.slots->add, "Add", made.fromFields, PutFields<PartChange::Add>);
  list(part.slots->replace, "Replace", made.fromFields, PutFields<PartChange::Replace>);
  list(part.slots->remove, "Remove", Types<void>::kSignature, RemovePart);
}

// `value` is the component, whose fields become the arguments, or else the one argument, if there is one.
void CallPartReplacement(const Slot& slot, void* entity, const Type* component, void* value) {
  std::vector<void*> arguments;
  if (component)
    EachField(*component, value, [&](const Field&, void* place) { arguments.push_back(place); });
  else
    arguments.push_back(value);
  script::CallScript(*slot.replacement, *slot.signature, slot.self, entity, arguments.data());
}

}  // namespace engine
