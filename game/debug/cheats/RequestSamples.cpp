/*
 * Sends two sample requests, one with a list added to its JSON body by hand and one with its
 * fields filled in.
 */
#include "game/debug/cheats/RequestSamples.h"

#include "game/net/requests/SampleRequests.h"

namespace game {

bool ItemNetAddRequestSample::Request() const {
  HOOK(&ItemNetAddRequestSample::Request, this);
  JsonObject body = Json(*this);
  // This key is not the name of a field, so Json alone would not write it.
  body.Add("nameListIntString", addItems);
  return NetRequest::Request(kRoute, body);
}

void NetTemp::OnStarted() {
  NetMessageSampleRequest sample;
  sample.nameInt = 3;
  sample.nameFloat = 2;
  sample.nameString = "hello";
  sample.nameListString = {"str3", "str4"};
  sample.nameListIntString = {{2, "str value 1"}};
  sample.Request();
}

TYPES(ItemNetAddRequestSample, NetTemp);

}  // namespace game
