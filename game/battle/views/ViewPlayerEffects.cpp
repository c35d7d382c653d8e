// A player's weapons, particles and sounds, how the fog hides the figure, and what the HUD reads of it.
#include "engine/core/Strings.h"
#include "engine/render/Model.h"
#include "engine/scene/Layers.h"
#include "game/battle/views/Cues.h"
#include "game/battle/views/Res.h"
#include "game/battle/views/ViewService.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/data/tables/rows/Texts.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/UIWindows.h"

namespace game {
namespace {

// The effects of the body, by FxEnum, from Hurt on.
constexpr const char* kBodyEffects[] = {Res::_Fx_Attack_Hurt, Res::_Fx_Attack_DefineHurt,
                                        Res::_Fx_HpRecove,    Res::_Fx_VitRecover,
                                        Res::_Fx_Stun,        Res::_Fx_Radiation};
// The rings that show noise, by RoleNoiseState, from Level_One on.
constexpr const char* kNoiseRings[] = {Res::_Noise_Lv1, Res::_Noise_Lv2, Res::_Noise_Lv3, Res::_Noise_Lv4,
                                       Res::_Noise_Lv5};

struct WeaponLook {
  const char* part = "";
  AudioClipDataBase RoleAudioSources::*light = nullptr;
  AudioClipDataBase RoleAudioSources::*skill = nullptr;
  const char* hit = "";
};
// The parts and sounds of weapons, by WeaponCommonType.
constexpr WeaponLook kWeaponLooks[] = {
    {.hit = "hit_bat"},
    {Res::_BatWeapon, &RoleAudioSources::bat_Light, &RoleAudioSources::bat_Skill, "hit_bat"},
    {Res::_AxeWeapon, &RoleAudioSources::axe_Light, &RoleAudioSources::axe_Skill, "hit_axe"},
    {Res::_KnifeWeapon, &RoleAudioSources::knife_Light, &RoleAudioSources::knife_Skill, "hit_knife"},
};
constexpr const char* kWeaponMoves[] = {"Atk_1", "Atk_2", "Skill"};

constexpr float kBlowJolt = 0.16f, kHurtJolt = 0.22f;
constexpr Color kXray = Color::Hex(0x7CC7C6);

void PutOnLayer(Object& object, int layer) {
  object.layer = layer;
  for (int i = 0; i < object.ChildCount(); ++i) PutOnLayer(object.Child(i), layer);
}

// A hero looks alike for every player, so all figures but the local player's are tinted, by the player's slot in the
// match.
constexpr Color kTints[] = {Color::Hex(0xFFB7A3), Color::Hex(0x9FC2FF), Color::Hex(0xC9F09A),
                            Color::Hex(0xE2B2FF), Color::Hex(0xFFE27A), Color::Hex(0x8FE8DC)};

// NameOfRobot joins two words, like the names that the game proposes to players. It gives the same name on every
// client, and no two robots of a match the same second word.
std::string NameOfRobot(int actorNr, int randomSeed) {
  const auto begins = StaticData::Current().AllStaticFix<FirstNameFix>().Values();
  const auto ends = StaticData::Current().AllStaticFix<SecondNameFix>().Values();
  if (begins.empty() || ends.empty()) return "";
  const size_t number = size_t(randomSeed & INT32_MAX) + size_t(actorNr);
  return begins[number * 7 % begins.size()]->FirstName + ends[number % ends.size()]->SecondName;
}

float ShareOf(FP part, FP whole) {
  return whole > 0 ? (part / whole).ToFloat() : 0;
}

}  // namespace

void ViewPlayer::SetUpEffects() {
  soundPlayer = &Owner().Add<SoundPlayer>();
  soundPlayer->Init();
  clips_ = Resources::Load<RoleAudioSources>(RoleAudioSources::kPath);
  if (!clips_) clips_ = std::make_shared<RoleAudioSources>();
  soundPlayer->search = clips_->search;
  ChangeSound(0);

  stoneSkill = Owner().FindChild("StoneSkill");
  if (stoneSkill) stoneSkill->SetActive(false);
  SetParticleState(Group(""), false);
  for (const Ref<ParticleSystem>& trail : Group("WeaponEffect")) trail->Owner().SetLocalScale({});
  for (size_t kind = 1; kind < std::size(kWeaponLooks); ++kind) {
    Object* model = Owner().FindBelow(kWeaponLooks[kind].part);
    if (model) model->SetLocalScale({});
    weaponDic.Set(WeaponCommonType(kind), model);
  }
}

void ViewPlayer::ChooseVoice() {
  const RoleFix* hero = StaticData::Current().StaticFix<RoleFix>(selfEntity->role().RoleId);
  const bool female = hero && hero->IsWoman();
  soundPlayer->hurt = female ? clips_->heart_female : clips_->heart_male;
  soundPlayer->move_Jogging = female ? clips_->heavybreath_female : clips_->heavybreath_male;
}

void ViewPlayer::ChooseColour() {
  Object* figure = selfEntity->isMain() ? nullptr : Owner().FindChild("figure");
  if (Model* model = figure ? figure->Get<Model>() : nullptr)
    model->colour = tint_ = kTints[size_t(selfEntity->role().index) % std::size(kTints)];
}

const ViewPlayer::FxGroup& ViewPlayer::Group(const std::string& name) {
  if (const FxGroup* known = groups_.Find(name)) return *known;
  FxGroup& group = groups_[name];
  if (const Object* node = Owner().FindChild(name.empty() ? "Effect" : "Effect/" + name))
    for (ParticleSystem* system : ParticleSystem::Group(*node)) group.push_back(system);
  return group;
}

void ViewPlayer::OnViewWeaponUseId(PlayerEntity& entity, int id) {
  HOOK(&ViewPlayer::OnViewWeaponUseId, this, entity, id);
  const WeaponCommonFix* row = StaticData::Current().GetWeaponCommonFix().Get(id).get();
  if (!row || size_t(row->WeaponType) >= std::size(kWeaponLooks)) return;
  weapon_ = row->WeaponType;
  const bool armed = weapon_ != WeaponCommonType::None;
  for (const auto& [kind, model] : weaponDic)
    if (model) model->SetLocalScale(kind == weapon_ ? Vec3::One() : Vec3{});
  if (Object* tool = Owner().FindBelow("tool")) tool->SetActive(!armed);

  const WeaponLook& look = kWeaponLooks[size_t(weapon_)];
  soundPlayer->weapon_Light = armed ? *clips_.*look.light : AudioClipDataBase{};
  soundPlayer->weapon_Skill = armed ? *clips_.*look.skill : AudioClipDataBase{};
  for (size_t move = 0; move < weaponGroups_.size(); ++move) {
    weaponGroups_[move] = Group(
        fmt::format("WeaponEffect/{0}/Lv{1}/{0}_Lv{1}_{2}", EnumName(weapon_), int(row->Level), kWeaponMoves[move]));
    for (const Ref<ParticleSystem>& trail : weaponGroups_[move]) trail->Owner().SetLocalScale(Vec3::One());
  }
}

void ViewPlayer::SetFx(FxEnum fx, SetFxState state, float speed) {
  HOOK_OVER(&ViewPlayer::SetFx, IPlayerView::SetFx, this, fx, state, speed);
  if (fx < FxEnum::AtkLight1 || fx > FxEnum::Radiation) return;
  const FxGroup& group =
      fx < FxEnum::Hurt ? weaponGroups_[size_t(fx)] : Group(kBodyEffects[int(fx) - int(FxEnum::Hurt)]);
  if (state == SetFxState::SetSpeed) SetParticleSpeed(group, speed);
  if (state == SetFxState::RealeaseSpeed) ReleaseParticleSpeed(group, speed);
  if (state == SetFxState::Stop) SetParticleState(group, false);
  if (state != SetFxState::Play) return;

  SetParticleState(group, true);
  if (fx == FxEnum::DefineHurt) cue::Sound("step_metal_1", position(), 1, 1.3f);
  if (fx == FxEnum::HpRe || fx == FxEnum::VitRe) cue::Sound("drink", position(), soundPlayer->changeVolume);
  if (fx != FxEnum::Hurt) return;
  cue::Flinch(Owner(), tint_);
  soundPlayer->Play_Hurt();
  if (selfEntity && selfEntity->isMain()) cue::Jolt(Vec3::Up() * -kHurtJolt);
}

void ViewPlayer::SetParticleState(const FxGroup& group, bool play) {
  HOOK(&ViewPlayer::SetParticleState, this, group, play);
  for (const Ref<ParticleSystem>& system : group)
    if (system) play ? system->Play() : system->Stop();
}

void ViewPlayer::SetParticleSpeed(const FxGroup& group, float speed) {
  HOOK(&ViewPlayer::SetParticleSpeed, this, group, speed);
  for (const Ref<ParticleSystem>& system : group)
    if (system && speed != 0) system->speed *= speed;
}

void ViewPlayer::ReleaseParticleSpeed(const FxGroup& group, float speed) {
  HOOK(&ViewPlayer::ReleaseParticleSpeed, this, group, speed);
  if (speed != 0) SetParticleSpeed(group, 1 / speed);
}

void ViewPlayer::PlayNoiseParticle(RoleNoiseState state) {
  HOOK_OVER(&ViewPlayer::PlayNoiseParticle, IPlayerView::PlayNoiseParticle, this, state);
  if (state == currNoiseState) return;
  const auto switchRing = [this](RoleNoiseState level, bool on) {
    if (const size_t ring = size_t(level) - 1; ring < std::size(kNoiseRings))
      SetParticleState(Group(kNoiseRings[ring]), on);
  };
  switchRing(std::exchange(currNoiseState, state), false);
  switchRing(state, true);
}

void ViewPlayer::PlayRadiation(float time) {
  HOOK_OVER(&ViewPlayer::PlayRadiation, IPlayerView::PlayRadiation, this, time);
  if (!std::exchange(radiationIsPlay, true)) SetFx(FxEnum::Radiation, SetFxState::Play);
  radiationShowCd = time;
}

void ViewPlayer::CheckRadiation() {
  HOOK(&ViewPlayer::CheckRadiation, this);
  if (radiationShowCd > 0)
    radiationShowCd -= Clock::Delta();
  else if (std::exchange(radiationIsPlay, false))
    SetFx(FxEnum::Radiation, SetFxState::Stop);
}

void ViewPlayer::BlowLanded() {
  cue::Sound(kWeaponLooks[size_t(weapon_)].hit, position(), 1, weapon_ == WeaponCommonType::None ? 0.75f : 1);
  if (anim) anim->Hold(cue::kImpact);
  if (selfEntity->isMain()) cue::Jolt(rotation() * kBlowJolt);
}

void ViewPlayer::SetHideState(FovHideState state) {
  HOOK(&ViewPlayer::SetHideState, this, state);
  const bool hide = state == FovHideState::Hide;
  if (state == FovHideState::None || std::exchange(isLayerHide, hide) == hide) return;
  PutOnLayer(Owner(), hide ? Layers::Number(kUnseenLayer) : Layers::kDefault);
}

void ViewPlayer::InitXrayShader() {
  HOOK(&ViewPlayer::InitXrayShader, this);
  for (Model* model : Owner().GetAllBelow<Model>(Inactive::Include)) model->silhouette = kXray;
}

// The player's sounds.

void ViewPlayer::SoundOut(PlayerAnimState state) {
  using enum PlayerAnimState;
  const auto play = [this](std::string_view clip, float pitch = 1) { cue::Sound(clip, position(), 1, pitch); };
  if (state == Atk_Quan_1 || state == Atk_Quan_2) cue::Fist(position());
  if (state >= Atk_Bat_1 && state <= Atk_Knife_2) soundPlayer->Play_Weapon_Light();
  if (state >= Atk_Skill_Bat_1 && state <= Atk_Skill_Dao_1) soundPlayer->Play_Weapon_Skill();
  if (state == ThrowStone) play("throw");
  if (state == UseItem || state == Eat) play("eat");
  if (state == MakeStuff) play("repair");
  if (state == Defence || state == ChangeWeapon) play("step_metal_2", 1.4f);
  if (state != LayDown_Forward && state != LayDown_Back && state != Die) return;
  state == Die ? play("death") : play("hit_bat", 0.55f);
  if (!isLayerHide) cue::Burst("Puff", position());
}

// SoundSteps plays two steps in each round of the clip. Sneaking is silent.
void ViewPlayer::SoundSteps() {
  using enum PlayerAnimState;
  if (!anim || (oldState != Move_Normal && oldState != Move_Sprint && oldState != Move_Jogging)) return;
  const AnimatorStateInfo& playing = anim->CurrentState();
  const int steps = playing.name.starts_with("Move") ? int(playing.normalizedTime * 2 + 0.5f) : 0;
  if (std::exchange(steps_, steps) >= steps || soundPlayer->changeVolume <= 0) return;
  oldState == Move_Sprint ? soundPlayer->Play_Move_GoghstRun() : soundPlayer->Play_Move_Run();
  if (oldState == Move_Sprint) SetParticleState(Group("Dust"), true);
}

void ViewPlayer::ChangeSound(int roomId) {
  HOOK_OVER(&ViewPlayer::ChangeSound, IPlayerView::ChangeSound, this, roomId);
  soundPlayer->move_Run = roomId ? clips_->move_Run_In : clips_->move_Run_Out;
  soundPlayer->move_GhostRun = roomId ? clips_->move_GhostRun_In : clips_->move_GhostRun_Out;
}

void ViewPlayer::SearchSound(bool on) {
  HOOK_OVER(&ViewPlayer::SearchSound, IPlayerView::SearchSound, this, on);
  soundPlayer->SearchSound(on);
}

void ViewPlayer::JoggingSound(bool on) {
  on ? soundPlayer->Play_Move_Jogging() : soundPlayer->Stop_Move_Jogging();
}

void ViewPlayer::SetVolume(float factor) {
  soundPlayer->SetVolume(factor);
}

// These functions must work without the entity, because the HUD may ask for a frame longer than the entity lives.

Vec3 ViewPlayer::ScreenPoint() const {
  HOOK_AS("ViewPlayer.get_ScreenPoint", &ViewPlayer::ScreenPoint, this);
  return UIWindows::WorldToCanvasPoint(position() + Vec3::Up() * hpBarOffest);
}

float ViewPlayer::HpRate() const {
  HOOK_AS("ViewPlayer.get_HpRate", &ViewPlayer::HpRate, this);
  return selfEntity ? ShareOf(selfEntity->truth().currHp, selfEntity->Value(Prop_PVP::HP)) : 0;
}

BloodType ViewPlayer::GetBloodType() const {
  HOOK_AS("ViewPlayer.get_BloodType", &ViewPlayer::GetBloodType, this);
  return selfEntity && selfEntity->isMain() ? BloodType::Main : BloodType::Monster;
}

bool ViewPlayer::LayerHide() const {
  HOOK_AS("ViewPlayer.get_LayerHide", &ViewPlayer::LayerHide, this);
  return isLayerHide;
}

float ViewPlayer::DisableHpRate() const {
  HOOK_AS("ViewPlayer.get_DisableHpRate", &ViewPlayer::DisableHpRate, this);
  return selfEntity ? selfEntity->Value(Prop_PVP::RADIATION).ToFloat() / 100 : 0;
}

float ViewPlayer::VitRate() const {
  HOOK_AS("ViewPlayer.get_VitRate", &ViewPlayer::VitRate, this);
  if (!selfEntity) return 0;
  const PassData* predicted = selfEntity->Find<OperateDataComponent>();
  return ShareOf((predicted ? *predicted : selfEntity->sync()).motionData.currVit, selfEntity->Value(Prop_PVP::ENERGY));
}

std::string ViewPlayer::Name() const {
  HOOK(&ViewPlayer::Name, this);
  if (!selfEntity || selfEntity->isMain()) return "";
  const RelayRoleNet& role = selfEntity->role();
  const BattleWorld* battle = BattleWorld::CurrentIfAny();
  if (role.roleControl == RoleControl::Robot) return NameOfRobot(role.actorNr, battle ? battle->match.randomSeed : 0);
  return ReplaceAll(role.NickName, "<", "＜");  // a name that another player has typed must not be read as tags
}

Vec3 ViewPlayer::Point() const {
  HOOK_AS("ViewPlayer.get_Point", &ViewPlayer::Point, this);
  return selfEntity && selfEntity->truth().roomId == ViewService::RoomInView() ? position() : Res::_FakePos;
}

RoleNoiseState ViewPlayer::NoiseLv() const {
  HOOK_AS("ViewPlayer.get_NoiseLv", &ViewPlayer::NoiseLv, this);
  return selfEntity ? selfEntity->truth().noiseData.noiseState : RoleNoiseState::None;
}

}  // namespace game
