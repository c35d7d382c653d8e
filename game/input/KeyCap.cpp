/*
 * Writes a key's caption on a node, at once through ShowKeyCap and again when KeyInput calls its
 * reset actions.
 */
#include "game/input/KeyCap.h"

#include "game/core/GlobalConfig.h"
#include "game/input/KeyInput.h"

namespace game {

void KeyCap::OnCreated() {
  KeyInput::AttachResetAction(Act<&KeyCap::Show>(this));
}

void KeyCap::OnDestroyed() {
  KeyInput::RemoveResetAction(Act<&KeyCap::Show>(this));
}

void KeyCap::Show() {
  // If E is bound to Up, for example, OfferKey is None and the cap of an offer is hidden.
  const Key key = button == KeyBtn::None ? KeyInput::OfferKey() : KeyInput::AnsweringKey(button);
  kit::Node(this).Show(key != Key::None && !GlobalConfig::IsOnPhone()).Text(KeyInput::CaptionOf(key));
}

void ShowKeyCap(kit::Node cap, KeyBtn button) {
  if (!cap) return;
  auto& shown = cap.Get()->GetOrAdd<KeyCap>();
  // Set before Show, because a new KeyCap has None and would show the offer's key.
  shown.button = button;
  shown.Show();
}

void ShowOfferKeyCap(kit::Node cap) {
  ShowKeyCap(cap, KeyBtn::None);
}

TYPES(KeyCap);

}  // namespace game
