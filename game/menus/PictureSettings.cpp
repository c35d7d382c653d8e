#include "game/menus/PictureSettings.h"

#include "engine/render/Graphics.h"
#include "engine/render/Lighting.h"
#include "game/data/local/PrefSetting.h"

namespace game {

void ApplyPictureSettings() {
  constexpr int kNoShadows = 1, kHardShadows = 2;
  const PrefSetting& settings = PrefSetting::PS();
  if (const int shadows = settings.Q_Shadow(); shadows == kNoShadows || shadows == kHardShadows)
    PerWorld<Lighting>().shadows = shadows == kHardShadows;

  // The models have no textures, so the three steps of the texture setting choose smoother edges and finer shadows
  // instead. Smooth edges cost a processor four times the work, so that there only the last step has them.
  Graphics& graphics = PerWorld<Graphics>();
  const Quality medium{.samples = graphics.DrawsInSoftware() ? 0 : 4, .shadowResolution = 2048};
  const Quality steps[] = {Quality::Thrifty(), medium, {}};
  graphics.SetQuality(steps[std::clamp(settings.Q_Texture(), 1, 3) - 1]);
}

}  // namespace game
