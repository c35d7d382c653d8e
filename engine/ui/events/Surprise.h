// Surprises are windows and buttons that come up without the player's asking. A press at that moment was meant for what
// was there before, so they ignore presses until the player has had time to notice them.
#pragma once

#include <optional>

namespace engine {
class Object;
}

namespace engine::ui {

// CausedByPlayer tells, for as long as it lives, whether what happens is the player's doing: the handling of a press,
// or the answer to a request that a press has sent. Scopes nest.
class CausedByPlayer {
 public:
  explicit CausedByPlayer(bool isPlayer);
  CausedByPlayer(const CausedByPlayer&) = delete;
  ~CausedByPlayer();

 private:
  std::optional<bool> outer_;
};
// For a component that polls a key which opens something: the key went down, so the player causes the rest of this
// frame.
void NoteAskedKey();
bool IsCausedByPlayer();

// IgnorePresses starts the time in which `place`, which has come up or changed by itself, ignores presses.
void IgnorePresses(Object& place);
bool IgnoresPresses(const Object* hit);
// IgnoresKeys says whether such a place covers the game. The keys pressed now were meant for the game, so they are
// ignored too.
bool IgnoresKeys();

}  // namespace engine::ui
