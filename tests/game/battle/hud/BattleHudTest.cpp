// The usual faults of the battle's windows: owners that vanish, lists that change under the pointer, clocks.
#include "engine/core/Device.h"
#include "engine/input/Input.h"
#include "engine/render/Texture.h"
#include "engine/ui/text/SmallPrint.h"
#include "engine/ui/visuals/Text.h"
#include "game/battle/goods/BonusService.h"
#include "game/battle/hud/HudActions.h"
#include "game/battle/hud/bag/RoleCalculatePanelView.h"
#include "game/battle/hud/bag/RoleCollectItemBagPanelView.h"
#include "game/battle/hud/bag/RoleItemListPanelView.h"
#include "game/battle/hud/feed/RoleLogTyperInfoPanelView.h"
#include "game/battle/hud/maps/PVEGameObj.h"
#include "game/battle/hud/maps/PlaceSketch.h"
#include "game/battle/hud/markers/RoleBloodBarOtherPanelView.h"
#include "game/battle/hud/scripted/HpBarCenter.h"
#include "game/battle/input/RoleInputButton.h"
#include "game/battle/net/SimulateRelayLockstepNet.h"
#include "game/battle/places/BattlePlace.h"
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/HpService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/SafeZones.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/HpBar_EnemyController.h"
#include "game/input/KeyInput.h"
#include "tests/game/battle/hud/BattleWithHud.h"
#include "tests/support/engine/Shots.h"
#include "tests/support/engine/Thumb.h"

namespace game {
namespace {

using ui::Player;

class BattleHud : public BattleWithHud {
 protected:
  static int Scrap(size_t nth) { return StaticData::Current().GetItemFixData().Find(kScrap)->Keys().at(nth); }
  static void Carry(int id, int count) {
    Post(PvP_RoleCollectItemBagPanel::SetItemData, PvP_RoleCollectItemBagPanelView_ItemData{id, count, kScrap});
  }

  static constexpr ItemType kScrap = ItemType::Components;
};

struct BarOwner : Component, IHpBar {
  FIELDS(BarOwner)

  Vec3 ScreenPoint() const override { return point; }
  float HpRate() const override { return health; }
  BloodType GetBloodType() const override { return BloodType::Build; }
  bool isShowTime() const override { return hasClock; }

  Vec3 point{300, 300, 0};
  float health = 0.5f;
  bool hasClock = false;
};

TEST_F(BattleHud, ABarComesBackHoweverItsOwnerGoes) {
  VisitArena();
  const std::pair<const char*, void (*)(BarOwner&)> kWaysToGo[] = {
      {"unregisters",
       [](BarOwner& owner) { Post(PvP_RoleBloodBarPanel::SetWhichIHpBar, static_cast<IHpBar*>(&owner), false); }},
      {"leaves the screen", [](BarOwner& owner) { owner.point.x = 1e5f; }},
      {"is destroyed", [](BarOwner& owner) { DestroyNow(&owner); }}};
  Ref<Object> first;
  for (const auto& [way, go] : kWaysToGo) {
    SCOPED_TRACE(way);
    BarOwner& owner = Object::Create("Owner").Add<BarOwner>();
    for (int twice = 0; twice < 2; ++twice)
      Post(PvP_RoleBloodBarPanel::SetWhichIHpBar, static_cast<IHpBar*>(&owner), true);
    RunFrames();
    if (!first) first = owner.HpBar;
    ASSERT_TRUE(first && first->IsActive());
    EXPECT_EQ(owner.HpBar, first);
    go(owner);
    RunFrames();
    EXPECT_FALSE(first->IsActive());
  }
}

TEST_F(BattleHud, BesideAnOpenWindowTheHeroStaysInTheMiddle) {
  VisitArena();
  Put(own, {23, 0, 8});
  const auto aside = [&] {
    return Camera::Main()->WorldToScreen(own->position().ToFloat()).x / ui::ScreenSize().x - 0.5f;
  };
  EXPECT_GT(aside(), 0.1f);
  Post(PvP_RoleItemListPanel::Show);
  RunSeconds(1);
  EXPECT_LT(aside(), 0.03f);
}

TEST_F(BattleHud, AThingsClockIsHiddenOnlyBehindABarThatCoversItOnAScreenOfAnySize) {
  VisitArena();
  const auto addOwner = [](bool hasClock) -> BarOwner& {
    BarOwner& owner = Object::Create("Owner").Add<BarOwner>();
    owner.hasClock = hasClock;
    Post(PvP_RoleBloodBarPanel::SetWhichIHpBar, static_cast<IHpBar*>(&owner), true);
    return owner;
  };
  BarOwner &fighter = addOwner(false), &thorns = addOwner(true);
  for (const int width : {1280, 1920, 3840}) {
    SCOPED_TRACE(width);
    thorns.health = 1;
    Device::SetScreenSize(width, width * 9 / 16);
    RunFrames(2);
    const auto onCanvas = [](float x) { return UIWindows::canvas()->Owner().ToWorld({x, 0, 0}); };
    fighter.point = onCanvas(0);
    for (const auto& [aside, isShown] : {std::pair{80.0f, false}, {130.0f, true}}) {
      thorns.point = onCanvas(aside);
      RunFrames(2);
      EXPECT_EQ(IsShownByScale(*thorns.HpBar), isShown) << aside;
    }
    thorns.point = fighter.point;
    thorns.health = 0.5f;  // damaged thorns show their health to the player who cuts them
    RunFrames(2);
    EXPECT_TRUE(IsShownByScale(*thorns.HpBar));
    EXPECT_GT(std::abs(thorns.HpBar->Position().y - fighter.HpBar->Position().y), 20);
  }
}

TEST_F(BattleHud, SignsOverThingsLieUnderTheBarsAndBothUnderTheClock) {
  VisitArena();
  const auto height = [](WindowID window) { return Window<UIPanel>(window).Owner().SiblingIndex(); };
  EXPECT_LT(height(WindowID::RoleObjTagIconPanel), height(WindowID::RoleBloodBarOtherPanel));
  EXPECT_LT(height(WindowID::RoleBloodBarOtherPanel), height(WindowID::MainBeach));
}

TEST_F(BattleHud, WhatWeaponsAreMadeOfWeighsWithoutBeingListed) {
  VisitArena();
  const auto& bag = Window<RoleCollectItemBagPanelView>(WindowID::RoleCollectItemBagPanel);
  ASSERT_TRUE(Service<ItemService>().SetItem(*own, ItemType::Material_Battle, 1001, 2));
  ASSERT_TRUE(Service<ItemService>().SetItem(*own, ItemType::Material_Battle, 1001, -1));
  EXPECT_GT(bag.currWeight, 0);
  EXPECT_EQ(FP::FromFloat(bag.currWeight), own->truth().currItemWeight);
  EXPECT_TRUE(bag.itemDataList.empty());
}

TEST_F(BattleHud, AScriptsBarHangsBesideTheOneThatTheOwnerHasAlready) {
  VisitArena();
  Object& pattern = World::Current().FindByTag("MainCanvas")->AddChild("Plain");
  auto& plain = pattern.Add<HpBar_EnemyController>();
  plain.hpBar = &pattern.Add<ui::Image>();
  auto& centre = Object::Create("Centre").Add<HpBarCenter>();
  centre.hpBarPre = &pattern;
  BarOwner& owner = Object::Create("Owner").Add<BarOwner>();
  Post(PvP_RoleBloodBarPanel::SetWhichIHpBar, static_cast<IHpBar*>(&owner), true);
  RunFrames();
  const Ref<Object> usual = owner.HpBar;
  centre.AddShowItems(&owner);
  RunFrames(2);
  const auto plainBars = [&] {
    return std::ranges::count_if(World::Current().FindAllByType<HpBar_EnemyController>(Inactive::Skip),
                                 [](const auto* bar) { return bar->hpBar->Fill() == 0.5f; });
  };
  EXPECT_EQ(plainBars(), 1);
  EXPECT_EQ(owner.HpBar, usual);
  DestroyNow(&owner);
  RunFrames(2);
  EXPECT_EQ(plainBars(), 0);
}

TEST_F(BattleHud, TheKeypadFollowsItsStackWhileTheBagChangesAndNeverTurnsToAnother) {
  VisitArena();
  Player::Click("BagBtn");
  RunSeconds(0.4);
  EXPECT_TRUE(Player::Sees("Your bag is empty."));
  Carry(Scrap(0), 3);
  Player::Click("BagBtn");
  RunSeconds(0.3);
  Player::Click("DropItemBtn_Enable");
  RunSeconds(0.3);
  const auto& keypad = Window<RoleCalculatePanelView>(WindowID::RoleCalculatePanel);
  for (const auto& [key, amount] : {std::pair{"2", 2}, {"5", 3}, {"Min", 0}, {"Max", 3}}) {
    Player::Click(key);
    EXPECT_EQ(keypad.howMany, amount) << key;
  }

  Carry(Scrap(1), 500);
  Carry(Scrap(0), 7);
  EXPECT_EQ(keypad.calculateData.itemId, Scrap(0));
  EXPECT_EQ(keypad.howMany, 7);
  Player::Click("cancel");
  Player::Click("DropItemBtn_Enable");
  EXPECT_TRUE(keypad.IsVisible());
  Carry(Scrap(0), 0);
  EXPECT_FALSE(keypad.IsVisible());
}

TEST_F(BattleHud, AClickOnTheHudIsNoBlowEvenIfThePointerLeavesBeforeTheTick) {
  VisitArena();
  Scene()->lockstep->SetEnabled(false);
  const auto passFrame = [this] {
    RunFrames();
    Input().CaptureLocalInput();
  };
  for (const bool onHud : {false, true}) {
    engine::Input::FeedPointer(onHud ? Player::MiddleOf("InfoBtn") : ui::ScreenSize() / 2);
    passFrame();
    for (const bool down : {true, false}) {
      engine::Input::FeedKey(Key::Mouse0, down);
      passFrame();
    }
    engine::Input::FeedPointer(ui::ScreenSize() / 3);
    passFrame();
    EXPECT_EQ(Input().CaptureInput().value().Has(CmdKey::Attack_Light), !onHud);
  }
}

TEST_F(BattleHud, AListShowsOnlyTheContainerThatIsOpen) {
  VisitArena();
  const auto& listed = Window<RoleItemListPanelView>(WindowID::RoleItemListPanel).showData;
  const RoleItemListPanelView::Rows rows = {{Scrap(0), kScrap, 2}, {Scrap(1), kScrap, 0}, {-5, kScrap, 1}};
  Post(PvP_RoleItemListPanel::SetItemListID, 7);
  Post(PvP_RoleItemListPanel::UpdateData, rows, 8);
  EXPECT_TRUE(listed.empty());
  Post(PvP_RoleItemListPanel::UpdateData, rows, 7);
  EXPECT_EQ(listed.size(), 1u);
  Post(PvP_RoleItemListPanel::Hide);
  Post(PvP_RoleItemListPanel::UpdateData, rows, 7);
  Post(PvP_RoleItemListPanel::SendGetAllbtnDown);
  EXPECT_TRUE(listed.empty());
  EXPECT_FALSE(RoleInputButton::GetButtonDown(PVPKeyCode::AllListItem));
}

TEST_F(BattleHud, OnAPhoneThreeYieldsFitBesideTheWeight) {
  constexpr int kTelevision = 1005;
  PerWorld<ui::SmallPrint>().size = 28;
  VisitArena();
  Post(PvP_RoleItemListPanel::SetItemListID, 7);
  Post(PvP_RoleItemListPanel::Show);
  Post(PvP_RoleItemListPanel::UpdateData, RoleItemListPanelView::Rows{{kTelevision, ItemType::Material_Rubbish, 5}}, 7);
  RunFrames(2);
  int yields = 0;
  for (ui::Text* text : Window<RoleItemListPanelView>(WindowID::RoleItemListPanel).Owner().GetAllBelow<ui::Text>()) {
    EXPECT_FALSE(text->IsCut()) << text->GetText();
    yields += text->Owner().name == "ItemSplitCount";
  }
  EXPECT_EQ(yields, 3);
}

TEST_F(BattleHud, AStallSellsNoMoreThanFitsHoweverFastOnePresses) {
  VisitArena();
  auto& line = dynamic_cast<SimulateRelayLockstepNet&>(Service<INetworkService>());
  std::tie(line.simulateLag, line.latency, line.jitter) = std::tuple(true, 100, 0);
  model::Player().currAssestsData[IdentityValueType::PB] = 100;
  for (const auto& thing : Scene()->world().goods->allThingState)
    if (auto* stall = dynamic_cast<ThingStatePVPShop*>(thing.get())) Post(PvP_CastItemPanel::Show, stall);
  RunSeconds(0.5);
  const Vec2 button = Player::MiddleOf("'Health tonic'/BuyBtn");
  for (int press = 0; press < 6; ++press) {
    Player::ClickAt(button);
    RunSeconds(0.1);
  }
  RunSeconds(1);
  EXPECT_EQ(CastItemCount(*own, CastItem::Health), 3);
  EXPECT_TRUE(Player::Sees("You carry 3/3"));
}

TEST_F(BattleHud, ANoteAboutThePlaceEndsWithItsTruthAndDoesNotCoverAStall) {
  VisitArena();
  Put(own, FPVec3::FromFloat(kStall));
  bool isBarred = true;
  const auto tell = [&] {
    TellNote(*own, [&isBarred] { return std::string(isBarred ? "Cutting them irradiates you" : ""); });
    RunSeconds(0.5);
    return Player::Sees("Cutting them irradiates you");
  };
  EXPECT_TRUE(tell());
  isBarred = false;
  RunFrames(2);
  EXPECT_FALSE(Player::Sees("Cutting them irradiates you"));
  isBarred = true;
  EXPECT_TRUE(tell());
  for (const auto& thing : Scene()->world().goods->allThingState)
    if (auto* stall = dynamic_cast<ThingStatePVPShop*>(thing.get())) Post(PvP_CastItemPanel::Show, stall);
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Sees("The stall"));
  EXPECT_FALSE(Player::Sees("Cutting them irradiates you"));
}

TEST_F(BattleHud, ANoteStandsBesideTheWarningAndHidesNothingOfIt) {
  const auto tellDuring = [&](const char* warning) {
    Post(UIMsgBoxTip::Show, std::string("One step more, and the match is over."));
    RunSeconds(0.5);
    EXPECT_TRUE(Player::Sees(warning));
    EXPECT_TRUE(Player::Sees("One step more"));
    const auto areaOf = [](const char* part) { return ui::Rectangle::Of(*Player::Find(part)).ScreenArea(); };
    EXPECT_TRUE(areaOf("Warning").Within(areaOf("Note")).IsEmpty()) << warning;
  };
  Visit("TrainStation");
  CurrentZone()->pharosData.currCd = CurrentZone()->pharosData.targetCdTime - 3;
  tellDuring("The radiation spreads");
  VisitArena();
  Scene()->world().match.surplusTime = 20;
  tellDuring("Fuel for");
}

TEST_F(BattleHud, KeysPressedUnderAMenuAreNotForTheHero) {
  VisitArena();
  for (const bool hasMenu : {true, false}) {
    hasMenu ? UIWindows::OpenWindow(WindowID::Menu_Key) : UIWindows::CloseWindow(WindowID::Menu_Key);
    RunSeconds(0.3);
    for (const Key key : {Key::W, Key::UpArrow}) {
      const FPVec3 place = own->position();
      Player::Hold(key, true);
      RunSeconds(0.4);
      Player::Hold(key, false);
      RunSeconds(0.3);
      EXPECT_EQ(own->position() == place, hasMenu) << EnumName(key);
    }
  }
}

TEST_F(BattleHud, AThumbsButtonThatVanishesLetsGoAndAStoneCanBeKept) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  VisitArena();
  Player::MoveTo(Player::MiddleOf("SprintBtn"));
  Player::Hold(Key::Mouse0, true);
  RunFrames(3);
  EXPECT_TRUE(KeyInput::GetButton(KeyBtn::Sprint));
  Post(PvP_RoleSkillPanel::RunHide);
  RunFrames();
  EXPECT_FALSE(KeyInput::GetButton(KeyBtn::Sprint));
  Player::Hold(Key::Mouse0, false);

  Post(PvP_RoleSkillPanel::SetStoneNum, own->truth().currArmsNum = 2);
  Player::MoveTo(Player::MiddleOf("BrickBtn"));
  Player::Hold(Key::Mouse0, true);
  Player::MoveTo(Player::MiddleOf("SkillCancel"));
  RunFrames();
  Player::Hold(Key::Mouse0, false);
  RunSeconds(1.5);
  EXPECT_EQ(own->truth().currArmsNum, 2);
  Player::Click("BrickBtn");
  EXPECT_TRUE(RunUntil([&] { return own->truth().currArmsNum == 1; }));
}

TEST_F(BattleHud, TheThumbKeepsItsStickWhileThePlayerChats) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  VisitArena();
  Player::Click("ChatBtn");
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Sees("Say something"));
  EXPECT_NO_THROW(Player::PointToClick("JoystickBtn"));
}

TEST_F(BattleHud, TheKeypadGivesWayToTheThumbThatComesDownBesideIt) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  VisitArena();
  Carry(Scrap(0), 3);
  ui::Thumb::Tap("BagBtn");
  RunSeconds(0.3);
  ui::Thumb thumb;
  for (const std::string control : {"JoystickBtn", "FistAtkBtn", "DropItemBtn_Enable"}) {
    ui::Thumb::Tap("DropItemBtn_Enable");
    RunSeconds(0.3);
    ui::Thumb::Tap("2");
    ASSERT_TRUE(UIWindows::IsVisible(WindowID::RoleCalculatePanel)) << control;
    thumb.Press(control);
    EXPECT_FALSE(UIWindows::IsVisible(WindowID::RoleCalculatePanel)) << control;
    EXPECT_EQ(KeyInput::GetButton(KeyBtn::Flip), control == "FistAtkBtn");
    thumb.Lift();
    RunSeconds(0.3);
  }
}

TEST_F(BattleHud, AThumbsButtonChangesBetweenWeaponAndFists) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  VisitArena();
  Service<ComposeService>().TakeUp(*own, 2001);
  Post(PvP_RoleSkillPanel::ChangeShow);
  for (const bool armed : {false, true}) {
    Player::Click("ChangeBtn");
    EXPECT_TRUE(RunUntil([&] { return (own->weaponInHand() == 2001) == armed; })) << armed;
    RunSeconds(1);
  }
}

TEST_F(BattleHud, TheStripShowsTheHeldWeaponAndThePromptSaysWhetherAFindIsBetter) {
  constexpr int kHatchet = 2001, kButterKnife = 3006;
  VisitArena();
  Put(own, {13, 0, 11});
  EXPECT_TRUE(Player::Sees("Blunt hatchet"));
  EXPECT_FALSE(Player::Sees("than yours")) << "the hero's hands are bare";

  Put(own, {12, 0, 8});
  Service<ComposeService>().TakeUp(*own, kHatchet);
  Put(own, {13, 0, 11});
  EXPECT_TRUE(Player::Sees("Blunt hatchet, no better than yours"));
  Player::Click("WeaponStateBtn");
  EXPECT_TRUE(Player::Sees("Hatchet"));
  EXPECT_TRUE(RunUntil([] { return !UIWindows::IsVisible(WindowID::RoleEQMessageBox); }, 8)) << "it lies in the way";
  Service<ComposeService>().TakeUp(*own, kButterKnife);
  Put(own, {10, 0, 11});
  EXPECT_TRUE(Player::Sees("Old bat, better than yours. It stays here."));
}

TEST_F(BattleHud, OnAPhoneTheRulesOfTheIslandsEndAboveTheStick) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  PerWorld<ui::SmallPrint>().size = 28;
  model::Player().recordTime = true;  // so that the rules also tell of dusk
  VisitArena();
  Post(GameDescPanel::Init, GameSceneID::PVE_Fuel_Beh);
  RunFrames(2);
  const auto areaOf = [](const char* part) { return ui::Rectangle::Of(*Player::Find(part)).ScreenArea(); };
  EXPECT_GT(areaOf("GamePlayNotesPanel").min.y, areaOf("JoystickBack").max.y);
}

TEST_F(BattleHud, APhoneNamesAFindAndSaysThatItStaysHere) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  VisitArena();
  Put(own, {10, 0, 11});
  EXPECT_TRUE(Player::Sees("Old bat. It stays here."));
  Put(own, {12, 0, 8});
  EXPECT_FALSE(Player::Sees("Old bat"));
}

TEST_F(BattleHud, AnExchangedWeaponIsOfferedAgainOnceTheHeroHasSteppedAway) {
  constexpr int kButterKnife = 3006;
  VisitArena();
  Service<ComposeService>().TakeUp(*own, kButterKnife);
  Put(own, {13, 0, 11});
  for (const char* press : {"the first", "the second"}) {
    Player::Press(Key::E);
    RunSeconds(2);
    EXPECT_NE(own->weaponInHand(), kButterKnife) << press;
  }
  Hold(Key::S, 0.6);
  Hold(Key::W, 0.3);
  EXPECT_TRUE(Player::Sees("Butter knife"));
  Player::Press(Key::E);
  RunSeconds(2);
  EXPECT_NE(own->weaponInHand(), kButterKnife) << "it is the worse one";
  EXPECT_TRUE(Player::Sees("Press again to swap them"));
  Player::Press(Key::E);
  RunSeconds(2);
  EXPECT_EQ(own->weaponInHand(), kButterKnife);
}

TEST_F(BattleHud, OnAPhoneAHeroAtTheLeftEdgeStandsBesideTheRulesOfThePlace) {
  GlobalConfig::Current().platform = Platform::MOBILE;
  VisitArena();
  constexpr FPVec3 kAtTheEdge{1, 0, 8};
  Put(own, kAtTheEdge);
  KeepShot("BattleHud-rules");
  const Object* rules = Player::Find("PalyNotesTxt");
  ASSERT_TRUE(rules);
  constexpr float kHalfABar = 45;
  const float hero = Camera::Main()->WorldToScreen(kAtTheEdge.ToFloat()).x;
  EXPECT_GT(hero - kHalfABar, rules->Get<ui::Rectangle>()->ScreenArea().max.x);
}

TEST_F(BattleHud, TheWayOutEndsBeforeTheExitUntilAskedForAgain) {
  VisitArena();
  Put(own, {12, 0, 3});
  Player::Click("BackOriginPosBtn");
  ASSERT_TRUE(RunUntil([] { return Player::Sees("One step ahead is the exit"); }, 20));
  RunSeconds(2);
  KeepShot("BattleHud-exit");
  EXPECT_FALSE(own->truth().scoreData);
  Player::Click("BackOriginPosBtn");
  EXPECT_TRUE(RunUntil([this] { return own->truth().scoreData.has_value(); }, 5));
  RunFrames(2);
  EXPECT_FALSE(Player::Sees("One step ahead is the exit")) << "it is behind the player now";
}

TEST_F(BattleHud, AHuntedHeroIsNotStoppedBeforeTheExit) {
  VisitArena(true);
  Put(own, {9, 0, 3});  // beside a lair
  ASSERT_TRUE(RunUntil([] { return HudActions::Current().IsChased(); }, 5));
  Player::Click("BackOriginPosBtn");
  EXPECT_TRUE(RunUntil([this] { return own->truth().scoreData.has_value(); }, 20));
}

TEST_F(BattleHud, AHeroWhoWasHurtAMomentAgoIsNotStoppedBeforeTheExit) {
  VisitArena();
  Put(own, {6, 0, 3});
  Player::Click("BackOriginPosBtn");
  RunSeconds(0.5);
  Service<HpService>().AddPlayerCurrHp(*own, -1);
  EXPECT_TRUE(RunUntil([this] { return own->truth().scoreData.has_value(); }, 5));
}

TEST_F(BattleHud, TheHealthBarFallsByAsMuchAsTheHitHasShown) {
  VisitArena();
  own->truth().currHp = own->MaxHp() - FP::FromFloat(27.4f);  // floats up as -27
  RunFrames(2);
  EXPECT_EQ(Player::Read("txt_Health"), "29973 / 30000");
}

TEST_F(BattleHud, TheAttributesWindowFollowsTheHeroWhileItIsOpen) {
  constexpr int kTrayVest = 2001;
  VisitArena();
  Post(PvP_RoleInfo_New::Show);
  RunFrames(2);
  EXPECT_EQ(Player::Read("HpInfo/Value"), "30000");
  EXPECT_EQ(Player::Read("Body/Name"), "Empty");
  own->truth().currHp = own->MaxHp() - FP::FromFloat(27);
  Service<BonusService>().SendBonusEquip(*own, kTrayVest, 50);
  RunFrames(2);
  EXPECT_EQ(Player::Read("HpInfo/Value"), "29973");
  EXPECT_EQ(Player::Read("Body/Name"), "Tray vest");
}

// The arms of all players are numbered alike, so a weapon's number does not say who has brought it.
TEST_F(BattleHud, AnotherPlayersWeaponIsNotShownAsFromHome) {
  constexpr int kHatchet = 2001;
  VisitArena();
  model::Arms().armDataDic[ArmWeaponType::Weapon].Add("w1", {.armGUID = "w1"});
  const auto& hatchet = StaticData::Current().GetWeaponCommonFix().Get(kHatchet);
  for (const bool isOwn : {true, false}) {
    RoleNetEquipData weapon{.guid = "w1", .id = kHatchet, .type = ArmWeaponType::Weapon, .rare = ArmRareType::White};
    weapon.broughtBy = own->number() + !isOwn;
    weapon.fix = hatchet;
    weapon.InitProp();
    Service<ComposeService>().TakeUp(*own, weapon);
    EXPECT_EQ(HudActions::Current().FromHome(EquipShowType::Weapon) != nullptr, isOwn);
    Post(PvP_RoleInfo_New::Show);
    RunFrames(2);
    EXPECT_TRUE(Player::Sees(isOwn ? "From home" : "Found here"));
    Post(PvP_RoleInfo_New::Hide);
  }
}

TEST_F(BattleHud, AFoundVestIsAnnouncedAndListedAmongTheHerosAttributes) {
  constexpr int kTrayVest = 2001;
  VisitArena();
  Service<BonusService>().SendBonusEquip(*own, kTrayVest, 50);
  RunSeconds(1);
  EXPECT_TRUE(Player::Sees("Tray vest")) << "among what the hero has picked up";
  EXPECT_TRUE(RunUntil([] { return !Player::Sees("Tray vest"); }));
  Post(PvP_RoleInfo_New::Show);
  RunFrames(2);
  EXPECT_EQ(Player::Read("Body/Name"), "Tray vest");
  EXPECT_TRUE(Player::Sees("Found here"));
}

TEST_F(BattleHud, TheMapTellsHowThePlaceIsPlayed) {
  Visit("TrainStation");
  for (const bool isOpened : {true, false, true}) {
    Player::Click("OpenMap");
    RunFrames(2);
    EXPECT_EQ(Player::Sees("Map"), isOpened);
  }
  Player::Click("Teach");
  EXPECT_TRUE(RunUntil([] { return UIWindows::IsVisible(WindowID::GamePlayPanel); }));
  EXPECT_FALSE(Player::Sees("Map"));
  for (int press = 0; press < 2; ++press) Player::Click("GamePlay/CloseBtn");  // the first press shows a farewell
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::GamePlayPanel));
}

TEST_F(BattleHud, AMarkerTakesItsIconFromTheRadarWhenItGoes) {
  VisitArena();
  auto& marker = Object::Create("Car").Add<PVEMiniMap_GameObj>();
  marker.icon_Sprite = "car";
  marker.Owner().SetPosition(own->position().ToFloat());
  RunFrames(2);
  const Ref<ui::Image> icon = marker.image;
  ASSERT_TRUE(icon && icon->Owner().IsActive());
  DestroyNow(&marker.Owner());
  EXPECT_FALSE(icon->Owner().IsActive());
}

TEST_F(BattleHud, TheFuelWarningComesBelowThirtySecondsAndGoesAfterRefuelling) {
  VisitArena();
  for (const auto& [seconds, warns] : {std::pair{31, false}, {25, true}, {40, false}, {0, false}}) {
    Scene()->world().match.surplusTime = seconds;
    RunSeconds(0.3);
    EXPECT_EQ(Player::Sees("Fuel for"), warns) << seconds;
  }
}

TEST_F(BattleHud, TheZoneWarnsOnceAStageAndCountsDown) {
  Visit("TrainStation");
  CurrentZone()->pharosData.currCd = CurrentZone()->pharosData.targetCdTime - 7;
  RunSeconds(0.5);
  EXPECT_FALSE(Player::Sees("The radiation"));
  RunSeconds(3);
  EXPECT_TRUE(Player::Sees("The radiation spreads in 3 s"));
  RunSeconds(4);
  EXPECT_TRUE(Player::Sees("The radiation is spreading!"));
}

TEST_F(BattleHud, WithoutFuelTheHeroDiesOfRadiationAndThePlayerIsToldSo) {
  VisitArena();
  Service<HpService>().AddPlayerRadiation(*own, 99);
  Scene()->world().match.surplusTime = 0;
  ASSERT_TRUE(RunUntil([&] { return own->isDead(); }, 60));
  EXPECT_TRUE(RunUntil([] { return Player::Sees("The radiation was too much. The bag stays there."); }));
}

TEST_F(BattleHud, TheClockOfAMatchThatIsOverStands) {
  for (const auto& [place, clock] : {std::pair{"Hospital", "txt_Time"}, {"TrainStation", "GameTime"}}) {
    Visit(place);
    RunSeconds(2);
    const std::string last = Player::Read(clock);
    model::Relay().Initialize();
    RunSeconds(0.3);
    EXPECT_EQ(Player::Read(clock), last);
    EXPECT_NE(last, "00:00");
  }
}

TEST_F(BattleHud, TheMapHasItsWallsWhereThePlaceHas) {
  VisitArena();
  const PlaceDrawing& drawing = Scene()->world().place->drawing;
  const PlaceSketch sketch = PlaceSketch::Of(Scene()->world());
  EXPECT_EQ(sketch.beyond, PlaceSketch::Ground::Outland) << "behind the walls";
  const std::shared_ptr<Texture> map = sketch.Paint();
  const int pixels = map->Height() / (drawing.high.y - drawing.low.y + 1);
  const auto red = [&](int x, int z) { return map->Bytes()[size_t((z * map->Width() + x) * pixels * 4)]; };
  EXPECT_EQ(red(6, 5), red(0, 0)) << "the short wall";
  EXPECT_LT(red(6, 11), red(0, 0) / 2) << "where it would be, were the map upside down";
}

TEST_F(BattleHud, TheHeroFallsSilentWhereTheBubbleWouldCoverABar) {
  VisitArena();
  BarOwner& fighter = Object::Create("Owner").Add<BarOwner>();
  Post(PvP_RoleBloodBarPanel::SetWhichIHpBar, static_cast<IHpBar*>(&fighter), true);
  const auto mutter = [this] {
    Post(PvP_RoleTyperLogInfoPanel::ShowlogInfo, std::string("They won't be needing it."));
    RunSeconds(1);
    return Player::Find("ShowLogText");
  };
  const Object* words = mutter();
  ASSERT_TRUE(words);
  fighter.point = words->Position();
  RunFrames(2);
  EXPECT_FALSE(Player::Find("ShowLogText"));
  EXPECT_FALSE(mutter());
}

TEST_F(BattleHud, TheHealthTheProgressAndTheWordsOfASearchStandAboveEachOther) {
  VisitArena();
  for (const int north : {8, 14}) {
    SCOPED_TRACE(north);
    Put(own, {12, 0, north});
    RunSeconds(1);
    Post(PvP_RoleCollectBarPanel::UpdatePos, own->view().position());
    Post(PvP_RoleCollectBarPanel::UpdateData, 5.0f);
    Post(PvP_RoleTyperLogInfoPanel::ShowlogInfo, std::string("Deep breath first."));
    RunSeconds(1);
    KeepShot(fmt::format("search_{}", north));
    float below = 0;
    for (Object* part : {own->view().Bar()->HpBar.Get(), Player::Find("CollectBar"), Player::Find("CollectBar/ShowTex"),
                         Player::Find("Bubble_n")}) {
      ASSERT_TRUE(part);
      const ui::Area area = ui::Rectangle::Of(*part).ScreenArea();
      EXPECT_GE(area.min.y, below) << part->name;
      below = area.max.y;
    }
  }
}

TEST_F(BattleHud, ALineIsTypedByCharactersAndKeepsItsColours) {
  using Letters = std::vector<std::string>;
  const std::pair<const char*, Letters> kLines[] = {
      {"空a", {"空", "a"}},
      {"a<color=#FF0000>bc</color>d", {"a", "<color=#FF0000>b</color>", "<color=#FF0000>c</color>", "d"}},
      {"</color>a<", {"a"}}};
  for (const auto& [line, letters] : kLines) EXPECT_EQ(RoleLogTyperInfoPanelView::Letters(line), letters) << line;
}

}  // namespace
}  // namespace game
