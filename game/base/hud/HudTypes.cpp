#include "game/base/hud/HudTypes.h"

#include "game/base/hud/DayDial.h"
#include "game/base/hud/HoverView.h"
#include "game/base/hud/InfoText.h"
#include "game/base/hud/MainPanelView.h"
#include "game/base/hud/MsgBoxTipView.h"
#include "game/base/hud/ProgressBarView.h"

namespace game {

void RegisterHudTypes(TypeTable& types) {
  types.Add<MsgBoxTipView, ShowStringType, HoverView, InfoText, DayDial, MainPanelView, ProgressBarView>();
}

}  // namespace game
