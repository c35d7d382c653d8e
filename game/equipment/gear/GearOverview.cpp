#include "game/equipment/gear/GearOverview.h"

#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

constexpr int kFirstSuitName = 2077;  // plus the SuitType
constexpr int kPips = 6;

struct GearTotal {
  EquipmentBaseType piece;
  TxT raises;
};
constexpr GearTotal kTotals[] = {{EquipmentBaseType::Bat, TxT{2048}},    {EquipmentBaseType::Knife, TxT{2049}},
                                 {EquipmentBaseType::Glove, TxT{2050}},  {EquipmentBaseType::Trousers, TxT{2051}},
                                 {EquipmentBaseType::Cloth, TxT{2052}},  {EquipmentBaseType::Mask, TxT{2053}},
                                 {EquipmentBaseType::Medkit, TxT{2054}}, {EquipmentBaseType::Shovel, TxT{2055}}};

// The emblems say what their suit does.
std::string AboutSuit(SuitType suit) {
  for (const auto& [id, emblem] : StaticData::Current().AllStaticFix<Item_30ArmEmblem_FixedData>())
    if (emblem->emblemType == int(suit)) return emblem->Desc;
  return "";
}

}  // namespace

void GearOverview::Open(const Choose& choosePiece) {
  choose_ = choosePiece;
  const kit::Node window(this);
  constexpr std::pair<const char*, TxT> kCaptions[] = {{"txt_PanelTitle", TxT{2046}},
                                                       {"txt_DataTitle", TxT{2047}},
                                                       {"txt_PartsTitle", TxT{17014}},
                                                       {"txt_SuitTitle", TxT{2057}},
                                                       {"txt_Nothing", TxT{17009}}};
  for (const auto& [name, words] : kCaptions) window[name].Text(words);
  window["ManBtn"].Text(TxT{2058}).OnClick([this] { UpdateEmblems(EmblemGender::Man); });
  window["WomanBtn"].Text(TxT{2059}).OnClick([this] { UpdateEmblems(EmblemGender::Woman); });
  emblemGender = EmblemGender::Man;
  Refresh();
}

void GearOverview::Refresh() {
  HOOK_AS("UIEquipData_Ctrl.Refresh", &GearOverview::Refresh, this);
  const kit::Node window(this);
  const auto& pieces = model::Player().armInfo.armequipDic;
  for (const auto& [type, piece] : pieces) ShowPiece(type, piece);
  window["GearTotal"].Repeat(kTotals, [&](kit::Node line, const GearTotal& total) {
    const ArmEquipDataNet piece = pieces.Get(total.piece);
    const ArmEquipFixedData* row = gear::RowOf(piece);
    line["txt_DataName"].Text(total.raises);
    line["txt_Value"].Text(Format("+{0}", (row ? row->baseValue : 0) + piece.value));
  });

  allParts = gear::AllParts();
  window["txt_Nothing"].Show(allParts.empty());
  window["txt_PartsItem"].Repeat(allParts, [](kit::Node label, const EquipDataParts& part) {
    label.Text(part.item->itemName).Tip(part.item->Desc);
  });
  ShowSuits();
}

void GearOverview::ShowPiece(EquipmentBaseType type, const ArmEquipDataNet& piece) {
  const ArmEquipFixedData* row = gear::RowOf(piece);
  if (!row) return;
  const kit::Node card = kit::Node(this)[EnumName(type)];
  card["txt_Name"].Text(row->name);
  card["Icon"].Icon(*row);
  for (int star = 1; star <= rules::kGearSlots; ++star) card[fmt::format("Start{}", star)].Show(star <= row->level);
  card["EmblemPart"].Repeat(gear::SlotsOf(piece), [](kit::Node mark, const EquipDescSlotState& slot) {
    mark["Install"]
        .Show(slot.state == PartsState::Active)
        .Icon(slot.kind == ItemType::ArmEmblen ? "emblem" : "gear-part");
    mark["Lock"].Show(slot.state == PartsState::Lock);
  });
  card.OnClick([this, piece] { choose_(piece); });
}

void GearOverview::UpdateEmblems(EmblemGender gender) {
  HOOK_AS("UIEquipData_Ctrl.UpdateEmblems", &GearOverview::UpdateEmblems, this, gender);
  emblemGender = gender;
  ShowSuits();
}

void GearOverview::ShowSuits() {
  const kit::Node window(this);
  window["ManBtn"].Select(emblemGender == EmblemGender::Man);
  window["WomanBtn"].Select(emblemGender == EmblemGender::Woman);
  std::vector<std::pair<SuitType, int>> suits;
  for (const auto& [suit, count] : gear::SuitsFor(allParts, emblemGender)) suits.emplace_back(suit, count);
  window["SuitRow"].Repeat(suits, [](kit::Node row, const auto& suit) {
    const int size = rules::SizeOfSuit(int(suit.first));
    row["txt_Name"]
        .Text(TxT{kFirstSuitName + int(suit.first)})
        .Tint(suit.second >= size ? kit::Ink::Amber : kit::Ink::Text);
    for (int pip = 1; pip <= kPips; ++pip)
      row[fmt::format("Suit{}", pip)].Show(pip <= size).Tint(pip <= suit.second ? kit::Ink::Amber : kit::Ink::Line);
    row.Tip(AboutSuit(suit.first));
  });
}

TYPES(GearOverview);

}  // namespace game
