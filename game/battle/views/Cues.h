// What is heard and seen for a moment at a place of a battle or a stop. Nothing happens while a battle catches up.
#pragma once

#include "game/Common.h"

namespace game::cue {

// A clip of AudioClips/Sound. It fades with the distance, and never has quite the same pitch.
void Sound(std::string_view clip, Vec3 at, float volume = 1, float pitch = 1);
void Fist(Vec3 at);  // through the air
// A template of Effects/Battle, which plays once.
void Burst(std::string_view effect, Vec3 at);
// Knocks the camera so many metres aside; following brings it back.
void Jolt(Vec3 offset);
// How long both stand still when a blow lands, so that its weight is felt.
inline constexpr float kImpact = 0.07f;
// The figure stops dead, is knocked back, squashed and turns red, briefly. Only its body moves, and
// goes back to its own tint.
void Flinch(Object& figure, Color tint = Color::White());

}  // namespace game::cue
