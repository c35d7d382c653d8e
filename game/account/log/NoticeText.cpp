#include "game/account/log/NoticeText.h"

#include "engine/core/Json.h"
#include "engine/core/Strings.h"
#include "game/data/rules/Care.h"
#include "game/data/rules/Fighting.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/AllRows.h"
#include "game/framework/ui/kit/ItemLook.h"

namespace game {
namespace {

using Id = MessageCenterID;

// Facts is what a notice's `data` holds: numbers, and perhaps one list of arms, each as a pair of type and id.
struct Facts {
  const MessageCenterFix& pattern;
  std::vector<int> numbers{};
  std::vector<std::pair<int, int>> arms{};
  std::vector<std::string> texts{};

  int At(size_t index) const { return numbers.at(index); }
  std::string Fill(const auto&... values) const { return Format(pattern.value, values...); }
  std::string FillBoth(const auto&... values) const { return Format(pattern.value + pattern.extraValue, values...); }
  std::string FillBothIf(bool both, const auto&... values) const {
    return both ? FillBoth(values...) : Fill(values...);
  }
};

template <class Row>
const Row& RowOf(int id) {
  const Row* row = StaticData::Current().StaticFix<Row>(id);
  return row ? *row : throw std::runtime_error(fmt::format("{} has no row {}", Row::kName, id));
}

const ArmCommonFix& ArmOf(int type, int id) {
  const Table<ArmCommonFix>* arms = StaticData::Current().GetArmFix().Find(ArmWeaponType(type));
  const auto row = arms ? arms->Get(id) : nullptr;
  return row ? *row : throw std::runtime_error(fmt::format("there is no arm {} of the type {}", id, type));
}

std::string HeroName(const Facts& facts) {
  return RowOf<RoleFix>(facts.At(0)).defaultName;
}

std::string ArmNames(const Facts& facts) {
  constexpr TxT kComma{10519};
  std::string names;
  for (const auto& [type, id] : facts.arms)
    names += (names.empty() ? "" : TxTExtensions::txt(kComma)) + ArmOf(type, id).Name;
  return names;
}

std::string AbilityName(ArmAbilityType ability) {
  using enum ArmAbilityType;
  constexpr std::pair<ArmAbilityType, TxT> kNames[] = {{AtkDmg, TxT::ArmAbility_AtkDmg},
                                                       {AtkSpd, TxT::ArmAbility_AtkSpd},
                                                       {MovSpd, TxT::ArmAbility_MovSpd},
                                                       {VitMax, TxT::ArmAbility_VitMax},
                                                       {Def, TxT::ArmAbility_Def},
                                                       {HpMax, TxT::ArmAbility_HpMax},
                                                       {SrcAndHel, TxT::ArmAbility_SrcAndHel},
                                                       {Ctritical, TxT::ArmAbility_Ctritical}};
  for (const auto& [known, name] : kNames)
    if (known == ability) return TxTExtensions::txt(name);
  return "";
}

// The attributes that books, badges and training raise are numbered from 1 to 10.
std::string ClassName(int ability) {
  constexpr TxT kNames[] = {TxT::BookAbility_HP,     TxT::BookAbility_Energy,  TxT::BookAbility_MovSpd,
                            TxT::BookAbility_Attack, TxT::BookAbility_AtkSpd,  TxT::BookAbility_Critical,
                            TxT::BookAbility_Def,    TxT::BookAbility_Explore, TxT::BookAbility_Treat,
                            TxT::BookAbility_Work};
  return ability >= 1 && ability <= int(std::size(kNames)) ? TxTExtensions::txt(kNames[ability - 1]) : "";
}

std::string WordArm(const Facts& facts) {
  constexpr int kPoorest = 1;
  const ArmCommonFix& arm = ArmOf(facts.At(0), facts.At(1));
  const int quality = facts.At(2);
  return facts.FillBothIf(quality != kPoorest, RowOf<WeaponRandomValueData>(quality).QualityName, arm.Name,
                          AbilityName(arm.AbilityType1), rules::WholePoints(arm.AbilityCount1, facts.At(3)),
                          AbilityName(arm.AbilityType2), rules::WholePoints(arm.AbilityCount2, facts.At(4)));
}

std::string WordBook(const Facts& facts) {
  const auto& book = RowOf<Item_25BookFix>(facts.At(1));
  return facts.At(2) == 1 ? facts.FillBoth(HeroName(facts), book.itemName, book.MaxReadCount, book.MaxReadCount,
                                           ClassName(book.AbilityClass), book.AddEnergy)
                          : facts.Fill(HeroName(facts), book.itemName, facts.At(3), book.MaxReadCount);
}

std::string WordTraining(const Facts& facts) {
  const auto& programme = RowOf<TrainFix>(facts.At(1));
  const std::string text = facts.Fill(HeroName(facts), programme.TrainName, facts.At(2), programme.MaxTrainCount);
  return facts.At(2) >= programme.MaxTrainCount ? text + facts.pattern.extraValue : text;
}

// WordSession words the day's session at a care building. The gain of each attribute comes in hundredths of a point.
std::string WordSession(const Facts& facts) {
  const auto* session = rules::SessionAt(BuildType(facts.At(1)));
  if (!session) throw std::runtime_error(fmt::format("building {} has no sessions", facts.At(1)));
  const auto gain = [&facts](size_t index) { return fmt::format("{:g}", float(facts.At(index)) / 100); };
  return facts.FillBothIf(facts.At(2) + facts.At(3) > 0, HeroName(facts), RowOf<BuildingFix>(facts.At(1)).BuildingName,
                          ClassName(int(session->gains[0].attribute)), gain(2),
                          ClassName(int(session->gains[1].attribute)), gain(3));
}

std::string WordWages(const Facts& facts) {
  const Item_Fix* item = StaticData::Current().FindItem(ItemType(facts.At(1)), facts.At(2));
  return facts.FillBothIf(item && facts.At(3) > 0, HeroName(facts), item ? item->itemName : "", facts.At(3));
}

std::string WordPill(const Facts& facts) {
  const auto& pill = RowOf<Item_22DIYPiFix>(facts.At(1));
  const std::string text =
      facts.Fill(HeroName(facts), pill.itemName, RowOf<PillEffectFixedData>(pill.EffectID).Description, facts.At(2),
                 pill.MaxEatCount);
  return facts.At(2) >= pill.MaxEatCount ? text + facts.pattern.extraValue : text;
}

std::string WordBadge(const Facts& facts) {
  const auto& badge = RowOf<BadgeFixedData>(facts.At(1));
  return facts.Fill(HeroName(facts), badge.level, badge.name, ClassName(badge.propType));
}

// WordWithoutTheBag words the return of a hero whose bag has stayed at the place. The arms' placeholder is the last of
// the pattern.
std::string WordWithoutTheBag(const Facts& facts, const auto&... otherPlaces) {
  constexpr TxT kWithoutTheBag{21705};
  return TxTExtensions::txt_f(kWithoutTheBag, HeroName(facts)) +
         (facts.arms.empty() ? "" : Format(facts.pattern.extraValue, otherPlaces..., ArmNames(facts)));
}

// In notices about a match or a return, an additional number before the day means that the hero has come home without
// the bag.
std::string WordMatch(const Facts& facts) {
  if (facts.numbers.size() > 4) return WordWithoutTheBag(facts, "", "");
  const auto* mission = StaticData::Current().StaticFix<MarchMissionFix>(facts.At(2));
  return facts.FillBothIf(!facts.arms.empty(), HeroName(facts), mission ? mission->MarchName : "", ArmNames(facts));
}

std::string WordReturn(const Facts& facts) {
  if (facts.numbers.size() > 2) return WordWithoutTheBag(facts, "");
  return facts.FillBothIf(!facts.arms.empty(), HeroName(facts), ArmNames(facts));
}

// WordErrand lists what the dog has brought; notices of earlier versions do not say.
std::string WordErrand(const Facts& facts) {
  std::vector<ItemInfo> finds;
  for (size_t i = 0; i + 3 < facts.numbers.size(); i += 3)
    finds.push_back({ItemType(facts.At(i)), facts.At(i + 1), facts.At(i + 2)});
  return facts.FillBothIf(!finds.empty(), items::ListOf(finds));
}

// The helper's name is chosen by another player, so it must not be read as tags.
std::string WordRelief(const Facts& facts) {
  const bool bySystem = facts.texts.at(0) == "1";
  return facts.Fill(bySystem ? TxTExtensions::txt(TxT::reliefPanel_SystemHelpName)
                             : ReplaceAll(facts.texts.at(1), "<", "＜"));
}

std::string WordCar(const Facts& facts) {
  const auto& part = RowOf<CarAdaptFixedData>(facts.At(1));
  return facts.Fill(part.name, part.desc);
}

std::string Word(Id kind, const Facts& facts) {
  switch (kind) {
    case Id::BuildOK:
    case Id::BuildingBackout:
    case Id::BuildindRepairOK:
      return facts.Fill(RowOf<BuildingFix>(facts.At(0)).BuildingName);
    case Id::BuildingLevelUpOK:
      return facts.Fill(RowOf<BuildingFix>(facts.At(0)).BuildingName, facts.At(1));
    case Id::DogBack:
      return WordErrand(facts);
    case Id::MakeComponmentOK:
    case Id::ResolveRubbishOK:
    case Id::CropMaturity:
    case Id::CropRipe:
    case Id::MakeDrug:
    case Id::FeedDog:
      return facts.pattern.value;
    case Id::HeroDoingLevelUpDrug:
    case Id::TreatOK:
    case Id::RadiationDrug:
      return facts.FillBothIf(facts.At(1) > 0, HeroName(facts), facts.At(1));
    case Id::CookingOK:
    case Id::WaterPumpOK:
    case Id::TurretOK:
    case Id::GuestsPaid:
    case Id::TowerFuel:
      return facts.Fill(facts.At(0));
    case Id::MakeEquipOK:
      return WordArm(facts);
    case Id::ReadBookOK:
      return WordBook(facts);
    case Id::TrainOK:
      return WordTraining(facts);
    case Id::DoingDrugOK:
      return WordPill(facts);
    case Id::WearingBadges:
      return WordBadge(facts);
    case Id::PVPBack:
      return WordMatch(facts);
    case Id::PVEBack:
    case Id::DungeonBack:
      return WordReturn(facts);
    case Id::Salvation:
      return WordRelief(facts);
    case Id::CarUpdate:
      return WordCar(facts);
    case Id::SessionOK:
      return WordSession(facts);
    case Id::HireOK:
      return WordWages(facts);
    case Id::DiscOK:
      return facts.Fill(RowOf<DiscDataFix>(facts.At(0)).DiscName, facts.At(1));
    case Id::NightOver:
      return facts.At(0) == 1 ? facts.pattern.extraValue : facts.pattern.value;  // 1 if the gate was destroyed
  }
  return "";
}

std::string TextOf(const json::value& entry) {
  return entry.is_string() ? std::string(entry.get_string()) : ToJsonText(entry);
}

void ReadEntry(const json::value& entry, Facts& facts) {
  const std::string text = TextOf(entry);
  const auto parsed = entry.is_string() ? TryParseJson(text) : std::optional(entry);
  if (parsed && parsed->is_array() && facts.arms.empty()) {
    for (const json::value& arm : parsed->get_array())
      facts.arms.emplace_back(arm.at(0).to_number<int>(), arm.at(1).to_number<int>());
  } else if (const std::optional<int> number = ParseInt(text)) {
    facts.numbers.push_back(*number);
  }
}

}  // namespace

NoticeText WordNotice(const MessageCenterNet& notice) {
  Facts facts{.pattern = RowOf<MessageCenterFix>(notice.messageType)};
  const json::value data = ParseJson(notice.data);
  const Id kind{notice.messageType};
  for (const json::value& entry : data.as_array()) {
    facts.texts.push_back(TextOf(entry));
    // A player may have the name "[1]", which is no list of arms.
    const bool isName = kind == Id::Salvation && facts.texts.size() == 2;
    if (!isName) ReadEntry(entry, facts);
  }
  return {
      .day = facts.numbers.empty() ? "" : TxTExtensions::txt_f(TxT::DayTime, facts.numbers.back()),
      .body = Word(kind, facts),
      // A return from the island has a report of its own, which does not say which arms have worn out.
      .isHomecoming = kind == Id::PVPBack || kind == Id::DungeonBack || (kind == Id::PVEBack && !facts.arms.empty())};
}

}  // namespace game
