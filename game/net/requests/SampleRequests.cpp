/*
 * Sends the sample message in two ways, from a serialized record and from a body put together key
 * by key, to compare the two mappings. Both use the same route but name different reply handlers:
 * NetMessageSample reads the reply back into a record, and OnTestMessageSample ignores it.
 */
#include "game/net/requests/SampleRequests.h"

#include "game/Common.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetHandler.h"

namespace game {

bool NetMessageSampleRequest::Request() const {
  HOOK(&NetMessageSampleRequest::Request, this);
  JsonObject body;
  JsonNetSerializer::Serialize(*this, body);
  return NetRequest::Request(kRoute, body);
}

void NetBehaviour::TestMessageSample() {
  HOOK(&NetBehaviour::TestMessageSample, this);
  JsonObject body;
  body.Add("nameInt", 3).Add("nameFloat", 2.0f).Add("nameString", "hello");
  body.Add("nameListString", std::vector<std::string>{"str3", "str4"});
  body.Add("nameListIntString", std::vector<ListKV<int>>{{2, "str value 1"}});
  body.Add("nameListStringString", std::vector<ListKV<std::string>>{{"33", "str value 1"}});
  NetRequest::Request({NetMessageSampleRequest::kRoute.route, "OnTestMessageSample"}, body);
}

NET_HANDLER(OnTestMessageSample, Untested) {}

NET_HANDLER(NetMessageSample, Silent) {
  const auto sample = JsonNetDeserializer::Deserialize<NetMessageSampleResponse>(reply);
  // A reply without the list logs nothing; a failed lookup logs an empty text.
  if (sample.nameListIntString) Log::Info("{}", ListKVTools::Get(*sample.nameListIntString, 1).value_or(""));
}

TYPES(NetMessageSampleRequest);

}  // namespace game
