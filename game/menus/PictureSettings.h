#pragma once

namespace game {

// ApplyPictureSettings gives the engine the shadows and the quality that PrefSetting holds.
void ApplyPictureSettings();

}  // namespace game
