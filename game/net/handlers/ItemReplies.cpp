// Changes to the warehouse, the resources and the arms: by a push, a crafting job, a trade or a deletion.
#include "game/data/depot/ArmInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/net/handlers/JobSteps.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {
namespace {

// Resources go first, then items. A reply without "resource" still has its items filed.
void TakeStock(const JsonObject& reply) {
  AnalysisResouce(reply);
  AnalysisItems(reply);
}

}  // namespace

NET_HANDLER(UpdateItems, Silent) {
  AnalysisItems(reply);
}

NET_HANDLER(UpdateResource, StopWithTip) {
  AnalysisResouce(reply);
}

NET_HANDLER(UpdateEquips, Silent) {
  // With "isAll" the push lists the arms that are to stay, so the others go first and AnalysisArms
  // then updates those listed. Without it the arms that are not mentioned stay as they are.
  if (reply.Get<bool>("isAll")) model::Arms().KeepOnly(reply.Get<std::vector<WeaponNet>>("weapons"));
  AnalysisArms(reply);
}

NET_HANDLER(OnUpdateArms, StopWithTip) {
  model::Player().armInfo.UpdateArmData(reply.As<UpdateArms>().arms);
}

NET_HANDLER(UpdateOnComposeOK, Silent) {
  const auto record = reply.Get<BuildingNet>("building");
  if (auto building = model::Buildings().Find(record.buildingGUID)) {
    // The reply names no process, so the main job is meant. It ends here explicitly, because
    // SetStatus ends a job only when a site becomes finished, and a crafting building is normally
    // no site.
    ClearHeroAttribute(*building, kMainJob);
    building->radiationStatus = record.radiationStatus;
    SetStatusAndRefresh(building, record.status);
  }
  // This stands outside the check, so the items reach the depot even if the building is unknown.
  AnalysisItems(reply);
}

NET_HANDLER(ProduceResponse, StopWithTip) {
  TakeStock(reply);
}

NET_HANDLER(ProduceDrugResponse, StopWithTip) {
  TakeStock(reply);
}

NET_HANDLER(CookResponse, StopWithTip) {
  TakeStock(reply);
}

NET_HANDLER(DeComposeResponse, StopWithTip) {
  TakeStock(reply);
}

NET_HANDLER(CommonBuildingResponse, StopWithTip) {
  TakeStock(reply);
}

NET_HANDLER(WeaponFatoryResponse, StopWithTip) {
  TakeStock(reply);
  AnalysisArms(reply);
}

NET_HANDLER(WarehouseDEL, StopWithTip) {
  // The stacks go straight to the depot and not through AnalysisItems, so a "delta" in the reply
  // would cause no notice of a gain.
  for (const ItemNet& stack : reply.Get<std::vector<ItemNet>>("items")) model::Depot().UpdateItemDic(stack);
  Post(UIDepot::UpdateDataAndShow);
}

struct Equipment_DEL_Response {
  std::vector<std::string> weaponGUIDs{};  // the arms that the server has thrown away
  FIELDS(Equipment_DEL_Response, weaponGUIDs)
};
TYPES(Equipment_DEL_Response);

NET_HANDLER(EquipmentDEL, StopWithTip) {
  model::Arms().DeleteWeapon(reply.As<Equipment_DEL_Response>().weaponGUIDs);
  Post(UIDepot::UpdateDataAndShow);
}

NET_HANDLER(RepairToolsShopResponse, StopWithTip) {
  AnalysisItems(reply);
  // The progress is stored before the message goes out, so the window can read the new value.
  reply.Take("progress", model::Player().progress);
  Post(RepairToolShop::UpdateUIData);
}

NET_HANDLER(ChargeResponse, StopWithTip) {
  TakeStock(reply);
  // The balance is read after TakeStock, so the panel is sent the amount that this reply has just
  // set.
  Post(ChargeShopPanel::UpdateCurrPbText, model::Player().currAssestsData.Get(IdentityValueType::PB));
}

}  // namespace game
