/*
 * Keeps notices and chat lines in two dictionaries by id. Notices are put in order when AllMessage
 * is first called, and AddLogMessage both notes which channel has something unread and keeps the
 * chat within its limit.
 */
#include "game/data/social/MessageCenterInfo.h"

#include "game/Common.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"

#include <map>

namespace game {

void MessageCenterInfo::AddMessage(int id, const std::string& text) {
  HOOK(&MessageCenterInfo::AddMessage, this, id, text);
  if (!text.empty()) allMessage.Add(id, text);
}

void MessageCenterInfo::SubMessage(int id) {
  HOOK(&MessageCenterInfo::SubMessage, this, id);
  allMessage.Remove(id);
}

const Dictionary<int, std::string>& MessageCenterInfo::AllMessage() {
  HOOK_AS("MessageCenterInfo.get_AllMessage", &MessageCenterInfo::AllMessage, this);
  // The flag is set in the same step as it is read, so the sort below is not repeated unless
  // isSort is reset.
  if (std::exchange(isSort, true)) return allMessage;
  std::map<int, std::string> sorted;
  for (auto& [id, text] : allMessage) sorted[id] = std::move(text);
  allMessage.Clear();
  for (auto& [id, text] : sorted) allMessage.Add(id, std::move(text));
  return allMessage;
}

void MessageCenterInfo::AddLogMessage(int id, const JsonObject& line) {
  HOOK(&MessageCenterInfo::AddLogMessage, this, id, line);
  constexpr size_t kMostLines = 100;
  // A repeated id ends here, so a line that is sent twice does not mark its channel as unread
  // again.
  if (!logMessage.Add(id, line)) return;
  // The player's own lines do not make a channel unread.
  if (line.Get<std::string>("from.nickname") != model::Player().nickName)
    unread_.insert(line.Get<std::string>("channel"));
  if (logMessage.Size() <= kMostLines) return;
  Dictionary<int, JsonObject> latest;  // a new one, because the next line would fill the gap of a removed one
  // The copy starts at the second entry, so 101 lines become the latest 100.
  for (auto entry = ++logMessage.begin(); entry != logMessage.end(); ++entry)
    latest.Add(entry->first, std::move(entry->second));
  logMessage = std::move(latest);
}

TYPES(MessageCenterInfo, MessageCenterNet);

}  // namespace game
