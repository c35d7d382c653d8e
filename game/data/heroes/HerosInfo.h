// HerosInfo is the roster: one record for every hero of the design tables, locked until the server reports the hero.
#pragma once

#include "game/data/heroes/HeroAttribute.h"
#include "game/data/json/JsonObject.h"
#include "game/data/tables/rows/EmblemTypes.h"

namespace game {

struct EmblemFix;

class HerosInfo : public Hookable {
 public:
  HerosInfo();

  HeroAttribute* Find(int heroId) const;
  // Only recruited heroes have a GUID. For an unknown GUID these return null, or the id 0.
  HeroAttribute* FindByGUID(const std::string& guid) const;
  int GetHeroIdFromGUID(const std::string& guid) const;

  std::vector<int> GetFreeHeros() const;
  int GetUnlockRoleCount() const;
  bool HasRoleOutingTask() const;
  int GetHeroEmblemLv(int heroId, EmblemType type) const;
  const EmblemFix* GetHeroEmblem(int heroId, EmblemType type) const;

  void StopNpcWork(int heroId);
  void SetHeroState(const NpcMsgBase& order);

  // Analysis_Heros applies the reply's "heros", then its "hero".
  void Analysis_Heros(const JsonObject& reply);
  // Analysis_Hero only applies the contribution and the radiation of the reply's "hero".
  void Analysis_Hero(const JsonObject& reply);
  // `data` is the object that `record` was read from. Only the keys in it are applied.
  void UpdateHeroData(const HeroNet& record, const JsonObject& data);
  void UpdateHeroProp(int heroId, const std::vector<PropNet>& props);
  void UpdateAccumulated(const HeroActivityNet& activity);
  void UpdatAccumulatedBuildEnhanceLimite(const HeroActivityNet& activity);

  Dictionary<int, std::shared_ptr<HeroAttribute>> allHeroNet;  // by hero id, in the table's order
  Signal<> E_UpdateEmblemData, E_UpdateRoleData;               // raised when heroes have been updated
  int tempheroID = 0;

  FIELDS(HerosInfo, allHeroNet, E_UpdateEmblemData, E_UpdateRoleData, tempheroID)

 private:
  void InitHeroData();
  void Apply(const std::vector<JsonObject>& heroes);
};

}  // namespace game
