// The theme's parts that show an item: `CostRow` and `ItemSlot`. Their children may have any names.
#pragma once

#include "game/data/tables/rows/ItemType.h"
#include "game/framework/ui/kit/Node.h"

namespace game::kit {

// HeldOfNeeded writes "3/5": what the player has, in red or green, and what is needed.
std::string HeldOfNeeded(int held, int needed);

// CostRow shows icon, name and HeldOfNeeded. If there is too little, it has a coral edge and the words "2 short".
class CostRow : public Component {
 public:
  Ref<Object> icon, label, count, shortage;
  FIELDS(CostRow, icon, label, count, shortage)

  void Show(const ItemInfo& need);
  void Show(const ItemInfo& need, int held);  // for goods that are not the motel's

  // ShowAll repeats a CostRow for every entry that names an item. What the player does not have to pay at present needs
  // no marks: the rows then have neither the edge nor the words.
  static void ShowAll(Node pattern, std::span<const ItemInfo> needs, bool marksShortage = true);

 private:
  void HideShortage() const;
};

// ItemSlot shows icon, count, a stripe in the colour of the quality, and a tooltip with name and description.
class ItemSlot : public Component {
 public:
  Ref<Object> icon, quality, count;
  FIELDS(ItemSlot, icon, quality, count)

  // Content is what a slot shows for things that are no items: arms, emblems.
  struct Content {
    ui::SpritePtr icon{};
    int quality = 0;
    std::string count{};
    std::string tip{};
  };

  void Show(const ItemInfo& item);  // a count of 1 is not written
  void Show(const Content& content);
  void ShowReward(const ItemInfo& item);
  void Clear() { Show(Content{}); }
};

}  // namespace game::kit
