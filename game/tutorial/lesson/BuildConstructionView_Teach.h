// The lessons' stand-in for the windows of building work. It shows one practice job, which costs nothing, and counts it
// down by itself. It does one job in its life: the scene loads it anew for the next.
#pragma once

#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Node.h"
#include "game/tutorial/lesson/TeachBuildData.h"

namespace game {

struct Item_Fix;

enum class TeachBuildWorkState { wait, open, work };
ENUM(TeachBuildWorkState, wait, open, work)

// A row that shows a thing and, in up to three slots, what belongs to it.
class BuildMixItem : public Component {
 public:
  ItemType m_itemType{};
  int m_itemId = 0, m_itemCount = 0;
  FIELDS(BuildMixItem, m_itemType, m_itemId, m_itemCount)

  void InitMakeItem(ItemType type, int id, int count);

 protected:
  virtual std::vector<ItemInfo> PartsOf(const Item_Fix& item) const = 0;
};

// What it is made of.
struct BuildComposeItem : BuildMixItem {
  FIELDS(BuildComposeItem)
  std::vector<ItemInfo> PartsOf(const Item_Fix& item) const override;
};

// What is left of it.
struct BuildDecomposeItem : BuildMixItem {
  FIELDS(BuildDecomposeItem)
  std::vector<ItemInfo> PartsOf(const Item_Fix& item) const override;
};

class BuildConstructionView_Teach : public UIPanel {
 public:
  std::shared_ptr<TeachBuildData> data;
  TeachBuildWorkState state = TeachBuildWorkState::wait;
  bool start = false;  // the job's clock runs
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
  void ShowFunction();
  template <class Row>
  void ShowRecipes(const char* pattern, const char* icon, TxT description);
  void ShowJobView(kit::Node window, const char* icon, TxT description);
  void Begin();
  void SendHero();
  Routine FinishWork();
};

}  // namespace game
