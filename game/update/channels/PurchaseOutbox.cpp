/*
 * Stores each purchase on disk before sending it, and removes it once the server has accepted it.
 * Add and the timed call set up in Init both lead to SendDue, which picks the letters that may go
 * now. ChargeResponse finds the letter for an answer by its purchase token and either erases it or
 * sets when it is due again.
 */
#include "game/update/channels/PurchaseOutbox.h"

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/Seal.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/net/NetClient.h"

namespace game {
namespace {

constexpr double kWaitForAnswer = 30;

Files::Path OutboxFile() {
  return Files::Persistent() / "purchases";
}

bool IsSignedIn() {
  constexpr NetClientType kServer = NetClientType::GameServer;
  return NetClient::IsHaveConnection(kServer) && NetClient::GetInstance(kServer).IsLogined();
}

}  // namespace

void PurchaseOutbox::Init() {
  CallAfter(1, Act<&PurchaseOutbox::SendDue>(this), 1);
  // If no text can be read, the outbox starts empty.
  if (const auto text = ReadSealed(OutboxFile())) ReadNested(letters_, ParseJson(*text));
}

void PurchaseOutbox::Add(PurchaseGoogleNet purchase) {
  letters_.push_back({model::Login().UserID, std::move(purchase)});
  // Saving comes before sending, so the purchase is already on disk if the program stops during
  // the request.
  Save();
  SendDue();
}

void PurchaseOutbox::SendDue() {
  if (letters_.empty() || !IsSignedIn()) return;
  NetClient::AddReceiver(Owner());  // every new session starts without receivers
  for (Letter& letter : letters_) {
    if (Clock::RealTime() < letter.dueAt || !(letter.userID.empty() || letter.userID == model::Login().UserID))
      continue;
    ChargeRequest request;
    request.purchaseGoogle = letter.purchase;
    // A letter sent at 100 is not due again until 130, which leaves time for the answer. If the
    // request could not be sent, dueAt stays and the next pass tries again.
    if (request.Request()) letter.dueAt = Clock::RealTime() + kWaitForAnswer;
  }
}

void PurchaseOutbox::OnNetMessage(const NetMessage& message) {
  Deliver(this, message, {{"ChargeResponse", &PurchaseOutbox::ChargeResponse}});
}

void PurchaseOutbox::ChargeResponse(const NetMessage& message) {
  const std::string token = message.message.Get<std::string>("purchaseGoogle.token");
  const auto letter =
      std::find_if(letters_.begin(), letters_.end(), [&](const Letter& each) { return each.purchase.token == token; });
  // A letter sent twice can be answered twice; the second answer finds nothing and is ignored.
  if (letter == letters_.end()) return;
  if (message.OK()) {
    letters_.erase(letter);
    return Save();
  }
  // After a refusal, which the player has been shown, the purchase is not sent again in this run. After a lost line it
  // is.
  letter->dueAt = message.code == NetCode::LINE_LOST ? 0 : INFINITY;
}

void PurchaseOutbox::Save() const {
  Files::Replace(OutboxFile(), Seal(ToJsonText(WriteNested(letters_))), Files::Access::OwnerOnly);
}

}  // namespace game
