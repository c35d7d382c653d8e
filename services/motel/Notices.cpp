#include "services/motel/Notices.h"

#include "services/motel/Feature.h"

namespace services {
namespace {

constexpr size_t kMostKept = 60;

struct NoticeRecord {
  int id = 0, messageType = 0;
  std::string data{};  // the notice's numbers, and the day as the last of them
  int popup = 0;
  FIELDS(NoticeRecord, id, messageType, data, popup)
};

struct NoticeLog {
  std::vector<NoticeRecord> notices{};
  int lastID = 0;
  FIELDS(NoticeLog, notices, lastID)
};

// PushLog may repeat notices, because the game keeps only the first that it receives with an id.
void PushLog(Player& player) {
  const std::vector<NoticeRecord>& notices = player.State<NoticeLog>().notices;
  if (!notices.empty()) player.Push("OnUpdateMessage", {{"messages", WriteNested(notices)}});
}

}  // namespace

void Notify(Player& player, Notice kind, json::array numbers, Shown shown) {
  numbers.emplace_back(player.account.day.dayCount);
  NoticeRecord record{.messageType = int(kind), .data = ToJsonText(numbers)};
  NoticeLog& log = player.State<NoticeLog>();
  const bool repeats =
      !log.notices.empty() && log.notices.back().messageType == int(kind) && log.notices.back().data == record.data;
  if (repeats && shown == Shown::InTheLog) return;

  record.id = ++log.lastID;
  log.notices.push_back(record);
  if (log.notices.size() > kMostKept) log.notices.erase(log.notices.begin());
  record.popup = shown == Shown::AtOnce;
  player.Push("OnUpdateMessage", {{"messages", json::array(1, WriteNested(record))}});
}

int HeroNumber(const Player& player, const std::string& heroGUID) {
  const Hero* hero = player.FindHero(heroGUID);
  return hero ? hero->heroID : 0;
}

FEATURE(Notices) {
  feature.Keeps<NoticeLog>();
  feature.AtLogin(PushLog);
}

}  // namespace services
