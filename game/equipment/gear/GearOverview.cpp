/*
 * Fills the window of all pieces: a card for each piece, the totals for men and women, the fitted
 * items and the suits. Open must come first, because it stores the action that a click on a card
 * calls; it then sets the gender and calls Refresh. Refresh reads the player's data anew and
 * leaves the fitted items in allParts. ShowSuits works from allParts and emblemGender alone, so
 * the two gender buttons redraw the suits without touching the rest.
 */
#include "game/equipment/gear/GearOverview.h"

#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

// SuitType starts at 1, so the names run from 2078 for Leech to 2087 for DeBuff.
constexpr int kFirstSuitName = 2077;  // plus the SuitType
// A suit row has the marks Suit1 to Suit6, and those above the suit's size are hidden.
constexpr int kPips = 6;

constexpr TxT kMen{2058}, kWomen{2059};

// The name is finished text, and includes the gender where a line holds for one gender only.
struct Total {
  std::string name;
  float points = 0;
};

// Most pieces serve all heroes, so most attributes have one line. Men and women have a line each for their attack, and
// for any attribute in which the items fitted to the bat and to the knife make a difference.
std::vector<Total> Totals() {
  constexpr std::pair<HeroPROP, TxT> kShared[] = {
      {HeroPROP::ATTACK_SPPED, TxT{2050}}, {HeroPROP::MOVE_SPEED, TxT{2051}},
      {HeroPROP::DEFENCE, TxT{2052}},      {HeroPROP::HP, TxT{2053}},
      {HeroPROP::TREAT, TxT{2054}},        {HeroPROP::EXPLORE, TxT{2055}},
      {HeroPROP::ENERGY, TxT::role_enegy}, {HeroPROP::CRITICAL, TxT::roleProp_critical}};
  constexpr TxT kMensAttack{2048}, kWomensAttack{2049}, kOnlyFor{17018};
  const rules::Attributes men = gear::TotalsFor(EmblemGender::Man), women = gear::TotalsFor(EmblemGender::Woman);
  // Attack has two lines even if both values are equal.
  std::vector<Total> totals{{TxTExtensions::txt(kMensAttack), rules::PointsIn(men, HeroPROP::ATTACK)},
                            {TxTExtensions::txt(kWomensAttack), rules::PointsIn(women, HeroPROP::ATTACK)}};
  for (const auto& [attribute, words] : kShared) {
    const std::string name = TxTExtensions::txt(words);
    const float mens = rules::PointsIn(men, attribute), womens = rules::PointsIn(women, attribute);
    // An exact comparison of floats will do, because both totals come from the same pieces in the
    // same order. Values of 12 and 12 give one line, 12 and 15 give two.
    if (mens == womens) {
      totals.push_back({name, mens});
    } else {
      totals.push_back({TxTExtensions::txt_f(kOnlyFor, name, TxTExtensions::txt(kMen)), mens});
      totals.push_back({TxTExtensions::txt_f(kOnlyFor, name, TxTExtensions::txt(kWomen)), womens});
    }
  }
  return totals;
}

// A suit has no text of its own: the description of its emblems says what it does.
std::string AboutSuit(SuitType suit) {
  // The first emblem found speaks for the whole suit. A suit without emblems in the table gets an
  // empty text.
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
  window["ManBtn"].Text(kMen).OnClick([this] { UpdateEmblems(EmblemGender::Man); });
  window["WomanBtn"].Text(kWomen).OnClick([this] { UpdateEmblems(EmblemGender::Woman); });
  // Must be set before Refresh, which draws the suits for this gender. Opening the window again
  // therefore returns to the men.
  emblemGender = EmblemGender::Man;
  Refresh();
}

void GearOverview::Refresh() {
  HOOK_AS("UIEquipData_Ctrl.Refresh", &GearOverview::Refresh, this);
  const kit::Node window(this);
  for (const auto& [type, piece] : model::Player().armInfo.armequipDic) ShowPiece(type, piece);
  window["GearTotal"].Repeat(Totals(), [](kit::Node line, const Total& total) {
    line["txt_DataName"].Text(total.name);
    line["txt_Value"].Text(Format("+{0}", total.points));
  });

  // ShowSuits counts the emblems in this list, so it has to be renewed before that call.
  allParts = gear::AllParts();
  window["txt_Nothing"].Show(allParts.empty());
  window["txt_PartsItem"].Repeat(allParts, [](kit::Node label, const EquipDataParts& part) {
    // The item needs no null check, because AllParts takes only Active slots, and a slot is Active
    // only if it has an item.
    label.Text(part.item->itemName).Tip(part.item->Desc);
  });
  ShowSuits();
}

void GearOverview::ShowPiece(EquipmentBaseType type, const ArmEquipDataNet& piece) {
  const ArmEquipFixedData* row = gear::RowOf(piece);
  // A piece without a table row leaves its card as it was, with the old click action.
  if (!row) return;
  // The template names each card after the member of EquipmentBaseType, such as Bat or Knife, so
  // renaming a member breaks the lookup.
  const kit::Node card = kit::Node(this)[EnumName(type)];
  card["txt_Name"].Text(row->name);
  card["Icon"].Icon(*row);
  // Stars above the level are hidden explicitly, since the same card is filled again at each
  // refresh. Level 3 shows Start1 to Start3.
  for (int star = 1; star <= rules::kGearSlots; ++star) card[fmt::format("Start{}", star)].Show(star <= row->level);
  card["EmblemPart"].Repeat(gear::SlotsOf(piece), [](kit::Node mark, const EquipDescSlotState& slot) {
    mark["Install"]
        .Show(slot.state == PartsState::Active)
        .Icon(slot.kind == ItemType::ArmEmblen ? "emblem" : "gear-part");
    mark["Lock"].Show(slot.state == PartsState::Lock);
  });
  // The click holds its own copy of the record, as it was at the last refresh. After a change, the
  // card must be filled again or it would pass on old values.
  card.OnClick([this, piece] { choose_(piece); });
}

void GearOverview::UpdateEmblems(EmblemGender gender) {
  HOOK_AS("UIEquipData_Ctrl.UpdateEmblems", &GearOverview::UpdateEmblems, this, gender);
  // Only the suits depend on the chosen gender; the totals show men and women together.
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
