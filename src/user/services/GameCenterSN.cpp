/*
 * Keeps one login request waiting and answers it when an event of the game center arrives.
 * RequestLogin stores the callback and sets IsLoginRequesting. OnPlayerAuthenticated may pass the
 * wait on to the signature step, and one of the two signature events then ends it through Answer.
 */
#include "user/services/GameCenterSN.h"

#include "engine/Format.h"
#include "ground/core/Debugs.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/SocketInfo.h"

static constexpr int SignInFirstText = 263470, SignedOutText = 263471, SilentText = 263472, UnconfirmedText = 263473;

void GameCenterSN::Init(Result callback) { callback(false, cText::GetText(RefusalTexts::NoSuchSignInHere)); }

void GameCenterSN::RequestLogin(Result callback) {
    // Nothing in this class clears these two flags, so once one is set, this object refuses every
    // later login. Their values are added to the message to show which one was the cause.
    if (isGameCenterDisabled || IsPlayerLoggedOut)
        return callback(false,
                        Format("{0}{1},{2}", cText::GetText(SignInFirstText), isGameCenterDisabled, IsPlayerLoggedOut));
    if (IsSignatured) return config.requestLinkAccount ? RequestLink(callback) : callback(true, "IsAuthenticated !!!!");
    // A second call returns before the assignment, so the first caller's callback isn't
    // overwritten.
    if (std::exchange(IsLoginRequesting, true)) return;
    onRequestLoginCompleteCallback = std::move(callback);
}

void GameCenterSN::RequestLink(Result callback) {
    IsSignatured = false;
    // A login callback that is still waiting is dropped without an answer.
    onRequestLoginCompleteCallback = {};
    Refuse(callback, cText::GetText(SilentText));
}

void GameCenterSN::RequestLogout() {
    IsSignatured = false;
    publicKeyURL = signatureData = salt = timestamp = "";
}

void GameCenterSN::SavePrefs() {
    config.SetCredential(accountName, userID);
    SocialNetworkInfo::SavePrefs();
}

void GameCenterSN::SignAuth(SocketInfo& socket, GSObject& message) {
    // All five values or none: one empty value leaves the message untouched.
    for (const std::string& each : {publicKeyURL, signatureData, salt, timestamp, userID})
        if (each.empty()) return;
    message.PutString("9", publicKeyURL);
    message.PutString("10", signatureData);
    message.PutString("11", salt);
    message.PutString("12", timestamp);
    message.PutByteArray("13", socket.GetEncrypt(userID));
}

void GameCenterSN::InitializeAchievement() { Debugs::LogError("GameCenter is not authenticated."); }

// Events of the game center.

void GameCenterSN::Answer(bool success, const std::string& message) {
    // The callback is taken out before it runs, so it is called at most once and can itself store
    // a new one by starting another login.
    if (const Result callback = std::exchange(onRequestLoginCompleteCallback, {})) callback(success, message);
}

void GameCenterSN::OnPlayerAuthenticated() {
    if (!std::exchange(IsLoginRequesting, false)) return;
    // Without a signature the callback stays stored, and the signature events answer it.
    if (IsSignatured && !config.requestLinkAccount) Answer(true, "SUCCESS");
    else IsSignaturing = true;
}

void GameCenterSN::OnAuthenticationFailed(const std::string& error) {
    if (!std::exchange(IsLoginRequesting, false)) return;
    IsSignatured = false;
    Answer(false, IsPlayerLoggedOut ? cText::GetText(SignedOutText) : error + "\n" + cText::GetText(SilentText));
}

void GameCenterSN::OnSignatureSuccess() {
    // The flags are cleared before the answer, or a new login from the callback would be ignored
    // as a second call.
    IsLoginRequesting = IsSignaturing = IsSignatured = false;
    constexpr const char* why = "onSignatureSuccess is not authenticated.";
    Debugs::LogError(why);
    Answer(false, why);
}

void GameCenterSN::OnSignatureFailed(const std::string& error) {
    IsLoginRequesting = IsSignaturing = IsSignatured = false;
    Answer(false, error + "\n" + cText::GetText(UnconfirmedText));
}
