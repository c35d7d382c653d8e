#include "game/facilities/strengthen/FacilityEnter_Ctrl.h"

#include "game/base/construction/Construct_Model.h"
#include "game/base/work/BuildingCheck.h"
#include "game/base/yard/BuildCell.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/framework/ui/kit/Node.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/framework/ui/kit/WayBack.h"

namespace game {
namespace {

constexpr TxT kFacilityInUse{12012}, kFacilityBroken{16031};

constexpr TxT kFacilityStates[] = {TxT::build_buildingEnterState_Idle, TxT::build_buildingEnterState_Using,
                                   TxT::build_buildingEnterState_Suspend};

}  // namespace

// The window has two handlers for the message that opens it, because the message carries either the building's GUID or
// its record.
FacilityEnter_Ctrl::FacilityEnter_Ctrl(UIView* view, FacilityModel& shared) : UICtrl(view), model(shared) {
  On<&FacilityEnter_Ctrl::Open>(model.facility.messages.open);
  On<&FacilityEnter_Ctrl::OpenFor>(model.facility.messages.open);
  On<&FacilityEnter_Ctrl::UpdateUIInfo>(model.facility.messages.updateEnter);
}

const FacilityEnterParts& FacilityEnter_Ctrl::Parts() const {
  return kit::Node(ViewComponent).As<FacilityEnterParts>();
}

void FacilityEnter_Ctrl::OnRegister() {
  HOOK_OVER(&FacilityEnter_Ctrl::OnRegister, UICtrl::OnRegister, this);
  const FacilityEnterParts& parts = Parts();
  const Facility& facility = model.facility;
  kit::Node(parts.close).OnClick(Act<&UIPanel::CloseWindow>(ViewComponent.Get()));
  auto& view = ViewAs<FacilityEnterView>();
  view.Act_LvUP.Add(Act<&FacilityEnter_Ctrl::btn_LvUp>(this));
  view.Act_Move.Add(Act<&FacilityEnter_Ctrl::btn_Move>(this));
  view.Act_Show.Add(Act<&FacilityEnter_Ctrl::UpdateUIInfo>(this));
  kit::Node(parts.levelUp).OnClick([&view] { view.Act_LvUP.Raise(); });
  kit::Node(parts.move).OnClick([&view] { view.Act_Move.Raise(); });
  kit::Node(parts.strengthen).OnClick([window = facility.strengthenWindow] { UIWindows::OpenWindow(window); });
  kit::Node(parts.main).Show(facility.mainWindow.has_value()).OnClick([window = facility.mainWindow] {
    UIWindows::OpenWindow(*window);
  });
  MultiLanguageTxt();
}

void FacilityEnter_Ctrl::MultiLanguageTxt() {
  HOOK(&FacilityEnter_Ctrl::MultiLanguageTxt, this);
  const FacilityEnterParts& parts = Parts();
  const Facility::Words& words = model.facility.words;
  const bool desk = model.RisesByWholeGrades();
  const std::pair<Ref<Object>, TxT> captions[] = {
      {parts.title, words.title},
      {parts.levelTitle, desk ? TxT::build_DeskEnter_LvTitleTxt : TxT::build_TrainEnter_LvTitelTxt},
      {parts.pointsTitle, TxT::build_TrainEnter_BuildingRageTitleTxt},
      {parts.stateTitle, words.state},
      {parts.progressTitle, TxT::build_TrainEnter_StrengthenProgressTitleTxt},
      {parts.baseTitle, desk ? TxT::build_DeskEnter_EffectTitleTxt : TxT::build_TrainEnter_BaseEffectTileTxt},
      {parts.addedTitle, TxT::build_TrainEnter_StrengthenEffectTileTxt},
      {parts.name1, words.effect1},
      {parts.name2, words.effect2},
      {parts.levelUp, TxT::build_TrainEnter_LvUpBtnTxt},
      {parts.move, TxT::build_TrainEnter_MoveBtnTxt},
      {parts.strengthen, desk ? TxT::build_DeskEnter_StrengthenBtnTxt : TxT::build_TrainEnter_StrengthenBtnTxt},
      {parts.main, words.mainButton}};
  for (const auto& [child, text] : captions) {
    if (text != TxT{}) kit::Node(child).Text(text);
  }
  if (const auto* row = StaticData::Current().StaticFix<BuildingFix>(int(model.facility.type)))
    kit::Node(ViewComponent)["txt_About"].Text(row->Desc);
}

void FacilityEnter_Ctrl::Open(const std::string& buildingGUID) {
  model.buildingGUID = buildingGUID;
  ViewComponent->OpenWindow();
}

void FacilityEnter_Ctrl::OpenFor(const std::shared_ptr<BuildingNet>& building) {
  if (building) Open(building->buildingGUID);
}

void FacilityEnterView::Activate(const script::Values& args) {
  HOOK_OVER(&FacilityEnterView::Activate, UIView::Activate, this, args);
  UIView::Activate(args);
  Act_Show.Raise();
}

WorkButtons FacilityEnter_Ctrl::Buttons() const {
  return {.raise = {Parts().levelUp}, .enter = {Parts().main}};
}

void FacilityEnter_Ctrl::UpdateUIInfo() {
  HOOK(&FacilityEnter_Ctrl::UpdateUIInfo, this);
  const std::shared_ptr<BuildingNet> building = model.Building();
  const bool broken = building && building->State() == BuildState::Broken;
  OfferCare(*ViewComponent, building, Buttons());
  const FacilityEnterParts& parts = Parts();
  kit::Node(parts.move).Enable(building && BuildingCheck::Instance().MayBeMoved(*building));
  const Facility::Words& words = model.facility.words;
  if (words.mainButtonInUse != TxT{})
    kit::Node(parts.main)
        .Text(model.BuildingState() == TrainBuildingState::Idle ? words.mainButton : words.mainButtonInUse);
  const bool desk = model.RisesByWholeGrades();
  const int done = model.CurrEnhance(), limit = model.CurrMaxEnhance();
  desk ? kit::Node(parts.level).Text(model.CurrEnhanceLv())
       : kit::Node(parts.level).Text(TxT::build_Enter_Lv, model.BuildingLV());
  kit::Node(parts.points).Text(model.buildingRate());
  const bool cared = building && building->inTaskWork;
  kit::Node(parts.state)
      .Text(cared    ? TxT::UIState_Ing
            : broken ? kFacilityBroken
                     : kFacilityStates[int(model.BuildingState())])
      .Tint(broken && !cared ? kit::Ink::Short : kit::Ink::Text);
  kit::Node(parts.progress)
      .Text(done < limit ? Format("{0}/{1}", done, limit) : TxTExtensions::txt(TxT::build_strengthenEnter_ArrivedMax));
  kit::Node(parts.bar).Fill(limit > 0 ? float(done) / float(limit) : 0);

  const TxT pattern = model.facility.words.effectValue;
  const float added = model.StrengthenEffectValue();
  for (const Ref<Object>& text : {parts.base1, parts.base2})
    kit::Node(text).Text(pattern, model.BaseEffectValue() + (desk ? added : 0));
  for (const Ref<Object>& text : {parts.added1, parts.added2}) kit::Node(text).Text(pattern, added);
}

void FacilityEnter_Ctrl::btn_LvUp() {
  HOOK(&FacilityEnter_Ctrl::btn_LvUp, this);
  kit::LeadOn(*ViewComponent, [this] {
    Construct_Model& construction = Construct_Model::Current();
    construction.InteractTarget = model.Building();
    if (construction.InteractTarget) construction.Begin(BuildFunc::LevelUp);
  });
}

void FacilityEnter_Ctrl::btn_Move() {
  HOOK(&FacilityEnter_Ctrl::btn_Move, this);
  const auto building = model.Building();
  if (building && !BuildingCheck::Instance().MayBeMoved(*building)) return kit::Tell(kFacilityInUse);
  kit::LeadOn(*ViewComponent, [&building] {
    if (building) MsgCenter::SendMsgEasy(BuildSceneBuilding::SelectConstruction, BuildCell::Of(*building));
  });
}

TYPES(FacilityEnterParts, FacilityEnterView);
LIVE_FIELDS(FacilityEnterView, Act_LvUP, Act_Move, Act_Show);

}  // namespace game
