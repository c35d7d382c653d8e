// A Type describes a C++ type by constant data: names, offsets and a few operations. Ordinary functions walk the types
// to read JSON, design tables and templates, to copy objects and to serve scripts.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/core/Dictionary.h"
#include "engine/core/Fields.h"
#include "engine/core/FunctionRef.h"
#include "engine/core/Ref.h"

namespace engine {

// A class without FIELDS is a Record that shows only the fields of its described base, if any.
enum class Kind : uint8_t { Bool, Int, Float, Text, Enum, Record, List, Map, Optional, Pointer, Ref, Address };

namespace script {
struct CallbackType;
}

struct Type;
using TypeGetter = const Type& (*)();  // a function, so that records may contain each other

struct Field {
  std::string_view name{};
  uint32_t offset = 0;
  TypeGetter type = nullptr;
  uint8_t group = 255;  // bits: the groups in which WriteNested writes the field
};

// A record lists its exceptions from "all groups" as `static constexpr FieldGroup kGroups[]`.
struct FieldGroup {
  std::string_view name{};
  uint8_t group = 0;
};

struct EnumMember {
  std::string_view name{};
  int64_t value = 0;
};

struct Type {
  Kind kind = Kind::Record;
  const std::type_info* info = nullptr;
  TypeGetter self = nullptr;
  std::string_view name{};                             // for a record with FIELDS or an enumeration with ENUM
  void* (*make)(void* old) = nullptr;                  // makes a new value, or deletes an old one; not for entries
  void (*copy)(void* to, const void* from) = nullptr;  // for all that CopyValue does not copy piece by piece

  // For numbers and enumerations:
  uint8_t size = 0;
  bool isSigned = true;
  std::span<const EnumMember> members{};

  // For lists, maps, optionals and shared pointers; `element` also for references and addresses:
  TypeGetter element = nullptr;
  size_t (*count)(const void*) = nullptr;
  void* (*at)(void*, size_t) = nullptr;
  void (*resize)(void*, size_t) = nullptr;  // a map can only be emptied

  // For shared pointers:
  std::shared_ptr<void> (*share)(const void*) = nullptr;
  void (*adopt)(void*, const std::shared_ptr<void>&) = nullptr;

  // For maps:
  TypeGetter key = nullptr;
  void* (*find)(void* map, const void* key, bool add) = nullptr;
  void (*remove)(void* map, const void* key) = nullptr;
  void (*each)(void* map, FunctionRef<void(const void* key, void* value)>) = nullptr;

  // For references:
  Entry* (*target)(const void*) = nullptr;
  void (*aim)(void*, Entry*) = nullptr;  // the reference is absent if the entry is of another class

  // For records:
  std::span<const Field> fields{};
  TypeGetter base = nullptr;  // its fields come first
  void* (*toBase)(void*) = nullptr;
  bool plain = false;                                // a copy is as good as the record itself
  void (*parse)(void*, std::string_view) = nullptr;  // for a record with `static T FromText(std::string_view)`
  Entry* (*entry)(void*) = nullptr;                  // for objects and components
  Hookable* (*hookable)(void*) = nullptr;
  const script::CallbackType* callback = nullptr;  // for an Action or a std::function: how scripts call and make it
  void* (*whole)(void*, const std::type_info*& actual) = nullptr;  // if polymorphic: the most derived object

  bool IsScalar() const { return kind <= Kind::Enum; }
};

template <class T>
const Type& TypeOf();

// A class is Described if it states FIELDS itself.
template <class T>
concept Described = std::is_same_v<typename T::FieldOwner, T>;

// EachField calls visit(field, address) for every field, those of the bases first.
template <class F>
void EachField(const Type& type, void* record, F&& visit) {
  if (type.base) EachField(type.base(), type.toBase(record), visit);
  for (const Field& field : type.fields) visit(field, static_cast<void*>(static_cast<char*>(record) + field.offset));
}

// CopyValue copies all listed fields deeply. `onRef` sees every reference in the copy, and may change its target.
void CopyValue(const Type& type, void* to, const void* from, FunctionRef<void(const Type&, void*)> onRef = {});

// LoadInt and StoreInt work on integers and enumerations of any width. StoreInt throws if the value does not fit.
int64_t LoadInt(const Type& type, const void* place);
void StoreInt(const Type& type, void* place, int64_t value);

// EnumName returns the member's name, or the number as text if no member has it.
std::string EnumName(const Type& type, int64_t value);
std::optional<int64_t> EnumValue(const Type& type, std::string_view name);

template <class E>
std::string EnumName(E value) {
  return EnumName(TypeOf<E>(), int64_t(value));
}

template <class E>
std::optional<E> EnumValue(std::string_view name) {
  const auto value = EnumValue(TypeOf<E>(), name);
  return value ? std::optional(E(*value)) : std::nullopt;
}

}  // namespace engine

#include "engine/core/TypeOf.h"
