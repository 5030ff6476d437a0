#pragma once
#include "game/friends/FriendLists.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"
#include "ground/net/RequestGuard.h"

#include <array>
#include <map>
#include <set>

/// The player's friends and friend points.
class FriendManager : public SingletonGameObject<FriendManager> {
public:
    static constexpr int nMaxFriendNumber = 30;

    AllFriendList m_AllFriendList;
    OnlineFriendList m_OnlineFriendList;
    AcceptFriendList m_AcceptFriendList;
    RecommendFriendList m_RecommendFriendList;
    PerHero<Friend> m_LastSearchedFriend; // null: the last search is another window's

    Signal<const Friend&> OnSuccess_SearchFriend;
    Signal<> OnFail_SearchFriend; // nobody has that name
    Signal<const Friend&> OnAcceptFriend, OnRefuseFriend, OnDeleteFriend;
    Signal<> OnBefriended;        // another has accepted
    void Befriended(int cid);     // either has accepted: nobody asks the other any more
    Signal<int> OnTargetListFull; // the request with this number: its sender has no room for another friend

    void Request_SearchFriend(const std::string& strName);
    void Request_SearchFriend(int cid, int uid); // a uid of 0: any
    /// By uid and cid, or by name where one of them is 0. False: it wasn't sent, and `onAnswer` isn't called.
    bool Request_RequestFriend(int nUid, int nCid, const std::string& strName, bool bShowResult,
                               std::function<void(bool isSuccess)> onAnswer = {});
    /// Asked lately, and no friend yet. Nobody tells of a refusal, so after a while he may be asked again.
    bool IsAsked(int cid) const;
    Signal<> OnAsked;
    /// Ask the server, since the lists may not be here yet. Without an answer nothing is called.
    static void AskForFriends(std::function<void(const std::set<int>& cids)> then);
    static void AskWhetherFriend(int cid, std::function<void(bool isFriend)> then);
    /// As far as the client knows: the server has the last word.
    bool HasRoom() const { return m_AllFriendList.m_nTotalFriendCount < nMaxFriendNumber; }
    void Request_AcceptFriend(const Friend& Data, bool bAccept);
    void Request_DeleteFriend(const Friend& Data);

    int FriendPoint() const { return friendPoint; }
    void SetFriendPoint(int points);
    Signal<> OnUpdateFriendPoint;
    PerAccount<uint8_t> DailyBuddyPointRemain, DailyFriendDeleteRemain;
    void Request_SendBuddyPoint(const Friend& TargetFriend);
    void Request_SendAllBuddyPoint();
    Signal<int> OnSendFriendPoint; // so many were sent

    /// Marks a tab of the friends' window until it is chosen.
    enum class TabType : int { FriendList = 0, FriendRequest = 1, FriendRecommendation = 2 };
    void SetInducing(TabType tabType, bool on = true) { (*doInducing)[static_cast<size_t>(tabType)] = on; }
    PerHero<std::array<bool, 3>> doInducing; // by tab

    std::string GetTotalFriendCountString() const; // "12/30", the first in large
    void OnWake() override;

private:
    void Search(const Record& whom);
    void PointsWereSent(int count);
    PerHero<std::map<int, double>> askedUntil; // by cid, in real time
    PerAccount<int> friendPoint;
    RequestGuard points; // one sending at a time, to one friend or to all
};
