#include "game/base/heroes/sheet/RoleInfoView_New.h"

#include "game/audio/AudioController.h"
#include "game/base/heroes/Cure.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/TrainInfo.h"
#include "game/data/rules/Care.h"
#include "game/data/rules/Emblems.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/WayBack.h"
#include "game/net/RequestLock.h"
#include "game/net/handlers/SharedReaders.h"
#include "game/net/requests/ArmRequests.h"

namespace game {
namespace {

constexpr TxT kSheetBadges{12008}, kEmblemsOfHer{17001}, kCure{12026};
constexpr int kFirstOnTheSheet = 1001;

// The names of the bars, in the order of HeroPROP and of BadgeType.
constexpr const char* kAttributeBars[] = {"Hp", "Vit", "Spd", "Atk", "AtkSpd", "Crt", "Def", "Srh", "Hel"};

int BadgeBonus(int heroId, HeroPROP attribute) {
  const auto* badges = model::Emblems().badgeDic.Find(heroId);
  return badges ? badges->Get(BadgeType(attribute)).value : 0;
}

void ShowStars(kit::Node holder, const char* prefix, int count) {
  for (int star = 1; star <= rules::kTopBioLevel; ++star) holder[fmt::format("{}{}", prefix, star)].Show(star <= count);
}

ItemInfo PriceOfStep(const BadgeFixedData& row) {
  return {ItemType(row.enhanceItemType), row.enhanceItemID, row.enhanceItemCount};
}

ItemInfo PriceOfLevel(const BadgeFixedData& row) {
  return {ItemType(row.upgradeItemType), row.upgradeItemID, row.upgradeItemCount};
}

// ShowBadgePrice returns whether the player can pay the price.
bool ShowBadgePrice(kit::Node text, const ItemInfo& price) {
  const bool affordable = Stock::CanPay(price);
  text.Text(price.itemCount).Tint(affordable ? kit::Ink::Text : kit::Ink::Short);
  return affordable;
}

}  // namespace

PanelTables RoleInfoView_New::Tables() {
  return {.captions = {{"txt_Title", TxT::RoleInfo_Title},
                       {"NameDefault", TxT::role_name},
                       {"BioLvDefault", TxT::role_bioLv},
                       {"AgeDefault", TxT::role_age},
                       {"HealthDefault", TxT::role_healthCondition},
                       {"WorkerLeveDefult", TxT::role_WorkLv},
                       {"txt_Badges", kSheetBadges},
                       {"txt_Emblems", kEmblemsOfHer},
                       {"txt_BadgeDataKey", TxT::Badge_Data},
                       {"txt_BadgeLevelKey", TxT::Badge_Level},
                       {"txt_BadgeProgressKey", TxT::Badge_Progress},
                       {"txt_LevelBtn", TxT::Badge_LevelBtn},
                       {"txt_ProgressBtn", TxT::Badge_ProgressBtn}},
          .clicks = {{"CloseBtn", Act<&UIPanel::CloseWindow>(this)},
                     {"BadgeDetailClose", Act<&RoleInfoView_New::CloseBadgeDetail>(this)},
                     {"BadgeLevelBtn", Act<&RoleInfoView_New::BadgeLevelBtnCallBack>(this)},
                     {"BadgeProgressBtn", Act<&RoleInfoView_New::BadgeProgressCallBack>(this)}}};
}

void RoleInfoView_New::OnCreated() {
  On<&UIPanel::OpenWindow>(UIRoleInfoPanel_New::Show);
  On<&UIPanel::CloseWindow>(UIRoleInfoPanel_New::Hide);
  On<&UIPanel::OpenWindow>(UIHeroInfoPanel::Show);
  On<&UIPanel::CloseWindow>(UIHeroInfoPanel::Hide);
  On<&RoleInfoView_New::UpdateData>(UIRoleInfoPanel_New::UpdateData);
  On<&RoleInfoView_New::UpdateData>(UIRoleInfoPanel_New::UpdateScore);
}

void RoleInfoView_New::Activate(const script::Values& args) {
  HOOK_OVER(&RoleInfoView_New::Activate, UIPanel::Activate, this, args);
  CloseBadgeDetail();
  ChooseRole(kit::IsComingBack() ? currRoleId : kFirstOnTheSheet);
}

void RoleInfoView_New::ChooseRole(int id) {
  HOOK_AS("RoleInfoCtrl_New.ChooseRole", &RoleInfoView_New::ChooseRole, this, id);
  currRoleId = id;
  heroes::ShowTabs(this, "RoleToggle_", id, Act<&RoleInfoView_New::ChooseRole>(this));
  UpdateData();
}

void RoleInfoView_New::UpdateData() {
  HOOK_AS("RoleInfoCtrl_New.UpdateData", &RoleInfoView_New::UpdateData, this);
  if (!model::Heroes().Find(currRoleId)) return;
  UpdateRoleData(currRoleId);
  InitEmblemDic(currRoleId);
  if (badgeNetCache)
    ShowBadgePanel(model::Emblems().badgeDic[currRoleId].Get(BadgeType(badgeNetCache->FixData()->type)));
}

void RoleInfoView_New::UpdateRoleData(int id) {
  HOOK_AS("RoleInfoCtrl_New.UpdateRoleData", &RoleInfoView_New::UpdateRoleData, this, id);
  const RoleFix& role = heroes::Role(id);
  const HeroAttribute& hero = heroes::Record(id);
  const kit::Node sheet(this);
  heroes::ShowStanding(sheet["RoleIcon"], id);
  sheet["NameValue"].Text(role.defaultName);
  sheet["txt_Story"].Text(role.story);
  sheet["AgeValue"].Text(role.age);
  heroes::ShowHealth(sheet["HealthValue"], id);
  heroes::OfferCure(sheet["CureBtn"].Text(kCure), id);
  for (int level = 1; level <= rules::kTopBioLevel; ++level)
    sheet[fmt::format("lv{}", rules::kTopBioLevel + 1 - level)].Show(level <= hero.bioLevel);
  ShowWorkLevel(id);
  ShowAttributes(id);
}

void RoleInfoView_New::ShowWorkLevel(int id) {
  const TrainItemNet work = model::Trains().GetTrainNetData(heroes::Record(id).heroGUID, int(TrainType::WorkLV), 0);
  const WorkLevelFixData* level = StaticData::Current().GetWorkLevelDataFromLevel(work.level);
  const int needed = level ? level->levelupExp : 0;
  const kit::Node sheet(this);
  sheet["WorkerLevelNum"].Text(TxT::roleEquip_LV, work.level);
  sheet["WorkerLevelPrograss"].Text(Format("{0}/{1}", work.exp, needed));
  sheet["WorkerExpFill"].Fill(needed > 0 ? float(work.exp) / float(needed) : 0);
}

void RoleInfoView_New::ShowAttributes(int id) {
  const int bioLevel = heroes::Record(id).bioLevel;
  const int limit = rules::AttributeLimit(bioLevel, StaticData::Current().AllStaticFix<ParameterFix>());
  const kit::Node sheet(this);
  constexpr TxT kAndWhatRaisesIt_f1{12038};
  const std::string ceiling = TxTExtensions::txt_f(TxT::roleProp_desc_f2, bioLevel, limit);
  const bool canRise = bioLevel < rules::kTopBioLevel;
  sheet["BioLvTipTxt"].Text(canRise ? TxTExtensions::txt_f(kAndWhatRaisesIt_f1, ceiling) : ceiling);
  int number = 0;
  for (const std::string bar : kAttributeBars) {
    const auto attribute = HeroPROP(++number);
    const int value = int(heroes::Attribute(id, attribute)), bonus = BadgeBonus(id, attribute);
    sheet[bar + "Default"].Text(heroes::NameOf(attribute));
    sheet[bar + "Value"].Text((attribute == HeroPROP::HP ? heroes::HealthText(id) : std::to_string(value)) +
                              (bonus != 0 ? kit::Inked(Format("(△+{0})", bonus), kit::Ink::Good) : ""));
    sheet[bar + "ImgValue"].Fill(limit > 0 ? float(value) / float(limit) : 0);
  }
}

void RoleInfoView_New::InitEmblemDic(int id) {
  HOOK_AS("RoleInfoCtrl_New.InitEmblemDic", &RoleInfoView_New::InitEmblemDic, this, id);
  kit::Node(this)["badage_c"].Repeat(
      model::Emblems().badgeDic.Get(id).Values(),
      [](kit::Node card, const BadgeNet& badge) {
        const BadgeFixedData* row = badge.FixData();
        if (!row) return;
        card["IconBG"].Icon(row->bgAtlasName, row->bgIconName);
        card["Icon"].Icon(*row);
        card["txt_Name"].Text(heroes::NameOf(HeroPROP(row->propType)));
        card["DataFill"].Fill(float(badge.value) / float(row->maxValue));
        ShowStars(card, "start", badge.level);
      },
      [this](const BadgeNet& badge) { ShowBadgePanel(badge); });
}

void RoleInfoView_New::ShowBadgePanel(const BadgeNet& badge) {
  HOOK_AS("RoleInfoCtrl_New.ShowBadgePanel", &RoleInfoView_New::ShowBadgePanel, this, badge);
  const BadgeFixedData* row = badge.FixData();
  if (!row) return;
  badgeNetCache = badge;
  const kit::Node pane = kit::Node(this)["BadgeDetail"].Show();
  pane["txt_BadgeName"].Text(row->name);
  pane["txt_BadgeDesc"].Text(Format(row->desc));
  pane["BadgeIcon_BG"].Icon(row->bgAtlasName, row->bgIconName);
  pane["BadgeIcon"].Icon(*row);
  pane["txt_BadgeDataValue"].Text(TxT::train_getPower, badge.value, heroes::NameOf(HeroPROP(row->propType)));
  pane["txt_BadgeProgressValue"].Text(Format("{0}/{1}", badge.value, row->maxValue));
  pane["BadgeProgressFill"].Fill(float(badge.value) / float(row->maxValue));
  ShowStars(pane, "star", row->level);
  ShowBadgeOffers(badge, *row);
}

void RoleInfoView_New::ShowBadgeOffers(const BadgeNet& badge, const BadgeFixedData& row) {
  const kit::Node pane = kit::Node(this)["BadgeDetail"];
  const bool full = badge.value >= row.maxValue;
  const bool paysStep = ShowBadgePrice(pane["txt_ProgressCost"], PriceOfStep(row));
  pane["BadgeProgressBtn"].Enable(!full && paysStep);
  pane["txt_BadgeProgressDesc"].Text(TxT::Badge_ProgressDesc, row.enhanceItemCount, row.enhanceValue,
                                     heroes::NameOf(HeroPROP(row.propType)));

  const auto* next = row.canUpgrade != 0 ? StaticData::Current().StaticFix<BadgeFixedData>(badge.badgeID + 1) : nullptr;
  pane["LevelOffer"].Show(next != nullptr);
  if (!next) return;
  const bool paysLevel = ShowBadgePrice(pane["txt_LevelCost"], PriceOfLevel(row));
  const bool grownUp = row.level < heroes::Record(currRoleId).bioLevel;
  pane["BadgeLevelBtn"].Enable(full && paysLevel && grownUp);
  pane["txt_BadgeLevelDesc"].Text(TxT::Badge_LevelDesc, row.upgradeItemCount, next->maxValue - row.maxValue);
  pane["txt_LevelLock"].Show(!grownUp).Text(heroes::NeedsBioLevel(row.level + 1));
}

void RoleInfoView_New::CloseBadgeDetail() {
  HOOK_AS("RoleInfoCtrl_New.CloseBadgeDetail", &RoleInfoView_New::CloseBadgeDetail, this);
  badgeNetCache.reset();
  kit::Node(this)["BadgeDetail"].Hide();
}

template <class Request>
void RoleInfoView_New::SendForBadge(const char* button, const ItemInfo& price) {
  Request request;
  request.heroGUID = heroes::Record(currRoleId).heroGUID;
  request.emblemType = badgeNetCache->FixData()->type;
  RequestLock::Buy(kit::Node(this)[button].Get(), {price}, request, [](const NetMessage& outcome) {
    if (outcome.OK()) AudioController::Instance().SoundPlay("Sound/level_up");
  });
}

void RoleInfoView_New::BadgeLevelBtnCallBack() {
  HOOK_AS("RoleInfoCtrl_New.BadgeLevelBtnCallBack", &RoleInfoView_New::BadgeLevelBtnCallBack, this);
  if (badgeNetCache) SendForBadge<EmblemUpdateRequest>("BadgeLevelBtn", PriceOfLevel(*badgeNetCache->FixData()));
}

void RoleInfoView_New::BadgeProgressCallBack() {
  HOOK_AS("RoleInfoCtrl_New.BadgeProgressCallBack", &RoleInfoView_New::BadgeProgressCallBack, this);
  if (badgeNetCache) SendForBadge<BadgeEnhanceRequest>("BadgeProgressBtn", PriceOfStep(*badgeNetCache->FixData()));
}

bool RoleInfoView_New::CheckUpdate(const EmblemFix& emblem, int roleId) const {
  HOOK_AS("RoleInfoCtrl_New.CheckUpdate", &RoleInfoView_New::CheckUpdate, this, emblem, roleId);
  const auto needed = HeroPROP(emblem.NeedAbilityType);
  const int ability = int(heroes::Attribute(roleId, needed)) - BadgeBonus(roleId, needed);
  return rules::MayRaise(emblem, heroes::Record(roleId).bioLevel, float(ability)) == rules::Refusal::None &&
         Stock::Spendable(IdentityValueType::Score) >= emblem.ScoreConsume;
}

NET_HANDLER(BadgeEnhanceReponse, StopWithTip) {
  AnalysisEmblem(reply);
  AnalysisResouce(reply);
}

NET_HANDLER(EmblemUpdateResponse, StopWithTip) {
  AnalysisResouce(reply);
  model::Heroes().Analysis_Heros(reply);
  AnalysisEmblem(reply);
}

TYPES(RoleInfoView_New);
LIVES(InTheMotel, RoleInfoPanel_NEW);

}  // namespace game
