// TeachSelectionsNode is a choice that the player is given.
#pragma once

#include "game/tutorial/talk/TeachNode.h"

namespace game {

struct TeachSelectionData {
  bool isTest = false;  // shows `nameTex` instead of the text `nameID`
  int actionID = 0;
  Ref<TeachNode> node{};
  int nameID = 0;
  std::string nameTex{};
  FIELDS(TeachSelectionData, isTest, actionID, node, nameID, nameTex)
};

class TeachSelectionsNode : public TeachNode {
 public:
  std::vector<TeachSelectionData> dataList;
  FIELDS(TeachSelectionsNode, dataList)

  void Initial() override;
  void Show() override;
  void StartShow() override;

  void AddItemAt(int place);
  void RemoveItemAt(int place);
  int GetMessageNum() const;
  void UpdateData();
};

}  // namespace game
