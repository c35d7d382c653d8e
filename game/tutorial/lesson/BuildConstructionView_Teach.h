// BuildConstructionView_Teach stands in for the windows of building work in the lessons. It shows one practice job,
// which costs nothing, and counts it down without the server. An instance does only one job: the scene loads the window
// anew for the next.
#pragma once

#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Node.h"
#include "game/tutorial/lesson/TeachBuildData.h"

namespace game {

struct Item_Fix;

enum class TeachBuildWorkState { wait, open, work };
ENUM(TeachBuildWorkState, wait, open, work)

// BuildMixItem is a row that shows an item and, in up to three slots, the parts that belong to it.
class BuildMixItem : public Component {
 public:
  ItemType m_itemType{};
  int m_itemId = 0, m_itemCount = 0;
  FIELDS(BuildMixItem, m_itemType, m_itemId, m_itemCount)

  void InitMakeItem(ItemType type, int id, int count);

 protected:
  virtual std::vector<ItemInfo> PartsOf(const Item_Fix& item) const = 0;
};

// BuildComposeItem shows the materials of the item.
struct BuildComposeItem : BuildMixItem {
  FIELDS(BuildComposeItem)
  std::vector<ItemInfo> PartsOf(const Item_Fix& item) const override;
};

// BuildDecomposeItem shows what is left of the item when it is taken apart.
struct BuildDecomposeItem : BuildMixItem {
  FIELDS(BuildDecomposeItem)
  std::vector<ItemInfo> PartsOf(const Item_Fix& item) const override;
};

class BuildConstructionView_Teach : public UIPanel {
 public:
  std::shared_ptr<TeachBuildData> data;
  TeachBuildWorkState state = TeachBuildWorkState::wait;
  bool start = false;  // the job is being counted down
  FIELDS(BuildConstructionView_Teach, data, state, start)

  PanelTables Tables() override;
  void OnCreated() override;
  void Initial() override;
  void OnFrame() override;
  void OnDestroyed() override;

  void Open(const std::shared_ptr<TeachBuildData>& job);
  void Close();
  void Treat();

 private:
  void ShowStatus();
  void ShowButton(std::string_view name);
  void ShowWork();
  void ShowRepair();
  void ShowWhatIsMended(const TeachBuildBonusData& kits);
  void ShowFunction();
  template <class Row>
  void ShowRecipes(const char* pattern, TxT description);
  void ShowJobView(kit::Node window, const char* icon, TxT description);
  void Begin();
  void SendHero();
  Routine FinishWork();
};

}  // namespace game
