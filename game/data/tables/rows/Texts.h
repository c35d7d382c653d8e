// Rows with nothing but words: interface texts, story lines, names and the handbook.
#pragma once

#include "game/data/tables/rows/StaticFix.h"

namespace game {

// LanguageFix is a text with an id from 1000 on.
struct LanguageFix : StaticFix {
  int id = 0;
  std::string value{};
  FIELDS(LanguageFix, id, value)

  int Index() const override { return id; }
};

// Language_WaFix is a text with an id below 1000: a warning, or a refusal of the game server by its code.
struct Language_WaFix : LanguageFix {
  FIELDS(Language_WaFix)
};

struct TeachLogLanguageFixedData : StaticFix {
  int id = 0;
  std::string value{};
  FIELDS(TeachLogLanguageFixedData, id, value)

  int Index() const override { return id; }
};

struct StoryFix : StaticFix {
  int id = 0;
  int nextId = 0;  // -1 at the end
  std::string talkValue{};
  FIELDS(StoryFix, id, nextId, talkValue)

  int Index() const override { return id; }
};

struct MonsterTalkFix : StaticFix {
  int id = 0;
  std::string value{};
  FIELDS(MonsterTalkFix, id, value)

  int Index() const override { return id; }
};

struct RoomTitleFix : StaticFix {
  int id = 0;
  std::string value{};
  FIELDS(RoomTitleFix, id, value)

  int Index() const override { return id; }
};

struct LogFix : StaticFix {
  enum class LogType { None, MakeWeapon, UseItem, Collect };

  int logId = 0;
  LogType logType{};
  std::string logString{};
  bool needDoText = false;
  FIELDS(LogFix, logId, logType, logString, needDoText)

  int Index() const override { return logId; }
};
ENUM(LogFix::LogType, None, MakeWeapon, UseItem, Collect)

struct HandBookFix : StaticFix {
  int HandBookID = 0, HandBookIndex = 0;
  std::string Title{}, Detail{};
  FIELDS(HandBookFix, HandBookID, HandBookIndex, Title, Detail)

  int Index() const override { return HandBookID; }
};

struct FirstNameFix : StaticFix {
  int Number = 0;
  std::string FirstName{};
  FIELDS(FirstNameFix, Number, FirstName)

  int Index() const override { return Number; }
};

struct SecondNameFix : StaticFix {
  int Number = 0;
  std::string SecondName{};
  FIELDS(SecondNameFix, Number, SecondName)

  int Index() const override { return Number; }
};

struct SensitiveWordsFix : StaticFix {
  int WordIndex = 0;
  std::string words{};
  FIELDS(SensitiveWordsFix, WordIndex, words)

  int Index() const override { return WordIndex; }
};

}  // namespace game
