// The mailbox. A mail stays in it until what it carries has been claimed.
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

  // Turns title and content into the texts to show.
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
  // Adds the mail, or replaces the one of its id: the server sends them all again after a lost line.
  void UpdateEmailInfo(const EmailItemShow& mail);
  // Removes the mail.
  void UpdateEmailInfo(int emailID);
  // Empties the mailbox, before the server tells anew what is in it.
  void Forget();
  // Tells the motel's panel whether any mail waits.
  void SetReadEmail();

  Dictionary<int, EmailShow> allEmail;

  FIELDS(EmailInfo, allEmail)
};

}  // namespace game
