// EmailInfo is the mailbox. A mail stays in it until what it carries has been claimed.
#pragma once

#include "game/Common.h"
#include "game/data/depot/ItemNet.h"

namespace game {

struct EmailItemShow {
  // Values of `type`.
  static constexpr int kResolved = 0, kPlain = 1, kFromTable = 2, kBilingual = 3;

  int emailID = 0;
  std::string from{}, title{}, content{};
  std::vector<ItemNet> items{};
  std::string time{};
  int type = kResolved;

  // Update turns title and content into the texts to show.
  void Update();
  FIELDS(EmailItemShow, emailID, from, title, content, items, time, type)
};

struct EmailShow {
  EmailItemShow email{};
  bool isRead = false;
  FIELDS(EmailShow, email, isRead)
};

class EmailInfo : public Hookable {
 public:
  // UpdateEmailInfo adds the mail, or replaces the one with the same id, because the server sends all mails again after
  // a lost connection.
  void UpdateEmailInfo(const EmailItemShow& mail);
  // This UpdateEmailInfo removes the mail.
  void UpdateEmailInfo(int emailID);
  // Forget empties the mailbox before the server sends all mails again.
  void Forget();
  // SetReadEmail tells the motel's panel whether any mail waits.
  void SetReadEmail();

  Dictionary<int, EmailShow> allEmail;

  FIELDS(EmailInfo, allEmail)
};

}  // namespace game
