#include "game/base/heroes/pickers/PersonManager.h"

#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "game/base/heroes/pickers/RoleSelectListView.h"
#include "game/base/work/BuildCI.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/UIWindows.h"

namespace game {

void PersonManager::Destroy() {
  HOOK(&PersonManager::Destroy);
  GetInstance() = {};
}

void PersonManager::Show(bool isShowAutoBtn, int workCount, BuildFunc buildFunc,
                         const std::shared_ptr<BuildingNet>& buildInfo, const std::vector<int>& roleIdList,
                         const PersonOKCallback& callback) {
  HOOK(&PersonManager::Show, this, isShowAutoBtn, workCount, buildFunc, buildInfo, roleIdList, callback);
  MsgCenter::SendMsgEasy(UIRoleSelectList::Delete);  // or two open lists would answer each other's rows
  const Object* list = CreatePersonListView();
  if (!list) return;
  if (workCount == kAsManyAsNeeded && buildInfo) workCount = BuildCI::GetNeedPersonCount(*buildInfo);
  list->Get<RoleSelectListView>()->SetContent(callback, isShowAutoBtn, workCount, buildFunc, buildInfo, roleIdList);
  MsgCenter::SendMsgEasy(UIRoleSelectList::Show);
}

Object* PersonManager::CreatePersonListView() {
  HOOK(&PersonManager::CreatePersonListView, this);
  const Object* pattern = Resources::Load("UIPanel/RoleSelectListPanel");
  if (!pattern) return nullptr;
  Object& list = Copy(*pattern, UIWindows::canvas()->Owner().FindChild("NormalWindows"));
  list.Add<RoleSelectListView>();
  return &list;
}

void PersonManager::Close(Object* list) {
  HOOK(&PersonManager::Close, this, list);
  DestroyNow(list);
}

TYPES(PersonManager, RoleSelectParameter, EPersonSelectBtn, BuildType_Emblem);

}  // namespace game
