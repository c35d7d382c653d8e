// PVEGameObj lists the objects that have an icon on the radar. A scene says "PVEMiniMap_GameObj": {"icon_Sprite":
// "car"} on such an object.
#pragma once

#include "engine/ui/Sprite.h"
#include "engine/ui/visuals/Image.h"
#include "game/Common.h"

namespace game {

class IPVEMiniMapGameObj {
 public:
  virtual ~IPVEMiniMapGameObj() = default;

  virtual ui::SpritePtr icon() const = 0;
  virtual Object* obj() const = 0;
  virtual Vec3 objPosition() const = 0;
  virtual float Scale() const = 0;

  engine::Ref<engine::ui::Image> image;  // the object's icon, while the radar shows one
};

class PVEGameObj : public Hookable {
 public:
  std::vector<Ref<IPVEMiniMapGameObj>> gameObjects;
  FIELDS(PVEGameObj, gameObjects)

  static PVEGameObj& Instance();
  void AddObj(IPVEMiniMapGameObj* marker);
  void Remove(IPVEMiniMapGameObj* marker);
};

// PVEMiniMap_GameObj keeps its object on the radar for as long as it is enabled.
class PVEMiniMap_GameObj : public Component, public IPVEMiniMapGameObj {
 public:
  std::string icon_Sprite;
  float scale = 1;
  FIELDS(PVEMiniMap_GameObj, icon_Sprite, scale)

  ui::SpritePtr icon() const override;
  Object* obj() const override;
  Vec3 objPosition() const override;
  float Scale() const override {
    HOOK_INLINE(&PVEMiniMap_GameObj::Scale, this);
    return scale;
  }

  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;
};

}  // namespace game
