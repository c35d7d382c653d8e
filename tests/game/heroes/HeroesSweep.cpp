#include "tests/game/heroes/HeroesAtHome.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

// clang-format off
SWEEP(TrainEnterPanel, HeroesAtHome) { Visit(BuildType::Training); }
SWEEP(TrainMainPanel, HeroesAtHome) { Visit(BuildType::Training, {"TrainBtn"}); }
SWEEP(TrainStrengthenPanel, HeroesAtHome) { Visit(BuildType::Training, {"StrengthenBtn"}); }
SWEEP(TrainPanel, HeroesAtHome) { Visit(BuildType::Training, {"CoursesBtn"}); Look("nobody"); Click({"AutoBtn", "Toggle"}); }
SWEEP(TreatMentEnterPanel, HeroesAtHome) { Visit(BuildType::TreatMent); }
SWEEP(TreatMentMainPanel, HeroesAtHome) { Visit(BuildType::TreatMent, {"MakeBtn"}); }
SWEEP(TreatMentStrengthenPanel, HeroesAtHome) { Visit(BuildType::TreatMent, {"StrengthenBtn"}); }
SWEEP(TreatPanel, HeroesAtHome) { Visit(BuildType::TreatMent, {"CoursesBtn", "AutoBtn"}); }
SWEEP(DeskEnterPanel, HeroesAtHome) { Visit(BuildType::Desk); }
SWEEP(DeskMainPanel, HeroesAtHome) { Visit(BuildType::Desk, {"ReadBtn"}); }
SWEEP(DeskStrengthenPanel, HeroesAtHome) { Visit(BuildType::Desk, {"StrengthenBtn"}); }
SWEEP(ReadingPanel, HeroesAtHome) { Visit(BuildType::Desk, {"CoursesBtn", "AutoBtn"}); }
SWEEP(GramophonePanel, HeroesAtHome) { Visit(BuildType::Gramophone, {"ShowMusicBtn"}); }
SWEEP(RoleInfoPanel, MotelTest) { MsgCenter::SendMsgEasy(UIRoleInfoPanel::Show); }
// clang-format on

SWEEP(RoleSelectPanel, HeroesAtHome) {
  Visit(BuildType::Desk, {"CoursesBtn", "SelectHeroBtn"});
  Look("readers");
  for (const char* cross : {"ClosePanel", "ReadingPanel/CloseBtn", "DeskEnterPanel/CloseBtn"}) ui::Player::Click(cross);
  Visit(BuildType::Training, {"CoursesBtn", "SelectHeroBtn", "SelectPersonToggle"});
}

SWEEP(RoleState, HeroesAtHome) {
  Visit(BuildType::Training, {"TrainBtn", "EnterBtn", "OKBtn"});
  ASSERT_TRUE(WaitUntil([] { return heroes::Record(kDot).processNet != nullptr; }));
  heroes::Record(kAmos).currRadiation = 100;  // the longest line
  RunSeconds(1.2, 0.1);                       // each portrait is updated once a second
  MsgCenter::SendMsgEasy(UIRoleState_Panel::Refresh, kWren, TaskType::OffLine);
  ui::Player::Click("Role1001/Button");
}

SWEEP(RoleInfoPanel_NEW, HeroesAtHome) {
  ui::Player::Click("AvoidPersonBtn");
  ui::Player::Click("RoleToggle_1002");
  Look("sheet");
  ui::Player::Click("badage_c");
  Excuse("a click on badage_c");  // the badge's dialog lies over the badges
}

SWEEP(UsePill, HeroesAtHome) {
  for (const int pill : {kIodine, kSerum}) {
    OfferPill(pill);
    Look(std::to_string(pill));
  }
  OfferPill(kTonic);
}

SWEEP(RoleSelect, HeroesAtHome) {
  UIWindows::ReadyWindow(WindowID::RoleSelect);
  MsgCenter::SendMsgEasy(UIRoleSelect::Show, BuildFunc::LevelUp, Building(BuildType::Cook));
  Look("nobody");
  ui::Player::Click("RoleSelectBtn");
  ui::Player::Click("AutoBtn");
  Look("list");
  ui::Player::Click("SelectPersonOkBtn");
}

SWEEP(TrainOrTreatment, HeroesAtHome) {
  UIWindows::ReadyWindow(WindowID::TrainOrTreatment);
  MsgCenter::SendMsgEasy(UITrainOrTreatmentPanel::ShowWhichPanel, BuildFunc::Make, Building(BuildType::Training));
  MsgCenter::SendMsgEasy(UITrainOrTreatmentPanel::ShowSelectPerson, std::vector{kDot});
}

}  // namespace
}  // namespace game
