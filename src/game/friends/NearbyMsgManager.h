#pragma once
#include "engine/Signal.h"
#include "game/friends/PartyNearbyPromoteData.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

#include <map>

class Json;
class UserCharacterData;

/// WAITING: the player has invited him. INVITED: he has invited the player.
enum class E_NEARBY_FRIEND_INVITE_STATE : int { NONE = 0, WAITING = 1, INVITED = 2, ALREADY_FRIEND = 3 };

/// A player nearby, as his device tells of him.
struct NearbyAccountData {
    int m_nCid = 0, m_nUid = 0;
    uint8_t m_nJobBaseType = 0, m_nGenderType = 0;
    int16_t m_nLevel = 0;
    std::string m_strName;
    std::string m_strDeviceUUID; // never in a log
    Signal<> m_OnChangeFriendState;

    static std::shared_ptr<NearbyAccountData> Own(); // null while no character is played
    static std::shared_ptr<NearbyAccountData> Of(const UserCharacterData& character); // without a device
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

/// Finds players and parties nearby, and makes friends of those who invite each other.
class NearbyMsgManager : public SingletonGameObject<NearbyMsgManager> {
public:
    using Player = std::shared_ptr<NearbyAccountData>;
    using PromotedParty = std::shared_ptr<PartyNearbyPromoteData>;

    // The service.

    void Init(const std::string& apiKey); // asks the player first
    bool NeedInitApi() const { return !g_bUsingNearbyApi; }
    void StartSubscription() {} // it hears from the start on
    void StopNearby() { Forget(g_OnStopNearby); }
    Signal<bool> g_OnChangeUsingNearby;
    Signal<> g_OnNearbySuccess;           // the service runs
    Signal<> g_OnNearbyFail;              // it doesn't start, or the player hasn't allowed it
    Signal<> g_OnStopNearby, g_OnExpired; // the client, or the player, has ended it

    // What it reports. A text from another device may hold anything.
    void ReceiveApiConnectionResult(const std::string& state);
    void ReceiveFindMessages(const std::string& packet);
    void ReceiveLostMessages(const std::string& packet);
    void ReceiveOnExpired(const std::string&) { Forget(g_OnExpired); }

    // Players.

    std::vector<Player> g_NearbyUserList;
    Signal<const Player&> g_OnAddedUser, g_OnRemovedUser;
    Player FindUserByCid(int cid) const;
    void JoinUser(); // tells of the own character
    void InviteFriend(int targetCid);
    void AcceptFriend(int targetCid, bool accept);
    Signal<int> g_OnRequestInviteFriend;      // a character who invites the own one
    Signal<int, bool> g_OnResultInviteFriend; // one who was invited, and whether he accepts

    // Friends. Those made nearby earn a reward, once each.

    PerHero<int> g_nNearbyFriendCount = 0;
    bool CheckAlreadyGetFriendReward(const NearbyAccountData& player) const;
    void AddFriendCidList(int cid) { g_FriendCidList->push_back(cid); }
    void RemoveFriendCidList(int cid) { std::erase(*g_FriendCidList, cid); }
    void RefreshUpdateKeys() { g_bNeedUpdateFriendCidList = true; }
    /// Runs it once both lists are known: now, or after the server's answers. If one fails, never.
    void WithFriends(std::function<void()> then);
    void OnBefriended(const GSObject& reply);

    // Parties (game/party/PartyPromotion.cpp tells of the own one).

    std::vector<PromotedParty> g_PromotePartyList;
    Signal<const PromotedParty&> g_OnAddedPromoteParty, g_OnRemovedPromoteParty, g_OnChangePartyMember;
    Signal<bool> g_OnChangedPartyPromoting;
    void PromoteParty(const std::shared_ptr<Party>& party); // again with each change of its members

    // For tools and stand-ins: the next packet's text, the key that it carries, what it says of a party, and lines for
    // whoever follows the manager's work.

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
    std::string g_strUUID; // of the sender, new with each use
    int g_nPassKey = 0;    // rises with each packet, so that old ones are known
    std::map<std::string, int> g_PassKeyList;
    PerHero<std::vector<Player>> m_RequestFriendList; // until the server has confirmed them
    PerHero<std::vector<NearbyFriend>> g_NearbyFriendList;
    PerHero<std::vector<int>> g_FriendCidList;
    PerHero<bool> g_bNeedUpdateBlueToothFriendList = true, g_bNeedUpdateFriendCidList = true;
};
