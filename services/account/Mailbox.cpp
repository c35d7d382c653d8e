#include "services/account/Mailbox.h"

#include <ctime>

#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Loot.h"
#include "game/net/requests/AccountRequests.h"
#include "services/motel/Feature.h"

namespace services {
namespace {

constexpr Code kMailIsGone{23801};
constexpr int kWelcome = 1001;
constexpr int kTextsFromTable = 2;  // the title is the row's number

struct Mail {
  int emailID = 0;
  std::string from{}, title{}, content{};
  std::vector<Stack> items{};
  std::string time{};
  int type = kTextsFromTable;
  FIELDS(Mail, emailID, from, title, content, items, time, type)
};

struct Mailbox {
  std::vector<Mail> mails{};
  int lastID = 0;
  FIELDS(Mailbox, mails, lastID)
};

// DateOf writes the date in figures only, because it does not know the game's language.
std::string DateOf(int64_t secondsSince1970) {
  const std::time_t time = secondsSince1970;
  std::tm local{};
  char text[20];
  localtime_r(&time, &local);
  return {text, std::strftime(text, sizeof text, "%Y-%m-%d %H:%M", &local)};
}

Answer ReadMail(Player& player, const game::EmailReadRequest& request) {
  std::vector<Mail>& mails = player.State<Mailbox>().mails;
  const auto isMeant = [&](const Mail& mail) { return mail.emailID == request.emailID; };
  const Mail* found = FindIn(mails, isMeant);
  if (!found) return kMailIsGone;
  for (const Stack& stack : found->items) player.Give({ItemType(stack.itemType), stack.itemID, stack.count});
  std::erase_if(mails, isMeant);
  return player.WithStock({{"emailID", request.emailID}});
}

void PushMailbox(Player& player) {
  const std::vector<Mail>& mails = player.State<Mailbox>().mails;
  if (!mails.empty()) player.Push("OnUpdateEmails", {{"emails", WriteNested(mails)}});
}

}  // namespace

void SendMail(Player& player, int mailID) {
  Mailbox& mailbox = player.State<Mailbox>();
  const auto& row = player.design.Get<game::MailFix>(mailID);
  mailbox.mails.push_back({.emailID = ++mailbox.lastID,
                           .title = std::to_string(mailID),
                           .items = RollReward(player, row.bonusId),
                           .time = DateOf(player.Now())});
  player.Push("OnUpdateEmails", {{"emails", json::array(1, WriteNested(mailbox.mails.back()))}});
}

std::vector<Stack> RollReward(Player& player, int bonusID) {
  std::vector<Stack> goods;
  for (const auto& slot : player.design.Get<game::BounsDataFix>(bonusID).Slots()) {
    if (slot.itemID != 0 && player.Roll(0, 100) < slot.itemRatio)
      goods.push_back({int(slot.itemType), slot.itemID, slot.itemCount});
  }
  return goods;
}

FEATURE(Mail) {
  feature.Keeps<Mailbox>([](Player& player) { SendMail(player, kWelcome); });
  feature.Serves(ReadMail);
  feature.AtLogin(PushMailbox);
}

}  // namespace services
