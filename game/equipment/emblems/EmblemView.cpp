#include "game/equipment/emblems/EmblemView.h"

#include "game/audio/AudioController.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/depot/EmblemInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/rules/Emblems.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/ArmRequests.h"

namespace game {
namespace {

constexpr TxT kEmblemsOfHeroes{17001}, kLevelUpEmblem{17002}, kNotLearntYet{17015}, kNextLevelIs{17016},
    kOnlyFaster{17019};
constexpr int kStarsOfAnEmblem = 5;  // each star is worth two levels

// In the order of the texts "Value1" to "Value11".
constexpr TxT kStatLines[] = {TxT{1507}, TxT{1496}, TxT{1497}, TxT{1498}, TxT{1499}, TxT{1500},
                              TxT{1501}, TxT{1502}, TxT{1503}, TxT{1504}, TxT{1505}};

std::string EffectOf(const EmblemFix& row) {
  return Format(row.Desc, row.Value1, row.Value2, row.Value3);
}

bool SavesMaterial(const EmblemFix& row) {
  using enum EmblemPassiveSkillType;
  return row.PassiveSkillType >= Build_MakeItem && row.PassiveSkillType <= Build_Cook;
}

// The best emblem of a craft saves material for every hero's work. An emblem of another hero that is no better
// therefore only makes that hero faster.
std::string GainOf(const EmblemFix& next) {
  const bool isSaved = SavesMaterial(next) && next.PassiveSkillValue <= heroes::SavedBy(next.EmblemType);
  return isSaved ? TxTExtensions::txt_f(kOnlyFaster, next.PassiveSkillValue) : EffectOf(next);
}

void ShowNeed(kit::Node line, bool met, const std::string& words) {
  const kit::Ink ink = met ? kit::Ink::Good : kit::Ink::Short;
  line["Image"].Icon(met ? "check" : "lock").Tint(ink);
  line["Text"].Text(words).Tint(ink);
}

}  // namespace

PanelTables EmblemView::Tables() {
  return {.captions = {{"txt_Title", kEmblemsOfHeroes}},
          .clicks = {{"ClosePanel", [this] { SendMsgEasy(EmblemUI::Hide); }}}};
}

void EmblemView::OnCreated() {
  On<&UIPanel::OpenWindow>(EmblemUI::Show);
  On<&UIPanel::CloseWindow>(EmblemUI::Hide);
  On<&EmblemView::UpdateRoleValue>(EmblemUI::UpdateRoleData);
  On<&EmblemView::UpdateRoleEmblem>(EmblemUI::UpdateEmblemData);
}

void EmblemView::Activate(const script::Values& args) {
  HOOK_OVER(&EmblemView::Activate, UIPanel::Activate, this, args);
  ChooseRole(int(SelectRoleType::Role1));
}

const HeroAttribute* EmblemView::Hero() const {
  return model::Heroes().Find(int(currRole));
}

void EmblemView::ChooseRole(int id) {
  HOOK(&EmblemView::ChooseRole, this, id);
  currRole = SelectRoleType(id);
  heroes::ShowTabs(this, "RoleBtn_", id, Act<&EmblemView::ChooseRole>(this));
  items::ScrollToTop(kit::Node(this)["Emblems_n"]);
  UpdateShow();
}

void EmblemView::UpdateShow() {
  HOOK(&EmblemView::UpdateShow, this);
  UpdateRoleValue();
  UpdateRoleEmblem();
}

void EmblemView::UpdateRoleValue() {
  HOOK(&EmblemView::UpdateRoleValue, this);
  const HeroAttribute* hero = Hero();
  if (!hero) return;
  for (int line = 0; line < int(std::size(kStatLines)); ++line) {
    const float value = line == 0 ? float(hero->bioLevel) : hero->heroAttributePoint.Get(HeroPROP(line));
    kit::Node(this)[fmt::format("Value{}", line + 1)].Text(kStatLines[line], value);
  }
}

void EmblemView::UpdateRoleEmblem() {
  HOOK(&EmblemView::UpdateRoleEmblem, this);
  const auto* own = model::Emblems().emblemDic.Find(int(currRole));
  std::vector<std::pair<EmblemType, int>> emblems;
  if (own) {
    for (const auto& [type, row] : *own) emblems.emplace_back(type, row);
  }
  const ItemInfo score = Stock::Of(IdentityValueType::Score, 0);
  kit::Node(this)["txt_Score"].Text(items::InStock(score.itemType, score.itemID));
  kit::Node(this)["EmblemNode"].Repeat(emblems, [this](kit::Node row, const auto& emblem) {
    row.As<EmblemComponent>().InitShow(emblem.first, emblem.second, int(currRole));
  });
}

void EmblemComponent::InitShow(EmblemType emblemType, int rowId, int heroId) {
  HOOK(&EmblemComponent::InitShow, this, emblemType, rowId, heroId);
  currRole = heroId;
  type = emblemType;
  emblemId = rowId;
  const auto* row = StaticData::Current().StaticFix<EmblemFix>(rowId);
  if (!row) return;
  const kit::Node card(this);
  card["Icon"].Icon(row->AtlasName, row->SpriteName);
  card["EmblemName"].Text(row->EmblemName);
  card["EmblemValue"].Text(row->EmblemLevel == EmblemLevel::Level_Zero ? TxTExtensions::txt(kNotLearntYet)
                                                                       : EffectOf(*row));
  const int level = int(row->EmblemLevel);
  for (int star = 1; star <= kStarsOfAnEmblem; ++star) {
    const int worth = level - 2 * (star - 1);
    card[fmt::format("LevelImg_{}", star)].Tint(worth >= 2   ? kit::Ink::Amber
                                                : worth == 1 ? kit::Ink::Soft
                                                             : kit::Ink::Line);
  }
  if (const HeroAttribute* hero = model::Heroes().Find(heroId)) ShowNeeds(*row, *hero);
}

void EmblemComponent::ShowNeeds(const EmblemFix& row, const HeroAttribute& hero) {
  const bool top = row.EmblemLevel == EmblemLevel::Level_Ten;
  const kit::Node card(this);
  card["Limite"].Show(!top);
  card["Offer"].Show(!top);
  card["MaxLevelShow"].Show(top).Text(TxT{1512});
  if (top) return;

  const auto ability = HeroPROP(row.NeedAbilityType);
  const float points = hero.heroAttributePoint.Get(ability);
  const bool affordable = Stock::Spendable(IdentityValueType::Score) >= row.ScoreConsume;
  const auto* next = StaticData::Current().StaticFix<EmblemFix>(row.id + 1);
  card["Desc"].Text(kNextLevelIs, next ? GainOf(*next) : "");
  const bool grown = rules::IsGrownFor(row, hero.bioLevel);
  ShowNeed(card["EmblemLimite_Level"], grown,
           grown ? TxTExtensions::txt_f(TxT{1513}, row.NeedBioLevel) : heroes::NeedsBioLevel(row.NeedBioLevel));
  ShowNeed(card["EmblemLimite_Value"], rules::IsAbleFor(row, points),
           TxTExtensions::txt_f(TxT{1510}, heroes::NameOf(ability), row.NeedAbilityCount));
  card["EmblemCastInfo"].Text(row.ScoreConsume).Tint(affordable ? kit::Ink::Text : kit::Ink::Short);
  const bool allowed = rules::MayRaise(row, hero.bioLevel, points) == rules::Refusal::None;
  card["EmblemLevelUpBtn"].Text(kLevelUpEmblem).Enable(allowed && affordable).OnClick([this] { OnClick(); });
}

void EmblemComponent::OnClick() {
  HOOK(&EmblemComponent::OnClick, this);
  EmblemUpdateRequest request;
  request.heroGUID = heroes::Record(currRole).heroGUID;
  request.emblemType = int(type);
  const auto* row = StaticData::Current().StaticFix<EmblemFix>(emblemId);
  const ItemInfo price = Stock::Of(IdentityValueType::Score, row ? row->ScoreConsume : 0);
  RequestLock::Buy(kit::Node(this)["EmblemLevelUpBtn"].Get(), {price}, request, [](const NetMessage& outcome) {
    if (outcome.OK()) AudioController::Instance().SoundPlay("Sound/level_up");
  });
}

TYPES(EmblemView, EmblemComponent, SelectRoleType);
LIVES(InTheMotel, Emblem);

}  // namespace game
