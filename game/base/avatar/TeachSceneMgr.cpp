#include "game/base/avatar/TeachSceneMgr.h"

#include "engine/scene/World.h"

namespace game {

void SourceEnemyView::OnStarted() {
  if (isSimple) Inital();
}

void SourceEnemyView::Inital() {
  HOOK(&SourceEnemyView::Inital, this);
  anim = Owner().Get<Animator>();
}

void SourceEnemyView::Dead() {
  HOOK(&SourceEnemyView::Dead, this);
  if (anim) anim->SetTrigger("BeDead");
  if (drops.empty()) return Owner().SetActive(false);
  Run(SpillDrops());
}

Routine SourceEnemyView::SpillDrops() {
  for (size_t number = 0; number < drops.size(); ++number) {
    AWAIT(Seconds(0.1f * float(number)));
    if (drops[number]) drops[number]->SetActive(true);
  }
  Owner().SetActive(false);
}

TeachSceneMgr& TeachSceneMgr::GetInstance() {
  HOOK(&TeachSceneMgr::GetInstance);
  if (auto* manager = World::Current().FindByType<TeachSceneMgr>()) return *manager;
  return Object::Create("TeachSceneMgr").Add<TeachSceneMgr>();
}

TYPES(SourceEnemyView, TeachSceneMgr, TeachSceneEnemyType);

}  // namespace game
