#pragma once
#include "game/friends/FriendData.h"
#include "ground/core/PerHero.h"
#include "ground/core/util/PagedList.h"

#include <vector>

using Friend = std::shared_ptr<FriendData>;

/// A list of the playing character's that gets its content from the server by itself. Whoever shows it gives it the key
/// and lets it try; it asks no more often than its interval allows.
///     list.RefreshUpdateKey(), list.TryUpdate();
class ListUpdater : public Mortal {
public:
    PerHero<std::vector<Friend>> MainList; // as the server has sent them

    Signal<> OnUpdateList, OnClearList;
    Signal<const Friend&> OnAddFriend, OnRemoveFriend;

    explicit ListUpdater(float m_fUpdateTime) : m_fUpdateTime(m_fUpdateTime) {}
    ListUpdater(const ListUpdater&) = delete;
    virtual ~ListUpdater() = default;

    void RefreshUpdateKey() { HasUpdateKey = true; }
    void SkipTimer() { nextUpdate = 0; }                           // the interval is over
    void SetUpdateTime(float seconds) { m_fUpdateTime = seconds; } // from the next update on; 0 is none
    /// Whether it asks the server now. If the request can't be sent, nothing changes.
    virtual bool TryUpdate();

    // A player is known by his cid.
    void AddFriend(const Friend& player); // unless he is there
    Friend FindFriend(int cid) const; // null too while his page hasn't come: FriendManager::AskWhetherFriend knows
    void RemoveFriend(int cid);

protected:
    virtual bool Update() = 0; // sends the request
    bool NeedUpdate() const;
    void Restart(); // spends the key and begins the interval
    void ClearList();
    static std::vector<Friend> Listed(const GSObject& reply);

private:
    float m_fUpdateTime; // real seconds
    PerHero<double> nextUpdate = 0;
    PerHero<bool> HasUpdateKey = true;
};

/// All friends, by pages: while the interval runs, a try asks for the next one.
class AllFriendList : public ListUpdater {
public:
    AllFriendList() : ListUpdater(60) {}
    Signal<> OnUpdateTotalFriendCount;
    PerHero<int> m_nTotalFriendCount = 0; // those of later pages too; 0 until the first has come
    void ChangeTotalFriendCount(int nAmount);
    bool TryUpdate() override;

private:
    bool Update() override;
    void TakePage(const GSObject& reply);
    PerHero<PageCount> pages = PageCount{.nextPageExist = false}; // until the first is asked for
};

class OnlineFriendList : public ListUpdater {
public:
    OnlineFriendList() : ListUpdater(60) {}
    Signal<int> OnUpdateTotalFriendCount;
    PerHero<int> m_nTotalFriendCount = 0; // as many as the server has named

private:
    bool Update() override;
};

/// Those who ask the player for friendship.
class AcceptFriendList : public ListUpdater {
public:
    AcceptFriendList() : ListUpdater(0) {}
    bool TryUpdate() override { // it needs no key
        RefreshUpdateKey();
        return ListUpdater::TryUpdate();
    }

private:
    bool Update() override;
};

/// Some players whom the server recommends, once for each character.
class RecommendFriendList : public ListUpdater {
public:
    RecommendFriendList() : ListUpdater(0) {}
    PerHero<bool> WasUpdated = false;

private:
    bool Update() override;
};
