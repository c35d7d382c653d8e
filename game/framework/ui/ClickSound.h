// SoundClip_UI lists the kinds of sound that a button makes. The application root says what each one plays
// (UIBases::SetClips).
#pragma once

#include "engine/core/Type.h"

namespace game {

enum class SoundClip_UI : uint8_t { Normal_btn_c1, Normal_btn_c2 };
ENUM(SoundClip_UI, Normal_btn_c1, Normal_btn_c2)

}  // namespace game
