#include "game/scriptframe/BaseEffect.h"

#include "engine/ui/Canvas.h"
#include "game/scriptframe/GameObjectPool.h"

namespace game::scriptframe {
namespace {

// A ScriptedEffect lives until the world ends or the effect is deleted, whether or not the script keeps it.
struct ScriptedEffect : BaseEffect {
  using All = std::vector<Owned<ScriptedEffect>>;

  static BaseEffect& New(Object* parent_trans, Config effect_config, Action<Object*> create_callback) {
    BaseEffect& effect = *PerWorld<All>().emplace_back(new ScriptedEffect);
    effect.__init(parent_trans, std::move(effect_config), std::move(create_callback));
    return effect;
  }

  void Delete() override {
    BaseEffect::Delete();
    std::erase_if(PerWorld<All>(), [this](const auto& each) { return each.get() == this; });
  }
};

const bool kBaseEffectExposed[] = {
    script::Expose<&BaseEffect::GetSortingLayerName, &BaseEffect::SetSortingLayerName, &BaseEffect::GetSortingOrder,
                   &BaseEffect::SetSortingOrder, &BaseEffect::Delete, &BaseEffect::OnCreate, &BaseEffect::OnDestroy>(),
    script::Expose<&ScriptedEffect::New>("BaseEffect")};

}  // namespace

void BaseEffect::__init(Object* parent_trans, Config effect_config, Action<Object*> create_callback) {
  parent_ = parent_trans;
  config_ = std::move(effect_config);
  if (!config_) {
    gameObject = parent_trans;
    return;
  }
  const std::string path = config_->EffectPath;
  GameObjectPool::Instance().GetGameObjectAsync(
      path, [self = Ref<BaseEffect>(this), path, create_callback](Object* go) {
        if (!self || !self->config_)
          return GameObjectPool::Instance().RecycleGameObject(path, go);  // the effect was deleted meanwhile
        self->InitEffect(go);
        create_callback(go);
      });
}

void BaseEffect::InitEffect(Object* go) {
  if (!go) return;
  gameObject = go;
  go->SetParent(parent_.Get(), Keep::Local);
  go->SetLocalPosition({});
  go->SetLocalRotation({});
  go->SetLocalScale(Vec3::One());
  if (config_->IsLoop || config_->LiveTime <= 0) return;
  timer_ = &TimerManager::Instance().GetTimer(config_->LiveTime, Act<&BaseEffect::TimerAction>(this), this, true, false,
                                              false);
  timer_->Start();
}

void BaseEffect::TimerAction(const script::Value& /*obj*/) {
  Delete();
}

// GetRenderers returns canvases, because only things on a canvas have a sorting order, and a canvas of their own
// carries it. In the scene, depth decides.
std::vector<ui::Canvas*> BaseEffect::GetRenderers() const {
  if (!gameObject || !gameObject->GetBelow<ui::Rectangle>(Inactive::Include)) return {};
  gameObject->GetOrAdd<ui::Canvas>().overrideSorting = true;
  return gameObject->GetAllBelow<ui::Canvas>(Inactive::Include);
}

void BaseEffect::SetSortingLayerName(const std::string& sorting_layer_name) {
  sortingLayerName_ = sorting_layer_name;
  for (ui::Canvas* renderer : GetRenderers()) renderer->sortingLayer = sorting_layer_name;
}

void BaseEffect::SetSortingOrder(int sorting_order) {
  sortingOrder_ = sorting_order;
  for (ui::Canvas* renderer : GetRenderers()) renderer->sortingOrder = sorting_order;
}

void BaseEffect::Delete() {
  OnDestroy();
  if (timer_) timer_->Stop();
  if (config_) GameObjectPool::Instance().RecycleGameObject(config_->EffectPath, gameObject.Get());
  config_ = nullptr;
  gameObject = nullptr;
  timer_ = nullptr;
  sortingLayerName_.clear();
  sortingOrder_ = 0;
}

const bool kEffectManagerExposed = script::Expose<&EffectManager::Instance>();

LIVE_FIELDS(BaseEffect, config_, sortingLayerName_, sortingOrder_, timer_);

}  // namespace game::scriptframe
