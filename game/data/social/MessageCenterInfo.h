// MessageCenterInfo holds the notices of the message centre and the last hundred lines of the chat. If two have the
// same id, the first to arrive is kept.
#pragma once

#include <set>

#include "game/data/json/JsonObject.h"

namespace game {

struct MessageCenterNet {
  int id = 0, messageType = 0;
  std::string data{};  // JSON text: an array of the notice's numbers
  int popup = 0;       // 1: also shown at once
  FIELDS(MessageCenterNet, id, messageType, data, popup)
};

class MessageCenterInfo : public Hookable {
 public:
  void AddMessage(int id, const std::string& text);
  void SubMessage(int id);
  // AllMessage sorts the notices by id at the first call. Later ones are appended in the order in which they come.
  const Dictionary<int, std::string>& AllMessage();
  void AddLogMessage(int id, const JsonObject& line);
  // HasUnread says whether a line has come in this channel since the player last looked into it.
  bool HasUnread(const std::string& channel) const { return unread_.contains(channel); }
  void MarkRead(const std::string& channel) { unread_.erase(channel); }

  Dictionary<int, std::string> allMessage;
  Dictionary<int, JsonObject> logMessage;
  bool isSort = false;

  FIELDS(MessageCenterInfo, allMessage, logMessage, isSort)

 private:
  std::set<std::string> unread_;  // channels
};

}  // namespace game
