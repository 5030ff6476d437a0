/*
 * Signs in through the SDK behind SocialNetworkService, which holds the access token that nearly
 * everything here reads afresh. Init starts the SDK if necessary, then Begin either reports
 * success or goes on to RequestLogin. A login ends in RequestLink when an account is to be linked,
 * otherwise in SavePrefs. Some failures end in a popup that restarts the app instead of calling
 * the callback.
 */
#include "user/services/FaceBookSN.h"

#include "ground/core/Debugs.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/SocketInfo.h"
#include "user/services/SocialNetworkService.h"

static constexpr int NoUserText = 269734;

static SocialNetworkService& Network() { return SocialNetworkService::Instance(); }
static void StartAgain() { NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::RECONNECT); }

std::string FaceBookSN::accessTokenString() const {
    const auto token = Network().AccessToken();
    return token ? token->text : "";
}
std::string FaceBookSN::userID() const {
    const auto token = Network().AccessToken();
    return token ? token->userId : "";
}
std::string FaceBookSN::profilePicURL() const {
    constexpr const char* address = "https://graph.social.example/{0}/picture?access_token=";
    // The token is appended after formatting, so its text is never read as a format.
    return Network().AccessToken() ? Format(address, userID()) + accessTokenString() : "";
}

void FaceBookSN::Init(Result callback) {
    if (Network().IsInitialized()) {
        Network().ActivateApp();
        return Begin(callback);
    }
    Network().Initialize().Then(this, [this, callback] {
        constexpr const char* failed = "FaceBook Initialize Failed!!";
        // In silent mode the caller learns of the failure. Otherwise a popup leads to a restart,
        // and the callback isn't called.
        if (!Network().IsInitialized() && config.silentMode) return callback(false, failed);
        if (!Network().IsInitialized()) return NetworkManager::Instance()->Execute_ErrorPopup(failed, StartAgain, {});
        Network().SetAutoLogAppEvents(false);
        Network().ActivateApp();
        Begin(callback);
    });
}

void FaceBookSN::Begin(const Result& callback) {
    if (config.initializeWithoutLogin) callback(true, "");
    else RequestLogin(callback);
}

void FaceBookSN::RequestLogin(Result callback) {
    Network()
        .LogIn({"public_profile", "email"})
        .Then(this, [this, callback](const SocialNetworkService::Answer& answer) {
            if (answer.Failed()) return callback(false, cText::GetText(answer.cancelled ? CancelledText : FailedText));
            // A login can succeed and still leave no token, and without one there is nothing to
            // link or save.
            if (!Network().AccessToken()) return AskAgain(callback);
            if (config.requestLinkAccount) return RequestLink(callback);
            SavePrefs();
            callback(true, "");
        });
}

void FaceBookSN::AskAgain(const Result& callback) {
    const std::string message = FilledText(NoUserText, {{"{platform}", "Facebook"}});
    // Only a link request gets an answer when the player gives up; the empty message adds no text
    // of its own. A normal login starts the app again.
    const auto giveUp = Bound(this, [this, callback] {
        if (config.requestLinkAccount) callback(false, "");
        else StartAgain();
    });
    // The second choice repeats the whole login, which can lead back here if there is still no
    // token.
    NetworkManager::Instance()->Execute_ErrorPopup(message, giveUp,
                                                   Bound(this, [this, callback] { RequestLogin(callback); }));
}

void FaceBookSN::RequestLink(Result callback) {
    if (!NetworkManager::Instance()->socketInfoDatas.Find(eSocketType::GAME))
        return Refuse(callback, "Cannot find server info");
    if (!Network().IsInitialized() || !Network().AccessToken())
        return Refuse(callback, "FaceBook is not Initialized or Authenticated.");
    SendLink(Keys({{"11", accessTokenString()}}), callback);
}

void FaceBookSN::RequestLogout() { Network().LogOut(); }

void FaceBookSN::SavePrefs() {
    // The credential has to be filled before the base class saves. There is no secret, so that
    // half is cleared.
    config.SetCredential(accessTokenString(), "");
    SocialNetworkInfo::SavePrefs();
}

void FaceBookSN::SignAuth(SocketInfo&, GSObject& message) {
    // The token goes out as plain text, so the socket isn't needed for encryption. Field 11 has
    // another meaning in GameCenterSN, where it carries the salt.
    const std::string token = accessTokenString();
    if (token.empty()) return Debugs::LogError("FACEBOOK_ACCESSTOKEN_IS_NULL_OR_EMPTY");
    message.PutString("11", token);
}
