#include "game/base/hud/HudTypes.h"

#include "game/base/hud/HoverView.h"
#include "game/base/hud/MsgBoxTipView.h"

namespace game {

void RegisterHudTypes(TypeTable& types) {
  types.Add<MsgBoxTipView, ShowStringType, HoverView>();
}

}  // namespace game
