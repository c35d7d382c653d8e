/*
 * Writes records as JSON without the fields that have their default, and compares records, mostly
 * without writing them. A state stays the raw JSON it was read as until a feature opens it; from
 * then on the typed record counts. So a comparison may meet two records, two raw values or one of
 * each.
 */
#include "services/accounts/States.h"

#include <cstring>

namespace services {
namespace {

using engine::Kind;
using engine::Type;
namespace json = boost::json;

// UsualOf returns the fields of a new record of that type.
const json::object& UsualOf(const Type& type) {
  // A map keeps its entries in place while a nested record adds its own type, so `entry` stays
  // valid. Each thread has its own map, so no lock is needed.
  thread_local std::map<const Type*, json::object> known;
  const auto [entry, isNew] = known.try_emplace(&type);
  if (isNew) {
    const std::unique_ptr<void, void* (*)(void*)> fresh(type.make(nullptr), type.make);
    engine::EachField(type, fresh.get(), [&usual = entry->second](const engine::Field& field, const void* place) {
      usual[field.name] = WriteBriefly(field.type(), place);
    });
  }
  return entry->second;
}

}  // namespace

json::value WriteBriefly(const Type& type, const void* value) {
  void* const place = const_cast<void*>(value);
  if (type.kind == Kind::List) {
    json::array list;
    for (size_t i = 0; i < type.count(place); ++i) list.push_back(WriteBriefly(type.element(), type.at(place, i)));
    return list;
  }
  if (type.kind != Kind::Record) return engine::WriteNested(type, value);

  const json::object& usual = UsualOf(type);
  json::object record;
  engine::EachField(type, place, [&](const engine::Field& field, const void* at) {
    json::value own = WriteBriefly(field.type(), at);
    // If the defaults are 0 and 5, a record with 7 and 5 keeps only the 7. A nested record is
    // compared with what the outer type sets in it, which may differ from its own defaults.
    if (own != usual.at(field.name)) record[field.name] = std::move(own);
  });
  return record;
}

bool IsSame(const Type& type, const void* a, const void* b) {
  char* const first = static_cast<char*>(const_cast<void*>(a));
  char* const second = static_cast<char*>(const_cast<void*>(b));
  bool same = true;
  switch (type.kind) {
    case Kind::Record:
      engine::EachField(type, first, [&](const engine::Field& field, const void* at) {
        same = same && IsSame(field.type(), at, second + (static_cast<const char*>(at) - first));
      });
      return same;
    case Kind::List:
    case Kind::Optional:
    case Kind::Pointer:
      same = type.count(first) == type.count(second);
      for (size_t i = 0; same && i < type.count(first); ++i)
        same = IsSame(type.element(), type.at(first, i), type.at(second, i));
      return same;
    case Kind::Text:
      return *static_cast<const std::string*>(a) == *static_cast<const std::string*>(b);
    case Kind::Map:
      return engine::WriteNested(type, a) == engine::WriteNested(type, b);
    default:
      // This fits only kinds whose whole value lies in these bytes, without pointers.
      return std::memcmp(a, b, type.size) == 0;
  }
}

States::States(json::object stored) {
  for (auto& entry : stored) kept_[entry.key()].stored = std::move(entry.value());
}

json::object States::Write() const {
  json::object all;
  for (const auto& [name, kept] : kept_) all[name] = kept.Write();
  return all;
}

bool States::operator==(const States& other) const {
  return kept_ == other.kept_;
}

// States that no feature has opened are compared as they are stored. Those are most states of most accounts.
bool States::Kept::operator==(const Kept& other) const {
  if (type && other.type) return IsSame(*type, open(record), other.open(other.record));
  // If only one side is open, it is written to match the raw one. A raw record that spells out a
  // default then counts as different.
  return type || other.type ? Write() == other.Write() : stored == other.stored;
}

}  // namespace services
