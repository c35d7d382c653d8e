// TeachController knows how far a dialogue has come, and keeps that in a file, so that the dialogue can be continued.
// Each node of the current scene's dialogue has a key, which is valid only while the scene is loaded.
#pragma once

#include "game/tutorial/talk/TeachNode.h"

namespace game {

// LoadActionData is the content of that file.
struct LoadActionData : Hookable {
  bool isParent = false;                 // the position is a choice; otherwise an action of a talk
  int parentID = 0;                      // the key of that talk
  int actionID = 0;                      // the action's place in the talk, or the key of the choice
  bool isLeft = false, isRight = false;  // the portraits that are shown, and their keys below
  int leftSpriteID = 0, rightSpriteID = 0;
  std::string bg{};
  bool isNew = false;  // there is no dialogue to continue
  bool isFinal = false;
  Dictionary<int, bool> teachDic{};  // the completed nodes, by key
  FIELDS(LoadActionData, isParent, parentID, actionID, isLeft, isRight, leftSpriteID, rightSpriteID, bg, isNew, isFinal,
         teachDic)
};

class TeachController : public Hookable {
 public:
  Dictionary<int, bool> completionDic;
  Dictionary<int, Ref<TeachNode>> nodeDic;
  FIELDS(TeachController, completionDic, nodeDic)

  static TeachController& Instance();

  const std::shared_ptr<game::LoadActionData>& currAction();  // read from the file at the first call

  void AddNodeDic(TeachNode* node);
  void ForgetNodes();
  void AddCompletionList(int key);
  void CompletionAction(int key);
  void SetCurrActionData(bool isParent, int actionID, int parentID);
  void SetCurrUIActionDate(bool isLeft, bool isRight, int leftSpriteID, int rightSpriteID, const std::string& bg);

  void StartAction();
  void ReturnShow(const game::LoadActionData& position);
  void SaveActionData();
  void LoadActionData();  // has the name of the record, because scripts know it so
  void ResetLoad();

 private:
  std::shared_ptr<game::LoadActionData> current_;
};

// EditorGameData reads the dialogues' texts straight from their file, for tools that run without the design tables.
class EditorGameData : public Hookable {
 public:
  std::string languageDath = "DataSheet/TeachLogLanguage_Common";
  FIELDS(EditorGameData, languageDath)

  static EditorGameData& Instance();
  std::string GetUIString(int id);

 private:
  Dictionary<int, std::string> texts_;
};

// TeachStart is the root of a scene's dialogue.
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
