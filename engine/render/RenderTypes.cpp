#include "engine/render/RenderTypes.h"

#include "engine/render/Camera.h"
#include "engine/render/Daylight.h"
#include "engine/render/Lamp.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Model.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/TypeTable.h"

namespace engine {

void RegisterRenderTypes(TypeTable& types) {
  types.Add<Camera, Daylight, Lamp, LineRenderer, Model, SpriteRenderer, Facing>();
}

}  // namespace engine
