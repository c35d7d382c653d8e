// TeachTalk is what is said, line by line, and what happens between the lines.
#pragma once

#include "game/tutorial/talk/TeachNode.h"

namespace game {

enum class ActionEvent { None, Enter, Exit, ChangeBG, Log, completion };
ENUM(ActionEvent, None, Enter, Exit, ChangeBG, Log, completion)

enum class WhichEnterOrExit { Left, Right };
ENUM(WhichEnterOrExit, Left, Right)

// The portrait beside a line.
enum class ActionRoleIcon {
  None,
  OldMan = 1000,
  Police_1001,
  Nurse_1002,
  BlackMan_1003,
  LittleGirl_1004,
};
ENUM(ActionRoleIcon, None, OldMan, Police_1001, Nurse_1002, BlackMan_1003, LittleGirl_1004)

struct TeachTalkAction {
  bool isTest = false;  // shows nameTex and logTex instead of the tables' texts
  bool active = false;
  // The id of the speaker's name, or the key of a portrait that enters or leaves.
  int nameID = 0;
  int actionID = 0;
  int logID = 0;
  std::string nameTex{}, logTex{};
  std::string Bg{};  // the picture for ChangeBG
  int completionID = 0;
  ActionEvent actionEvent = ActionEvent::Log;
  WhichEnterOrExit whichInOrOut{};
  ActionRoleIcon roleIcon{};
  FIELDS(TeachTalkAction, isTest, active, nameID, actionID, logID, nameTex, logTex, Bg, completionID, actionEvent,
         whichInOrOut, roleIcon)
};

// NumberedList edits a list for scripts. Renumber gives each entry its new place.
template <class Entry>
struct NumberedList {
  static void Renumber(std::vector<Entry>& entries) {
    for (size_t place = 0; place < entries.size(); ++place) entries[place].actionID = int(place);
  }
  static void InsertAt(std::vector<Entry>& entries, int place, Entry entry) {
    if (place >= 0 && place <= int(entries.size())) entries.insert(entries.begin() + place, std::move(entry));
  }
  static void RemoveAt(std::vector<Entry>& entries, int place) {
    if (place >= 0 && place < int(entries.size())) entries.erase(entries.begin() + place);
  }
};

class TeachTalk : public TeachNode {
 public:
  int index = 0;  // the number of the step that shows the talk
  std::vector<TeachTalkAction> actionList;
  Dictionary<int, bool> needCompletion, completionDic;  // by node key
  int whichAction = -1;                                 // the place of the action that was shown last
  Ref<TeachTalk> nodeParent;                            // the talk whose choice leads here
  float completionRate = 0;
  FIELDS(TeachTalk, index, actionList, needCompletion, completionDic, whichAction, nodeParent, completionRate)

  const TeachTalkAction* currAction() const;
  int WhichAction() const;

  void Initial() override;
  void Show() override;
  void StartShow() override;
  void JumpThis();
  void LastLog();
  void ShowWhich(int place);

  void AddChildParent();
  void SetNodeParent(TeachTalk* parent);
  // AddTeachTalk counts what has to be completed before `talk`, and before the talks above it, as completed.
  void AddTeachTalk(TeachTalk* talk);
  void Completion(int key);
  void InitData(int key);

  void AddItemAt(int place);
  void RemoveItemAt(int place);
  int GetMessageNum() const;
  void UpdateActionState();

 private:
  void ShowCurrent();
  bool NoteCompletion(int key);
};

}  // namespace game
