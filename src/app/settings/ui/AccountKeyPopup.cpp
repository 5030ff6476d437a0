#include "app/settings/ui/SettingPages.h"
#include "engine/Text.h"
#include "game/Window.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/SocketInfo.h"
#include "ground/ui/widgets/controls/CustomInputText.h"

static constexpr int WrongPasswordText = 264123, NewPasswordText = 264127, HasPasswordText = 264128;

COMPONENT(AccountKeyPopup);

void AccountKeyPopup::NameFields(Fields& f) {
    f("Help", Help);
    f("AccountPassAccountKey", AccountPassAccountKey);
    f("AccountPassPasswordInput", AccountPassPasswordInput);
    f.Action("Open", &AccountKeyPopup::ShowAccountPasswdPopup);
    f.Action("Apply", &AccountKeyPopup::ChangeAccountUserPasswd);
    f.Action("Close", &AccountKeyPopup::Close);
}

void AccountKeyPopup::ShowAccountPasswdPopup() {
    guard.Ask(Protocol::REQUEST_GET_GUEST_MIGRATE_KEY, Keys({}), {}, [this](const RequestGuard::Answer& answer) {
        if (!answer) return;
        const RecordReader read("account key", *answer.reply);
        AccountPassAccountKey->SetText(read.Get<std::string>("1"));
        Help->SetActive(false);
        Object().SetActive(true);
        ShowPasswordHint(read.Has("2"));
    });
}

void AccountKeyPopup::ShowPasswordHint(bool hasPassword) {
    AccountPassPasswordInput->emptyDisplayText = cText::GetText(hasPassword ? HasPasswordText : NewPasswordText);
    AccountPassPasswordInput->SetText("");
    AccountPassPasswordInput->Change();
}

static bool IsPassword(const std::string& text) {
    return text.size() >= 6 && text.size() <= 12 &&
           std::ranges::all_of(text, [](char each) { return std::isalnum(static_cast<unsigned char>(each)); });
}

void AccountKeyPopup::ChangeAccountUserPasswd() {
    const std::string& password = AccountPassPasswordInput->Text();
    if (!IsPassword(password)) return OrvaneUIManager::YesPopup(WrongPasswordText);
    const auto socket = NetworkManager::Instance()->socketInfoDatas.Find(eSocketType::GAME);
    if (!socket) return;
    guard.Ask(Protocol::REQUEST_CHANGE_GUEST_MIGRATE_KEY, Keys({{"1", socket->GetEncrypt(password)}}), {},
              [this](const RequestGuard::Answer& answer) {
                  if (answer) ShowPasswordHint(true);
              });
}

bool AccountKeyPopup::CloseAccountPasswdPopup() {
    const bool wasOpen = Object().ActiveSelf();
    Object().SetActive(false);
    Help->SetActive(true);
    return wasOpen;
}
