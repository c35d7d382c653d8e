// StaticData holds the design tables and the indexes made from them. Each is loaded or built when it is first asked
// for, and follows a change of language. Include the header of the rows that you read, from rows/.
#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "game/data/tables/AnyTable.h"
#include "game/data/tables/rows/Cells.h"

namespace game {

enum class ArmWeaponType;
enum class BadgeType;
enum class Config;
enum class EmblemType;
enum class ItemType;
enum class RoleAnimAtkType;
enum class RoleNoiseState;
struct ArmCommonFix;
struct BounsDataFix_Items;
struct Item_Fix;

using ItemIndex = engine::Dictionary<ItemType, Table<Item_Fix>>;
using ArmIndex = engine::Dictionary<ArmWeaponType, Table<ArmCommonFix>>;
using BadgeIndex = engine::Dictionary<BadgeType, Table<BadgeFixedData>>;
using EmblemIndex = engine::Dictionary<EmblemType, Table<EmblemFix>>;
using NoiseIndex = engine::Dictionary<RoleNoiseState, std::shared_ptr<RoleNoiseFix>>;
using AtkAnimIndex = engine::Dictionary<int, engine::Dictionary<RoleAnimAtkType, std::shared_ptr<RoleAtkAnimFix>>>;

// A table stays valid as long as this component, and an index until the language has changed twice. A plain pointer to
// a row is valid only until the language changes: to keep a row, take its shared_ptr from the table with Get.
class StaticData : public engine::Component {
 public:
  FIELDS(StaticData)

  static constexpr const char* dataBlock = "DataSheet";
  static constexpr const char* translationBlock = "Translations";
  static constexpr char eventSplit = cells::kEventSplit;
  static constexpr char paramSplit = cells::kParamSplit;

  // Current returns the component on the object "[StaticData]", which is made on first use. GameData::Static and
  // GameData::Clear call Current and Drop.
  static StaticData& Current();
  static void Drop();

  // `loader` reads a table's text, `translator` its translation if the current language has one.
  using Loader = std::function<std::optional<std::string>(const std::string& block, const std::string& path)>;
  Loader loader;
  Loader translator;

  // AllStaticFix returns an empty table if the file is missing. For a broken file it throws, and tries again at the
  // next call.
  template <class Row>
  const Table<Row>& AllStaticFix() {
    return Load(TableOf<Row>::kId).template RowsOf<Row>();
  }

  template <class Row>
  const Row* StaticFix(int index) {
    return static_cast<const Row*>(Load(TableOf<Row>::kId).Find(index));
  }

  const AnyTable& Load(TableId id);
  void ResetStaticFix(AnyTable& dict, const std::string& assetPath);
  void ResetLang();

  // ConfigData is for int, float and std::string. It returns 0 or an empty text if there is no such row, and throws if
  // the row has another type.
  template <class T>
  T ConfigData(Config key);

  // Items, by kind and id. Six kinds are sorted by their `order`.
  const ItemIndex& GetItemFixData();
  void InitItemFixData();
  const Item_Fix* ItemStaticFix(int type, int id);  // knows only the kinds up to 23, and tower cores
  const Item_Fix* FindItem(ItemType type, int id);  // knows all kinds
  static Table<Item_Fix> SortItem_14RuFix(const Table<Item_Fix>& items);
  static Table<Item_Fix> SortItem_15ChFix(const Table<Item_Fix>& items);
  static Table<Item_Fix> SortItem_17CoFix(const Table<Item_Fix>& items);
  static Table<Item_Fix> SortItem_19OrMaFoFix(const Table<Item_Fix>& items);
  static Table<Item_Fix> SortItem_21OrMaPiFix(const Table<Item_Fix>& items);
  static Table<Item_Fix> SortItem_22DIYPiFix(const Table<Item_Fix>& items);

  template <class Row>
  static Table<Item_Fix> ConvertItemFixData(const Table<Row>& rows) {
    return RowsAs<Item_Fix>(rows);
  }

  // Loot.
  const Table<BonusConfigFix>& GetBonusConfigFixData();  // parses all its cells anew
  const Table<BounsDataFix>& GetBounsFixData();
  const Table<BounsDataFix_Items>& GetBounsFixData_Items();
  const Table<BonusCrushFix>& GetBonusCrushFixData();

  // Advice, with its conditions parsed.
  const Table<AdviceFix>& GetAdiveFix();
  void InitAdvice();

  // Arms, badges and emblems.
  const Table<EquipCommonFix>& GetEquipCommonFixDic();
  const Table<WeaponCommonFix>& GetWeaponCommonFix();
  const ArmIndex& GetArmFix();
  const BadgeIndex& GetBadgeFixData();
  const EmblemIndex& GetEmblemFixData();

  // The battle. If rows have the same level, or the same role and kind of attack, the first counts.
  const Table<BattleBuffFix>& GetBattleBuffData();
  const NoiseIndex& GetNoiseFix();
  void InitNoiseFix();
  const AtkAnimIndex& GetRoleAtkAnimFix();
  void InitAtkAnimFix();

  // Questions that one table answers.
  int GetOemBonusNumFromRoleId(int roleID);
  const WorkLevelFixData* GetWorkLevelDataFromLevel(int level);
  const ShopItemFix* GetItemByShopID(int shopID, int tradeID);
  const std::vector<std::shared_ptr<HandBookFix>>& GetHandBookList();
  static int HandBookSort(const HandBookFix& first, const HandBookFix& second);
  const Table<BuildNpcTalkFix>& GetTalkFix();
  bool CheckSensitiveWords(const std::string& name);
  std::string GetTeachUIString(int id);

  void OnCreated() override;

 private:
  using Build = void (StaticData::*)();
  struct Generations {
    std::shared_ptr<const void> current, last;
  };

  // Following returns the index. It is built on the first request and from then on at every change of language.
  template <class Index>
  const Index& Following(const Index*& index, Build build) {
    if (index) return *index;
    BuildOnce(index, build);
    relang.push_back(build);
    return *index;
  }

  template <class Index>
  const Index& BuildOnce(const Index*& index, Build build) {
    if (!index) (this->*build)();
    if (!index) Keep(index, Index());  // a script has replaced the function that builds it
    return *index;
  }

  // Keep replaces an index. The old one lives until the next change of language, for code that still refers to it.
  template <class Index>
  void Keep(const Index*& field, Index index) {
    auto kept = std::make_shared<const Index>(std::move(index));
    field = kept.get();
    Generations& generations = indexes_[&field];
    generations.last = std::exchange(generations.current, std::move(kept));
  }

  void InitBounsItems();
  void InitEquipCommonFixData();
  void InitWeaponCommonFixData();
  void InitArmFixData();
  void InitBadgeFixData();
  void InitEmblemFixData();
  void InitBattleBuffData();
  void InitHandBookList();
  void InitTalkFixData();

  std::array<std::unique_ptr<AnyTable>, size_t(TableId::Count)> tables_;
  engine::Dictionary<const void*, Generations> indexes_;  // by the address of the member that points to the index
  std::vector<Build> relang;

  const ItemIndex* itemFixData = nullptr;
  const Table<BounsDataFix_Items>* bounsData_ItemsDic = nullptr;
  const Table<AdviceFix>* adviceFix = nullptr;
  const Table<EquipCommonFix>* equipCommonFixDic = nullptr;
  const Table<WeaponCommonFix>* weaponCommonFixDix = nullptr;
  const ArmIndex* armFix = nullptr;
  const BadgeIndex* badgeFixDic = nullptr;
  const EmblemIndex* emblemFixDic = nullptr;
  const Table<BattleBuffFix>* battleBuffDic = nullptr;
  const NoiseIndex* roleNoiseFix = nullptr;
  const AtkAnimIndex* roleAtkAnimFix = nullptr;
  const Table<BuildNpcTalkFix>* talkData = nullptr;
  const std::vector<std::shared_ptr<HandBookFix>>* handkBookList = nullptr;
};

}  // namespace game
