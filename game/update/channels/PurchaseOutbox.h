// PurchaseOutbox keeps purchases until the game server has credited them. A purchase is paid before the server hears of
// it, so it must never be lost: it is kept on disk, sealed, and sent whenever its buyer is signed in.
#pragma once

#include "game/core/Singleton.h"
#include "game/net/NetReceiver.h"
#include "game/net/requests/AccountRequests.h"

namespace game {

class PurchaseOutbox : public MonoSingleton<PurchaseOutbox>, public INetReceiver {
 public:
  FIELDS(PurchaseOutbox)

  void Add(PurchaseGoogleNet purchase);
  size_t Waiting() const { return letters_.size(); }

  void OnNetMessage(const NetMessage& message) override;

 protected:
  void Init() override;

 private:
  struct Letter {
    std::string userID{};  // empty if nobody was signed in: then the next player to sign in gets it
    PurchaseGoogleNet purchase{};
    double dueAt = 0;  // real time; not stored, so a new start tries again
    FIELDS(Letter, userID, purchase)
  };

  void SendDue();
  void ChargeResponse(const NetMessage& message);
  void Save() const;

  std::vector<Letter> letters_;
};

}  // namespace game
