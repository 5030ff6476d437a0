#pragma once
#include "engine/Signal.h"
#include "game/friends/PartyNearbyPromoteData.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

#include <map>

class Json;
class UserCharacterData;

/// WAITING: the hero has invited this player. INVITED: this player has invited the hero.
enum class E_NEARBY_FRIEND_INVITE_STATE : int { NONE = 0, WAITING = 1, INVITED = 2, ALREADY_FRIEND = 3 };

/// A player nearby, as described by their own device.
struct NearbyAccountData {
    int m_nCid = 0, m_nUid = 0;
    uint8_t m_nJobBaseType = 0, m_nGenderType = 0;
    int16_t m_nLevel = 0;
    std::string m_strName;
    std::string m_strDeviceUUID; // must never be logged
    Signal<> m_OnChangeFriendState;

    static std::shared_ptr<NearbyAccountData> Own();                                  // null if no hero is being played
    static std::shared_ptr<NearbyAccountData> Of(const UserCharacterData& character); // leaves the device id empty
    static std::shared_ptr<NearbyAccountData> Read(const Json& packet);
    Json ToJson() const;
    E_NEARBY_FRIEND_INVITE_STATE m_eFriendState() const { return state; }
    void SetFriendState(E_NEARBY_FRIEND_INVITE_STATE value) {
        state = value;
        m_OnChangeFriendState();
    }
    std::string GetInfoString() const;

private:
    E_NEARBY_FRIEND_INVITE_STATE state{};
};

/// Finds players and parties nearby, and lets players invite each other to become friends.
class NearbyMsgManager : public SingletonGameObject<NearbyMsgManager> {
public:
    using Player = std::shared_ptr<NearbyAccountData>;
    using PromotedParty = std::shared_ptr<PartyNearbyPromoteData>;

    // The service.

    void Init(const std::string& apiKey); // asks the player for permission before it starts the service
    bool NeedInitApi() const { return !g_bUsingNearbyApi; }
    void StartSubscription() {} // does nothing: the service always receives messages
    void StopNearby() { Forget(g_OnStopNearby); }
    Signal<bool> g_OnChangeUsingNearby;
    Signal<> g_OnNearbySuccess;           // the service has started
    Signal<> g_OnNearbyFail;              // the service can't start, or the player refused permission
    Signal<> g_OnStopNearby, g_OnExpired; // the service was stopped by the client, or by the player

    // Called by the service. Texts from other devices can't be trusted.
    void ReceiveApiConnectionResult(const std::string& state);
    void ReceiveFindMessages(const std::string& packet);
    void ReceiveLostMessages(const std::string& packet);
    void ReceiveOnExpired(const std::string&) { Forget(g_OnExpired); }

    // Players.

    std::vector<Player> g_NearbyUserList;
    Signal<const Player&> g_OnAddedUser, g_OnRemovedUser;
    Player FindUserByCid(int cid) const;
    void JoinUser(); // sends the hero's data
    void InviteFriend(int targetCid);
    void AcceptFriend(int targetCid, bool accept);
    Signal<int> g_OnRequestInviteFriend;      // cid of a player who invites the hero
    Signal<int, bool> g_OnResultInviteFriend; // cid of an invited player, and whether they accept

    // Friends. Each friend made nearby earns a reward once.

    PerHero<int> g_nNearbyFriendCount = 0;
    bool CheckAlreadyGetFriendReward(const NearbyAccountData& player) const;
    void AddFriendCidList(int cid) { g_FriendCidList->push_back(cid); }
    void RemoveFriendCidList(int cid) { std::erase(*g_FriendCidList, cid); }
    void RefreshUpdateKeys() { g_bNeedUpdateFriendCidList = true; }
    /// Calls `then` when both lists are loaded: immediately, or after the server's replies. If a list can't be loaded,
    /// `then` is never called.
    void WithFriends(std::function<void()> then);
    void OnBefriended(const GSObject& reply);

    // Parties (game/party/PartyPromotion.cpp advertises the hero's own party).

    std::vector<PromotedParty> g_PromotePartyList;
    Signal<const PromotedParty&> g_OnAddedPromoteParty, g_OnRemovedPromoteParty, g_OnChangePartyMember;
    Signal<bool> g_OnChangedPartyPromoting;
    void PromoteParty(const std::shared_ptr<Party>& party); // call again whenever the party's members change

    // For tools and test services: creating packets, and a log of the manager's work.

    enum class Packet : char { NONE, ACCOUNT, REQUSET_INVITE_FRIEND, RESULT_INVITE_FRIEND, PROMOTE_PARTY };
    std::string DataToPacket(Packet type, const Json& json) const;
    static Json PartyMessage(const PartyNearbyPromoteData& party);
    void UpdatePassKey() { g_nPassKey++; }
    Signal<const std::string&> g_OnLog;
    void Log(const std::string& text);

private:
    struct Heard;
    void Publish(Packet type, const Json& json);
    bool CheckPassKey(const std::string& sender, int passKey);
    void OnRequestInviteFriend(int senderCid);
    void AddUser(const Player& player);
    void AddPromoteParty(const PromotedParty& party);
    void RemovePromoteParty(int partyId);
    Routine FailUnlessStarted();
    void NewSender();
    void Forget(const Signal<>& event);

    struct NearbyFriend {
        int uid;
        std::string deviceUUID;
    };
    bool g_bUsingNearbyApi = false;
    std::string g_strUUID; // the sender's id, new for each session
    int g_nPassKey = 0;    // increases with each packet, so that old packets are recognised
    std::map<std::string, int> g_PassKeyList;
    PerHero<std::vector<Player>> m_RequestFriendList; // players whose friendship the server hasn't confirmed yet
    PerHero<std::vector<NearbyFriend>> g_NearbyFriendList;
    PerHero<std::vector<int>> g_FriendCidList;
    PerHero<bool> g_bNeedUpdateBlueToothFriendList = true, g_bNeedUpdateFriendCidList = true;
};
