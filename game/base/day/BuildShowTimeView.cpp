#include "game/base/day/BuildShowTimeView.h"

#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/framework/ui/kit/Arrivals.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

constexpr Config kFoodForEachHero{10025}, kShortageFactor{10026};
constexpr float kFlashSeconds = 3;

}  // namespace

void ShowDayAlpha::StarShowTime(int keep, int ShowTime) {
  HOOK(&ShowDayAlpha::StarShowTime, this, keep, ShowTime);
  if (ShowTime >= 1) time = float(ShowTime);
  keepTime = float(keep);
  elapsed_ = 0;
  isStar = true;
  alpha = 1;
  ChangeAlpha();
}

void ShowDayAlpha::ChangeAlpha() {
  HOOK(&ShowDayAlpha::ChangeAlpha, this);
  auto* graphic = Owner().Get<ui::Visual>();
  if (!graphic) return;
  ShowByScale(&Owner(), isStar);  // an invisible graphic of full size would keep its place clear of other things
  graphic->color.a = alpha;
  graphic->catchesPointers = isStar && Owner().Get<ui::Image>();
}

void ShowDayAlpha::OnFrame() {
  if (!isStar) return;
  elapsed_ += Clock::Delta();
  isStar = elapsed_ < keepTime + time;
  alpha = isStar ? 1 - InverseLerp(keepTime, keepTime + time, elapsed_) : 0;
  ChangeAlpha();
}

void BuildShowTimeView::OnCreated() {
  On<&UIPanel::OpenWindow>(BuildShowTime::Show);
  On<&BuildShowTimeView::PutAway>(BuildShowTime::Hide);
  On<&BuildShowTimeView::ShowAlpha>(BuildShowTime::ShowAlpha);
  On<&BuildShowTimeView::ShowNight>(BuildShowTime::ShowNight);
}

void BuildShowTimeView::ShowAlpha(int day, const std::string& nickName) {
  HOOK(&BuildShowTimeView::ShowAlpha, this, day, nickName);
  if (nickName.empty()) return;
  showDay = day;
  kit::Node(this)["txt_ShowTime"].Text(TxT::ShowDay_ShowDay, day);
  PresentInSight(false);
}

void BuildShowTimeView::PresentInSight(bool night) {
  waiting_.Stop();
  if (IsInSight(night)) return Present(night);
  waiting_ = Run(AwaitSight(night));
}

bool BuildShowTimeView::IsInSight(bool night) const {
  return !kit::WindowInFrontOfAllBut(*this) && (night || !kit::Arrivals::AreDue());
}

// On the first day, the banner waits for the first goal's window.
Routine BuildShowTimeView::AwaitSight(bool night) {
  while (!IsInSight(night)) AWAIT(NextFrame());
  if (night ? dayTimeCache > 0 : showDay == model::Player().currDays) Present(night);
}

void BuildShowTimeView::ShowNight(int food, int day) {
  HOOK(&BuildShowTimeView::ShowNight, this, food, day);
  dayTimeCache = dayTime;
  foodVal = food;
  const int least = model::Heroes().GetUnlockRoleCount() * ConfigExtensions::Value<int>(kFoodForEachHero);
  foodNeed = std::max(least, heroes::FoodForSupper());  // heroes of a higher bio level eat more
  const int shortage = int(std::ceil(float(foodNeed - food) * ConfigExtensions::Value<float>(kShortageFactor)));
  const kit::Node report = kit::Node(this)["txt_ShowNight"];
  food < foodNeed
      ? report.Text(TxT::ShowDay_CostHope, shortage)
      : report.Text(TxTExtensions::txt(TxT::ShowDay_CostFood) + "\n" + TxTExtensions::txt(TxT::ShowDay_ShowCostFood));
  kit::Node(this)["txt_ShowDay"].Text(TxT::ShowDay_ShowNight, dayTimeCache);
  PresentInSight(true);
}

void BuildShowTimeView::Present(bool night) {
  isShowNight = night;
  const kit::Node window(this);
  window["txt_ShowTime"].Show(!night);
  window["txt_ShowNight"].Show(night);
  window["txt_ShowDay"].Show(night);
  for (ShowDayAlpha* graphic : Owner().GetAllBelow<ShowDayAlpha>())
    graphic->StarShowTime(night ? int(dayTime) : keepTime, showTime);
  OpenWindow();
  flash_.Stop();
  flash_ = Run(MorningTextCentexts(&window["MorningImage"].As<ui::Image>(), &window["BlockImage"].As<ui::Image>(),
                                   Color::White(), Color::Black(), kFlashSeconds, kFlashSeconds));
}

void BuildShowTimeView::OnFrame() {
  if (flash_.IsRunning() && kit::WindowInFrontOfAllBut(*this)) EndFlash();
  if (dayTimeCache <= 0) return;
  dayTimeCache -= Clock::Delta();
  kit::Node(this)["txt_ShowDay"].Text(TxT::ShowDay_ShowNight, int(std::ceil(std::max(dayTimeCache, 0.f))));
  if (dayTimeCache <= 0 && isShowNight) CloseWindow();
}

// EndFlash is for a player who opens a window while the sign is new: its light would lie over the window like fog.
void BuildShowTimeView::EndFlash() {
  flash_.Stop();
  for (const char* light : {"MorningImage", "BlockImage"}) ShowByScale(kit::Node(this)[light].Get(), false);
}

void BuildShowTimeView::PutAway() {
  dayTimeCache = 0;  // or a supper report that still waits for its sight would open later
  CloseWindow();
}

Routine BuildShowTimeView::MorningTextCentexts(Ref<ui::Image> flash, Ref<ui::Image> curtain, Color targetColor,
                                               Color originColor, float lightTime, float alphaTime) {
  HOOK_ROUTINE(&BuildShowTimeView::MorningTextCentexts, this, flash, curtain, targetColor, originColor, lightTime,
               alphaTime);
  ShowByScale(&curtain->Owner(), true);
  curtain->CrossFadeAlpha(0.9f, 0);
  curtain->CrossFadeAlpha(0, kFlashSeconds);
  AWAIT(MorningTextCentext(flash, targetColor, originColor, lightTime, alphaTime));
  ShowByScale(&curtain->Owner(), false);
}

Routine BuildShowTimeView::MorningTextCentext(Ref<ui::Image> flash, Color targetColor, Color originColor,
                                              float lightTime, float alphaTime) {
  HOOK_ROUTINE(&BuildShowTimeView::MorningTextCentext, this, flash, targetColor, originColor, lightTime, alphaTime);
  ShowByScale(&flash->Owner(), true);
  flash->CrossFadeColor(originColor, 0);
  flash->CrossFadeColor(targetColor, lightTime);
  AWAIT(Seconds(lightTime));
  flash->CrossFadeAlpha(0, alphaTime);
  AWAIT(Seconds(alphaTime));
  ShowByScale(&flash->Owner(), false);
}

void BuildShowTimeView::ShowMeeting() {
  HOOK(&BuildShowTimeView::ShowMeeting, this);
  SendMsgEasy(WorkSuggest::ShowMeeting, false);
}

TYPES(BuildShowTimeView, BuildShowTimeCtrl, ShowDayAlpha);
LIVES(InTheMotel, BuildShowTime);

}  // namespace game
