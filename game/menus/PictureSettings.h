#pragma once

namespace game {

// Gives the engine the shadows and the quality that PrefSetting holds.
void ApplyPictureSettings();

}  // namespace game
