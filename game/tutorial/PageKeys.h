// The keys that turn the pages of a talk: Space, Enter, and E for whoever has the left hand on W A S D.
#pragma once

namespace game {

bool TurnsPage();  // not while a question lies over the talk

}  // namespace game
