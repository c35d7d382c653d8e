#include "game/base/work/HeroFacts.h"

#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/HeroEatPillInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/TrainInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Emblems.h"

namespace game::heroes {
namespace {

constexpr const char* kAttributeIcons[] = {"health",   "vitality", "move-speed", "strike", "attack-speed",
                                           "critical", "defend",   "search",     "treat",  "craft"};

bool IsSeenByPlayers(HeroPROP attribute) {
  return attribute >= HeroPROP::HP && attribute <= HeroPROP::WORK;
}

template <class T>
T& Known(T* hero, int heroId) {
  if (!hero) throw std::out_of_range(fmt::format("there is no hero {}", heroId));
  return *hero;
}

bool HasHadAllOf(const HeroAttribute& hero, const Item_22DIYPiFix* pill) {
  const int kind = int(TrainType::EatHealthyProducts);
  return pill && model::Trains().GetTrainNetData(hero.heroGUID, kind, pill->itemID).level >= pill->MaxEatCount;
}

}  // namespace

HeroAttribute& Record(int heroId) {
  return Known(model::Heroes().Find(heroId), heroId);
}

const RoleFix& Role(int heroId) {
  return Known(StaticData::Current().StaticFix<RoleFix>(heroId), heroId);
}

std::vector<int> Recruited() {
  std::vector<int> recruited;
  for (const auto& [id, hero] : model::Heroes().allHeroNet) {
    if (hero->heroLockState == HeroLockState::Unlock) recruited.push_back(id);
  }
  return recruited;
}

int FoodForSupper() {
  int food = 0;
  for (const int id : Recruited())
    if (const auto* level = StaticData::Current().StaticFix<BioLevelFix>(Record(id).bioLevel))
      food += level->FoodConsume;
  return food;
}

bool IsFree(int heroId) {
  return std::ranges::count(model::Heroes().GetFreeHeros(), heroId) > 0;
}

float Attribute(int heroId, HeroPROP attribute) {
  return Record(heroId).heroAttributePoint.Get(attribute);
}

float LoadOf(int heroId) {
  const EmblemFix* packMule = model::Heroes().GetHeroEmblem(heroId, EmblemType::PvP_Bag);
  return Attribute(heroId, HeroPROP::LOAD) + (packMule ? float(packMule->PassiveSkillValue) : 0);
}

int EmblemPercent(int heroId, EmblemType craft) {
  const EmblemFix* emblem = model::Heroes().GetHeroEmblem(heroId, craft);
  return emblem ? emblem->PassiveSkillValue : 0;
}

int SavedBy(EmblemType craft) {
  int most = 0;
  for (const int id : Recruited()) most = std::max(most, EmblemPercent(id, craft));
  return most;
}

std::vector<int> Best(std::vector<int> heroIds, int count, const std::function<float(int)>& valueOf) {
  std::stable_sort(heroIds.begin(), heroIds.end(), [&](int a, int b) { return valueOf(a) > valueOf(b); });
  heroIds.resize(size_t(std::clamp(count, 0, int(heroIds.size()))));
  return heroIds;
}

rules::PillEffect EffectOf(const Item_Fix& pill) {
  StaticData& tables = StaticData::Current();
  int effectId = 0;
  if (const auto* plain = dynamic_cast<const Item_1PiFix*>(&pill)) effectId = plain->EffectID;
  if (const auto* homeMade = dynamic_cast<const Item_22DIYPiFix*>(&pill)) effectId = homeMade->EffectID;
  return rules::EffectOf(tables.StaticFix<ItemEffectFix>(effectId), tables.StaticFix<PillEffectFixedData>(effectId));
}

rules::Dose DoseFor(const HeroAttribute& hero, const Item_Fix& pill) {
  rules::Dose dose{.effect = EffectOf(pill),
                   .heroLevel = hero.bioLevel,
                   .towerLevel = model::Buildings().SignalTowerLevel(),
                   .radiation = hero.currRadiation};
  const auto* homeMade = dynamic_cast<const Item_22DIYPiFix*>(&pill);
  if (!homeMade) return dose;
  const std::optional<ActivityType> kind = rules::RationOf(*homeMade);
  dose.hadItsKindToday = kind && hero.GetActivityCout(*kind) < 1;
  dose.needsLevel = homeMade->NeedBioLevel;
  dose.isDigesting = model::HeroLimits().GetEatPillTimeLimit(hero.heroGUID, int(LimitType::USE_HEALTH), pill.itemID);
  const int ofOwnLevel = rules::PillForLevel(pill.itemID, hero.bioLevel);
  dose.hadAllThatHelps =
      HasHadAllOf(hero, homeMade) || HasHadAllOf(hero, StaticData::Current().StaticFix<Item_22DIYPiFix>(ofOwnLevel));
  return dose;
}

bool CanAnybodyTake(const Item_Fix& pill) {
  return std::ranges::any_of(
      Recruited(), [&pill](int hero) { return rules::MayTake(DoseFor(Record(hero), pill)) == rules::Refusal::None; });
}

std::string NeedsBioLevel(int bioLevel) {
  constexpr TxT kNeedsBioLevel{12037};
  return TxTExtensions::txt_f(kNeedsBioLevel, bioLevel);
}

std::string BearerOf(int armLevel, std::optional<int> bioLevel) {
  constexpr TxT kForAllHeroes{1568}, kForBioLevel{12035};
  if (armLevel <= 1) return TxTExtensions::txt_f(kForAllHeroes, armLevel);
  int highest = bioLevel.value_or(0);
  if (!bioLevel)
    for (const int id : Recruited()) highest = std::max(highest, Record(id).bioLevel);
  const std::string words = TxTExtensions::txt_f(kForBioLevel, armLevel);
  return highest < armLevel ? kit::Inked(words, kit::Ink::Short) : words;
}

std::string NameOf(HeroPROP attribute) {
  return IsSeenByPlayers(attribute) ? TxTExtensions::String(int(TxT::roleProp_hp) + int(attribute) - 1) : "";
}

std::string IconOf(HeroPROP attribute) {
  return IsSeenByPlayers(attribute) ? kAttributeIcons[int(attribute) - 1] : "";
}

std::string NameOf(EmblemType workEmblem) {
  if (workEmblem < EmblemType::Build_BuildAbility || workEmblem > EmblemType::Build_Treatment) return "";
  const Table<EmblemFix>* levels = StaticData::Current().GetEmblemFixData().Find(workEmblem);
  return levels ? levels->Values().front()->EmblemName : "";
}

std::string AttributeText(int heroId, HeroPROP attribute) {
  return Format("{0}", Attribute(heroId, attribute));
}

void ShowFace(kit::Node image, int heroId) {
  image.Icon(Role(heroId).atlasName, Role(heroId).circleIconName);
}

void ShowStanding(kit::Node image, int heroId) {
  image.Icon(heroId == 0 ? std::string() : fmt::format("Pictures/Heroes/{}", heroId));
}

void ShowHealth(kit::Node text, int heroId) {
  const int radiation = Record(heroId).currRadiation;
  if (radiation < 1)
    text.Text(TxT::roleProp_sane).Tint(kit::Ink::Text);
  else
    text.Text(TxT::roleProp_radiate_f1, radiation).Tint(kit::Ink::Short);
}

void ShowSlot(kit::Node slot, int heroId) {
  ShowFace(slot["HeadIcon"], heroId);
  ShowHealth(slot["Health"], heroId);
  slot["Name"].Text(Role(heroId).defaultName);
  slot["Build"].Text(AttributeText(heroId, HeroPROP::WORK));
  slot["Water"].Text(AttributeText(heroId, HeroPROP::WATER_CONSUME));
}

void ShowTabs(kit::Node window, const std::string& prefix, int chosen, const Action<int>& choose) {
  for (const int id : model::Heroes().allHeroNet.Keys()) {
    const kit::Node tab = window.Find(prefix + std::to_string(id));
    ShowFace(tab, id);
    tab.Text(Role(id).defaultName).Select(id == chosen).OnClick([choose, id] { choose(id); });
  }
}

void ShowFinishTime(kit::Node text, float seconds) {
  const float done = float(model::Player().currTime) + seconds;
  if (done > float(model::Player().endTime))
    text.Text(TxT::build_cannotComplete).Tint(kit::Ink::Short);
  else
    text.Text(FormatClock(done, done < 3600 ? ClockStyle::MinutesSeconds : ClockStyle::HoursMinutesSeconds))
        .Tint(kit::Ink::Good);
}

}  // namespace game::heroes
