#include "game/battle/views/ThingView.h"

#include "engine/animation/ParticleSystem.h"
#include "engine/animation/Tweens.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Texture.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/text/SceneText.h"
#include "engine/ui/vector/Svg.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/views/Cues.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/MessageIds.h"
#include "game/framework/ui/UIWindows.h"

namespace game {
namespace {

constexpr float kLidSeconds = 0.25f;
constexpr float kLeavingSeconds = 0.3f;
constexpr float kGrowingSeconds = 5;
constexpr float kRootDepth = 2;
constexpr float kChestHeight = 0.9f;
constexpr int kIconPixels = 64;

std::shared_ptr<const Texture> TextureOf(const ui::SpritePtr& icon) {
  if (!icon || !icon->drawing) return icon ? icon->texture : nullptr;
  return std::make_shared<Texture>(kIconPixels, kIconPixels, Texture::Format::Rgba8,
                                   icon->drawing->Rasterise(kIconPixels, kIconPixels));
}

template <class T>
T* InChild(const Component& view, std::string_view name) {
  Object* child = view.Owner().FindBelow(name);
  return child ? child->Get<T>() : nullptr;
}

}  // namespace

void ThingView::Link(ThingState& thing) {
  state = &thing;
  sid_ = thing.goods.SID;
}

bool ThingView::HasClip(const char* name) const {
  const auto clips = anim ? engine::Resources::Load<ClipSet>(anim->clips) : nullptr;
  return clips && clips->Contains(name);
}

void ThingView::OnStarted() {
  HOOK_OVER(&ThingView::OnStarted, Component::OnStarted, this);
  if (HasClip(state_Normal)) {
    if (HasClip(state_Construct)) anim->Play(state_Construct, LoopMode::Once);
    anim->Queue(state_Normal, LoopMode::Loop);
  }
  if (HasClip(state_TargetPositionZ)) anim->Play(state_TargetPositionZ, LoopMode::Loop);
}

void ThingView::PlayHurtAnim() {
  if (HasClip(state_Hurt)) anim->Play(state_Hurt, LoopMode::Once);
  cue::Burst("Splinters", Owner().Position() + Vec3::Up() * kChestHeight);
}

void ThingView::Leave() {
  SetEnabled(false);
  PlayerEntity* taker = Handler();
  if (taker || !goingEffect.empty()) cue::Burst(taker ? "Find" : goingEffect, Owner().Position());
  if (taker || !goingSound.empty()) cue::Sound(taker ? "pick_up" : goingSound, Owner().Position());
  if (const Object* figure = taker ? taker->view().Figure() : nullptr)
    tween::Move(Owner(), figure->Position() + Vec3::Up() * kChestHeight, kLeavingSeconds);
  if (HasClip(state_Destruct)) anim->Play(state_Destruct, LoopMode::Once);
  tween::Scale(Owner(), {}, kLeavingSeconds).SetEase(Ease::InOutSine);
  Destroy(&Owner(), kLeavingSeconds);
}

PlayerEntity* ThingView::Handler() const {
  if (!sid_ || !BattleWorld::CurrentIfAny()) return nullptr;
  for (PlayerEntity* player : AllPlayers()) {
    const PlayerBehaviorState doing = player->state();
    if (doing == PlayerBehaviorState::ListItem && player->truth().listId == sid_) return player;
    if (BelongTo(doing, PlayerBehaviorState::Collect) && player->sync().motionData.sID == sid_) return player;
  }
  return nullptr;
}

void ContainerView::ShowWhatIsLeft() {
  const auto* container = dynamic_cast<ThingStatePVPSearchList*>(state.Get());
  emptied_ = container ? container->GetAllAndItem().empty() : !state->IsWorthTaking();
  if (!emptied_) return;
  if (Object* loot = Owner().FindBelow("loot")) loot->SetActive(false);
  if (container && container->isEmpty) return;  // it was empty from the start
  cue::Burst("Find", Owner().Position());
  cue::Sound("pick_up", Owner().Position());
}

void ContainerView::OnFrame() {
  if (open_ && !emptied_ && state) ShowWhatIsLeft();
  if (emptied_ || (Handler() != nullptr) == open_) return;
  open_ = !open_;
  cue::Sound(open_ ? "door_open" : "door_close", Owner().Position(), 0.6f, 1.25f);
  if (Object* lid = Owner().FindBelow("lid")) tween::Turn(*lid, {open_ ? 105.0f : 0, 0, 0}, kLidSeconds);
  if (Object* door = Owner().FindBelow("door")) tween::Turn(*door, {0, open_ ? 140.0f : 0, 0}, kLidSeconds);
}

void DroppedStackView::OnFrame() {
  const auto* stack = dynamic_cast<ThingStatePVPPickDrop*>(state.Get());
  if (!stack || shown_ == std::tuple(stack->type, stack->id, stack->num)) return;
  shown_ = {stack->type, stack->id, stack->num};
  const Item_Fix* item = StaticData::Current().FindItem(stack->type, stack->id);
  if (auto* sprite = InChild<SpriteRenderer>(*this, "Sprite")) {
    sprite->SetEnabled(item != nullptr);
    if (item) sprite->SetTexture(TextureOf(ui::Sprite::Load(item->atlasName, item->iconName)));
  }
  if (auto* count = InChild<ui::SceneText>(*this, "Txt")) count->text = item ? std::to_string(stack->num) : "";
}

void ThornView::Link(ThingState& thing) {
  ThingView::Link(thing);
  bush_ = dynamic_cast<ThingStatePVPThorn*>(&thing);
  Owner().SetLocalPosition(Owner().LocalPosition() - Vec3::Up() * kRootDepth);
  tween::MoveLocalAxis(Owner(), &Vec3::y, 0, kGrowingSeconds);
}

// OnStarted asks for the health bar, because things are made before the HUD is, and OnStarted comes a frame later.
void ThornView::OnStarted() {
  ThingView::OnStarted();
  PostToHud(PvP_RoleBloodBarPanel::SetWhichIHpBar, static_cast<IHpBar*>(this), true);
}

void ThornView::Leave() {
  PostToHud(PvP_RoleBloodBarPanel::SetWhichIHpBar, static_cast<IHpBar*>(this), false);
  ThingView::Leave();
}

void ThornView::OnFrame() {
  if (!bush_) return;
  HpBarTime = bush_->currDeadTime.ToFloat();
  if (std::exchange(burning_, bush_->burnData.inBurn) == bush_->burnData.inBurn) return;
  if (burning_) cue::Sound("glass", Owner().Position());  // the sound of the bottle of oil
  if (auto* fire = InChild<ParticleSystem>(*this, "Fire")) burning_ ? fire->Play() : fire->Stop();
  if (auto* crackle = InChild<AudioSource>(*this, "Fire")) burning_ ? crackle->Play() : crackle->Stop();
}

Vec3 ThornView::ScreenPoint() const {
  return UIWindows::WorldToCanvasPoint(Owner().Position() + Vec3{hpBarOffsetFactorX, hpBarOffsetFactorY, 0});
}

float ThornView::HpRate() const {
  return bush_ ? std::max(0.0f, (bush_->currHp / bush_->maxHp).ToFloat()) : 0;
}

void BaitView::OnStep() {
  const auto* special = dynamic_cast<ThingStatePVPSpecial*>(state.Get());
  const auto* bait = special ? dynamic_cast<TSPVP_TrapMeat*>(special->tspvp.get()) : nullptr;
  if (!bait || bait->time <= 0 || Owner().Position().y <= bait->pointEnd.y.ToFloat()) return;
  const float step = Clock::StepLength();
  flown += step;
  const Vec3 thrown =
      (bait->pointEnd - bait->pointStart).ToFloat() / bait->time - Vec3::Up() * (bait->g * bait->time / 2);
  Owner().SetPosition(Owner().Position() + (thrown + Vec3::Up() * (bait->g * flown)) * step);
}

void ScellectableBoxStatistics::OnDestroyed() {
  HOOK_OVER(&ScellectableBoxStatistics::OnDestroyed, Component::OnDestroyed, this);
  PostToHud(GameDescPanel::UpdateBoxNum, Owner().name);
}

// What pulls a thrown bait down, as scripts know it.
struct BaitFlight {
  static Vec3 get_Gravity(const TSPVP_TrapMeat& bait) {
    const auto* figure = bait.state && bait.state->obj ? bait.state->obj->Get<BaitView>() : nullptr;
    return figure ? Vec3::Up() * (bait.g * figure->flown) : Vec3();
  }
};
const bool kBaitFlightExposed = script::Expose<&BaitFlight::get_Gravity>("TSPVP_TrapMeat");

TYPES(ThingView, ContainerView, DroppedStackView, ThornView, BaitView, ScellectableBoxStatistics);

}  // namespace game
