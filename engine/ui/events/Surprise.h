// Whom a press is meant for. What comes up by itself is not what the player is just pressing at, so for a moment it
// hears no press.
#pragma once

#include <optional>

namespace engine {
class Object;
}

namespace engine::ui {

// Says of all that happens while it lives whether it is the player's doing: a press is being handled, or the answer to
// what he has asked for by one.
class Doing {
 public:
  explicit Doing(bool isHis);
  Doing(const Doing&) = delete;
  ~Doing();

 private:
  std::optional<bool> outer_;
};
void NoteAskedKey();  // a component has asked for a key, and he has just pressed it: so is the rest of this frame
bool IsHisDoing();

// For whatever has come up by itself, or has something else now where he may be pressing.
void IgnorePresses(Object& place);
bool IgnoresPresses(const Object* hit);
bool IgnoresKeys();  // it covers the game, whose keys they were

}  // namespace engine::ui
