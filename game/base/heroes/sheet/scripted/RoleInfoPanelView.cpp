#include "game/base/heroes/sheet/scripted/RoleInfoPanelView.h"

#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/tables/ConfigExtensions.h"

namespace game {
namespace {

constexpr TxT kPagerBrought{12009}, kPagerBuilt{12010};

}  // namespace

int HeroSort::Compare(const HeroAttribute& x, const HeroAttribute& y) {
  HOOK(&HeroSort::Compare, x, y);
  return x.heroId - y.heroId;
}

PanelTables RoleInfoPanelView::Tables() {
  return {.captions = {{"txt_Title", TxT::RoleInfo_Title},
                       {"txt_Age", TxT::role_age},
                       {"txt_Health", TxT::role_healthCondition},
                       {"txt_Brought", kPagerBrought},
                       {"txt_Built", kPagerBuilt}},
          .clicks = {{"PageUpBtn", [this] { Turn(-1); }},
                     {"PageDownBtn", [this] { Turn(1); }},
                     {"ClosePanel", [this] { SendMsgEasy(UIRoleInfoPanel::Hide); }}}};
}

void RoleInfoPanelView::OnCreated() {
  On<&UIPanel::OpenWindow>(UIRoleInfoPanel::Show);
  On<&UIPanel::CloseWindow>(UIRoleInfoPanel::Hide);
  On<&RoleInfoPanelView::FillAnew>(UIRoleInfoPanel::UpdateDate);
}

void RoleInfoPanelView::Activate(const script::Values& args) {
  HOOK_OVER(&RoleInfoPanelView::Activate, UIPanel::Activate, this, args);
  FillAnew();
}

void RoleInfoPanelView::FillAnew() {
  HOOK_OVER(&RoleInfoPanelView::FillAnew, UIPanel::FillAnew, this);
  InitHeroInfo();
  ShowRoleInfo();
}

void RoleInfoPanelView::Turn(int pages) {
  m_currIndex += pages;
  ShowRoleInfo();
}

void RoleInfoPanelView::InitHeroInfo() {
  HOOK(&RoleInfoPanelView::InitHeroInfo, this);
  heroDataList = model::Heroes().allHeroNet.Values();
  std::erase_if(heroDataList, [](const auto& hero) { return hero->heroLockState != HeroLockState::Unlock; });
  std::sort(heroDataList.begin(), heroDataList.end(), [](auto& a, auto& b) { return HeroSort::Compare(*a, *b) < 0; });
}

void RoleInfoPanelView::ShowRoleInfo() {
  HOOK(&RoleInfoPanelView::ShowRoleInfo, this);
  SetButtonState();
  if (m_currIndex < 1 || m_currIndex > int(heroDataList.size())) return;
  const HeroAttribute& hero = *heroDataList[size_t(m_currIndex - 1)];
  const RoleFix& role = heroes::Role(hero.heroId);
  const kit::Node page(this);
  heroes::ShowFace(page["RoleIcon"], hero.heroId);
  heroes::ShowHealth(page["HealthLevel"], hero.heroId);
  page["RoleName"].Text(role.defaultName);
  page["RoleID"].Text(role.Rid);
  page["Gender"].Text(role.gender);
  page["Age"].Text(role.age);
  page["Brand"].Text(role.brand);
  page["Story"].Text(role.story);
  page["ResContribution"].Text(hero.currPropContribution);
  page["BuildContribution"].Text(hero.currPropContributionBuild);
  for (int number = int(HeroPROP::HP); number <= int(HeroPROP::WORK); ++number) {
    const kit::Node item = page[fmt::format("PropertyItem{}", number)];
    item.Icon(heroes::IconOf(HeroPROP(number))).Text(heroes::NameOf(HeroPROP(number)));
    item["num"].Text(heroes::AttributeText(hero.heroId, HeroPROP(number)));
  }
}

void RoleInfoPanelView::SetButtonState() {
  HOOK(&RoleInfoPanelView::SetButtonState, this);
  const kit::Node page(this);
  page["PageUpBtn"].Enable(m_currIndex > 1);
  page["PageDownBtn"].Enable(m_currIndex < int(heroDataList.size()));
}

float RoleInfoPanelView::GetHopePoint(float hopeValue) const {
  HOOK(&RoleInfoPanelView::GetHopePoint, this, hopeValue);
  const auto config = [](int id) { return ConfigExtensions::Value<float>(Config(id)); };
  return (hopeValue / config(10028) + config(10019)) * config(10020);
}

TYPES(RoleInfoPanelView, HeroSort);
LIVES(InTheMotel, RoleInfoPanel);

}  // namespace game
