// Knows how far a dialogue has come, and keeps that in a file, so that it can be taken up again. A key belongs to a
// node of the scene that is played, and goes with it.
#pragma once

#include "game/tutorial/talk/TeachNode.h"

namespace game {

// What the file holds.
struct LoadActionData : Hookable {
  bool isParent = false;                 // a choice; else an action of a talk
  int parentID = 0;                      // that talk's key
  int actionID = 0;                      // the action's place, or the choice's key
  bool isLeft = false, isRight = false;  // which portraits are shown, and their keys
  int leftSpriteID = 0, rightSpriteID = 0;
  std::string bg{};
  bool isNew = false;  // there is nothing to take up
  bool isFinal = false;
  Dictionary<int, bool> teachDic{};  // the nodes completed
  FIELDS(LoadActionData, isParent, parentID, actionID, isLeft, isRight, leftSpriteID, rightSpriteID, bg, isNew, isFinal,
         teachDic)
};

class TeachController : public Hookable {
 public:
  Dictionary<int, bool> completionDic;
  Dictionary<int, Ref<TeachNode>> nodeDic;
  FIELDS(TeachController, completionDic, nodeDic)

  static TeachController& Instance();

  const std::shared_ptr<game::LoadActionData>& currAction();  // read from the file when it is first asked for

  void AddNodeDic(TeachNode* node);
  void ForgetNodes();
  void AddCompletionList(int key);
  void CompletionAction(int key);
  void SetCurrActionData(bool isParent, int actionID, int parentID);
  void SetCurrUIActionDate(bool isLeft, bool isRight, int leftSpriteID, int rightSpriteID, const std::string& bg);

  void StartAction();
  void ReturnShow(const game::LoadActionData& position);
  void SaveActionData();
  void LoadActionData();  // named like the record, as scripts know it
  void ResetLoad();

 private:
  std::shared_ptr<game::LoadActionData> current_;
};

// The dialogues' texts straight from their file, for tools that run without the design tables.
class EditorGameData : public Hookable {
 public:
  std::string languageDath = "DataSheet/TeachLogLanguage_Common";
  FIELDS(EditorGameData, languageDath)

  static EditorGameData& Instance();
  std::string GetUIString(int id);

 private:
  Dictionary<int, std::string> texts_;
};

// The root of a scene's dialogue.
class TeachStart : public Component {
 public:
  std::vector<Ref<TeachNode>> teachNodes;
  bool isTest = false;
  FIELDS(TeachStart, teachNodes, isTest)

  void OnCreated() override;
  void OnFrame() override;
  void OnDestroyed() override;
};

}  // namespace game
