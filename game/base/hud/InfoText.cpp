#include "game/base/hud/InfoText.h"

#include "engine/ui/WidgetTweens.h"
#include "engine/ui/Widgets.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/ItemLook.h"

namespace game {
namespace {

constexpr float kSlideSeconds = 0.3f;
constexpr float kStaySeconds = 1.5f;
constexpr float kLineHeight = 38;

}  // namespace

void InfoText::OnCreated() {
  HOOK_OVER(&InfoText::OnCreated, Component::OnCreated, this);
  rt = &ui::Rectangle::Of(Owner());
  const Object* background = Owner().FindChild("InfoText_BG");
  if (!background) throw std::runtime_error("a line of gains needs the child InfoText_BG");
  m_Bg = background->Get<ui::Image>();
  m_showText = background->GetBelow<ui::Text>();
  icon_ = &kit::Node(this)["Icon"].As<ui::Image>();
}

void InfoText::InitItem(const ItemInfo& info) {
  HOOK(&InfoText::InitItem, this, info);
  const Item_Fix* item = StaticData::Current().FindItem(info.itemType, info.itemID);
  if (!item) return Log::Warning("there is no item {} of the kind {}", info.itemID, int(info.itemType));
  kit::Node(icon_).Icon(*item);
  const std::string name = info.itemType == ItemType::Resource ? item->itemName : items::ColouredName(*item);
  ShowInfo_Log(fmt::format("{} X{}", name, info.itemCount));
  FlyTo_Item();
}

void InfoText::ShowInfo_Log(const std::string& text) {
  HOOK(&InfoText::ShowInfo_Log, this, text);
  m_showText->SetText(text);
}

// FlyTo_Item moves the line sideways only, because its column may move it up or down at the same time.
void InfoText::FlyTo_Item() {
  HOOK(&InfoText::FlyTo_Item, this);
  rt->SetAnchoredPosition({692, 216});
  const auto get = [box = rt] { return box->AnchoredPosition().x; };
  const auto set = [box = rt](float x) { box->SetAnchoredPosition({x, box->AnchoredPosition().y}); };
  SlideIn(tween::Value(*rt, get, set, 103.0f, kSlideSeconds));
}

void InfoText::FlyTo() {
  HOOK(&InfoText::FlyTo, this);
  Owner().SetLocalPosition({160, 180, 0});
  SlideIn(tween::MoveLocalAxis(Owner(), &Vec3::x, 0, kSlideSeconds))
      .Append(tween::MoveLocalAxis(Owner(), &Vec3::x, -160, 0.25f))
      .Join(tween::Fade(*icon_, 0, 0.2f))
      .Join(tween::Fade(*m_showText, 0, 0.2f))
      .Join(tween::Fade(*m_Bg, 0, 0.2f));
}

void InfoText::FlyUp() {
  HOOK(&InfoText::FlyUp, this);
  loaclY -= kLineHeight;
  Tween::Sequence(*this).Append(tween::MoveLocalAxis(Owner(), &Vec3::y, loaclY, 0.1f));
}

Tween InfoText::SlideIn(const Tween& move) {
  Tween::KillAll(*this);  // the line is used again, perhaps while it still moves
  loaclY = Owner().LocalPosition().y;
  m_showText->color.a = m_Bg->color.a = icon_->color.a = 0;
  return Tween::Sequence(*this)
      .Append(move.SetEase(Ease::OutBack))
      .Join(tween::Fade(*icon_, 1, kSlideSeconds))
      .Join(tween::Fade(*m_showText, 1, kSlideSeconds))
      .Join(tween::Fade(*m_Bg, 1, kSlideSeconds))
      .Wait(kStaySeconds);
}

TYPES(InfoText);

}  // namespace game
