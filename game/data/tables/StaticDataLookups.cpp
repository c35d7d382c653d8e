// Small questions to StaticData that one table answers. If there is no such row, the answer is 0, null or an empty
// text.
#include <algorithm>

#include "game/Common.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/data/tables/rows/Shops.h"
#include "game/data/tables/rows/Texts.h"

namespace game {

int StaticData::GetOemBonusNumFromRoleId(int roleID) {
  HOOK(&StaticData::GetOemBonusNumFromRoleId, this, roleID);
  int last = 0;
  for (const auto& [id, row] : AllStaticFix<OemMissionFixed>())
    if (row->characterID == roleID) last = row->bonusNum;
  return last;
}

const WorkLevelFixData* StaticData::GetWorkLevelDataFromLevel(int level) {
  HOOK(&StaticData::GetWorkLevelDataFromLevel, this, level);
  const WorkLevelFixData* last = nullptr;
  for (const auto& [id, row] : AllStaticFix<WorkLevelFixData>())
    if (row->level == level) last = row.get();
  return last;
}

const ShopItemFix* StaticData::GetItemByShopID(int shopID, int tradeID) {
  HOOK(&StaticData::GetItemByShopID, this, shopID, tradeID);
  const ShopItemFix* trade = StaticFix<ShopItemFix>(tradeID);
  return trade && trade->ShopID == shopID ? trade : nullptr;
}

const std::vector<std::shared_ptr<HandBookFix>>& StaticData::GetHandBookList() {
  HOOK(&StaticData::GetHandBookList, this);
  return BuildOnce(handkBookList, &StaticData::InitHandBookList);
}

void StaticData::InitHandBookList() {
  auto pages = AllStaticFix<HandBookFix>().Values();
  std::sort(pages.begin(), pages.end(), [](const auto& a, const auto& b) { return HandBookSort(*a, *b) < 0; });
  Keep(handkBookList, std::move(pages));
}

int StaticData::HandBookSort(const HandBookFix& first, const HandBookFix& second) {
  HOOK(&StaticData::HandBookSort, first, second);
  if (first.HandBookID == second.HandBookID) return 0;
  return first.HandBookID < second.HandBookID ? -1 : 1;
}

const Table<BuildNpcTalkFix>& StaticData::GetTalkFix() {
  HOOK(&StaticData::GetTalkFix, this);
  return Following(talkData, &StaticData::InitTalkFixData);
}

void StaticData::InitTalkFixData() {
  HOOK(&StaticData::InitTalkFixData, this);
  talkData = &AllStaticFix<BuildNpcTalkFix>();
  for (const auto& [id, row] : *talkData)
    row->talkList = {row->wordStr0, row->wordStr1, row->wordStr2, row->wordStr3, row->wordStr4,
                     row->wordStr5, row->wordStr6, row->wordStr7, row->wordStr8, row->wordStr9};
}

bool StaticData::CheckSensitiveWords(const std::string& name) {
  HOOK(&StaticData::CheckSensitiveWords, this, name);
  for (const auto& [id, row] : AllStaticFix<SensitiveWordsFix>())
    if (name.find(row->words) != name.npos) return true;
  return false;
}

std::string StaticData::GetTeachUIString(int id) {
  HOOK(&StaticData::GetTeachUIString, this, id);
  const auto* row = StaticFix<TeachLogLanguageFixedData>(id);
  return row ? row->value : "";
}

}  // namespace game
