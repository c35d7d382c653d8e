#include "tests/game/account/Market.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(Rank, Market) {
  ui::Player::Click("RankBtn");
  ASSERT_TRUE(WaitUntil([] { return ui::Player::Sees("Eve"); }));
  Look("matches");
  ui::Player::Click("PveToggle");
  ASSERT_TRUE(WaitUntil([] { return ui::Player::Sees("Eve"); }));
}

SWEEP(Chat, Market) {
  ui::Player::Click("ChatBtn");
  Look("silent");
  for (const char* line :
       {"Hello?", "Has anybody seen a dog? He answers to nothing, and comes when he likes.", "<b>Bold</b>"}) {
    Excuse(line);
    ui::Player::Type("InputField", line);
    ui::Player::Press(Key::Return);
    ASSERT_TRUE(WaitUntil([line] { return ui::Player::Sees(line); }));
  }
}

SWEEP(BuildReliefPanel, Market) {
  EveCallsForRelief();
  OpenRelief();
  ASSERT_TRUE(WaitUntil([] { return ui::Player::Sees("Eve"); }));
  Look("quiet");
  ui::Player::Click("salvationBtn");
  ASSERT_TRUE(WaitUntil([] { return model::Player().isSalvation; }));
  ui::Player::Click("ShowStringCloseBtn");
  Look("waiting");
  servers->SkipTime(200);
  ASSERT_TRUE(WaitUntil([] { return model::Player().SalvationNet->status == 1; }));
  RunSeconds(1.5);
}

}  // namespace
}  // namespace game
