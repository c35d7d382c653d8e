#include "services/lines/Office.h"

#include "engine/core/Log.h"
#include "engine/socket/SocketLoop.h"
#include "services/lines/Turns.h"
#include "services/motel/Realm.h"

namespace services {
namespace {

Answer RunOrRefuse(Realm& realm, const std::string& userID, Realm::Work work) {
  if (!realm.accounts.Find(userID)) return Code::BadRequest;
  try {
    realm.CatchUp(userID);
    return realm.Run({userID}, work);
  } catch (const std::exception& error) {
    engine::Log::Error("Work on the account {} failed: {}", userID, error.what());
    return Code::ServerError;
  }
}

}  // namespace

void Office::FindTokenOwner(std::string token, std::function<void(std::string)> done) const {
  loop_.Post([&realm = realm_, token = std::move(token), done = std::move(done)] {
    const Account* account = realm.accounts.FindByToken(token);
    done(account ? account->userID : "");
  });
}

// Run has turns of its own for each player, apart from the player's own requests: all players of a
// match wait for what the relay asks about one of them.
void Office::Run(std::string userID, std::function<Answer(Player&)> work, std::function<void(Answer)> done) const {
  loop_.Post([this, userID = std::move(userID), work = std::move(work), done = std::move(done)] {
    const bool waits = turns_.Add("relay " + userID,
                                  [&realm = realm_, userID, work, done] { done(RunOrRefuse(realm, userID, work)); });
    if (!waits) done(Code::NotNow);
  });
}

void Office::Invite(std::string userID, std::string room, bool invited) const {
  loop_.Post([&realm = realm_, userID = std::move(userID), room = std::move(room), invited] {
    realm.audience.Invite(userID, room, invited);
  });
}

}  // namespace services
