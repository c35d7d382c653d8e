// NpcTalkData holds what an NPC says, and when. A template has one component for each moment at which the NPC speaks. A
// line that is a number names a row of the monster-talk table.
#pragma once

#include <optional>

#include "game/offline/Names.h"

namespace game::offline {

enum class TalkType { None, Once, Loop, Random };
ENUM(TalkType, None, Once, Loop, Random)

struct TalkDataInfo {
  TalkType talkType = TalkType::Once;
  float talkInterval = 1;  // seconds between two lines
  float talkLiftTime = 3;  // seconds for which a line is shown
  std::vector<std::string> talkList{};
  std::string triggerManName{};
  FIELDS(TalkDataInfo, talkType, talkInterval, talkLiftTime, talkList, triggerManName)

  void SetMultLanguage();
};

struct NpcTalkData {
  std::vector<std::string> patrolTalk_quest{}, patrolTalk_gift{};
  std::optional<TalkDataInfo> patrolInfo{}, followInfo{}, createDropInfo{}, visualFieldInfo{}, triggerTypeInfo{};
  std::optional<TalkDataInfo> chaseInfo{}, attackInfo{}, backoffInfo{}, beHurtInfo{}, deadInfo{};
  FIELDS(NpcTalkData, patrolTalk_quest, patrolTalk_gift, patrolInfo, followInfo, createDropInfo, visualFieldInfo,
         triggerTypeInfo, chaseInfo, attackInfo, backoffInfo, beHurtInfo, deadInfo)
};

}  // namespace game::offline
