/*
 * Turns the components of an entity into accessors that scripts can call, and lets scripts replace
 * those that change a whole component. ExposePart fills the slots and signatures of one component
 * and keeps them in a list that is never freed. A call from a script arrives with its slot, from
 * which PartOf finds the component; the arguments become a fresh value, which ScriptPart::change
 * hands to the entity's own accessor. In the other direction, that accessor asks
 * CallPartReplacement, which takes the value apart into arguments again.
 */
#include "engine/entity/EntityScripts.h"

#include <fmt/core.h>

#include <deque>

namespace engine {
namespace {

using script::Slot;
using PartChange = ScriptPart::Change;

// The slots of one component point to its PartAccessors. Like all slots, they last as long as the program.
struct PartAccessors {
  ScriptPart part{};
  Slot get{}, has{}, addListener{}, removeListener{};
  std::array<script::Parameter, 2> listener{};
  script::Signature oneListener{}, listenerAndWhetherToRemove{};
  std::vector<script::Parameter> fields{};
  script::Signature fromFields{}, toComponent{};
  // A deque leaves its strings in place as it grows, so the character pointers in the slots stay
  // valid.
  std::deque<std::string> names{};
};

std::deque<PartAccessors>& AllPartAccessors() {
  static auto& all = *new std::deque<PartAccessors>();
  return all;
}

// The slot's address alone tells the component, so a copy of a slot would not be found. Four of
// the slots lie in PartAccessors, the other four in the entity's class.
const ScriptPart& PartOf(const Slot& slot) {
  for (const PartAccessors& each : AllPartAccessors()) {
    const PartSlots& slots = *each.part.slots;
    for (const Slot* own : {&each.get, &each.has, &each.addListener, &each.removeListener, &slots.add, &slots.replace,
                            &slots.remove, &slots.setFlag})
      if (own == &slot) return each.part;
  }
  throw std::logic_error("not the accessor of a component");
}

// Fields of the base come first. PutFields reads its arguments in the order of EachField, so the
// two orders must agree.
void ListFields(const Type& type, std::vector<script::Parameter>& parameters) {
  if (type.base) ListFields(type.base(), parameters);
  for (const Field& field : type.fields) parameters.push_back({.type = field.type, .passing = script::Passing::Read});
}

template <PartChange kChange>
void* PutFields(const Slot& slot, void* self, void** arguments) {
  const ScriptPart& part = PartOf(slot);
  const Type& type = part.component();
  // type.make also serves as the deleter, so the value is freed even if the change throws.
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

// The pointer leads into the entity itself, so what a script writes through it runs no system.
void* GetPart(const Slot& slot, void* self, void**) {
  return PartOf(slot).get(self);
}

// ListenerList is a component that is a list of listeners. It is copied, changed and stored as a whole.
struct ListenerList {
  ListenerList(const Slot& slot, void* entity)
      : part(PartOf(slot)), type(part.component()), field(type.fields.front()), value(type.make(nullptr), type.make) {
    // part.get throws for a missing component, so an entity without one starts from an empty list
    // here.
    if (static_cast<Entity*>(slot.self().entry(entity))->HasPart(part.index))
      CopyValue(type, value.get(), part.get(entity));
  }

  const Type& Listeners() const { return field.type(); }
  void* List() const { return static_cast<char*>(value.get()) + field.offset; }
  void* At(size_t index) const { return Listeners().at(List(), index); }
  size_t Count() const { return Listeners().count(List()); }

  const ScriptPart& part;
  const Type& type;
  const Field& field;
  std::unique_ptr<void, void* (*)(void*)> value;
};

// The listener goes to the end, even if the list holds it already. Storing the list through
// Replace also runs the systems that wait for this component.
void* AddListener(const Slot& slot, void* self, void** arguments) {
  const ListenerList list(slot, self);
  list.Listeners().resize(list.List(), list.Count() + 1);
  list.Listeners().element().copy(list.At(list.Count() - 1), arguments[0]);
  list.part.change(self, PartChange::Replace, list.value.get());
  return nullptr;
}

void* RemoveListener(const Slot& slot, void* self, void** arguments) {
  const ListenerList list(slot, self);
  const Type& element = list.Listeners().element();
  size_t at = 0;
  while (at < list.Count() && element.target(list.At(at)) != element.target(arguments[0])) ++at;
  if (at < list.Count()) {
    // Later listeners move down one place, which keeps their order: without b, the list a b c
    // becomes a c c, and the resize drops the last c.
    for (; at + 1 < list.Count(); ++at) element.copy(list.At(at), list.At(at + 1));
    list.Listeners().resize(list.List(), list.Count() - 1);
  }
  const bool removeWhenEmpty = static_cast<std::optional<bool>*>(arguments[1])->value_or(true);
  // A listener that is not found leaves the list as it was, yet the change still runs. If the
  // entity lacks the component, the default leads to Remove, whose Get throws; with false, an
  // empty list is added.
  const bool remove = list.Count() == 0 && removeWhenEmpty;
  list.part.change(self, remove ? PartChange::Remove : PartChange::Replace, list.value.get());
  return nullptr;
}

// ExposeListeners exposes accessors for a single listener, beside those that take the whole list. They have no hook:
// the game itself adds no single listener.
void ExposeListeners(PartAccessors& made, std::string_view name) {
  const Type& list = made.fields.front().type();
  if (made.fields.size() != 1 || list.kind != Kind::List || list.element().kind != Kind::Ref) return;
  // Both signatures share this array: Add reads the first parameter, Remove reads both.
  made.listener = {{{.type = list.element}, {.type = TypeOf<std::optional<bool>>}}};
  const auto expose = [&](Slot& slot, const char* prefix, uint8_t count, script::Signature& signature,
                          Slot::Invoke invoke) {
    signature = {.parameters = made.listener.data(), .count = count};
    made.names.push_back(fmt::format("{}{}", prefix, name));
    slot = {.kind = script::SlotKind::Exposed,
            .name = made.names.back().c_str(),
            .owner = made.part.entity().name.data(),
            .signature = &signature,
            .self = made.part.entity,
            .invoke = invoke};
    script::List(slot);
  };
  expose(made.addListener, "Add", 1, made.oneListener, AddListener);
  expose(made.removeListener, "Remove", 2, made.listenerAndWhetherToRemove, RemoveListener);
}

void* AskForPart(const Slot& slot, void* self, void**) {
  return new bool(static_cast<Entity*>(slot.self().entry(self))->HasPart(PartOf(slot).index));
}

}  // namespace

void ExposePart(const ScriptPart& part) {
  using script::detail::Types;
  PartAccessors& made = AllPartAccessors().emplace_back(PartAccessors{.part = part});
  std::string_view name = part.component().name;
  // For the entity Ship, OrderComponent gives Ship.ReplaceOrder, and its getter is Ship.Order.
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
  // A component without fields is a flag, and its bit is all there is to read or change. Its slots
  // for add, replace and remove are not listed.
  if (made.fields.empty()) {
    list(made.has, "Is", Types<bool>::kSignature, AskForPart);
    return list(part.slots->setFlag, "SetIs", Types<void, bool>::kSignature, SetPartFlag);
  }
  // The signature points into `made.fields`, so that vector must be complete by now and must not
  // grow later.
  made.fromFields = {.parameters = made.fields.data(), .count = uint8_t(made.fields.size())};
  made.toComponent = {.result = {.type = part.component, .passing = script::Passing::Write}};
  list(made.get, "", made.toComponent, GetPart);
  list(made.has, "Has", Types<bool>::kSignature, AskForPart);
  list(part.slots->add, "Add", made.fromFields, PutFields<PartChange::Add>);
  list(part.slots->replace, "Replace", made.fromFields, PutFields<PartChange::Replace>);
  list(part.slots->remove, "Remove", Types<void>::kSignature, RemovePart);
  ExposeListeners(made, name);
}

// `value` is the component, whose fields become the arguments, or else the only argument, or null if there is none.
bool CallPartReplacement(Slot& slot, void* entity, const Type* component, void* value) {
  if (!script::ChooseReplacement(slot, entity)) return false;
  // The pointers lead to the fields of the caller's value, not to copies. An OrderComponent with a
  // heading and a speed gives two of them, in the order that the slot's signature lists.
  std::vector<void*> arguments;
  if (component)
    EachField(*component, value, [&](const Field&, void* place) { arguments.push_back(place); });
  else
    arguments.push_back(value);
  script::CallScript(*slot.replacement, *slot.signature, &slot, entity, arguments.data());
  return true;
}

}  // namespace engine
