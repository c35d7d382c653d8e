#include "services/accounts/States.h"

namespace services {
namespace {

using engine::Kind;
using engine::Type;
namespace json = boost::json;

// Each field of a new record of that type.
const json::object& UsualOf(const Type& type) {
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
    if (own != usual.at(field.name)) record[field.name] = std::move(own);
  });
  return record;
}

States::States(json::object stored) {
  for (auto& entry : stored) kept_[entry.key()].stored = std::move(entry.value());
}

json::object States::Write() const {
  json::object all;
  for (const auto& [name, kept] : kept_) all[name] = kept.write ? kept.write(kept.record) : kept.stored;
  return all;
}

bool States::operator==(const States& other) const {
  return kept_ == other.kept_;
}

// What is stored is compared as it is: most states of most accounts are never asked for.
bool States::Kept::operator==(const Kept& other) const {
  json::value own, others;
  if (write) own = write(record);
  if (other.write) others = other.write(other.record);
  return (write ? own : stored) == (other.write ? others : other.stored);
}

}  // namespace services
