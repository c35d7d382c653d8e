/*
 * Runs the same two windows for the script-side framework, with a model and a view for each. A
 * model hears that pieces have changed and broadcasts to its view, which passes the work to
 * GearOverview or GearDetail. For a single piece, EquipDataDesModel::net holds the record on
 * display: the model renews it before it broadcasts, and the view only reads it. Listeners are
 * added and removed in pairs under the same names.
 */
#include "game/equipment/gear/scripted/ScriptSideGear.h"

#include "engine/script/Conversion.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/equipment/gear/GearDetail.h"
#include "game/equipment/gear/GearOverview.h"
#include "game/scriptframe/ui/UIClasses.h"
#include "game/scriptframe/ui/UIManager.h"

namespace game::scriptframe {
namespace {

constexpr const char *kPiecesChanged = "UpdateAllParts", *kUpdateSuit = "UpdateSuit";
constexpr const char *kRefreshPiece = "EquipDesRefresh", *kOpenSlots = "OpenSelentSlots";
constexpr const char *kAllPieces = "EquipDataPanel", *kOnePiece = "UIEquipDataDes";

// Scripts expect UIEquipDataDescCtrl to do what GearDetail does for both kinds of window, so calls to its missing
// members go to the GearDetail of the open window.
void* DetailOf(void*) {
  // The object passed in is not used; the detail is looked up through the open window. The result
  // is null if the window or its view is absent, or if the view has no GearDetail.
  const UIWindow* window = UIManager::Instance().GetWindow(kOnePiece);
  const Object* shown = window && window->View ? window->View->gameObject.Get() : nullptr;
  return shown ? shown->Get<GearDetail>() : nullptr;
}

// The value itself is not read here: initialising the constant is what makes the registration.
const bool kDetailFound = script::ListOtherHalf(TypeOf<UIEquipDataDescCtrl>, TypeOf<GearDetail>, DetailOf);

void CloseByButton(Object* window, const char* name) {
  // The button keeps the pointer and not a copy of the text, so the name must outlive the window.
  // The callers pass string literals, which do.
  kit::Node(window)["CloseBtn"].OnClick([name] { UIManager::Instance().CloseWindow(name); });
}

}  // namespace

void EquipDataModel::OnAddListener() {
  HOOK_OVER(&EquipDataModel::OnAddListener, UIBaseModel::OnAddListener, this);
  AddDataListener(kPiecesChanged, Act<&EquipDataModel::UpdateAllParts>(this));
}

void EquipDataModel::OnRemoveListener() {
  HOOK_OVER(&EquipDataModel::OnRemoveListener, UIBaseModel::OnRemoveListener, this);
  RemoveDataListener(kPiecesChanged);
}

void EquipDataModel::UpdateAllParts() {
  HOOK(&EquipDataModel::UpdateAllParts, this);
  UIBroadcast(kUpdateSuit, {});
}

void EquipDataView::OnEnable() {
  HOOK_OVER(&EquipDataView::OnEnable, UIBaseView::OnEnable, this);
  UIBaseView::OnEnable();
  CloseByButton(gameObject.Get(), kAllPieces);
  kit::Node(gameObject).As<GearOverview>().Open([](const ArmEquipDataNet& piece) {
    // The piece has to be the first argument, where EquipDataDesModel::OnEnable looks for it.
    UIManager::Instance().OpenWindow(kOnePiece, {piece});
  });
}

void EquipDataView::OnAddListener() {
  HOOK_OVER(&EquipDataView::OnAddListener, UIBaseView::OnAddListener, this);
  AddUIListener(kUpdateSuit, Act<&EquipDataView::UpdateSuit>(this));
}

void EquipDataView::OnRemoveListener() {
  HOOK_OVER(&EquipDataView::OnRemoveListener, UIBaseView::OnRemoveListener, this);
  RemoveUIListener(kUpdateSuit);
}

void EquipDataView::UpdateSuit() {
  HOOK(&EquipDataView::UpdateSuit, this);
  kit::Node(gameObject).As<GearOverview>().Refresh();
}

void EquipDataDesModel::OnEnable(const Values& args) {
  HOOK_OVER(&EquipDataDesModel::OnEnable, UIBaseModel::OnEnable, this, args);
  // Without arguments the model keeps the piece it had. A first argument that is not a piece
  // clears it, and the view then closes the window when it refreshes.
  if (args.empty()) return;
  net = args[0].Is<ArmEquipDataNet>() ? std::optional(args[0].As<ArmEquipDataNet>()) : std::nullopt;
}

void EquipDataDesModel::OnAddListener() {
  // This is the same message that EquipDataModel listens to, so one change reaches both windows.
  AddDataListener(kPiecesChanged, Act<&EquipDataDesModel::UpdatePiece>(this));
}

void EquipDataDesModel::OnRemoveListener() {
  RemoveDataListener(kPiecesChanged);
}

void EquipDataDesModel::UpdatePiece() {
  if (!net) return;
  // The lookup goes by type of piece and falls back to the record already held. It must come
  // before the broadcast, since the view reads net as soon as it refreshes.
  net = model::Player().armInfo.armequipDic.Get(EquipmentBaseType(net->armType), *net);
  UIBroadcast(kRefreshPiece, {});
}

void EquipDataDesView::OnEnable() {
  HOOK_OVER(&EquipDataDesView::OnEnable, UIBaseView::OnEnable, this);
  UIBaseView::OnEnable();
  CloseByButton(gameObject.Get(), kOnePiece);
  kit::Node(gameObject)["txt_DataTitle"].Text(TxT{2076});
  // The first fill takes the piece from the model, so the model must have received its arguments
  // before the view is enabled.
  Refresh();
}

void EquipDataDesView::OnAddListener() {
  AddUIListener(kRefreshPiece, Act<&EquipDataDesView::Refresh>(this));
  AddUIListener(kOpenSlots, Act<&EquipDataDesView::OpenSlots>(this));
}

void EquipDataDesView::OnRemoveListener() {
  RemoveUIListener(kRefreshPiece);
  RemoveUIListener(kOpenSlots);
}

// The window closes if the tables do not know its piece, because it has nothing to show then.
void EquipDataDesView::Refresh() {
  // The cast to a reference throws if the view is paired with another kind of model, so the two
  // must be registered together.
  const auto& piece = dynamic_cast<EquipDataDesModel&>(*model).net;
  // The test for a missing piece comes first, because Show needs a record to work on. Show also
  // returns false when the tables lack the piece, and both cases end in closing the window.
  if (!piece || !kit::Node(gameObject).As<GearDetail>().Show(*piece)) UIManager::Instance().CloseWindow(kOnePiece);
}

void EquipDataDesView::SelectAllSlots(int slot) {
  HOOK(&EquipDataDesView::SelectAllSlots, this, slot);
  kit::Node(gameObject).As<GearDetail>().SelectAllSlots(slot);
}

// OpenSlots also gets what the slot has now, which the choice does not depend on.
void EquipDataDesView::OpenSlots(int slot, const Item_Fix*) {
  SelectAllSlots(slot);
}

TYPES_BY(UIClasses::AddAll<EquipDataModel, EquipDataView, EquipDataDesModel, UIEquipDataDescCtrl, EquipDataDesView>);

}  // namespace game::scriptframe
