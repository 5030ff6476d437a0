#include "features/social/friends/MyFriends.h"

#include "engine/Clock.h"
#include "features/social/friends/Whisper.h"
#include "game/Window.h"
#include "game/friends/FriendManager.h"
#include "game/party/PartyInviteMemberDataManager.h"
#include "game/party/PartyManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/OrvaneUIDropDownMenu.h"
#include "ground/ui/widgets/lists/PulledPastEnd.h"
#include "ground/ui/widgets/popups/TellBriefly.h"

COMPONENT(MyFriendSlot);
COMPONENT(MyFriends);

static constexpr int TextNobodyToSendTo = 260256, TextAskToDelete = 262724;

// A friend.

void MyFriendSlot::NameFields(Fields& f) {
    FriendSlotBase::NameFields(f);
    f("m_btnInviteParty", m_btnInviteParty);
    f("whisperBtn", whisperBtn);
    f("BlockBuddyPoint", BlockBuddyPoint);
    f("buddyCoolTimeText", buddyCoolTimeText);
    f.Action("OnSendBuddyPoint", &MyFriendSlot::OnSendBuddyPoint);
    f.Action("OnDeleteFriend", &MyFriendSlot::OnDeleteFriend);
}

void MyFriendSlot::Init(const Friend& Data) {
    FriendSlotBase::Init(Data);
    whisperBtn->SetActive(Data->m_bIsOn());
    whisperBtn->Init(this, &MyFriendSlot::OnClickWhisper);
    m_CurrMember = std::make_shared<PartyInviteMember>(*Data);
    m_btnInviteParty->Init(this, &MyFriendSlot::OnInviteParty);
    PartyInviteMemberDataManager::ShowOn(m_btnInviteParty, m_CurrMember);
    if (!Data->CanSendBuddyPoint()) SetBuddyPointCoolTime(Data->GetLeftBuddyCoolTime());
    Data->OnChangeBuddyCoolTime.Add(this, &MyFriendSlot::SetBuddyPointCoolTime);
}

void MyFriendSlot::OnInviteParty() { PartyManager::Instance()->Request_InviteParty(m_CurrMember); }

void MyFriendSlot::OnClickWhisper() { Whisper(Data()->m_nCid, Data()->m_nUid, Data()->m_strName); }

void MyFriendSlot::OnSendBuddyPoint() {
    if (Data()->CanSendBuddyPoint()) FriendManager::Instance()->Request_SendBuddyPoint(Data());
}

void MyFriendSlot::OnDeleteFriend() {
    const std::string question =
        FilledText(TextAskToDelete, {{ReplacingValueType::USER_NAME, CustomTextMesh::StripSymbols(Data()->m_strName)}});
    OrvaneUIManager::YesNoPopup(question,
                                [player = Data()] { FriendManager::Instance()->Request_DeleteFriend(player); });
}

void MyFriendSlot::SetBuddyPointCoolTime(int64_t milliseconds) {
    // so that 00:00:00 is shown for a second
    coolTimeEnd = Clock::RealTime() + static_cast<double>(milliseconds / 1000) + 1;
    ShowCoolTime();
}

void MyFriendSlot::ShowCoolTime() {
    const int seconds = ToInt(std::ceil(coolTimeEnd - Clock::RealTime())) - 1;
    BlockBuddyPoint->SetActive(seconds >= 0);
    buddyCoolTimeText->SetText(Format("{0:00}:{1:00}:{2:00}", seconds / 3600, seconds / 60 % 60, seconds % 60));
}

void MyFriendSlot::OnFrame() {
    if (BlockBuddyPoint->ActiveSelf()) ShowCoolTime();
}

// All friends.

void MyFriends::NameFields(Fields& f) {
    slots.NameFields(f);
    f("m_textFriendCount", m_textFriendCount);
    f("btnSendAll", btnSendAll);
    f("UIDropDownMenu", UIDropDownMenu);
    f.Action("OnClickBlackList", &MyFriends::OnClickBlackList);
}

static bool CanSendToSomebody() {
    return std::ranges::any_of(*FriendManager::Instance()->m_AllFriendList.MainList, &FriendData::CanSendBuddyPoint,
                               &Friend::operator*);
}

void MyFriends::OnWake() {
    FriendManager& friends = *FriendManager::Instance();
    AllFriendList& all = friends.m_AllFriendList;
    OnPulledPastEnd(slots.scrollArea, this, [&all] { all.TryUpdate(); });
    btnSendAll->Init(this, &MyFriends::SendBuddyPointToAllFriends);
    UIDropDownMenu->OnChangeSelectIndex.Add(this, [this](int index) {
        if (std::exchange(eCurrentListSortType, E_FRIEND_SORT_TYPE{index}) != E_FRIEND_SORT_TYPE{index}) Repaint();
    });
    eCurrentListSortType = E_FRIEND_SORT_TYPE{UIDropDownMenu->startIndex};

    Follow(this, CanSendToSomebody, &MyFriends::UpdateBlockBtn); // a cooldown has ended
    friends.OnSendFriendPoint.Add(this, [this](int) { UpdateBlockBtn(); });
    friends.OnBefriended.Add(this, [this] {
        if (Object().ActiveInScene()) RefreshUpdateKey();
    });
    all.OnUpdateTotalFriendCount.Add(this, &MyFriends::Repaint_TotalFriend);
    all.OnAddFriend.Add(this, [this](const Friend& player) {
        slots.Add(player);
        UpdateBlockBtn();
    });
    all.OnRemoveFriend.Add(this, [this](const Friend& player) {
        slots.Remove(player);
        UpdateBlockBtn();
    });
    all.OnClearList.Add(this, [this] { slots.Clear(); });
    Repaint();
    Repaint_TotalFriend();
}

void MyFriends::RefreshUpdateKey() {
    AllFriendList& all = FriendManager::Instance()->m_AllFriendList;
    all.RefreshUpdateKey();
    all.TryUpdate();
}

void MyFriends::Repaint() {
    std::vector<Friend> sorted = *FriendManager::Instance()->m_AllFriendList.MainList;
    SortFriendList(sorted, eCurrentListSortType);
    slots.Show(sorted);
    if (!sorted.empty()) UpdateBlockBtn();
}

void MyFriends::SortFriendList(std::vector<Friend>& list, E_FRIEND_SORT_TYPE type) {
    using enum E_FRIEND_SORT_TYPE;
    const auto by = [&](auto key) { std::ranges::stable_sort(list, {}, key); };
    switch (type) {
    case JOB: return by([](const Friend& p) { return p->m_nJob; });
    case LOGIN: return by([](const Friend& p) { return p->m_bIsOn() ? -2 : p->m_nLastLogin; });
    case GET: return by([](const Friend& p) { return -p->saveTime; });
    case LEVEL: return by([](const Friend& p) { return -p->m_nLevel; });
    }
}

void MyFriends::Repaint_TotalFriend() {
    m_textFriendCount->SetText(FriendManager::Instance()->GetTotalFriendCountString());
}

void MyFriends::UpdateBlockBtn() { btnSendAll->SetBlock(!CanSendToSomebody()); }

void MyFriends::SendBuddyPointToAllFriends() {
    if (!slots.list.empty()) return FriendManager::Instance()->Request_SendAllBuddyPoint();
    TellBriefly(TextNobodyToSendTo);
}

void MyFriends::OnClickBlackList() { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_BLACKLIST); }
