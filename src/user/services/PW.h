/*
 * Offers the publisher's SDK as typed functions over a single Call, which takes a method name and
 * a list of arguments. Answers come back through the signals, so a caller has to subscribe before
 * it sends a request. PollworthSN uses it this way: it listens to onLogin, calls Login, then calls
 * CheckServer and waits for one of its two results.
 */
#pragma once
#include "engine/Signal.h"
#include "user/services/PublisherBridge.h"

/// The publisher's SDK, which its editions use to sign in, pay and share. Results only arrive as events, and never
/// during the call itself.
namespace PW {

// The signals are inline and PerRun, so all source files share the same ones within a run.
inline PerRun<Signal<>> onInitSuccess, onInitFail; // the result of Init
// All three values are texts, so a handler that mixes up their order still compiles.
inline PerRun<Signal<const std::string& /*userID*/, const std::string& /*sessionID*/, const std::string& /*token*/>>
    onLogin;
inline PerRun<Signal<>> onSessionIdExpiration, onLogout;
inline PerRun<Signal<>> onCheckServerSuccess;
// PollworthSN passes this message on to the callback of its Init.
inline PerRun<Signal<const std::string& /*errorMessage*/>> onCheckServerFail;
inline PerRun<Signal<const std::string& /*json*/>> onServerList;
inline PerRun<Signal<bool /*isSuccess*/, int /*point*/>> onPayResult;
inline PerRun<Signal<>> onFacebookShareSuccess, onFacebookShareFail;
inline PerRun<Signal<>> onLineShareSuccess; // never fired, as the SDK doesn't report it

void Init(bool isDebug);
// The name must match the SDK's method exactly; the compiler can't notice a typing error.
// Arguments are passed by position, so their order matters too.
void Call(const std::string& method, const PublisherBridge::Arguments& arguments = {});

inline void Login() { Call("login"); }
inline void Logout() { Call("logout"); }
inline void CheckServer(const std::string& serverCode, bool isServerAvailable) {
    Call("checkSever", {serverCode, isServerAvailable}); // spelled like this in the SDK
}
inline void GetServerList() { Call("getServerList"); }
inline void ShowMemberCenterPage() { Call("showMemberCenterPage"); }
inline void ShowCustomerServicePage() { Call("showCustomerServicePage"); }

// The roleID has to be the same text that SelectCharacter sends later, or the hero can't be
// recognised. PollworthSN builds both with RoleOf.
inline void CreateNewCharacter(const std::string& roleID, const std::string& characterName) {
    Call("createNewCharacter", {roleID, characterName});
}
inline void SelectCharacter(const std::string& roleID, const std::string& characterName, int characterLevel) {
    Call("selectCharacter", {roleID, characterName, characterLevel});
}
// The map is passed as one argument after the name, not spread over several.
inline void AddCustomEvent(const std::string& eventName, const std::map<std::string, std::string>& eventDic) {
    Call("addCustomEvent", {eventName, eventDic});
}

inline void Pay(int characterLevel) { Call("pay", {characterLevel}); }
inline void PurchaseItem(const std::string& productID) { Call("purchaseItem", {productID}); }
inline void CheckPurchase() { Call("checkPurchase"); }
// Takes the bare number and the currency apart from each other, so a price text such as
// "NT$1,290.00" must be parsed first.
inline void SendPayEvent(double price, const std::string& currencyCode) { Call("sendPayEvent", {price, currencyCode}); }

// Four texts in a row: title, description, picture, link. TITLE, DESCRIPTION and IMAGE_URL below
// fit the first three.
inline void ShareToFacebook(const std::string& title, const std::string& description, const std::string& imageURL,
                            const std::string& linkURL) {
    Call("shareToFacebook", {title, description, imageURL, linkURL});
}
inline void ShareToLine(const std::string& message) { Call("shareToLine", {message}); }
inline void GetFacebookInvitableFriendList() { Call("getFacebookInvitableFriendList"); }
inline void GetFacebookFriendList() { Call("getFacebookFriendList"); }
inline void RequestFacebookFriend(const std::string& title, const std::string& message,
                                  const std::vector<std::string>& list) {
    Call("requestFacebookFriend", {title, message, list});
}
inline void GetFacebookInviter() { Call("getFacebookInviter"); }
inline void SendFacebookAppInvitation(const std::string& appLinkURL, const std::string& previewImageURL,
                                      const std::string& promotionDetailsMessage,
                                      const std::string& promotionDetailsCode) {
    Call("sendFacebookAppInvitation", {appLinkURL, previewImageURL, promotionDetailsMessage, promotionDetailsCode});
}
inline void GetFacebookAppInvitationCode() { Call("getFacebookAppInvitationCode"); }

// What players share in the publisher's editions.
inline constexpr const char* TITLE = "奧凡冒險";
inline constexpr const char* DESCRIPTION = "和朋友一起踏上冒險之旅！";
inline constexpr const char* IMAGE_URL = "https://images.pollworth.example/share.png";
inline constexpr const char* HOME_LINK_URL = "https://orvane.pollworth.example/";
inline constexpr const char* CAFE_LINK_URL = "https://community.pollworth.example/tw";
// {0} is the place for the invitation code and must be filled in before the text is shared. The
// line break puts the code on the second line.
inline constexpr const char* INVITE_MESSAGE = "一起來玩吧！\n輸入邀請碼 {0} 領取禮物。";

} // namespace PW
