// The keys that turn a page and agree to a place: Space, Enter, and E for whoever has the left hand on W A S D.
#pragma once

namespace game {

class UIPanel;

// As the key comes up, so that its press is over before the window uncovers what else would answer to it. Not while
// something lies over the window.
bool SaysYes(const UIPanel& window);

}  // namespace game
