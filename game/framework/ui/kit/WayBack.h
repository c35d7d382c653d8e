// The way back: a window that closes when it opens the next one comes back when the player leaves that one, so that
// Escape always goes back by one window.
#pragma once

#include "game/Common.h"
#include "game/framework/ui/WindowID.h"

namespace game {

class UIPanel;

namespace kit {

// LeadOn closes a window and calls `open`, which opens the next one in its place. If the player leaves that one by its
// cross or with Escape, the first comes back. If code closes it, because the player has done something there, the first
// stays closed.
void LeadOn(UIPanel& from, const Action<>& open);
void LeadOnFrom(WindowID from, const Action<>& open);  // for scripts, as UIWindows.LeadOn

// LeaveWindow does what the cross does, for a further button of the window.
void LeaveWindow(UIPanel& window);

// IsComingBack is true while a window is opened because the player has come back to it. It then keeps what was chosen.
bool IsComingBack();

// ForgetWayBack is for code that leaves a window without the player.
void ForgetWayBack(const UIPanel& window);

// UIWindows calls NoteOpening before it shows a window, and ForgetWaysTo when a thing that windows show is gone.
void NoteOpening(WindowID window);
void ForgetWaysTo(const std::string& thing);

}  // namespace kit
}  // namespace game
