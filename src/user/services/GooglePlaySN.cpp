/*
 * Signs in through the games platform and passes on its user data and server auth code. Init
 * configures the platform before anything else uses it, then RequestLogin checks the phone's
 * support and authenticates. After a successful login, the achievements are prepared, and the
 * account is either linked or saved. Opening the achievements can start the same login.
 */
#include "user/services/GooglePlaySN.h"

#include "engine/Text.h"
#include "engine/device/Device.h"
#include "ground/core/Debugs.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/SocketInfo.h"
#include "user/services/GamesPlatformService.h"

static constexpr int MissingText = 262451;
static constexpr const char *GamesPage = "market://details?id=example.games",
                            *ServicesPage = "market://details?id=example.services",
                            *NotAuthenticated = "Google Play Games is not authenticated.";

static GamesPlatformService& Games() { return GamesPlatformService::Instance(); }

GPGSCustomUtils::Support GPGSCustomUtils::isSupported() {
    const std::string missing = cText::GetText(MissingText);
    // The app is checked before the phone services, and each has its own store page. A status of
    // 2, for example, adds "[2]" on a second line of the message. If all is well, message and page
    // are still filled but mean nothing.
    if (!Games().IsInstalled()) return {false, missing, GamesPage};
    const int status = Games().ServicesStatus();
    return {status == 0, Format("{0}\n[{1}]", missing, status), ServicesPage};
}

void GooglePlaySN::Init(Result callback) {
    // The options not named here keep their defaults. One of them requests the server auth code,
    // which RequestLink and SignAuth send.
    Games().Configure({.debugLog = Engine::IsDevelopment(), .scopes = {"profile", "email"}});
    if (config.initializeWithoutLogin) callback(true, "");
    else RequestLogin(callback);
}

void GooglePlaySN::RequestLogin(Result callback) {
    if (const auto support = GPGSCustomUtils::isSupported(); !support.supported) {
        // The callback gets its failure only when the player answers the popup, after the store
        // page has been opened. This popup appears in silent mode too.
        const auto leaveForStore = [callback, support] {
            Device::OpenUrl(support.storePage);
            callback(false, support.message);
        };
        return NetworkManager::Instance()->Execute_ErrorPopup(support.message, leaveForStore, {});
    }
    Games().Authenticate(config.silentMode).Then(this, [this, callback](const GamesPlatformService::Answer& answer) {
        // The platform reports a cancelled login only by its message, so both spellings are
        // searched for, in any case.
        const bool isCancelled = Text::ContainsIgnoreCase(answer.message, "Authentication canceled") ||
                                 Text::ContainsIgnoreCase(answer.message, "Authentication cancelled");
        if (!answer.success) return callback(false, cText::GetText(isCancelled ? CancelledText : FailedText));
        InitializeGooglePlayAchievement();
        if (config.requestLinkAccount) return RequestLink(callback);
        SavePrefs();
        callback(true, answer.message);
    });
}

void GooglePlaySN::InitializeGooglePlayAchievement() {
    Games().PlacePopupsOnTop();
    TellOfProgress(*this);
}

void GooglePlaySN::RequestLink(Result callback) {
    if (!NetworkManager::Instance()->socketInfoDatas.Find(eSocketType::GAME))
        return Refuse(callback, "Cannot find server info");
    if (!Games().IsAuthenticated()) return Refuse(callback, NotAuthenticated);
    SendLink(Keys({{"2", Games().UserId()}, {"5", Games().ServerAuthCode()}}), callback);
}

void GooglePlaySN::RequestLogout() { Games().SignOut(); }

void GooglePlaySN::SavePrefs() {
    // The address becomes the key and the user ID the secret, before the base class saves them.
    config.SetCredential(Games().Email(), Games().UserId());
    SocialNetworkInfo::SavePrefs();
}

void GooglePlaySN::SignAuth(SocketInfo&, GSObject& message) {
    const std::string code = Games().ServerAuthCode();
    if (code.empty()) return Debugs::LogError("GPGS_OAUTHTOKEN_IS_NULL_OR_EMPTY");
    message.PutString("5", code);
}

void GooglePlaySN::OpenAchievementUI() {
    // Takes any arguments, so that it also serves as the login's callback. That runs after a
    // failed login as well, hence the check inside.
    const auto open = [this](auto&&...) {
        if (!Games().IsAuthenticated()) return;
        onOpenAchievementsUI();
        Games().ShowAchievements();
    };
    if (Games().IsAuthenticated()) open();
    else RequestLogin(open);
}

void GooglePlaySN::CheckAchievementProgress(const std::vector<std::pair<int, std::string>>&, int) {
    if (!Games().IsAuthenticated()) Debugs::LogError(NotAuthenticated);
}
