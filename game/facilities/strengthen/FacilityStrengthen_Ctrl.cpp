#include "game/facilities/strengthen/FacilityStrengthen_Ctrl.h"

#include "game/audio/AudioController.h"
#include "game/base/construction/BuildingCare.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Node.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/FacilityRequests.h"

namespace game {
namespace {

constexpr TxT kStrengthGrade{12013}, kOwnMeans{16004}, kGain_f1{12042}, kBaseGain_f1{12044};

TxT CaptionFor(DeskStrengthenState state, bool desk) {
  switch (state) {
    case DeskStrengthenState::IsPass:
      return desk ? TxT::build_strengthen_DeskIsPass : TxT::build_strengthen_IsPass;
    case DeskStrengthenState::Limit:
      return TxT::build_strengthen_Limit;
    case DeskStrengthenState::NeedUpLv:
      return desk ? TxT::build_strengthen_NeedUpLv1 : TxT::build_strengthen_NeedUpLv3;
    default:
      return TxT::build_strengthen_ArrivedMax;
  }
}

}  // namespace

const FacilityStrengthenParts& FacilityStrengthen_Ctrl::Parts() const {
  return kit::Node(ViewComponent).As<FacilityStrengthenParts>();
}

void FacilityStrengthen_Ctrl::OnRegister() {
  HOOK_OVER(&FacilityStrengthen_Ctrl::OnRegister, UICtrl::OnRegister, this);
  kit::Node(Parts().close).OnClick(Act<&UIPanel::CloseWindow>(ViewComponent.Get()));
  auto& view = ViewAs<FacilityStrengthenView>();
  view.Act_strengthen.Add(Act<&FacilityStrengthen_Ctrl::btn_strengthen>(this));
  view.Act_coreLvUp.Add(Act<&FacilityStrengthen_Ctrl::btn_coreLvUp>(this));
  view.Act_show.Add(Act<&FacilityStrengthen_Ctrl::UpdateUIContent>(this));
  kit::Node(Parts().step).OnClick([&view] { view.Act_strengthen.Raise(); });
  kit::Node(Parts().raise).OnClick([&view] { view.Act_coreLvUp.Raise(); });
  UpdateUIContentOnce();
}

void FacilityStrengthenView::Activate(const script::Values& args) {
  HOOK_OVER(&FacilityStrengthenView::Activate, UIView::Activate, this, args);
  UIView::Activate(args);
  Act_show.Raise();
}

void FacilityStrengthen_Ctrl::UpdateUIContentOnce() {
  HOOK(&FacilityStrengthen_Ctrl::UpdateUIContentOnce, this);
  const FacilityStrengthenParts& parts = Parts();
  const Facility::Words& words = model.facility.words;
  kit::Node(parts.title).Text(words.strengthenTitle);
  kit::Node(parts.description).Text(Format(model.Row().PartDesc));
  kit::Node(parts.explanation).Text(Format(model.Row().UpgradeDesc));
  kit::Node(parts.name1).Text(words.effect1);
  if (words.effect2 != TxT{}) kit::Node(parts.name2).Text(words.effect2);
  kit::Node(ViewComponent)["txt_Added"]
      .Show(!model.RisesByWholeGrades())
      .Text(TxT::build_TrainEnter_StrengthenEffectTileTxt);
}

void FacilityStrengthen_Ctrl::UpdateUIContent() {
  HOOK(&FacilityStrengthen_Ctrl::UpdateUIContent, this);
  BindTo(*ViewComponent, model.Building());
  const FacilityStrengthenParts& parts = Parts();
  const bool desk = model.RisesByWholeGrades();
  const int grade = model.CurrEnhanceLv(), done = model.CurrEnhance(), limit = model.CurrMaxEnhance();
  const float effect = model.StrengthenEffectValue() + (desk ? model.BaseEffectValue() : 0);
  for (const Ref<Object>& text : {parts.value1, parts.value2})
    kit::Node(text).Text(model.facility.words.effectValue, effect);
  kit::Node(parts.grade).Text(kStrengthGrade, grade, FacilityModel::kTopGrade);
  kit::Node(parts.progress).Text(Format("{0}/{1}", done, limit));
  kit::Node(parts.bar).Fill(limit > 0 ? float(done) / float(limit) : 0);
  if (desk)
    kit::Node(parts.picture)
        .Icon("BookShelf_Atlas", fmt::format("book{}", std::clamp(grade, 1, FacilityModel::kTopGrade) - 1));
  ShowButtons();
}

// A facility is paid for with what the player has, never on credit.
bool FacilityStrengthen_Ctrl::IsAffordable(const ItemInfo& price) const {
  return price.itemCount <= model.CurrSourceValue() && Stock::CanPay(price);
}

void FacilityStrengthen_Ctrl::ShowButtons() const {
  const FacilityStrengthenParts& parts = Parts();
  const IdentityValueType means = RESOURCEExtensions::ReturnIdentityValueType(model.terms.currency);
  const auto showCost = [=, this](kit::Node text, int cost) {
    text.Text(cost).Tint(IsAffordable(Stock::Of(means, cost)) ? kit::Ink::Text : kit::Ink::Short);
  };
  const DeskStrengthenState step = model.GetStrengthenState();
  kit::Node(parts.step).Text(CaptionFor(step, model.RisesByWholeGrades())).Enable(step == DeskStrengthenState::IsPass);
  showCost(parts.stepCost, model.needConsume());
  const auto gainOf = [this](float effect, TxT sentence) {
    const std::string value = TxTExtensions::txt_f(model.facility.words.effectValue, effect);
    return effect > 0 ? TxTExtensions::txt_f(sentence, value) : "";
  };
  const ItemInfo kind = Stock::Of(means, 0);
  const std::string gain = gainOf(model.GainOfStep(), kGain_f1);
  kit::Node(parts.held)
      .Text((gain.empty() ? "" : gain + "\n") +
            TxTExtensions::txt_f(kOwnMeans, items::InStock(kind.itemType, kind.itemID)));

  const StrengthenLvUpState raise = model.GetStrengthenLvUpState();
  kit::Node(parts.raise)
      .Text(raise == StrengthenLvUpState::NeedUpLv ? TxT::build_strengthen_NeedUpLv2
                                                   : TxT::building_strengthen_upground)
      .Enable(raise == StrengthenLvUpState::IsPass);
  kit::Node(parts.raiseOffer).Show(raise != StrengthenLvUpState::ArrivedMax && !model.RisesByWholeGrades());
  kit::Node(parts.raiseOffer)["txt_GradeGain_n"].Text(gainOf(model.GainOfGrade(), kBaseGain_f1));
  showCost(parts.raiseCost, model.NextLvCostResources());
}

template <class Request>
void FacilityStrengthen_Ctrl::PayFor(int cost, const char* sound) {
  const ItemInfo price = Stock::Of(RESOURCEExtensions::ReturnIdentityValueType(model.terms.currency), cost);
  if (!IsAffordable(price)) return kit::TellShortage(price);
  Request request;
  request.buildingGUID = model.buildingGUID;
  RequestLock::Buy(Parts().buttons.Get(), {price}, request, [sound](const NetMessage& outcome) {
    if (outcome.OK()) AudioController::Instance().SoundPlay(sound);
  });
}

void FacilityStrengthen_Ctrl::btn_strengthen() {
  HOOK(&FacilityStrengthen_Ctrl::btn_strengthen, this);
  const DeskStrengthenState state = model.GetStrengthenState();
  if (state == DeskStrengthenState::NeedUpLv) return kit::Tell(TxT::build_strengthen_NeedUpLv2);
  if (state != DeskStrengthenState::IsPass) return kit::Tell(CaptionFor(state, false));
  PayFor<EnhanceConstructionRequest>(model.needConsume(), "Sound/repair");
}

void FacilityStrengthen_Ctrl::btn_coreLvUp() {
  HOOK(&FacilityStrengthen_Ctrl::btn_coreLvUp, this);
  const StrengthenLvUpState state = model.GetStrengthenLvUpState();
  if (state == StrengthenLvUpState::ArrivedMax) return kit::Tell(TxT::build_strengthen_ArrivedMax);
  if (state == StrengthenLvUpState::NeedUpLv) return kit::Tell(TxT::build_strengthen_NeedUpLv2);
  PayFor<EnhanceUpgradeConstructionRequest>(model.NextLvCostResources(), "Sound/level_up");
}

TYPES(FacilityStrengthenParts, FacilityStrengthenView);
LIVE_FIELDS(FacilityStrengthenView, Act_strengthen, Act_coreLvUp, Act_show);

}  // namespace game
