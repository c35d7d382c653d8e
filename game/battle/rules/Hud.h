// How rules speak to the HUD. A panel that fails must not end the tick, or this client would part from the others.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/data/tables/TxT.h"
#include "game/framework/MsgCenter.h"

namespace game {

template <class... A>
void PostToHud(MsgId id, const A&... values) {
  Guarded("a panel of the battle", [&] { MsgCenter::SendMsgEasy(id, values...); });
}

// Only if it is the local player.
template <class... A>
void Tell(const PlayerEntity& player, MsgId id, const A&... values) {
  if (player.isMain()) PostToHud(id, values...);
}

// A line in the local player's message feed.
void TellLine(const PlayerEntity& player, TxT text);
void TellCastItems(const PlayerEntity& player);
// Opens the bar over the local player's head that fills in so many seconds.
void TellProgress(PlayerEntity& player, FP seconds);
// After a rollback: the truth may never have begun what the bar was for.
void HideProgressWithoutWork(const PlayerEntity& player);
void TellNoTouch(const PlayerEntity& player);
// Has the local player's prompts worked out anew.
void RefreshPrompts(PlayerEntity& player);

// The number that floats up from the victim's bar, if `viewer` is the local player.
void ShowLoss(const PlayerEntity& viewer, DamageInfoType type, IView* victim, FP lost, bool critical = false);
// The same for a hit between two players: each sees it in their own colour.
void ShowHit(const PlayerEntity& attacker, PlayerEntity& victim, FP lost, bool critical = false);
// What has passed a guard, and the breath that it has cost.
void ShowGuarded(const PlayerEntity& attacker, PlayerEntity& victim, FP hpLost, FP vitLost);

}  // namespace game
