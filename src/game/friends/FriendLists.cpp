#include "game/friends/FriendLists.h"

#include "engine/Clock.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "user/badges/ContentsAlarm.h"

// All lists.

bool ListUpdater::NeedUpdate() const { return HasUpdateKey && Clock::Reached(nextUpdate); }

bool ListUpdater::TryUpdate() {
    if (!NeedUpdate() || !Update()) return false;
    ClearList();
    Restart();
    return true;
}

void ListUpdater::Restart() {
    HasUpdateKey = false;
    nextUpdate = Clock::RealTime() + m_fUpdateTime;
}

void ListUpdater::ClearList() {
    MainList->clear();
    OnClearList();
}

Friend ListUpdater::FindFriend(int cid) const {
    const auto found = std::ranges::find(*MainList, cid, &FriendData::m_nCid);
    return found == MainList->end() ? nullptr : *found;
}

void ListUpdater::AddFriend(const Friend& player) {
    if (FindFriend(player->m_nCid)) return;
    MainList->push_back(player);
    OnAddFriend(player);
}

void ListUpdater::RemoveFriend(int cid) {
    const Friend player = FindFriend(cid);
    if (!player) return;
    std::erase(*MainList, player);
    OnRemoveFriend(player);
}

std::vector<Friend> ListUpdater::Listed(const GSObject& reply) {
    std::vector<Friend> players;
    for (const Record& each : RecordReader("friends", reply).Objects("1")) players.push_back(FriendData::Read(*each));
    return players;
}

// All friends.

bool AllFriendList::TryUpdate() {
    const bool isAnew = NeedUpdate();
    if (!isAnew && !pages->nextPageExist) return false;
    const PageCount before = *pages;
    if (isAnew) pages = PageCount{}; // assume there is a first page until the reply says otherwise
    if (!Update()) {
        pages = before;
        return false;
    }
    if (isAnew) ClearList();
    Restart();
    return true;
}

bool AllFriendList::Update() {
    const auto answered = [this](bool isSuccess, const Record& reply, const ResultCode*) {
        if (isSuccess && reply->ContainsKey("1")) TakePage(*reply);
    };
    const auto page = static_cast<uint8_t>(pages->currentPageNumber);
    return Protocol::FRIEND_LIST->Send(Keys({{"1", page}, {"2", uint8_t{0}}}), Bound(this, answered));
}

void AllFriendList::TakePage(const GSObject& reply) {
    const auto page = Listed(reply);
    const RecordReader read("page of friends", reply);
    m_nTotalFriendCount = read.Has("2") ? read.Get<uint8_t>("2") : *m_nTotalFriendCount;
    OnUpdateTotalFriendCount();
    for (const Friend& each : page) AddFriend(each);
    if (read.Has("4")) ContentsAlarm::ApplyAlarms(ServerAlarmType::Character, read.Get<int>("4"));
    pages->Count(read.Has("3"));
    OnUpdateList();
}

void AllFriendList::ChangeTotalFriendCount(int nAmount) {
    m_nTotalFriendCount = std::max(0, m_nTotalFriendCount + nAmount);
    OnUpdateTotalFriendCount();
    if (nAmount >= 0 || !pages->nextPageExist) return;
    pages->AskLastPageAgain();
    Update();
}

// The other lists.

bool OnlineFriendList::Update() {
    const auto answered = [this](bool isSuccess, const Record& reply, const ResultCode*) {
        if (!isSuccess || !reply->ContainsKey("1")) return;
        const auto online = Listed(*reply);
        for (const Friend& each : online) AddFriend(each);
        m_nTotalFriendCount = static_cast<int>(online.size());
        OnUpdateTotalFriendCount(m_nTotalFriendCount);
        OnUpdateList();
    };
    return Protocol::FRIEND_LIST->Send(Keys({{"1", uint8_t{0}}}), Bound(this, answered));
}

bool AcceptFriendList::Update() {
    const auto answered = [this](bool isSuccess, const Record& reply, const ResultCode*) {
        if (!isSuccess) return;
        ContentsAlarm::ApplyAlarm(AlarmContentsType::FRIEND_REQUEST, false); // the player has seen the requests
        for (const Friend& each : Listed(*reply)) AddFriend(each);
    };
    return Protocol::FRIEND_REQUEST_LIST->Send(Bound(this, answered));
}

bool RecommendFriendList::Update() {
    const auto answered = [this](bool isSuccess, const Record& reply, const ResultCode*) {
        if (!isSuccess) return;
        for (const Friend& each : Listed(*reply)) AddFriend(each);
        WasUpdated = true;
        OnUpdateList();
    };
    return Protocol::FRIEND_RANDOM->Send(Bound(this, answered));
}
