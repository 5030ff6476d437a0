/*
 * Connects the publisher's account to the game. The constructor subscribes to the publisher's
 * signals and to two server replies. Init asks for a sign-in, OnLogin stores the result and has
 * the server checked, and OnCheckServer finally calls Init's callback. From then on, created and
 * chosen heroes and purchases are passed on to PW, while SignAuth adds the session to messages for
 * the server.
 */
#include "user/services/PollworthSN.h"

#include "engine/Numbers.h"
#include "engine/Text.h"
#include "engine/device/Preferences.h"
#include "engine/device/ProtectedStorage.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/cResource.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/records/AccountState.h"
#include "user/records/DCharInfo.h"
#include "user/records/DCharSimpleInfo.h"
#include "user/services/AppStore.h"
#include "user/services/PW.h"

static constexpr const char* UserKey = "SN_KEY_POLLWORTH_USER_ID";
static constexpr int PaidText = 263400;

PollworthSN::PollworthSN(SocialNetworkConfiguration config) : SocialNetworkInfo(std::move(config)) {
    Protocol::CREATE_CHARACTER->AddEvent(this, &PollworthSN::OnCreateCharacter);
    Protocol::JOIN_GAME_MAP->AddEvent(this, &PollworthSN::OnJoinGameMap);
    PW::onLogin->Add(this, &PollworthSN::OnLogin);
    PW::onCheckServerSuccess->Add(this, [this] { OnCheckServer(true, ""); });
    PW::onCheckServerFail->Add(this, [this](const std::string& message) { OnCheckServer(false, message); });
    PW::onPayResult->Add(this, [](bool isSuccess, int) {
        if (isSuccess) OrvaneUIManager::YesPopup(PaidText);
    });
}

void PollworthSN::Init(Result callback) {
    // Stored first, because the answer arrives later through OnLogin and OnCheckServer.
    // RequestLogin ignores its own callback.
    onInitializeCallback = std::move(callback);
    RequestLogin({});
}

void PollworthSN::RequestLogin(Result) { PW::Login(); }

void PollworthSN::RequestLogout() {
    userID = sessionID = token = "";
    // Undoes the subscriptions of the constructor. Only the constructor makes them, so this object
    // hears of no sign-in afterwards. A handler added there needs its removal here.
    Protocol::JOIN_GAME_MAP->RemoveEvent(this, &PollworthSN::OnJoinGameMap);
    Protocol::CREATE_CHARACTER->RemoveEvent(this, &PollworthSN::OnCreateCharacter);
    PW::onLogin->RemoveOwner(this);
    PW::onCheckServerSuccess->RemoveOwner(this);
    PW::onCheckServerFail->RemoveOwner(this);
    PW::onPayResult->RemoveOwner(this);
}

void PollworthSN::SavePrefs() {
    Preferences::SetText(UserKey, userID);
    Preferences::Save();
}

void PollworthSN::SignAuth(SocketInfo&, GSObject& message) {
    // Session and token are only useful together, so the message gets both or neither.
    if (sessionID.empty() || token.empty()) return;
    message.PutString("13", sessionID);
    message.PutString("14", token);
}

void PollworthSN::OnLogin(const std::string& newUserID, const std::string& newSessionID, const std::string& newToken) {
    userID = newUserID;
    sessionID = newSessionID;
    token = newToken;
    if (Preferences::GetText(UserKey) != userID) { // the saved login belongs to another player
        ProtectedStorage::Remove(cResource::LatestLoginIDKey);
        ProtectedStorage::Remove(cResource::LatestLoginPWDKey);
        // Saves the new userID, which was set above; the next sign-in of the same player then
        // keeps the stored login.
        SavePrefs();
    }
    PW::CheckServer(NetworkManager::Instance()->orvaneServerInfo.serverCode, false);
}

void PollworthSN::OnCheckServer(bool isAccepted, const std::string& message) {
    // Empty if a sign-in was requested without Init. The callback is kept after use, so a later
    // sign-in reports to it again.
    if (onInitializeCallback) onInitializeCallback(isAccepted, message);
}

// Joins account and hero: account 7 with hero 42 gives "7:42". Both reports about a hero must use
// this form.
static std::string RoleOf(int cid) { return Format("{0}:{1}", OwnAccount().UserID, cid); }

void PollworthSN::OnCreateCharacter(bool isSuccess, const Record& reply, const ResultCode*) {
    // The reply is only read after a success, since a refusal needn't contain the hero.
    if (!isSuccess) return;
    const DCharSimpleInfo made(*reply->GetGSObject("1"));
    PW::CreateNewCharacter(RoleOf(made.cid), made.name);
}

void PollworthSN::OnJoinGameMap(bool isSuccess, const Record& reply, const ResultCode*) {
    if (!isSuccess) return;
    const DCharInfo chosen(reply->GetGSObject("1"));
    PW::SelectCharacter(RoleOf(chosen.cid), chosen.name, chosen.level);
}

void PollworthSN::OnPurchaseIAPEvent(const StoreProduct& product) {
    constexpr const char* ofNumbers = "0123456789.,";
    // For "NT$1,290.00" the number starts at 3, and `digits` becomes "1,290.00". If the number
    // ends the text, the second search gives npos, and substr simply takes the rest.
    const size_t from = product.price.find_first_of(ofNumbers);
    const std::string digits =
        from == std::string::npos ? ""
                                  : product.price.substr(from, product.price.find_first_not_of(ofNumbers, from) - from);
    double price = 0;
    // The commas are removed before parsing, so "1,290.00" gives 1290. If no number can be read,
    // nothing is sent, rather than a price of 0.
    if (!TryParse(Text::Replace(digits, ",", ""), price))
        return Debugs::LogError("A price without a number isn't reported: " + product.price);
    PW::SendPayEvent(price, product.currencyCode);
}
