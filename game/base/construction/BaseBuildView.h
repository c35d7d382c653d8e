// BaseBuildView is the build list: the types of building that the player may put up, a page at a time.
#pragma once

#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class BaseBuildView : public UIPanel {
 public:
  static constexpr int baseBuildPerPageCount = 4;
  FIELDS(BaseBuildView, m_currIndex, m_totalIndex, m_buildList)

  PanelTables Tables() override;
  void OnCreated() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override;

 private:
  void TurnTo(int page);
  void ShowScrollView(int page);

  int m_currIndex = 1;  // the page that is shown
  int m_totalIndex = 0;
  std::vector<std::shared_ptr<BuildingFix>> m_buildList;
};

// BuildInfoItem is the card of one building type.
class BuildInfoItem : public Component {
 public:
  enum class BuildBtnList { None, Build, MakeList };
  FIELDS(BuildInfoItem, buildBtnList, itemListDic, m_buildID)

  void Show(const BuildingFix& type);

 private:
  void ShowMaterials(const BuildingFix& type);
  void ShowButtons();
  void ItemListCallBack();

  BuildBtnList buildBtnList = BuildBtnList::None;
  Dictionary<int, ItemInfo> itemListDic;  // the materials by item id
  int m_buildID = 0;
};

using BuildBtnList = BuildInfoItem::BuildBtnList;
ENUM(BuildBtnList, None, Build, MakeList)

}  // namespace game
