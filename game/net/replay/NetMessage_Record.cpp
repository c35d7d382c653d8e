/*
 * Converts messages to records and back, and stores them as JSON. Write flattens the bodies to
 * masked text, and Read parses that text again. Record sorts each entry into one of two lists by
 * whether it has a route, and Save and Load carry both lists through a single file.
 */
#include "game/net/replay/NetMessage_Record.h"

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "game/Common.h"
#include "game/data/json/JsonNet.h"

namespace game {
namespace {

Files::Path RecordingFile() {
  return Files::Persistent() / "net_virtual.json";
}

// Descends through arrays and objects, so a token is found at any depth. The value under
// NetKey::TOKEN is replaced whole, whatever its type, and other scalars stay as they are.
void MaskTokens(json::value& value) {
  if (json::array* elements = value.if_array())
    for (json::value& element : *elements) MaskTokens(element);
  if (!value.is_object()) return;
  for (json::key_value_pair& entry : value.get_object()) {
    if (entry.key() == NetKey::TOKEN)
      entry.value() = "***";
    else
      MaskTokens(entry.value());
  }
}

}  // namespace

std::string NetMessage_Record::MaskedText(const JsonObject& body) {
  // Masking a copy leaves the real token in the message that the game goes on using.
  json::value copy = body.Raw();
  MaskTokens(copy);
  return ToJsonText(copy);
}

// Leaves `time` alone; NetClient_Record sets it before calling this.
void NetMessage_Record::Write(const NetMessage& from) {
  HOOK(&NetMessage_Record::Write, this, from);
  clientType = from.clientType;
  callbackName = from.callbackName;
  code = from.code;
  response = MaskedText(from.response);
  route = from.route;
  message = route.empty() ? "null" : MaskedText(from.message);
}

NetMessage NetMessage_Record::Read() const {
  HOOK(&NetMessage_Record::Read, this);
  // If the stored request does not parse, the message gets an empty one. The response has no such
  // fallback.
  JsonObject request = JsonObject::TryParse(message).value_or(JsonObject());
  return {clientType, callbackName, code, JsonObject::Parse(response), route, request};
}

std::string NetMessage_Record::WriteToJson(const NetMessage& from) {
  HOOK(&NetMessage_Record::WriteToJson, this, from);
  Write(from);
  return JsonNet::Json(*this).ToString();
}

NetMessage NetMessage_Record::ReadFromJson(const std::string& json) {
  HOOK(&NetMessage_Record::ReadFromJson, json);
  return JsonObject::Parse(json).As<NetMessage_Record>().Read();
}

// Each list keeps the order of arrival. The order between a push and a reply survives only in
// their `time` values.
void NetMessage_Record_List::Record(NetMessage_Record record) {
  HOOK(&NetMessage_Record_List::Record, this, record);
  (record.route.empty() ? push : quest).push_back(std::move(record));
}

void NetMessage_Record_List::Save() const {
  Files::Replace(RecordingFile(), JsonNet::Json(*this).ToString());
}

std::optional<NetMessage_Record_List> NetMessage_Record_List::Load() {
  if (auto text = Files::ReadText(RecordingFile())) return JsonObject::Parse(*text).As<NetMessage_Record_List>();
  Log::Error("{} is not exist!", RecordingFile().string());
  return std::nullopt;
}

TYPES(NetMessage_Record);

}  // namespace game
