// Node is a place in a window. Its methods say what the place shows:
//
//   const kit::Node window(this);
//   window["txt_Level"].Text(TxT::Level, 3).Tint(Ink::Amber);
//   window["Item_c"].Repeat(items, [this](kit::Node row, const ItemInfo& item) {
//     row.As<kit::ItemSlot>().Show(item);
//     row.OnClick([this, item] { Choose(item); });
//   });
//
// Everything may be called again at every refresh: a listener replaces the earlier one, and rows are used again. For a
// wrong name, or a node without the necessary widget, a warning is logged once, and nothing else happens.
#pragma once

#include <functional>
#include <span>
#include <string>

#include "engine/core/Format.h"
#include "engine/ui/Sprite.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/ClickSound.h"
#include "game/framework/ui/kit/Ink.h"

namespace game::kit {

class Node {
 public:
  Node() = default;
  Node(Object* object) : object_(object) {}
  Node(const Component* component) : object_(component ? &component->Owner() : nullptr) {}
  template <class T>
  Node(const Ref<T>& target) : Node(target.Get()) {}

  explicit operator bool() const { return bool(object_); }
  Object* Get() const { return object_.Get(); }

  // Finds the nearest child of that name at any depth, active or not; "a/b" is the b below a. It does not look into
  // rows ("_c").
  Node operator[](std::string_view path) const;
  // Find does the same without a warning, for children that only some templates of a view have.
  Node Find(std::string_view path) const;

  // As returns the node's widget or kit part. If that is missing, it returns one that is never seen.
  template <class T>
  T& As() const {
    T* own = object_ ? object_->Get<T>() : nullptr;
    return own ? *own : static_cast<T&>(StandIn(kComponentClass<T>));
  }

  // What the node shows. Text and Icon use the node's own widget, or else the first one below it, such as a button's
  // caption.

  Node Text(const std::string& words) const;
  Node Text(int number) const { return Text(std::to_string(number)); }
  Node Text(TxT id) const { return Text(TxTExtensions::txt(id)); }
  template <class First, class... More>
  Node Text(TxT pattern, const First& first, const More&... more) const {
    return Text(TxTExtensions::txt_f(pattern, first, more...));
  }
  // Countdown shows a time, for which it calls `secondsLeft` in every frame in which the node is visible, until the
  // next Text.
  Node Countdown(std::function<double()> secondsLeft, ClockStyle style = ClockStyle::Short) const;

  Node Icon(ui::SpritePtr sprite) const;     // null shows nothing
  Node Icon(const std::string& name) const;  // one of content/Icons
  Node Icon(const std::string& atlas, const std::string& name) const;
  template <class Row>
  requires requires(const Row& row) { row.atlasName, row.iconName; }
  Node Icon(const Row& row) const {  // the icon of an item, an arm or a hero
    return Icon(row.atlasName, row.iconName);
  }
  Node Fill(float share) const;  // of a bar, a ring or an image
  Node Tint(Ink ink) const { return Tint(ColorOf(ink)); }
  Node Tint(Color color) const;
  Node Style(const std::string& style) const;  // of its plate: content/Theme/Styles.json

  Node Show(bool shown = true) const;  // a hidden node gives up its room
  Node Hide() const { return Show(false); }
  Node Enable(bool enabled) const;
  Node Select(bool selected) const;  // the look of the chosen row

  // What the node does.

  Node OnClick(const Action<>& action, SoundClip_UI sound = SoundClip_UI::Normal_btn_c1) const;
  Node Tip(const std::string& words) const;  // while the pointer rests on it; empty for none

  // Repeat makes this node the pattern of a list: the node is hidden, and there is a copy in its place for each entry.
  // The nth entry always gets the nth copy, so a refresh interrupts neither a press nor the scrolling.
  template <class Range, class ShowRow>
  void Repeat(const Range& entries, ShowRow show) const {
    const std::vector<Node> rows = Copies(int(std::size(entries)));
    if (rows.empty()) return;
    auto row = rows.begin();
    for (const auto& entry : entries) show(*row++, entry);
  }

  // This Repeat also calls `clicked` with a copy of the entry when a row is clicked.
  template <class Range, class ShowRow, class Clicked>
  void Repeat(const Range& entries, ShowRow show, Clicked clicked) const {
    Repeat(entries, [&](Node row, const auto& entry) {
      show(row, entry);
      row.OnClick([clicked, entry] { clicked(entry); });
    });
  }

  std::vector<Node> Copies(int count) const;

 private:
  Component& StandIn(const ComponentClass& wanted) const;
  Node ReportLack(std::string_view what) const;
  template <class T>
  T* Own(const char* what) const;

  Ref<Object> object_;
};

// Page returns the entries of one page; the first is page 1.
template <class T>
std::span<const T> Page(const std::vector<T>& entries, int page, int perPage) {
  const size_t first = page < 1 ? entries.size() : std::min(entries.size(), size_t(page - 1) * perPage);
  return std::span(entries).subspan(first, std::min(entries.size() - first, size_t(perPage)));
}

}  // namespace game::kit
