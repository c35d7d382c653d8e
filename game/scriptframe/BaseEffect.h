// BaseEffect is a visual effect. Its object comes from the pool and goes back there when the effect is deleted, by its
// owner or at the end of its lifetime. Without a description the effect stands for the parent object itself.
#pragma once

#include "game/core/Singleton.h"
#include "game/scriptframe/AssetConfigs.h"
#include "game/scriptframe/Owned.h"
#include "game/scriptframe/TimerManager.h"

namespace engine::ui {
class Canvas;
}

namespace game::scriptframe {

class BaseEffect : public Entry, public IDelete {
 public:
  using Config = std::shared_ptr<EffectConfig::Config>;

  Ref<Object> gameObject;  // null until it has arrived, and after deletion
  FIELDS(BaseEffect, gameObject)

  // `create_callback` gets the object, or null; it may be called inside __init.
  void __init(Object* parent_trans, Config effect_config, Action<Object*> create_callback);

  // A setting that is made before the object has arrived is not applied to it.
  const std::string& GetSortingLayerName() const { return sortingLayerName_; }
  void SetSortingLayerName(const std::string& sorting_layer_name);
  int GetSortingOrder() const { return sortingOrder_; }
  void SetSortingOrder(int sorting_order);

  void Delete() override;
  void OnCreate() {}
  virtual void OnDestroy() {}

 private:
  void InitEffect(Object* go);
  void TimerAction(const script::Value& obj);
  std::vector<ui::Canvas*> GetRenderers() const;

  Ref<Object> parent_;
  Config config_;
  std::string sortingLayerName_;
  int sortingOrder_ = 0;
  Ref<Timer> timer_;
};

class EffectManager : public Singleton<EffectManager> {
 public:
  FIELDS(EffectManager)
};

}  // namespace game::scriptframe
