#pragma once
#include "game/friends/FriendData.h"
#include "ground/core/PerHero.h"
#include "ground/core/util/PagedList.h"

#include <vector>

using Friend = std::shared_ptr<FriendData>;

/// One of the hero's lists of players, loaded from the server. To show it, call RefreshUpdateKey and then TryUpdate,
/// which sends a request only if the list's update interval has passed.
class ListUpdater : public Mortal {
public:
    PerHero<std::vector<Friend>> MainList; // as the server has sent them

    Signal<> OnUpdateList, OnClearList;
    Signal<const Friend&> OnAddFriend, OnRemoveFriend;

    explicit ListUpdater(float m_fUpdateTime) : m_fUpdateTime(m_fUpdateTime) {}
    ListUpdater(const ListUpdater&) = delete;
    virtual ~ListUpdater() = default;

    void RefreshUpdateKey() { HasUpdateKey = true; }
    void SkipTimer() { nextUpdate = 0; }                           // allows the next update immediately
    void SetUpdateTime(float seconds) { m_fUpdateTime = seconds; } // applies from the next update on; 0: no interval
    /// Requests the list if allowed, and returns whether it did. If the request can't be sent, nothing changes.
    virtual bool TryUpdate();

    // Players are identified by cid.
    void AddFriend(const Friend& player); // does nothing if already listed
    // also null if the player's page isn't loaded yet: see FriendManager::AskWhetherFriend
    Friend FindFriend(int cid) const;
    void RemoveFriend(int cid);

protected:
    virtual bool Update() = 0; // sends the request
    bool NeedUpdate() const;
    void Restart(); // ends the permission given by RefreshUpdateKey, and starts the interval
    void ClearList();
    static std::vector<Friend> Listed(const GSObject& reply);

private:
    float m_fUpdateTime; // real seconds
    PerHero<double> nextUpdate = 0;
    PerHero<bool> HasUpdateKey = true;
};

/// All friends, in pages: during the interval, TryUpdate requests the next page.
class AllFriendList : public ListUpdater {
public:
    AllFriendList() : ListUpdater(60) {}
    Signal<> OnUpdateTotalFriendCount;
    PerHero<int> m_nTotalFriendCount = 0; // includes pages that aren't loaded yet; 0 until the first page arrives
    void ChangeTotalFriendCount(int nAmount);
    bool TryUpdate() override;

private:
    bool Update() override;
    void TakePage(const GSObject& reply);
    PerHero<PageCount> pages = PageCount{.nextPageExist = false}; // no pages until the first request
};

class OnlineFriendList : public ListUpdater {
public:
    OnlineFriendList() : ListUpdater(60) {}
    Signal<int> OnUpdateTotalFriendCount;
    PerHero<int> m_nTotalFriendCount = 0; // the number that the server sent

private:
    bool Update() override;
};

/// Players who have sent a friend request.
class AcceptFriendList : public ListUpdater {
public:
    AcceptFriendList() : ListUpdater(0) {}
    bool TryUpdate() override { // this list may be requested at any time
        RefreshUpdateKey();
        return ListUpdater::TryUpdate();
    }

private:
    bool Update() override;
};

/// Players recommended by the server, loaded once per hero.
class RecommendFriendList : public ListUpdater {
public:
    RecommendFriendList() : ListUpdater(0) {}
    PerHero<bool> WasUpdated = false;

private:
    bool Update() override;
};
