/*
 * Handles accounts that sign in with the address and password in config.credential, which the
 * steps here share. Init accepts that pair without asking the server, or hands over to
 * RequestLink. SignAuth puts both values, encrypted, into a message. A password change goes from
 * the popup through ChangePassword to the server, and the stored credential is replaced only after
 * a successful answer.
 */
#include "user/services/EmailSN.h"

#include "ground/core/Debugs.h"
#include "ground/core/ValueSets.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/SDKManager.h"
#include "ground/net/SocketInfo.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/requests/AccountInputRequests.h"

static constexpr int PasswordChangedText = 262567;
static constexpr int NotConnectedText = 262570, SamePasswordText = 262572;

static Ref<SocketInfo> GameConnection() { return NetworkManager::Instance()->socketInfoDatas.Find(eSocketType::GAME); }

static std::string MessageOf(const ResultCode* code) { return code ? cText::GetText(code->msgID()) : ""; }

void EmailSN::Init(Result callback) {
    if (config.requestLinkAccount) return RequestLink(std::move(callback));
    SavePrefs();
    callback(true, config.credential.key);
}

void EmailSN::RequestLink(Result callback) {
    // An empty callback is replaced, so that the refusals and SendLink below have something to
    // call.
    if (!callback) callback = [](auto&&...) {};
    const auto socket = GameConnection();
    if (!socket) return Refuse(callback, "Cannot find server info");
    if (!isAuthenticated()) return Refuse(callback, "Email is not authenticated.");
    SendLink(Keys({{"2", config.credential.key}, {"4", socket->GetEncrypt(config.credential.secret)}}), callback);
}

void EmailSN::SignAuth(SocketInfo& socket, GSObject& message) {
    // An incomplete credential leaves the message as it was, and only the log tells of it.
    if (!isAuthenticated()) return Debugs::LogError("EMAIL_CREDENTIAL_IS_NULL_OR_EMPTY");
    message.PutByteArray("7", socket.GetEncrypt(config.credential.key));
    message.PutByteArray("8", socket.GetEncrypt(config.credential.secret));
}

void EmailSN::OpenAchievementUI() { throw NotSupportedError("an e-mail account has no achievements"); }

// Throws as well, because it goes through OpenAchievementUI.
void EmailSN::CheckAchievementProgress(const std::vector<std::pair<int, std::string>>&, int) { OpenAchievementUI(); }

void EmailSN::RequestChangePassword(Result callback) {
    // The typed values are passed on in the order they arrive, so the popup must deliver account,
    // password and new password.
    const auto commit = Bound(this, [this, callback](const auto&... typed) { ChangePassword(typed..., callback); });
    OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_INPUT_CHANGE_PASSWORD,
                                   std::make_shared<CommonPopup_Input_ChangePassword>(commit), UIPriorType::system);
}

void EmailSN::ChangePassword(const std::string& account, const std::string& password, const std::string& newPassword,
                             const Result& callback) {
    constexpr int wrongAccount = 262569, wrongPassword = 262568;
    const auto refuse = [callback](int textId) { callback(false, cText::GetText(textId)); };
    const auto socket = GameConnection();
    const auto& known = config.credential;
    if (!socket) return refuse(NotConnectedText);
    // A stored value is compared before anything is sent; an empty one skips its check and leaves
    // the decision to the server. Case counts: with "a@b" stored, "A@b" is refused with text
    // 262569.
    if (!known.key.empty() && account != known.key) return refuse(wrongAccount);
    if (!known.secret.empty() && password != known.secret) return refuse(wrongPassword);
    if (password == newPassword) return refuse(SamePasswordText);

    const auto request = std::make_shared<GSObject>();
    request->PutString("1", account);
    request->PutByteArray("2", socket->GetEncrypt(password));
    request->PutByteArray("3", socket->GetEncrypt(newPassword));
    const auto answered = [=, this](bool isSuccess, const std::shared_ptr<GSObject>& reply, const ResultCode* code) {
        // These two codes come first because they have their own texts.
        if (code == ResultCode::BAD_ACCOUNT_NAME) return refuse(wrongAccount);
        if (code == ResultCode::BAD_PASS_ACCOUNT) return refuse(wrongPassword);
        // The message is empty if the code has showUserMsg set, and also if there is no code.
        if (!isSuccess) return callback(false, code && code->showUserMsg ? "" : MessageOf(code));
        config.SetCredential(account, newPassword);
        SavePrefs();
        // The login ID stays; the value saved with it comes from field 1 of the reply, or is empty
        // without that field.
        if (const auto user = SDKManager::Instance()->UserSdkInfo())
            user->SaveLoginInfo(user->LoginID(), reply->ContainsKey("1") ? reply->GetString("1") : "");
        callback(true, cText::GetText(PasswordChangedText));
    };
    if (!Protocol::REQUEST_CHANGE_EMAIL_PASS->Send(request, Bound(this, answered))) callback(false, "");
}
