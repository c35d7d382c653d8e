/*
 * Lists the players of a battle with two positions each, one from OPPositionComponent and one from
 * the entity itself. Initial finds the pattern row and the grid, Ready empties the list and hides
 * the panel, and the TestPosPanel::Init message makes Fill add the rows. OnFrame then refreshes
 * the texts while the panel is shown.
 */
#include "game/debug/scenes/PosTestPanelView.h"

#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "game/battle/rules/PlayerService.h"

namespace game {
namespace {

std::string PlaceText(FPVec3 place) {
  return fmt::format("({:.2f}, {:.2f}, {:.2f})", place.x.ToFloat(), place.y.ToFloat(), place.z.ToFloat());
}

}  // namespace

PosNodeBase::PosNodeBase(Object* row)
    : parentObj(row),
      name(row->FindBelow("Name")->Get<ui::Text>()),
      OpPos(row->FindBelow("OP")->Get<ui::Text>()),
      TsPos(row->FindBelow("TS")->Get<ui::Text>()) {}

void PosNodeBase::Open() const {
  HOOK(&PosNodeBase::Open, this);
  ShowByScale(parentObj.Get(), true);
}

void PosNodeBase::Close() const {
  HOOK(&PosNodeBase::Close, this);
  ShowByScale(parentObj.Get(), false);
}

void PosTestPanelView::OnCreated() {
  On<&PosTestPanelView::Fill>(TestPosPanel::Init);
}

void PosTestPanelView::Initial() {
  HOOK_OVER(&PosTestPanelView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  original = PosNodeBase(GetGameObject("PosNode"));
  original.Close();
  node = GetGameObject("Grid");
}

void PosTestPanelView::Ready() {
  HOOK_OVER(&PosTestPanelView::Ready, UIPanel::Ready, this);
  UIPanel::Ready();
  const GameServices* battle = GameServices::sharedInstance();
  playerService = battle ? battle->GetService<PlayerService>() : nullptr;
  posList.clear();
  ShowByScale(&Owner(), false);
}

// Rows are only added here and the list is emptied in Ready, so one message per Ready gives one
// row per player.
void PosTestPanelView::Fill() {
  const GameServices* battle = GameServices::sharedInstance();
  // Ready may have run before there was a battle, so the service is looked up again.
  if (!playerService && battle) playerService = battle->GetService<PlayerService>();
  if (!playerService) return;
  for (PlayerEntity* player : playerService->allPlayers()) {
    PosNodeBase row(&Copy(*original.parentObj, node.Get()));
    row.entity = player;
    row.name->SetText(player->role().NickName);
    // The pattern was hidden by Close, so its copy has to be opened.
    row.Open();
    posList.push_back(row);
  }
}

void PosTestPanelView::OnFrame() {
  // The key is read before the return below, or a hidden panel could not be shown again.
  if (Input::WentDown(Key::P)) {
    isShow = !isShow;
    ShowByScale(&Owner(), isShow);
  }
  if (!isShow) return;
  for (const PosNodeBase& row : posList) {
    // A row whose player is gone keeps its last texts.
    if (!row.entity) continue;
    const PlayerEntity& player = *row.entity;
    const bool dead = player.isDead();
    row.OpPos->SetText(dead ? "Dead" : player.isMain() ? PlaceText(player.Get<OPPositionComponent>().value) : "None");
    row.TsPos->SetText(dead ? "Dead" : PlaceText(player.position()));
  }
}

TYPES(PosTestPanelView, PosNodeBase);
LIVE_FIELDS(PosNodeBase, entity);
LIVE_FIELDS(PosTestPanelView, playerService);

}  // namespace game
