/*
 * Stores mails by id and turns their texts into what is shown as they arrive. The adding
 * UpdateEmailInfo works on a copy, whose Update chooses by type between a row of the mail table,
 * bilingual JSON and plain text. Adding, removing and forgetting all end in SetReadEmail, so the
 * panel hears of each change.
 */
#include "game/data/social/EmailInfo.h"

#include "engine/core/Strings.h"
#include "game/Common.h"
#include "game/data/GameData.h"
#include "game/data/json/JsonObject.h"
#include "game/data/local/PrefSetting.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"

namespace game {
namespace {

void ResolveFromTable(EmailItemShow& mail) {
  // The title carries the row's id as text. If it is no number, or the table has no such row,
  // title and content stay as they came.
  std::optional<int> id = ParseInt(mail.title);
  const MailFix* row = id ? GameData::Static().StaticFix<MailFix>(*id) : nullptr;
  if (!row) return;
  mail.title = row->mailTitle;
  mail.content = row->mailContent;
}

// MultiLang is a text as the server writes it for all languages.
struct MultiLang {
  std::string en_us{}, zh_cn{};
  FIELDS(MultiLang, en_us, zh_cn)
};
TYPES_BY([](TypeTable& types) { types.AddAs<MultiLang>("EmailItemShow.MultiLang"); });

void ResolveBilingual(EmailItemShow& mail) {
  auto titles = JsonObject::TryParse(mail.title);
  auto contents = JsonObject::TryParse(mail.content);
  // Both texts are parsed before either is replaced, so if one is not JSON, neither changes.
  if (!titles || !contents) return;
  const bool english = PrefSetting::PS().L_Main() == PrefSetting::LANG::EN_US;
  // One pointer to member selects the language for title and content alike; every setting other
  // than EN_US gets the Chinese text.
  const auto text = english ? &MultiLang::en_us : &MultiLang::zh_cn;
  mail.title = titles->As<MultiLang>().*text;
  mail.content = contents->As<MultiLang>().*text;
}

struct ForEmailInfo {
  static auto& GetAllEmail(EmailInfo& mailbox) { return mailbox.allEmail; }
};

const bool kEmailInfoExposed = script::Expose<&ForEmailInfo::GetAllEmail>("EmailInfo");

}  // namespace

void EmailItemShow::Update() {
  HOOK(&EmailItemShow::Update, this);
  if (type == kFromTable)
    ResolveFromTable(*this);
  else if (type == kBilingual)
    ResolveBilingual(*this);
  else if (type != kPlain)
    return;
  // The texts are now final. A second Update returns at the check above, and does not take a
  // finished title for an id or JSON.
  type = kResolved;
}

void EmailInfo::UpdateEmailInfo(const EmailItemShow& mail) {
  HOOK(script::overload<void(const EmailItemShow&)>(&EmailInfo::UpdateEmailInfo), this, mail);
  // The entry starts with isRead false, also when it replaces a mail with the same id.
  EmailShow entry{.email = mail};
  entry.email.Update();
  allEmail.Set(mail.emailID, std::move(entry));
  SetReadEmail();
}

void EmailInfo::UpdateEmailInfo(int emailID) {
  HOOK(script::overload<void(int)>(&EmailInfo::UpdateEmailInfo), this, emailID);
  allEmail.Remove(emailID);
  SetReadEmail();
}

void EmailInfo::Forget() {
  allEmail.Clear();
  SetReadEmail();
}

void EmailInfo::SetReadEmail() {
  HOOK(&EmailInfo::SetReadEmail, this);
  MsgCenter::SendMsgEasy(UIMainPanel::ReadEmail, !allEmail.Empty());
}

TYPES(EmailInfo, EmailItemShow);

}  // namespace game
