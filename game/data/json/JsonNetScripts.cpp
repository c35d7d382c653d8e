// JsonNet for scripts, which name a record's type by its class or as text:
//   local hero = JsonNet.Parse(HeroNet, reply)
//   JsonNet.Cover(hero, later)
#include "engine/script/HeldRecord.h"
#include "game/data/json/JsonNet.h"
#include "game/data/json/ListKV.h"

namespace game {
namespace {

// Makes a record of the named type and lets `fill` set its fields. An unknown name, a type that is
// no record and a record type without `make` all throw. If `fill` throws, the new record is
// released and the script gets no value.
script::Value NewRecord(const std::string& typeName, FunctionRef<void(const Type&, void*)> fill) {
  const Type* type = TypeTable::Current().Find(typeName);
  if (!type || type->kind != Kind::Record || !type->make) throw std::runtime_error(typeName + " is no record");
  // The same function creates and destroys: called with null it returns a new record, and as the
  // deleter it is given that record's address.
  const std::shared_ptr<void> record(type->make(nullptr), type->make);
  fill(*type, record.get());
  return script::Value::Of({type->self}, record);
}

// Scripts have no template arguments, so these functions go through the Type found by name or held
// by the script's value.
struct ForScripts {
  static JsonObject Json(const script::Value& value, std::optional<JsonNetFlag> group) {
    const script::HeldRecord record(value);
    // Without a group the flag is ZERO, which asks for no group and so leaves no field out.
    return JsonNet::Json(*record.type, record.address, group.value_or(JsonNetFlag::ZERO));
  }

  static script::Value Parse(const std::string& typeName, const JsonObject& object) {
    return NewRecord(typeName, [&](const Type& type, void* record) { object.Fill(type, record, false); });
  }

  static void Cover(const script::Value& value, const JsonObject& object) {
    const script::HeldRecord record(value);
    object.Fill(*record.type, record.address, false);
  }

  static void Hatch(const script::Value& value, const JsonObject& object) {
    const script::HeldRecord record(value);
    object.Fill(*record.type, record.address, true);
  }

  // `output` is a handle, so the keys appear in the JsonObject that the script passed. A plain
  // table is converted to a separate object first and does not receive them.
  static void Serialize(const script::Value& value, JsonObject output) {
    const script::HeldRecord record(value);
    JsonNetSerializer::Serialize(*record.type, record.address, output);
  }

  // The object comes first here, while Parse takes the type first.
  static script::Value Deserialize(const JsonObject& object, const std::string& typeName) {
    return NewRecord(typeName,
                     [&](const Type& type, void* record) { JsonNetDeserializer::Deserialize(object, type, record); });
  }
};

// Templates must be listed with their key types, so scripts can use ListKVTools on lists with int
// or string keys.
const bool kJsonNetScriptsExposed[] = {
    script::Expose<&ForScripts::Json, &ForScripts::Parse, &ForScripts::Cover, &ForScripts::Hatch>("JsonNet"),
    script::Expose<&ForScripts::Serialize>("JsonNetSerializer"),
    script::Expose<&ForScripts::Deserialize>("JsonNetDeserializer"),
    script::Expose<&ListKVTools::Add<int>, &ListKVTools::Get<int>, &ListKVTools::GetAll<int>,
                   &ListKVTools::Add<std::string>, &ListKVTools::Get<std::string>, &ListKVTools::GetAll<std::string>>(
        "ListKVTools"),
};

}  // namespace
}  // namespace game
