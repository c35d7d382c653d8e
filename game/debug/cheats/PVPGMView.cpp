/*
 * Polls a table of keypad keys once a frame and applies the matching change straight to the local
 * player of the running match. Each row pairs a key with a plain function pointer, so another
 * cheat needs only another row. The changes go into the player entity or through the rule
 * services, and nothing is sent from here.
 */
#include "game/debug/cheats/PVPGMView.h"

#include "engine/core/Format.h"
#include "engine/input/Input.h"
#include "game/battle/rules/HpService.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/world/BattleWorld.h"
#include "game/framework/ui/kit/Node.h"

namespace game {
namespace {

constexpr TxT kKeys{27012};

struct CheatKey {
  Key key{};
  void (*act)(PlayerEntity&) = nullptr;
};

template <int kChange>
void Heal(PlayerEntity& player) {
  Service<HpService>().AddPlayerCurrHp(player, kChange);
}

template <int kChange>
void Irradiate(PlayerEntity& player) {
  Service<HpService>().AddPlayerRadiation(player, kChange);
}

template <int kFirst>
void GiveMaterials(PlayerEntity& player) {
  // GiveMaterials<1001> calls SetItem with 1 for the ids 1001, 1002 and 1003.
  for (int id = kFirst; id < kFirst + 3; ++id) Service<ItemService>().SetItem(player, ItemType::Material_Battle, id, 1);
}

constexpr CheatKey kCheatKeys[] = {
    {Key::Keypad2, [](PlayerEntity& player) { player.sync().motionData.moveSpeedFactor *= 4; }},
    {Key::Keypad3, Irradiate<50>},
    {Key::Keypad4, Irradiate<-50>},
    {Key::Keypad5, Heal<50>},
    {Key::Keypad6, Heal<-50>},
    {Key::Keypad8, GiveMaterials<1001>},
    {Key::Keypad9, GiveMaterials<2001>},
};

}  // namespace

void PVPGMView::Initial() {
  HOOK_OVER(&PVPGMView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  kit::Node(this)["txt_Keys"].Text(Format(TxTExtensions::txt(kKeys)));
}

void PVPGMView::OnFrame() {
  const GameServices* battle = GameServices::sharedInstance();
  const auto* players = battle ? battle->GetService<PlayerService>() : nullptr;
  // Without a battle or a main player the keys do nothing.
  if (!players || !players->mainPlayer) return;
  for (const auto& [key, act] : kCheatKeys)
    if (Input::WentDown(key)) act(*players->mainPlayer);
}

TYPES(PVPGMView);

}  // namespace game
