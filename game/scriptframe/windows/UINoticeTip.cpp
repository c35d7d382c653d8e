#include "game/scriptframe/windows/UINoticeTip.h"

#include <algorithm>

#include "engine/ui/controls/WindowFrame.h"
#include "engine/ui/visuals/Plate.h"
#include "game/scriptframe/ui/UIClasses.h"
#include "game/scriptframe/ui/UIManager.h"

namespace game::scriptframe {
namespace {

constexpr const char* kFramePath = "BgRoot/BgParent";
constexpr const char* title_text_path = "BgRoot/BgParent/WinTitle";
constexpr const char* notice_text_path = "ContentRoot/NoticeInfo";
constexpr const char* kSlotPaths[] = {"ContentRoot/ButtonOne", "ContentRoot/ButtonTwo", "ContentRoot/ButtonThree"};
constexpr const char* cmp_btn_path = "Button";
constexpr const char* cmp_btn_text_path = "Button/text";
constexpr size_t kFirstLabel = 2;  // place of the first label among the arguments

Routine UntilAnswered(Ref<UINoticeTipModel> model) {
  AWAIT(Until([model] { return !model || model->last_click_index != -1; }));
}

const bool kUINoticeTipExposed =
    script::Expose<&UINoticeTipModel::WaitForResponse, &UINoticeTipCtrl::OnClick, &UINoticeTipView::OnClick>();

}  // namespace

void UINoticeTipModel::OnCreate() {
  UIManager::Instance().SetKeepModel(__ui_name, true);
}

void UINoticeTipModel::OnEnable(const Values& args) {
  if (args.size() < kFirstLabel) throw std::invalid_argument("a notice needs a title and a text");
  last_click_index = -1;
  args_length = int(args.size());
  title_text = args[0].As<std::string>();
  notice_text = args[1].As<std::string>();

  ClearButtons();
  const std::vector<size_t> shown = ShownSlots();
  for (size_t i = 0; i < shown.size(); ++i) {
    Label(shown[i]) = args[kFirstLabel + i].As<std::string>();
    ClickAct(shown[i]) = Callable(args[kFirstLabel + shown.size() + i]);
  }
}

void UINoticeTipModel::OnDisable() {
  last_click_index = -1;
  title_text.clear();
  notice_text.clear();
  ClearButtons();
}

void UINoticeTipModel::ClearButtons() {
  for (size_t slot = 0; slot < kSlots; ++slot) {
    Label(slot).clear();
    ClickAct(slot) = nullptr;
  }
}

std::vector<size_t> UINoticeTipModel::ShownSlots() const {
  if (args_length == 4) return {1};
  if (args_length == 6) return {0, 2};
  if (args_length == 8) return {0, 1, 2};
  return {};
}

Routine UINoticeTipModel::WaitForResponse() {
  return UntilAnswered(this);
}

// OnClick runs the button's action last: the action may open the next notice, which must not be answered already.
void UINoticeTipCtrl::OnClick(int index) {
  auto& notice = dynamic_cast<UINoticeTipModel&>(*model);
  const std::vector<size_t> shown = notice.ShownSlots();
  const auto pressed = std::find(shown.begin(), shown.end(), size_t(index));
  if (pressed != shown.end()) notice.last_click_index = int(pressed - shown.begin());
  notice.ClickAct(size_t(index))();
}

void UINoticeTipView::OnCreate(const Values& args) {
  UIBaseView::OnCreate(args);
  title_text = Add<UIText>(title_text_path);
  notice_text = Add<UIText>(notice_text_path);
  for (size_t i = 0; i < slots_.size(); ++i) {
    UIBaseContainer* cmp = Add<UIBaseContainer>(kSlotPaths[i]);
    slots_[i] = {cmp, cmp->Add<UIButton>(cmp_btn_path), cmp->Add<UIText>(cmp_btn_text_path)};
    slots_[i].btn->SetOnClick(Act<&UINoticeTipView::OnClick>(this), {int(i)});
  }
}

void UINoticeTipView::OnEnable() {
  UIBaseView::OnEnable();
  auto& notice = dynamic_cast<UINoticeTipModel&>(*model);
  title_text->SetText(notice.title_text);
  notice_text->SetText(notice.notice_text);
  FitToText();

  const std::vector<size_t> shown = notice.ShownSlots();
  if (shown.empty()) return;
  for (size_t i = 0; i < slots_.size(); ++i) {
    slots_[i].cmp->SetActive(std::find(shown.begin(), shown.end(), i) != shown.end());
    slots_[i].text->SetText(notice.Label(i));
    if (auto* plate = slots_[i].btn->gameObject->Get<ui::Plate>())
      plate->style = i == shown.back() ? "MainButton" : "Button";
  }
  if (const Object* frame = gameObject->FindChild(kFramePath)) {
    auto& keys = *frame->Get<ui::WindowFrame>();
    keys.leave = slots_[shown.front()].btn->gameObject;
    keys.answer = slots_[shown.back()].btn->gameObject;
  }
}

// FitToText sets the frame's size from code, because the frame and its content are siblings, so no layout can do it.
void UINoticeTipView::FitToText() {
  ui::Text* text = notice_text->engine_uitext.Get();
  if (!text) return;
  ui::Rectangle& content = *text->Box().ParentRectangle();
  const float height = content.Size().y - text->Box().Size().y + text->PreferredHeight();
  content.SetSizeOn(ui::kUp, height);
  if (Object* frame = gameObject->FindChild(kFramePath)) ui::Rectangle::Of(*frame).SetSizeOn(ui::kUp, height);
}

void UINoticeTipView::OnClick(int index) {
  Deactivate();
  dynamic_cast<UINoticeTipCtrl&>(*ctrl).OnClick(index);
}

TYPES_BY(UIClasses::AddAll<UINoticeTipModel, UINoticeTipCtrl, UINoticeTipView>);

}  // namespace game::scriptframe
