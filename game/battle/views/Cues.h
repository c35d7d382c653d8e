// A cue is what is heard or seen for a moment at a place of a battle or a stop. There are no cues while a battle
// catches up.
#pragma once

#include "game/Common.h"

namespace game::cue {

// Sound plays a clip of AudioClips/Sound. It fades with the distance, and its pitch varies a little.
void Sound(std::string_view clip, Vec3 at, float volume = 1, float pitch = 1);
void Fist(Vec3 at);  // the sound of a fist through the air
// Burst plays a template of Effects/Battle once.
void Burst(std::string_view effect, Vec3 at);
// Jolt knocks the camera `offset` metres aside; following its target brings the camera back.
void Jolt(Vec3 offset);
// How many seconds the attacker and the victim stand still when a blow lands, so that its weight is felt.
inline constexpr float kImpact = 0.07f;
// Flinch stops the figure for a moment, knocks it back, squashes it and turns it red. Only the figure's body moves, and
// `tint` is the colour that it returns to.
void Flinch(Object& figure, Color tint = Color::White());

}  // namespace game::cue
