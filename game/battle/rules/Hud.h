// These functions are how rules speak to the HUD. A panel that fails must not end the tick, or this client would no
// longer agree with the others.
#pragma once

#include <functional>

#include "game/battle/entities/PlayerEntity.h"
#include "game/data/tables/TxT.h"
#include "game/framework/MsgCenter.h"

namespace game {

template <class... A>
void PostToHud(MsgId id, const A&... values) {
  Guarded("a panel of the battle", [&] { MsgCenter::SendMsgEasy(id, values...); });
}

// Tell posts a message only if `player` is the local player.
template <class... A>
void Tell(const PlayerEntity& player, MsgId id, const A&... values) {
  if (player.isMain()) PostToHud(id, values...);
}

// TellLine shows a line in the local player's message feed.
void TellLine(const PlayerEntity& player, TxT text);
// TellNote shows a note about what lies ahead of the player. It stays for some seconds, or until the player has gone
// on, the battle is over or `words`, which may change, returns none. A line of the feed is gone after two, which is too
// short for a sentence that the player has to think about.
void TellNote(const PlayerEntity& player, std::function<std::string()> words);
void TellNote(const PlayerEntity& player, const std::string& words);
// TellOfPlace shows a note about the whole place, which also stays when the player goes on.
void TellOfPlace(const PlayerEntity& player, std::function<std::string()> words);
void TellCastItems(const PlayerEntity& player);
// TellProgress opens the bar over the local player's head, which fills in `seconds`.
void TellProgress(PlayerEntity& player, FP seconds);
// IsAtWork says whether the local player has begun work, which the truth may not know of yet. The bar stands for it.
bool IsAtWork(const PlayerEntity& player);
// HideProgressWithoutWork is for the end of taming, and for that of a rollback, because the truth may never have begun
// the work that the bar stands for.
void HideProgressWithoutWork(const PlayerEntity& player);
void TellNoTouch(const PlayerEntity& player);
// RefreshPrompts has the local player's prompts worked out anew.
void RefreshPrompts(PlayerEntity& player);

// ShowLoss lets a number float up from the victim's bar, if `viewer` is the local player.
void ShowLoss(const PlayerEntity& viewer, DamageInfoType type, IView* victim, FP lost, bool critical = false);
// ShowHit does it for a hit between two players, who see the number in different colours.
void ShowHit(const PlayerEntity& attacker, PlayerEntity& victim, FP lost, bool critical = false);
// ShowGuarded shows the damage that has passed a guard, and the breath that the guard has cost.
void ShowGuarded(const PlayerEntity& attacker, PlayerEntity& victim, FP hpLost, FP vitLost);

}  // namespace game
