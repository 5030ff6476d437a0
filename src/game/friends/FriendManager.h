#pragma once
#include "game/friends/FriendLists.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"
#include "ground/net/RequestGuard.h"

#include <array>
#include <map>
#include <set>

/// The hero's friends and friend points.
class FriendManager : public SingletonGameObject<FriendManager> {
public:
    static constexpr int nMaxFriendNumber = 30;

    AllFriendList m_AllFriendList;
    OnlineFriendList m_OnlineFriendList;
    AcceptFriendList m_AcceptFriendList;
    RecommendFriendList m_RecommendFriendList;
    PerHero<Friend> m_LastSearchedFriend; // null if another window made the last search

    Signal<const Friend&> OnSuccess_SearchFriend;
    Signal<> OnFail_SearchFriend; // no player has that name
    Signal<const Friend&> OnAcceptFriend, OnRefuseFriend, OnDeleteFriend;
    Signal<> OnBefriended;        // another player accepted the hero's request
    void Befriended(int cid);     // call when the two players have become friends: removes requests between them
    Signal<int> OnTargetListFull; // passes the number of a request whose sender can't have more friends

    void Request_SearchFriend(const std::string& strName);
    void Request_SearchFriend(int cid, int uid); // uid 0: any user
    /// Identifies the player by uid and cid, or by name if one of them is 0. Returns false if the request wasn't sent;
    /// then `onAnswer` isn't called.
    bool Request_RequestFriend(int nUid, int nCid, const std::string& strName, bool bShowResult,
                               std::function<void(bool isSuccess)> onAnswer = {});
    /// Whether the hero recently sent this player a request, and they aren't friends yet. Refusals aren't reported, so
    /// after a while another request is allowed.
    bool IsAsked(int cid) const;
    Signal<> OnAsked;
    /// These request the answer from the server, as the lists may not be loaded yet. If there is no reply, `then` isn't
    /// called.
    static void AskForFriends(std::function<void(const std::set<int>& cids)> then);
    static void AskWhetherFriend(int cid, std::function<void(bool isFriend)> then);
    /// Whether the hero can have more friends. An estimate by the client; the server decides.
    bool HasRoom() const { return m_AllFriendList.m_nTotalFriendCount < nMaxFriendNumber; }
    void Request_AcceptFriend(const Friend& Data, bool bAccept);
    void Request_DeleteFriend(const Friend& Data);

    int FriendPoint() const { return friendPoint; }
    void SetFriendPoint(int points);
    Signal<> OnUpdateFriendPoint;
    PerAccount<uint8_t> DailyBuddyPointRemain, DailyFriendDeleteRemain;
    void Request_SendBuddyPoint(const Friend& TargetFriend);
    void Request_SendAllBuddyPoint();
    Signal<int> OnSendFriendPoint; // the number of points sent

    /// The tabs of the friends window. SetInducing shows a badge on a tab until the tab is opened.
    enum class TabType : int { FriendList = 0, FriendRequest = 1, FriendRecommendation = 2 };
    void SetInducing(TabType tabType, bool on = true) { (*doInducing)[static_cast<size_t>(tabType)] = on; }
    PerHero<std::array<bool, 3>> doInducing; // by tab

    std::string GetTotalFriendCountString() const; // "12/30", with a larger first number
    void OnWake() override;

private:
    void Search(const Record& whom);
    void PointsWereSent(int count);
    PerHero<std::map<int, double>> askedUntil; // real time until which a request counts as unanswered, by cid
    PerAccount<int> friendPoint;
    RequestGuard points; // only one request at a time, whether for one friend or for all
};
