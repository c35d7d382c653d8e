// BuildEmailView is the mailbox: the unread mails, the latest first.
#pragma once

#include "game/data/social/EmailInfo.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

// Declares two windows, one for the mailbox and one for a single mail, and the components that
// make up their rows. An EmailItemShow is what a mailbox row and the window of a single mail each
// hold and are filled from. When it is filled anew, the mailbox lists its mails again through
// ShowEmail.
class BuildEmailView : public UIPanel {
 public:
  FIELDS(BuildEmailView)

  PanelTables Tables() override;
  void OnCreated() override;
  void Activate(const script::Values& args) override;
  void FillAnew() override { ShowEmail(); }

  void ShowEmail();
  void GetAllBtnCallBack();
};

class BuildEmailItem : public Component {
 public:
  EmailItemShow email;
  FIELDS(BuildEmailItem, email)

  void InitEmailItem(const EmailItemShow& mail);
  void ShowEmailCallBack();
};

// BuildEmailShowView shows one mail with the goods that it carries.
class BuildEmailShowView : public UIPanel {
 public:
  EmailItemShow email;
  FIELDS(BuildEmailShowView, email)

  PanelTables Tables() override;
  void OnCreated() override;
  // This window does not draw its mail again but leaves.
  void FillAnew() override { Leave(); }

  void ShowEmail(const EmailItemShow& mail);
  void BackBtnCallBack();
  void GetItemBtnCallBack();

 private:
  void Open(const EmailItemShow& mail);
  void Leave();
};

class EmailAwardItems : public Component {
 public:
  FIELDS(EmailAwardItems)

  void InitItem(int itemType, int itemID, int count);
};

}  // namespace game
