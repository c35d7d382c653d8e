// TypeOf.h is how the compiler fills in a Type: one Describe function per family of types. Include Type.h instead.
#pragma once

namespace engine {
namespace script::detail {

// Signature.h specialises CallbackOf for what scripts can call.
template <class T>
struct CallbackOf {
  // Null is the answer for a type without a specialisation. Describe stores it as `callback` and
  // also uses it to decide `plain`.
  static constexpr const CallbackType* kPointer = nullptr;
};

}  // namespace script::detail

namespace detail {

template <class T>
T& As(void* value) {
  return *static_cast<T*>(value);
}

template <class T>
const T& As(const void* value) {
  return *static_cast<const T*>(value);
}

// Gives copy assignment a signature without T, so that Type::copy can point to it. `to` must
// already hold a living T, since nothing is constructed here.
template <class T>
void Assign(void* to, const void* from) {
  As<T>(to) = As<T>(from);
}

// One function serves both ends of a value's life. Null makes a value-initialised T, so an int
// starts at 0; any other pointer is deleted and must have come from `new` as exactly a T.
template <class T>
void* MakeOrEnd(void* old) {
  if (!old) return new T();
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wdelete-non-virtual-dtor"  // `old` was made as exactly this class
  ::delete static_cast<T*>(old);
#pragma GCC diagnostic pop
  return nullptr;
}

template <class T>
requires std::is_arithmetic_v<T>
constexpr Type Describe(T*) {
  // bool counts as arithmetic, so it is tested first; otherwise it would become an Int.
  constexpr Kind kind = std::is_same_v<T, bool> ? Kind::Bool : std::is_floating_point_v<T> ? Kind::Float : Kind::Int;
  return {.kind = kind, .make = MakeOrEnd<T>, .copy = Assign<T>, .size = sizeof(T), .isSigned = std::is_signed_v<T>};
}

template <class T>
inline constexpr auto kEnumMembers = EnumMemberList(T());

template <class T>
requires std::is_enum_v<T>
constexpr Type Describe(T*) {
  // Starting from the underlying type gives the size and sign that LoadInt and StoreInt need.
  Type type = Describe(static_cast<std::underlying_type_t<T>*>(nullptr));
  type.kind = Kind::Enum;
  if constexpr (requires { EnumTypeName(T()); }) {
    type.name = EnumTypeName(T());
    // The span leaves out the array's last entry, so EnumName and EnumValue never compare with it.
    type.members = {kEnumMembers<T>.data(), kEnumMembers<T>.size() - 1};
  }
  return type;
}

constexpr Type Describe(std::string*) {
  return {.kind = Kind::Text, .make = MakeOrEnd<std::string>, .copy = Assign<std::string>};
}

// vector<bool> is excluded because its packed bits have no address that `at` could return.
template <class E>
requires(!std::is_same_v<E, bool>) constexpr Type Describe(std::vector<E>*) {
  using T = std::vector<E>;
  return {.kind = Kind::List,
          .make = MakeOrEnd<T>,
          .element = TypeOf<E>,
          .count = [](const void* list) { return As<T>(list).size(); },
          .at = [](void* list, size_t index) -> void* { return As<T>(list).data() + index; },
          .resize =
              [](void* list, size_t count) {
                // Elements without a default constructor cannot be added by count, so such a list
                // is emptied whatever the count. Callers must ask for `count` afterwards, as
                // CopyValue does.
                if constexpr (std::is_default_constructible_v<E>)
                  As<T>(list).resize(count);
                else
                  As<T>(list).clear();
              }};
}

template <class K, class V>
constexpr Type Describe(Dictionary<K, V>*) {
  using T = Dictionary<K, V>;
  return {.kind = Kind::Map,
          .make = MakeOrEnd<T>,
          .element = TypeOf<V>,
          .count = [](const void* map) { return As<T>(map).Size(); },
          .resize = [](void* map, size_t) { As<T>(map).Clear(); },
          .key = TypeOf<K>,
          .find = [](void* map, const void* key, bool add) -> void* {
            // With `add`, the subscript supplies the place that CopyValue then fills.
            return add ? &As<T>(map)[As<K>(key)] : As<T>(map).Find(As<K>(key));
          },
          .remove = [](void* map, const void* key) { As<T>(map).Remove(As<K>(key)); },
          .each =
              [](void* map, FunctionRef<void(const void*, void*)> visit) {
                for (auto& entry : As<T>(map)) visit(&entry.first, &entry.second);
              }};
}

template <class E>
constexpr Type Describe(std::optional<E>*) {
  using T = std::optional<E>;
  // An optional acts as a list of at most one element, which lets CopyValue treat both alike. `at`
  // ignores its index and may be called only while `count` gives 1.
  return {.kind = Kind::Optional,
          .make = MakeOrEnd<T>,
          .element = TypeOf<E>,
          .count = [](const void* holder) { return size_t(As<T>(holder).has_value()); },
          .at = [](void* holder, size_t) -> void* { return &*As<T>(holder); },
          .resize =
              [](void* holder, size_t count) {
                if (count == 0) return As<T>(holder).reset();
                if constexpr (std::is_default_constructible_v<E>) {
                  // A value that is already there is kept as it is, and a count above 1 still
                  // gives one value.
                  if (!As<T>(holder)) As<T>(holder).emplace();
                }
              }};
}

// `copy` of a shared pointer shares the value.
template <class E>
constexpr Type Describe(std::shared_ptr<E>*) {
  using T = std::shared_ptr<E>;
  using Value = std::remove_const_t<E>;
  // From outside this looks like an optional: `count` is 0 or 1, and `at` gives the value with
  // const removed. `adopt` casts from void without a check, so the value passed in must really be
  // an E.
  return {.kind = Kind::Pointer,
          .make = MakeOrEnd<T>,
          .copy = Assign<T>,
          .element = TypeOf<Value>,
          .count = [](const void* holder) { return size_t(As<T>(holder) != nullptr); },
          .at = [](void* holder, size_t) -> void* { return const_cast<Value*>(As<T>(holder).get()); },
          .resize =
              [](void* holder, size_t count) {
                if (count == 0) return As<T>(holder).reset();
                if constexpr (std::is_default_constructible_v<Value>) {
                  if (!As<T>(holder)) As<T>(holder) = std::make_shared<Value>();
                }
              },
          .share =
              [](const void* holder) {
                // The aliasing constructor shares ownership with the holder but points to the
                // value without const; a pointer to a const value would not convert to
                // shared_ptr<void> by itself.
                return std::shared_ptr<void>(As<T>(holder), const_cast<Value*>(As<T>(holder).get()));
              },
          .adopt = [](void* holder,
                      const std::shared_ptr<void>& value) { As<T>(holder) = T(value, static_cast<E*>(value.get())); }};
}

template <class E>
constexpr Type Describe(Ref<E>*) {
  using T = Ref<E>;
  // Get gives null for a destroyed target and the cast passes null on, so `target` returns only
  // living entries. The cast is dynamic because E may be an interface that does not derive from
  // Entry.
  return {.kind = Kind::Ref,
          .make = MakeOrEnd<T>,
          .copy = Assign<T>,
          .element = TypeOf<std::remove_const_t<E>>,
          .target = [](const void* ref) { return const_cast<Entry*>(dynamic_cast<const Entry*>(As<T>(ref).Get())); },
          .aim = [](void* ref, Entry* entry) { As<T>(ref) = dynamic_cast<E*>(entry); }};
}

// A plain pointer is lent for the length of a call.
template <class E>
constexpr Type Describe(E**) {
  // Only the address is made, copied or deleted, never what it points to. A new one is null.
  return {.kind = Kind::Address, .make = MakeOrEnd<E*>, .copy = Assign<E*>, .element = TypeOf<std::remove_const_t<E>>};
}

// This one is for types that have no insides to describe: void, functions, arrays, unions, pointers to members.
template <class T>
requires(!std::is_class_v<T> && !std::is_arithmetic_v<T> && !std::is_enum_v<T> && !std::is_pointer_v<T>) constexpr Type
    Describe(T*) {
  // All members keep their defaults, so the kind reads as Record, without fields or `copy`. This
  // lets TypeOf<void> serve as the element of a void pointer.
  return {};
}

// Runs at compile time on a copy of the class's field list. A field that no exception names keeps
// its group, a name that matches no field has no effect, and of two exceptions for one field the
// later wins.
template <class T>
constexpr auto GroupedFields() {
  auto fields = T::FieldList();
  if constexpr (requires { T::kGroups; }) {
    for (const FieldGroup& exception : T::kGroups)
      for (Field& field : fields)
        if (field.name == exception.name) field.group = exception.group;
  }
  return fields;
}

// Type::fields is a span into this array, so the array must have static storage rather than be a
// local of Describe.
template <class T>
inline constexpr auto kFields = GroupedFields<T>();  // the last one is empty

// A class with an empty field list, or without one, hides its contents and can only be copied as a whole.
template <class T>
constexpr bool HidesItsContents() {
  // These classes must answer false: true would make Describe instantiate Assign<T>, which does
  // not compile for a class that cannot be assigned.
  if constexpr (std::derived_from<T, Entry> || !std::is_copy_constructible_v<T> || !std::is_copy_assignable_v<T>)
    return false;
  else if constexpr (!Described<T>)
    return true;
  else
    return kFields<T>.size() == 1 && !requires(T * self) {
      // A described base brings fields of its own, so an empty list does not hide such a class.
      DescribedBase(self, self);
    };
}

template <class T>
requires std::is_class_v<T>
constexpr Type Describe(T*) {
  // sizeof fails on a class that is only declared, so the build stops here instead of describing
  // it without its fields.
  static_assert(sizeof(T) > 0, "include the header of every class whose type is asked for");
  Type type;
  if constexpr (Described<T>) {
    type.name = T::kName;
    type.fields = {kFields<T>.data(), kFields<T>.size() - 1};
  }
  if constexpr (requires(T * self) { DescribedBase(self, self); }) {
    using Base = std::remove_pointer_t<decltype(DescribedBase(std::declval<T*>(), std::declval<T*>()))>;
    type.base = TypeOf<Base>;
    // A base may lie at another address than the record, so EachField must go through this cast
    // before it applies the base's offsets.
    type.toBase = [](void* record) -> void* { return static_cast<Base*>(&As<T>(record)); };
  }
  if constexpr (requires { T::FromText(std::string_view()); })
    type.parse = [](void* record, std::string_view text) { As<T>(record) = T::FromText(text); };
  // An entry gets no `make`, and neither does a class without a default constructor, so callers
  // must check for null.
  if constexpr (std::derived_from<T, Entry>)
    type.entry = [](void* record) -> Entry* { return &As<T>(record); };
  else if constexpr (std::is_default_constructible_v<T>)
    type.make = MakeOrEnd<T>;
  type.callback = script::detail::CallbackOf<T>::kPointer;
  // A callback counts as plain even if its assignment is not trivial.
  type.plain = std::is_trivially_copy_assignable_v<T> || type.callback;
  // For other records `copy` stays null and CopyValue goes field by field. It does so even with
  // `copy` set if the record has a name and fields, so that `onRef` sees the references inside.
  if constexpr (std::is_trivially_copy_assignable_v<T> || HidesItsContents<T>()) type.copy = Assign<T>;
  if constexpr (std::derived_from<T, Hookable>)
    type.hookable = [](void* record) -> Hookable* { return &As<T>(record); };
  if constexpr (std::is_polymorphic_v<T>) {
    // typeid and the cast to void* both look at the object's dynamic type, so a base address
    // yields the class and start of the full object. `record` must not be null, or typeid throws.
    type.whole = [](void* record, const std::type_info*& actual) {
      T* object = static_cast<T*>(record);
      actual = &typeid(*object);
      return dynamic_cast<void*>(object);
    };
  }
  return type;
}

constexpr Type WithInfo(Type type, const std::type_info* info, TypeGetter self) {
  type.info = info;
  type.self = self;
  return type;
}

}  // namespace detail

template <class T>
const Type& TypeOf() {
  // The constant is built at compile time, so no start-up order matters. Const is stripped so that
  // the overloads match; TypeOf<const int> and TypeOf<int> are still separate objects.
  static constexpr Type kType =
      detail::WithInfo(detail::Describe(static_cast<std::remove_const_t<T>*>(nullptr)), &typeid(T), TypeOf<T>);
  return kType;
}

}  // namespace engine

#include "engine/script/Signature.h"
