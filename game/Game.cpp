#include "game/Game.h"

#include "game/Common.h"
#include "game/account/AccountTypes.h"
#include "game/base/scenery/SceneryTypes.h"
#include "game/app/AppTypes.h"
#include "game/app/scriptframe/ScriptFrameTypes.h"
#include "game/data/ModelTypes.h"
#include "game/data/tables/StaticData.h"
#include "game/base/hud/HudTypes.h"
#include "game/framework/ui/WindowTypes.h"
#include "game/input/InputTypes.h"
#include "game/base/scene/BuildScene.h"
#include "game/input/scene/SceneInput.h"
#include "game/maps/grid/SceneMap.h"
#include "game/net/NetTypes.h"

namespace game {

void RegisterGameTypes(TypeTable& types) {
  RegisterAppTypes(types);
  RegisterScriptFrameTypes(types);
  RegisterWindowTypes(types);
  RegisterTableTypes(types);
  RegisterModelTypes(types);
  RegisterNetTypes(types);
  RegisterInputTypes(types);
  RegisterSceneInputTypes(types);
  RegisterMapTypes(types);
  RegisterBaseTypes(types);
  RegisterHudTypes(types);
  RegisterAccountTypes(types);
  RegisterSceneryTypes(types);
}

void Start([[maybe_unused]] const StartOptions& options) {}

}  // namespace game
