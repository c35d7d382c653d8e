// Requests by which the player claims or buys something, chooses a name, or asks other players for relief.
#pragma once

#include "game/data/depot/ItemNet.h"
#include "game/net/NetRequest.h"

namespace game {

struct AchievementConfirmRequest : NetRequest {
  static constexpr Route kRoute{"logic.achievementHandler.confirm", "AchievementConfirmResponse"};
  int achievementID = 0;

  bool Request() const;
  FIELDS(AchievementConfirmRequest, achievementID)
};

// EmailReadRequest claims the goods that a mail carries.
struct EmailReadRequest : NetRequest {
  static constexpr Route kRoute{"logic.emailHandler.read", "ReadEmail"};
  int emailID = 0;

  bool Request() const;
  FIELDS(EmailReadRequest, emailID)
};

struct NickNameRequest : NetRequest {
  static constexpr Route kRoute{"logic.commHandler.nickname", "NickNameResponse"};
  std::string nickname;

  bool Request() const;
  FIELDS(NickNameRequest, nickname)
};

// ChangeNameRequest tells the chat's server the player's new name, if there is a line to that server.
struct ChangeNameRequest : NetRequest {
  static constexpr Route kRoute{.route = "connector.loginHandler.update",
                                .back = "ChangeNameCallback",
                                .type = NetClientType::Chat,
                                .quiet = true};
  std::string nickname;

  bool Request() const;
  FIELDS(ChangeNameRequest, nickname)
};

// UnseenRequest says whether the game is out of the player's sight, or has yet to begin the day because the report of
// the night is still open. The day stands still meanwhile. The server forgets it when the line ends.
struct UnseenRequest : NetRequest {
  static constexpr Route kRoute{.route = "logic.userHandler.unseen", .back = "UnseenResponse", .quiet = true};
  bool dayWaits = false;

  bool Request() const;
  FIELDS(UnseenRequest, dayWaits)
};

// The receipt for news, which the server repeats until it has the receipt.
struct ShownRequest : NetRequest {
  static constexpr Route kRoute{.route = "logic.userHandler.shown", .back = "ShownResponse", .quiet = true};
  std::string guid;

  bool Request() const;
  FIELDS(ShownRequest, guid)
};

struct PBOverdraftRequest : NetRequest {
  static constexpr Route kRoute{"logic.chargeHandler.free", "PBOverdraftResponse"};

  bool Request() const;
  FIELDS(PBOverdraftRequest)
};

struct ReceiveGasRequset : NetRequest {
  static constexpr Route kRoute{"logic.commHandler.gasbonus", "ReceiveGasReponse"};

  bool Request() const;
  FIELDS(ReceiveGasRequset)
};

struct AliveDayRequest : NetRequest {
  static constexpr Route kRoute{"logic.daycountHandler.award", "AliveResponse"};
  std::vector<int> days;  // the milestones to claim

  bool Request() const;
  FIELDS(AliveDayRequest, days)
};

struct ShopsRequest : NetRequest {
  static constexpr Route kRoute{"logic.shopHandler.buy", "ShopsResponse"};
  ItemNet item;

  bool Request() const;
  FIELDS(ShopsRequest, item)
};

struct SeekSalvationRequest : NetRequest {
  static constexpr Route kRoute{"logic.salvationHandler.seek", "SeekSalvationResponse"};
  int food = 0, water = 0, fuel = 0;  // 1 for each thing that is needed
  std::string message;

  bool Request() const;
  FIELDS(SeekSalvationRequest, food, water, fuel, message)
};

struct HelpSalvation : NetRequest {
  static constexpr Route kRoute{"logic.salvationHandler.help", "HelpSalvationResponse"};
  std::string salvationGUID;

  bool Request() const;
  FIELDS(HelpSalvation, salvationGUID)
};

struct PurchaseGoogleNet {
  std::string packageName{};
  std::string productId{};
  std::string token{};
  FIELDS(PurchaseGoogleNet, packageName, productId, token)
};

struct ChargeRequest : NetRequest {
  static constexpr Route kRoute{.route = "logic.chargeHandler.purchase", .back = "ChargeResponse", .quiet = true};
  std::string channel = "google";
  PurchaseGoogleNet purchaseGoogle;

  bool Request() const;
  FIELDS(ChargeRequest, channel, purchaseGoogle)
};

}  // namespace game
