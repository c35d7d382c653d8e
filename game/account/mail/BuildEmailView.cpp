#include "game/account/mail/BuildEmailView.h"

#include "engine/ui/Rectangle.h"
#include "game/data/Model.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/AccountRequests.h"

namespace game {
namespace {

std::vector<EmailItemShow> LatestFirst() {
  std::vector<EmailItemShow> mails;
  for (const auto& [id, entry] : model::Mail().allEmail) mails.push_back(entry.email);
  std::ranges::sort(mails, std::greater(), &EmailItemShow::emailID);
  return mails;
}

EmailReadRequest Reading(int emailID) {
  EmailReadRequest request;
  request.emailID = emailID;
  return request;
}

}  // namespace

PanelTables BuildEmailView::Tables() {
  constexpr TxT kNothingHere{23001};
  return {.captions = {{"txt_Title", TxT::Email_Title}, {"txt_GetAll", TxT::Email_GetAll}, {"noData", kNothingHere}},
          .clicks = {{"CloseButton", [this] { CloseWindow(); }}, {"GetAll", [this] { GetAllBtnCallBack(); }}}};
}

void BuildEmailView::OnCreated() {
  On<&UIPanel::OpenWindow>(BuildEmail::Show);
  On<&UIPanel::CloseWindow>(BuildEmail::Hide);
  On<&BuildEmailView::ShowEmail>(BuildEmail::ShowEmail);
}

void BuildEmailView::Activate(const script::Values& args) {
  HOOK_OVER(&BuildEmailView::Activate, UIPanel::Activate, this, args);
  UIPanel::Activate(args);
  ShowEmail();
  kit::Node(this)["Content"].As<ui::Rectangle>().SetAnchoredPosition({});
}

void BuildEmailView::ShowEmail() {
  HOOK(&BuildEmailView::ShowEmail, this);
  const std::vector<EmailItemShow> mails = LatestFirst();
  const kit::Node window(this);
  window["noData"].Show(mails.empty());
  window["GetAll"].Enable(!mails.empty());
  window["EmailItem"].Repeat(
      mails, [](kit::Node row, const EmailItemShow& mail) { row.As<BuildEmailItem>().InitEmailItem(mail); });
}

// The window stays open until the last answer. Notices that wait behind it, such as "Your reward is in the mail", are
// then out of date and are not shown.
void BuildEmailView::GetAllBtnCallBack() {
  HOOK(&BuildEmailView::GetAllBtnCallBack, this);
  const std::vector<EmailItemShow> mails = LatestFirst();
  const auto closeIfTaken = [this](const NetMessage& outcome) {
    if (outcome.OK()) CloseWindow();
  };
  for (const EmailItemShow& mail : mails) {
    const EmailReadRequest reading = Reading(mail.emailID);
    const bool isLast = &mail == &mails.back();
    if (!(isLast ? RequestLock::Send(GetGameObject("GetAll"), reading, closeIfTaken) : reading.Request())) return;
  }
}

void BuildEmailItem::InitEmailItem(const EmailItemShow& mail) {
  HOOK(&BuildEmailItem::InitEmailItem, this, mail);
  email = mail;
  const kit::Node row(this);
  row["txt_Title"].Text(mail.title);
  row["txt_Time"].Text(mail.time);
  row["Box"].Icon(mail.items.empty() ? "mail" : "gift");
  row.OnClick(Act<&BuildEmailItem::ShowEmailCallBack>(this));
}

void BuildEmailItem::ShowEmailCallBack() {
  HOOK(&BuildEmailItem::ShowEmailCallBack, this);
  const EmailItemShow chosen = email;  // a copy, because the list reuses its rows when it hides
  MsgCenter::SendMsgEasy(BuildShowEmail::Show, chosen);
  MsgCenter::SendMsgEasy(BuildEmail::Hide);
}

PanelTables BuildEmailShowView::Tables() {
  return {.captions = {{"txt_Get", TxT::Email_Get}},
          .clicks = {{"Back", [this] { BackBtnCallBack(); }}, {"GetItem", [this] { GetItemBtnCallBack(); }}}};
}

void BuildEmailShowView::OnCreated() {
  On<&BuildEmailShowView::Open>(BuildShowEmail::Show);
  On<&BuildEmailShowView::Leave>(BuildShowEmail::Hide);
}

void BuildEmailShowView::Open(const EmailItemShow& mail) {
  ShowEmail(mail);
  OpenWindow();
}

void BuildEmailShowView::ShowEmail(const EmailItemShow& mail) {
  HOOK(&BuildEmailShowView::ShowEmail, this, mail);
  email = mail;
  const kit::Node window(this);
  window["txt_Title"].Text(mail.title);
  window["txt_Des"].Text(mail.content);
  window["EmailAwardItems"].Repeat(email.items, [](kit::Node slot, const ItemNet& item) {
    slot.As<EmailAwardItems>().InitItem(item.itemType, item.itemID, item.count);
  });
}

// Leave closes the window only if its own mail is gone: the answer to another mail may come while the player reads this
// one. The mail is also gone if its answer was lost and the next sign-in no longer lists it.
void BuildEmailShowView::Leave() {
  if (IsVisible() && !model::Mail().allEmail.Contains(email.emailID)) BackBtnCallBack();
}

void BuildEmailShowView::BackBtnCallBack() {
  HOOK(&BuildEmailShowView::BackBtnCallBack, this);
  CloseWindow();
  SendMsgEasy(BuildEmail::Show);
}

void BuildEmailShowView::GetItemBtnCallBack() {
  HOOK(&BuildEmailShowView::GetItemBtnCallBack, this);
  RequestLock::Send(GetGameObject("GetItem"), Reading(email.emailID));
}

void EmailAwardItems::InitItem(int itemType, int itemID, int count) {
  HOOK(&EmailAwardItems::InitItem, this, itemType, itemID, count);
  const ItemInfo item{ItemType(itemType), itemID, count};
  if (!StaticData::Current().FindItem(item.itemType, itemID)) return;
  kit::Node(this).As<kit::ItemSlot>().ShowReward(item);
  kit::Node(this)["txt_Num"].Text(count);
}

TYPES(BuildEmailView, BuildEmailItem, BuildEmailShowView, EmailAwardItems);
LIVES(InTheMotel, BuildEmail, BuildEmailShow);

}  // namespace game
