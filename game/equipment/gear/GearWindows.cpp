/*
 * Connects the two compiled windows to the message system and handles the server's answers about a
 * piece. An answer goes through ApplyPiece, which updates the player's data and then posts a
 * refresh to both windows. The overview reads the player's data again, while the detail window
 * gets the new record with the message. The drawing itself is left to GearOverview and GearDetail.
 */
#include "game/equipment/gear/GearWindows.h"

#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/equipment/gear/GearDetail.h"
#include "game/equipment/gear/GearOverview.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {

PanelTables UIEquipData_View::Tables() {
  return {.clicks = {{"CloseBtn", Act<&UIPanel::CloseWindow>(this)}}};
}

void UIEquipData_View::OnCreated() {
  On<&UIEquipData_View::Refresh>(UIEquipData_Panel::Refresh);
}

void UIEquipData_View::Activate(const script::Values& args) {
  HOOK_OVER(&UIEquipData_View::Activate, UIPanel::Activate, this, args);
  // The choice travels as a message, and EquipDataDesc_View::ShowEquipDesc answers it by opening
  // the second window with the piece as first argument.
  kit::Node(this).As<GearOverview>().Open(
      [](const ArmEquipDataNet& piece) { MsgCenter::SendMsgEasy(UIEquipDataDesc_Panel::ShowEquipDesc, piece); });
}

void UIEquipData_View::Refresh() {
  HOOK(&UIEquipData_View::Refresh, this);
  kit::Node(this).As<GearOverview>().Refresh();
}

PanelTables EquipDataDesc_View::Tables() {
  return {.captions = {{"txt_DataTitle", TxT{2076}}}, .clicks = {{"CloseBtn", Act<&UIPanel::CloseWindow>(this)}}};
}

void EquipDataDesc_View::OnCreated() {
  On<&EquipDataDesc_View::ShowEquipDesc>(UIEquipDataDesc_Panel::ShowEquipDesc);
  // ApplyPiece posts the overview's refresh without a piece, so that message arrives here too and
  // must have a handler that takes no arguments.
  On<&EquipDataDesc_View::Ignore>(UIEquipDataDesc_Panel::ShowEquipDesc);
  On<&EquipDataDesc_View::ShowSlots>(UIEquipDataDesc_Panel::ShowSlots);
  On<&EquipDataDesc_View::Refresh>(UIEquipDataDesc_Panel::Refresh);
}

// The record in the player's data is preferred to the one in `args`: after a change of language, the window opens again
// with its first arguments, which may be out of date.
void EquipDataDesc_View::Activate(const script::Values& args) {
  HOOK_OVER(&EquipDataDesc_View::Activate, UIPanel::Activate, this, args);
  if (args.empty()) return;
  const auto piece = args[0].As<ArmEquipDataNet>();
  // The piece from the arguments serves as the fallback if the player's data has none of its type.
  kit::Node(this).As<GearDetail>().Show(
      model::Player().armInfo.armequipDic.Get(EquipmentBaseType(piece.armType), piece));
}

void EquipDataDesc_View::FillAnew() {
  HOOK_OVER(&EquipDataDesc_View::FillAnew, UIPanel::FillAnew, this);
  kit::Node(this).As<GearDetail>().FillAnew();
}

void EquipDataDesc_View::ShowEquipDesc(const ArmEquipDataNet& piece) {
  HOOK(&EquipDataDesc_View::ShowEquipDesc, this, piece);
  // A piece without a table row has nothing to show, so the window is not opened for it.
  if (gear::RowOf(piece)) UIWindows::OpenWindow(WindowID::EquipDataDescPanel, {piece});
}

// An answer that comes after the window has been closed does not open it again.
void EquipDataDesc_View::Refresh(const ArmEquipDataNet& piece) {
  HOOK(&EquipDataDesc_View::Refresh, this, piece);
  auto& detail = kit::Node(this).As<GearDetail>();
  // The GUID keeps a late answer about one piece from replacing another that the player has opened
  // since.
  if (IsVisible() && detail.net.armGUID == piece.armGUID) detail.Show(piece);
}

void EquipDataDesc_View::ShowSlots(int slot, const Item_Fix& core) {
  HOOK(&EquipDataDesc_View::ShowSlots, this, slot, core);
  kit::Node(this).As<GearDetail>().SelectAllSlots(slot);
}

namespace {

void ApplyPiece(const JsonObject& reply) {
  const auto piece = reply.Require<ArmEquipDataNet>("arm");
  // The player's data must be up to date before the posts below, because GearOverview::Refresh
  // takes its pieces from there and not from the message.
  model::Player().armInfo.UpdateArmData(piece);
  AnalysisItems(reply);
  Post(UIEquipData_Panel::Refresh);
  Post(UIEquipDataDesc_Panel::Refresh, piece);
}

}  // namespace

// The four answers share one shape: each carries the full new record of the piece under "arm", so
// enhancing, upgrading, fitting and removing need no code of their own.
NET_HANDLER(ArmEquipEnhanceReponse, StopWithTip) {
  ApplyPiece(reply);
}

NET_HANDLER(ArmEquipUpgradeReponse, StopWithTip) {
  ApplyPiece(reply);
}

NET_HANDLER(ArmEquipUsePartReponse, StopWithTip) {
  ApplyPiece(reply);
}

NET_HANDLER(ArmEquipRemovePartReponse, StopWithTip) {
  ApplyPiece(reply);
}

TYPES(UIEquipData_View, EquipDataDesc_View);
LIVES(InTheMotel, EquipDataPanel, EquipDataDescPanel);

}  // namespace game
