#include "game/battle/views/PlacePreview.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/places/BattlePlace.h"
#include "game/battle/views/PlaceView.h"

namespace game {

void PlacePreview::OnStarted() {
  const auto place = BattlePlace::Load(scene);
  Owner().Add<PlaceView>().Show(place->drawing);
  for (const ThingWrapper& thing : place->things)
    SceneGoods::CreatGoodsGOPVP(thing.modelName, thing.Position(), thing.Forward(), &Owner(), thing.modelRoot);
}

TYPES(PlacePreview);

}  // namespace game
