// A guest takes the account along to another phone, with a key and a password.
#include "app/settings/ui/SettingPopup.h"
#include "engine/Text.h"
#include "game/Window.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/SocketInfo.h"
#include "ground/ui/widgets/controls/CustomInputText.h"

static constexpr int WrongPasswordText = 264123, NewPasswordText = 264127, HasPasswordText = 264128;

void SettingPopup::ShowAccountPasswdPopup() {
    accountKeyGuard.Ask(Protocol::REQUEST_GET_GUEST_MIGRATE_KEY, Keys({}), {}, [this](const RequestGuard::Answer& answer) {
        if (!answer) return;
        const RecordReader read("account key", *answer.reply);
        Part<CustomTextMesh>("AccountPassAccountKey")->SetText(read.Get<std::string>("1"));
        Node("Help").SetActive(false);
        Node("AccountPassPopupRoot").SetActive(true);
        ShowPasswordHint(read.Has("2"));
        OnClick("AccountPassApplyBtn", [this] { ChangeAccountUserPasswd(); });
        OnClick("AccountPassCloseBtn", [this] { CloseAccountPasswdPopup(); });
    });
}

void SettingPopup::ShowPasswordHint(bool hasPassword) {
    AccountPassPasswordInput->emptyDisplayText = cText::GetText(hasPassword ? HasPasswordText : NewPasswordText);
    AccountPassPasswordInput->SetText("");
    AccountPassPasswordInput->Change();
}

static bool IsPassword(const std::string& text) {
    return text.size() >= 6 && text.size() <= 12 &&
           std::ranges::all_of(text, [](char each) { return std::isalnum(static_cast<unsigned char>(each)); });
}

void SettingPopup::ChangeAccountUserPasswd() {
    const std::string& password = AccountPassPasswordInput->Text();
    if (!IsPassword(password)) return void(OrvaneUIManager::YesPopup(cText::GetText(WrongPasswordText)));
    const auto socket = NetworkManager::Instance()->socketInfoDatas.Find(eSocketType::GAME);
    if (!socket) return;
    accountKeyGuard.Ask(Protocol::REQUEST_CHANGE_GUEST_MIGRATE_KEY, Keys({{"1", socket->GetEncrypt(password)}}), {},
                        [this](const RequestGuard::Answer& answer) {
                            if (answer) ShowPasswordHint(true);
                        });
}

void SettingPopup::CloseAccountPasswdPopup() {
    Node("AccountPassPopupRoot").SetActive(false);
    Node("Help").SetActive(true);
}
