#include "game/friends/FriendManager.h"

#include "engine/Clock.h"
#include "engine/PerRun.h"
#include "game/friends/NearbyMsgManager.h"
#include "game/hub/FieldPush.h"
#include "ground/net/NonBlockingRequests.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/ContentsAlarm.h"
#include "user/badges/InducingObject.h"
#include "user/goods/Purse.h"

COMPONENT(FriendManager);
PURSE(BUDDY_POINT, FriendManager::Instance, FriendPoint);

static constexpr int TextListIsFull = 263098, TextNoDeletionLeft = 263467, TextRequestSent = 260364,
                     TextRequestFailed = 260560, TextPointSent = 260377;
static constexpr double AskedFor = 300; // seconds for which a request counts as unanswered

/// The daily counts are bytes, which must not wrap around to 255.
static void CountDown(uint8_t& left, int by = 1) { left = static_cast<uint8_t>(std::max(0, left - by)); }

static const bool hearsOfRequests = OnContentsAlarm.Add([](const AlarmContentsType& type, bool on) {
    if (type.Key != ServerAlarmContentsType::FriendRequest) return;
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::COMMUNITY, on);
    FriendManager::Instance()->SetInducing(FriendManager::TabType::FriendRequest, on);
});

void FriendManager::OnWake() {
    OnAcceptFriend.Add(this, [this](const Friend& player) {
        m_AllFriendList.AddFriend(player);
        m_AllFriendList.SkipTimer();
        Befriended(player->m_nCid);
        m_AllFriendList.ChangeTotalFriendCount(1);
    });
    OnRefuseFriend.Add(this, [this](const Friend& player) { m_AcceptFriendList.RemoveFriend(player->m_nCid); });
    OnDeleteFriend.Add(this, [this](const Friend& player) {
        m_AllFriendList.RemoveFriend(player->m_nCid);
        m_AllFriendList.ChangeTotalFriendCount(-1);
    });
    // If one list receives newer data of a friend, the other one is updated too.
    m_OnlineFriendList.OnAddFriend.Add(this, [this](const Friend& player) {
        if (const Friend known = m_AllFriendList.FindFriend(player->m_nCid)) known->Update(*player);
    });
    m_AllFriendList.OnAddFriend.Add(this, [this](const Friend& player) {
        const Friend known = m_OnlineFriendList.FindFriend(player->m_nCid);
        if (!known) return;
        known->Update(*player);
        if (!known->m_bIsOn()) m_OnlineFriendList.RemoveFriend(known->m_nCid);
    });
}

void FriendManager::Befriended(int cid) {
    askedUntil->erase(cid);
    m_AcceptFriendList.RemoveFriend(cid);
}

std::string FriendManager::GetTotalFriendCountString() const {
    return "[f40]" + std::to_string(*m_AllFriendList.m_nTotalFriendCount) + "[/f]/" + std::to_string(nMaxFriendNumber);
}

// Adding and removing friends.

void FriendManager::Request_SearchFriend(const std::string& strName) { Search(Keys({{"1", strName}})); }

void FriendManager::Request_SearchFriend(int cid, int uid) {
    Search(uid ? Keys({{"2", cid}, {"3", uid}}) : Keys({{"2", cid}}));
}

void FriendManager::Search(const Record& whom) {
    static PerRun<RequestGuard> guard;
    guard->Ask(Protocol::FRIEND_SEARCH, whom, {}, [this](const RequestGuard::Answer& answer) {
        if (!answer.reply) return; // connection errors are reported elsewhere
        if (!answer.reply->ContainsKey("1")) return OnFail_SearchFriend();
        m_LastSearchedFriend = FriendData::Read(*answer.reply->GetGSObject("1"));
        OnSuccess_SearchFriend(m_LastSearchedFriend);
    });
}

static int WhyRefused(const ResultCode* code) {
    for (const ResultCode* known :
         {ResultCode::ALREADY_FRIEND, ResultCode::FRIENDS_FRIEND_COUNT_IS_FULL, ResultCode::MY_FRIEND_COUNT_IS_FULL})
        if (code == known) return known->Value;
    return TextRequestFailed;
}

bool FriendManager::Request_RequestFriend(int nUid, int nCid, const std::string& strName, bool bShowResult,
                                          std::function<void(bool)> onAnswer) {
    const AccountDataManager& own = *AccountDataManager::Instance();
    if ((nUid && nUid == own.UserID) || own.IsPlayerCharacter(nCid)) return false;
    if (!HasRoom()) {
        OrvaneUIManager::YesPopup(TextListIsFull);
        return false;
    }
    const bool isById = nUid && nCid;
    if (!isById && strName.empty()) return false;
    const auto answered = [=, this](bool isSuccess, const Record&, const ResultCode* code) {
        if (bShowResult && isSuccess) TellBriefly(TextRequestSent);
        if (bShowResult && !isSuccess) OrvaneUIManager::YesPopup(WhyRefused(code));
        if (isSuccess && nCid) {
            (*askedUntil)[nCid] = Clock::RealTime() + AskedFor;
            OnAsked();
        }
        if (onAnswer) onAnswer(isSuccess);
    };
    return Protocol::FRIEND_REQUEST->Send(isById ? Keys({{"1", nUid}, {"2", nCid}}) : Keys({{"3", strName}}), answered);
}

bool FriendManager::IsAsked(int cid) const {
    const auto until = askedUntil->find(cid);
    return until != askedUntil->end() && !Clock::Reached(until->second);
}

void FriendManager::AskForFriends(std::function<void(const std::set<int>&)> then) {
    Protocol::REQUEST_FRIEND_CID_lIST->Send([=](bool isSuccess, const Record& reply, const ResultCode*) {
        if (!isSuccess) return;
        const auto cids = RecordReader("friends", *reply).Get<std::vector<int>>("1");
        then({cids.begin(), cids.end()});
    });
}

void FriendManager::AskWhetherFriend(int cid, std::function<void(bool)> then) {
    AskForFriends([=](const std::set<int>& friends) { then(friends.contains(cid)); });
}

void FriendManager::Request_AcceptFriend(const Friend& Data, bool bAccept) {
    const auto answered = [=, this](bool isSuccess, const Record&, const ResultCode* code) {
        if (isSuccess && bAccept) NearbyMsgManager::Instance()->AddFriendCidList(Data->m_nCid);
        if (isSuccess) (bAccept ? OnAcceptFriend : OnRefuseFriend)(Data);
        else if (code == ResultCode::FRIENDS_FRIEND_COUNT_IS_FULL) OnTargetListFull(Data->m_nSeq);
        // the other player's character no longer exists
        else if (code == ResultCode::NOT_EXISTS) m_AcceptFriendList.RemoveFriend(Data->m_nCid);
    };
    Protocol::FRIEND_REQUEST_PROC->Send(Keys({{"1", Data->m_nSeq}, {"2", bAccept}}), Bound(this, answered));
}

void FriendManager::Request_DeleteFriend(const Friend& Data) {
    if (!DailyFriendDeleteRemain) {
        OrvaneUIManager::YesPopup(TextNoDeletionLeft);
        return;
    }
    static PerRun<RequestGuard> guard;
    guard->Ask(Protocol::FRIEND_DELETE, Keys({{"1", Data->m_nUid}, {"2", Data->m_nCid}}), [=, this](const Record&) {
        OnDeleteFriend(Data);
        NearbyMsgManager::Instance()->RemoveFriendCidList(Data->m_nCid);
        CountDown(DailyFriendDeleteRemain);
    });
}

// Pushes: the other player has accepted a request, or ended the friendship.

static void ListsHaveChanged(int by) {
    FriendManager& friends = *FriendManager::Instance();
    friends.m_AllFriendList.SkipTimer();
    friends.m_OnlineFriendList.SkipTimer();
    friends.m_AllFriendList.ChangeTotalFriendCount(by);
}

FIELD_PUSH(RESULT_FRIEND_PROC_RESPONSE, OnResult_RESULT_FRIEND_PROC_RESPONSE) {
    const NonBlockingRequests nonBlocking;
    const int cid = push->GetInt("1");
    NearbyMsgManager::Instance()->AddFriendCidList(cid);
    FriendManager::Instance()->Befriended(cid);
    ListsHaveChanged(1);
    FriendManager::Instance()->OnBefriended();
    if (!ContentsAlarm::GetContensAlarm(AlarmContentsType::FRIEND_REQUEST)) return;
    // The badge may have been for this player's own request. The reply shows whether other requests are waiting.
    FriendManager::Instance()->m_AllFriendList.RefreshUpdateKey();
    FriendManager::Instance()->m_AllFriendList.TryUpdate();
}

FIELD_PUSH(FRIEND_REQUEST_DELETE_RESPONSE, OnResult_FRIEND_REQUEST_DELETE_RESPONSE) {
    const NonBlockingRequests nonBlocking;
    const int cid = push->GetInt("1");
    NearbyMsgManager::Instance()->RemoveFriendCidList(cid);
    FriendManager::Instance()->m_AllFriendList.RemoveFriend(cid);
    ListsHaveChanged(-1);
}

// Friend points.

void FriendManager::SetFriendPoint(int points) {
    friendPoint = points;
    OnUpdateFriendPoint();
}

void FriendManager::PointsWereSent(int count) {
    TellBriefly(TextPointSent);
    CountDown(DailyBuddyPointRemain, count);
    OnSendFriendPoint(count);
}

static void StartCoolTime(FriendData& player, int64_t coolTime) {
    player.SetSaveTime();
    player.SetBuddyPointCoolTime(coolTime);
}

void FriendManager::Request_SendBuddyPoint(const Friend& TargetFriend) {
    if (!TargetFriend) return;
    points.Ask(Protocol::FRIEND_POINT_SEND, Keys({{"1", TargetFriend->m_nUid}, {"2", TargetFriend->m_nCid}}),
               [=, this](const Record& reply) {
                   StartCoolTime(*TargetFriend, reply->GetLong("1"));
                   PointsWereSent(1);
               });
}

void FriendManager::Request_SendAllBuddyPoint() {
    points.Ask(Protocol::FRIEND_POINT_SEND_ALL, Keys({}), [this](const Record& reply) {
        const RecordReader read("sent friend points", *reply);
        const int count = read.Get<int>("3");
        if (!read.Has("2")) return;
        for (const int cid : read.Get<std::vector<int>>("2"))
            if (const Friend player = m_AllFriendList.FindFriend(cid)) StartCoolTime(*player, read.Get<int64_t>("1"));
        PointsWereSent(count);
    });
}
