/*
 * Fills the table of built-in windows and gives scripts a way to look a window up by name. Each
 * entry pairs a layer and a prefab path with the classes of model, controller and view, and the
 * window manager reads it when it first creates a window of that name.
 */
#include "game/scriptframe/ui/UIConfig.h"

namespace game::scriptframe {
namespace {

const bool kUIConfigExposed = script::Expose<&UIConfig::Indexer, &UIConfig::Item>();

}  // namespace

UIConfig::UIConfig() {
  // The layers are copied from constants that another source file builds at start-up, so a
  // UIConfig must not be constructed during static initialization.
  const Config modules[] = {
      {"UILaunch", UILayers::SceneLayer, "UILaunchModel", nullptr, "UILaunchView", "UI/Prefabs/View/UILaunch.prefab"},
      {"UILoading", UILayers::TopLayer, "UILoadingModel", nullptr, "UILoadingView", "UI/Prefabs/View/UILoading.prefab"},
      {"UINoticeTip", UILayers::TipLayer, "UINoticeTipModel", "UINoticeTipCtrl", "UINoticeTipView",
       "UI/Prefabs/Common/UINoticeTip.prefab"},
      {"EquipDataPanel", UILayers::NormalLayer, "EquipDataModel", nullptr, "EquipDataView",
       "UI/Prefabs/View/EquipDataPanel.prefab"},
      {"UIEquipDataDes", UILayers::NormalLayer, "EquipDataDesModel", "UIEquipDataDescCtrl", "EquipDataDesView",
       "UI/Prefabs/View/UIEquipDataDesPanel.prefab"},
  };
  for (const Config& config : modules)
    if (!dict.Add(config.Name, std::make_shared<Config>(config)))
      throw std::logic_error("two windows are named " + config.Name);
}

}  // namespace game::scriptframe
