#include "game/battle/hud/feed/RoleLogTyperInfoPanelView.h"

#include "engine/ui/Rectangle.h"
#include "game/battle/hud/markers/RoleBloodBarOtherPanelView.h"
#include "game/framework/ui/UIWindows.h"

namespace game {

void RoleLogTyperInfoPanelView::OnCreated() {
  HOOK_OVER(&RoleLogTyperInfoPanelView::OnCreated, Component::OnCreated, this);
  OpensAndClosesOn(PvP_RoleTyperLogInfoPanel::Show, PvP_RoleTyperLogInfoPanel::Hide);
  On<&RoleLogTyperInfoPanelView::ShowlogInfo>(PvP_RoleTyperLogInfoPanel::ShowlogInfo);
}

void RoleLogTyperInfoPanelView::OnLate() {
  HOOK_OVER(&RoleLogTyperInfoPanelView::OnLate, Component::OnLate, this);
  if (!IsShownByScale(Owner())) return;
  const auto* bars = dynamic_cast<RoleBloodBarOtherPanelView*>(UIWindows::Loaded(WindowID::RoleBloodBarOtherPanel));
  if (!bars) return;
  // The bubble keeps above the hero's bars, because the hero stands higher on the screen at the north end of a place.
  constexpr float kAboveHealth = 99;  // canvas units
  ui::Rectangle& bubble = Child("Bubble_n").As<ui::Rectangle>();
  for (const IHpBar* owner : bars->Owners())
    if (owner->GetBloodType() == BloodType::Main)
      bubble.SetAnchoredPosition({bubble.AnchoredPosition().x, Owner().ToLocal(owner->ScreenPoint()).y + kAboveHealth});
  if (!bars->HasFigureIn(bubble.ScreenArea())) return;
  StopRoutines();
  ShowByScale(&Owner(), false);
}

std::vector<std::string> RoleLogTyperInfoPanelView::Letters(std::string_view line) {
  std::vector<std::string> letters;
  std::string colour;
  while (!line.empty()) {
    size_t length = 1;
    if (const size_t end = line.find('>');
        end != line.npos && (line.starts_with("<color") || line.starts_with("</color"))) {
      colour = line[1] == '/' ? "" : line.substr(1, end - 1);
      length = end + 1;
    } else if (line[0] != '<' && line[0] != '>') {
      while (length < line.size() && (line[length] & 0xC0) == 0x80) ++length;
      const std::string letter(line.substr(0, length));
      letters.push_back(colour.empty() ? letter : TxTExtensions::txt_f(TxT::pvpTip_addColorString, colour, letter));
    }
    line.remove_prefix(length);
  }
  return letters;
}

void RoleLogTyperInfoPanelView::ShowlogInfo(const std::string& line) {
  HOOK(&RoleLogTyperInfoPanelView::ShowlogInfo, this, line);
  if (line == "0" || line.empty()) return;  // the tables use both for "no line"
  StopRoutines();
  showLog = Letters(line);
  Run(TypeOut());
}

Routine RoleLogTyperInfoPanelView::TypeOut() {
  ShowByScale(&Owner(), true);
  std::string typed;
  for (size_t next = 0; next < showLog.size(); ++next) {
    Child("ShowLogText").Text(typed += showLog[next]);
    AWAIT(Seconds(returnTime));
  }
  AWAIT(Seconds(closeTime));
  ShowByScale(&Owner(), false);
}

TYPES(RoleLogTyperInfoPanelView);

}  // namespace game
