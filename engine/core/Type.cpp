/*
 * Works on values known only by their Type. CopyValue descends through records and containers
 * until it reaches a type that has its own `copy`, and LoadInt and StoreInt carry integers of any
 * width through int64_t.
 */
#include "engine/core/Type.h"

#include <cstring>

namespace engine {

void CopyValue(const Type& type, void* to, const void* from, FunctionRef<void(const Type&, void*)> onRef) {
  if (to == from) return;
  void* source = const_cast<void*>(from);
  switch (type.kind) {
    case Kind::Record:
      if (type.copy && (type.name.empty() || (type.fields.empty() && !type.base))) return type.copy(to, from);
      return EachField(type, source, [&](const Field& field, void* value) {
        // Inherited fields are visited too, so the offset is measured from the start of the whole
        // record, not taken from the field.
        const ptrdiff_t offset = static_cast<char*>(value) - static_cast<char*>(source);
        CopyValue(field.type(), static_cast<char*>(to) + offset, value, onRef);
      });
    case Kind::List:
    case Kind::Optional:
      type.resize(to, type.count(from));
      // The loop asks the target for its count, because resize may have given fewer elements than
      // asked for.
      for (size_t i = 0; i < type.count(to); ++i) CopyValue(type.element(), type.at(to, i), type.at(source, i), onRef);
      return;
    case Kind::Map:
      type.resize(to, 0);
      return type.each(source, [&](const void* key, void* value) {
        CopyValue(type.element(), type.find(to, key, true), value, onRef);
      });
    default:
      type.copy(to, from);
      if (type.kind == Kind::Ref && onRef) onRef(type, to);
  }
}

int64_t LoadInt(const Type& type, const void* place) {
  uint64_t bits = 0;
  std::memcpy(&bits, place, type.size);  // little-endian
  // Shifting up and back extends the sign: for a signed byte 0xFF, 56 bits each way give -1.
  const int unused = 64 - type.size * 8;
  return type.isSigned ? int64_t(bits << unused) >> unused : int64_t(bits);
}

void StoreInt(const Type& type, void* place, int64_t value) {
  if (type.size == sizeof(int32_t) && value >= 0 && value <= INT32_MAX) {
    std::memcpy(place, &value, sizeof(int32_t));
    return;
  }
  // Reading the value back at the type's width shows whether it fits: 300 in one byte reads as 44
  // and throws.
  if (LoadInt(type, &value) != value) throw std::runtime_error("number out of range: " + std::to_string(value));
  std::memcpy(place, &value, type.size);
}

std::string EnumName(const Type& type, int64_t value) {
  for (const EnumMember& member : type.members)
    if (member.value == value) return std::string(member.name);
  return std::to_string(value);
}

std::optional<int64_t> EnumValue(const Type& type, std::string_view name) {
  for (const EnumMember& member : type.members)
    if (member.name == name) return member.value;
  return std::nullopt;
}

}  // namespace engine
