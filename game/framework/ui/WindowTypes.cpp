#include "game/framework/ui/WindowTypes.h"

#include "game/framework/InputManager.h"
#include "game/framework/ui/PlaceholderView.h"
#include "game/framework/ui/UIBehaviours.h"
#include "game/framework/ui/UIManager.h"
#include "game/framework/ui/UISubManager.h"
#include "game/framework/ui/UIView.h"

namespace game {

void RegisterWindowTypes(TypeTable& types) {
  types.Add<WindowID, WindowFixs, UIWindows, UIAtlas, SoundClip_UI>();
  types.Add<UIBases, UIPanel, UIView, UICtrl, PlaceholderView>();
  types.Add<UIBehaviours, UISubManager, UICloseTool, EventTrigger, InputManager>();
  types.AddAs<UIManager>("EventFrame.UIManager");  // the script-side windows have a UIManager, too
}

}  // namespace game
