/*
 * Signs the player in through MessengerService and passes the access token on to the game server.
 * Init starts the SDK and, unless the configuration says otherwise, goes on to RequestLogin, which
 * fetches the profile and then the token. After that the account is either linked by RequestLink
 * or saved. SignAuth needs the token from this sign-in.
 */
#include "user/services/LineSN.h"

#include "ground/core/Debugs.h"
#include "ground/core/edition/Project.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/SocketInfo.h"
#include "user/services/MessengerService.h"

static constexpr int UnreachableText = 264062;

static MessengerService& Messenger() { return MessengerService::Instance(); }

void LineSN::Init(Result callback) {
    const std::string& channelId = Project::curProjectInfo()->LineChannelID;
    // The technical reason only goes to the log; the player gets a general text.
    const auto fail = [callback](const std::string& why) {
        Debugs::LogError(why);
        callback(false, cText::GetText(UnreachableText));
    };
    if (channelId.empty()) return fail("LIneSDK Init Fail!! Line ChannelID is NULL!!!");
    const auto started = Messenger().Initialize(channelId);
    started.Then(this, [this, callback] {
        if (config.initializeWithoutLogin) callback(true, "");
        else RequestLogin(callback);
    });
    // This hears only of a failed Initialize. A failed sign-in is reported by RequestLogin itself.
    started.Catch(this, [fail](const Failure& failure) { fail(failure.Message()); });
}

void LineSN::RequestLogin(Result callback) {
    const auto signedIn = Messenger().LogIn().Then(this, [this](const MessengerService::Profile& profile) {
        userID = profile.userId;
        profilePicURL = profile.pictureUrl;
        return Messenger().AccessToken();
    });
    signedIn.Then(this, [this, callback](const std::string& token) {
        accessTokenString = token;
        // The callback is handed over to RequestLink, so it must not be called here as well.
        if (config.requestLinkAccount) return RequestLink(callback);
        SavePrefs();
        callback(true, "");
    });
    // Attached to the end of the chain, so it handles a rejection by LogIn as well as by
    // AccessToken.
    signedIn.Catch(this, [callback](const Failure& failure) {
        const std::string why = failure.Message();
        const bool isCancelled = why.empty() || why.find("Cancel authentication") != why.npos;
        callback(false, cText::GetText(isCancelled ? CancelledText : FailedText));
    });
}

void LineSN::RequestLink(Result callback) {
    const auto socket = NetworkManager::Instance()->socketInfoDatas.Find(eSocketType::GAME);
    if (!socket) return Refuse(callback, "Cannot find server info");
    if (!Messenger().IsInitialized()) return Refuse(callback, "Line is not Initialized or Authenticated.");
    // The token is encrypted by the game socket and sent under "11", the same key as in SignAuth.
    SendLink(Keys({{"11", socket->GetEncrypt(accessTokenString)}}), callback);
}

void LineSN::RequestLogout() {
    Messenger().LogOut();
    accessTokenString = userID = profilePicURL = "";
}

void LineSN::SavePrefs() {
    // The token must be in the configuration before the base class saves.
    config.SetCredential(accessTokenString, "");
    SocialNetworkInfo::SavePrefs();
}

void LineSN::SignAuth(SocketInfo& socket, GSObject& message) {
    if (accessTokenString.empty()) return Debugs::LogError("LINE_ACCESSTOKEN_IS_NULL_OR_EMPTY");
    message.PutByteArray("11", socket.GetEncrypt(accessTokenString));
}
