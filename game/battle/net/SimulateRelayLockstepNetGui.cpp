/*
 * Shows a SlowLine's settings in a window and lets testers change them. OpenFor loads the window
 * and gives it the peer, OnStarted copies the peer's values into the widgets and from then on
 * writes changes back, and OnFrame refreshes the texts from the peer.
 */
#include "game/battle/net/SimulateRelayLockstepNetGui.h"

#include "engine/core/Format.h"
#include "game/framework/Resources.h"

namespace game {

void SimulateRelayLockstepNetGui::OpenFor(SlowLine& peer) {
  const Ref<Object> screen = Resources::LoadGO("UIPanel/Utility/NetworkSimulator");
  // OnStarted uses Peer without a test for null, so Peer must be set before that runs.
  screen->FindBelow("Window")->Add<SimulateRelayLockstepNetGui>().Peer = &peer;
}

void SimulateRelayLockstepNetGui::OnStarted() {
  HOOK_OVER(&SimulateRelayLockstepNetGui::OnStarted, Component::OnStarted, this);
  Child<ui::Toggle>("Simulate").SetOn(Peer->simulateLag);
  Child<ui::Slider>("Lag").SetValue(float(Peer->latency));
  Child<ui::Slider>("Jit").SetValue(float(Peer->jitter));
  Child<ui::Toggle>("Simulate").changed.Add([peer = Peer](bool on) { peer->simulateLag = on; });
  Child<ui::Slider>("Lag").changed.Add([peer = Peer](float value) { peer->latency = int(value); });
  Child<ui::Slider>("Jit").changed.Add([peer = Peer](float value) { peer->jitter = int(value); });
}

void SimulateRelayLockstepNetGui::OnFrame() {
  HOOK_OVER(&SimulateRelayLockstepNetGui::OnFrame, Component::OnFrame, this);
  // Hiding only changes the scale, so OnFrame goes on running and notices when Visible is set
  // again.
  Owner().SetLocalScale(Visible ? Vec3{1, 1, 1} : Vec3());
  Child<ui::Text>("txt_Ping")
      .SetText(Peer ? Format("RTT:{0,4}{1}", Peer->PingVal(), Peer->Statistics()) : "No peer to communicate with. ");
  if (!Peer) return;
  Child<ui::Text>("txt_Lag").SetText(Format("Lag {0}", Peer->latency));
  Child<ui::Text>("txt_Jit").SetText(Format("Jit {0}", Peer->jitter));
}

void SimulateRelayLockstepNetGui::OnEvent(ui::EventKind, const ui::Event& event) {
  ui::Rectangle& window = *Owner().Get<ui::Rectangle>();
  // The drag is divided by the parent's scale to get the parent's units: at scale 2, a drag of 10
  // moves the window by 5.
  window.SetAnchoredPosition(window.AnchoredPosition() + event.delta / Owner().Parent()->WorldScale().x);
}

TYPES(SimulateRelayLockstepNetGui);

}  // namespace game
