// The lessons' stand-in for the windows of building work. It shows one practice job, which costs nothing, and counts it
// down by itself. It does one job in its life: the scene loads it anew for the next.
#pragma once

#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Node.h"
#include "game/tutorial/lesson/TeachBuildData.h"

namespace game {

enum class TeachBuildWorkState { wait, open, work };
ENUM(TeachBuildWorkState, wait, open, work)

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

  void Open(const std::shared_ptr<TeachBuildData>& job);
  void Close();
  void Treat();

 private:
  void ShowStatus();
  void ShowButton(std::string_view name);
  void ShowWork();
  void ShowRepair();
  void ShowFunction();
  void ShowRecipes(const char* pattern, TxT description, bool crushing);
  void ShowJobView(kit::Node window, const char* icon, TxT description);
  void Begin();
  void SendHero();
  Routine FinishWork();
};

}  // namespace game
