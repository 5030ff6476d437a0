#pragma once
#include "features/social/friends/FriendSlotBase.h"
#include "features/social/friends/FriendTab.h"

class CommonButton;
class OrvaneUIDropDownMenu;
struct PartyInviteMember;

class MyFriendSlot : public FriendSlotBase {
public:
    void Init(const Friend& Data) override;
    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    void OnInviteParty();
    void OnSendBuddyPoint();
    void OnDeleteFriend();
    void OnClickWhisper();
    void SetBuddyPointCoolTime(int64_t milliseconds);
    void ShowCoolTime();

    std::shared_ptr<PartyInviteMember> m_CurrMember;
    Ref<CommonButton> m_btnInviteParty, whisperBtn;
    Ref<SceneObject> BlockBuddyPoint; // covers the button while no points can be sent to this friend
    Ref<CustomTextMesh> buddyCoolTimeText;
    double coolTimeEnd = 0; // in real time
};

class MyFriends : public FriendTab {
public:
    void RefreshUpdateKey() override;
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    enum class E_FRIEND_SORT_TYPE : int { JOB = 0, LOGIN = 1, GET = 2, LEVEL = 3 }; // same order as the menu
    void Repaint();
    void Repaint_TotalFriend();
    void UpdateBlockBtn();
    void SendBuddyPointToAllFriends();
    void OnClickBlackList();
    static void SortFriendList(std::vector<Friend>& list, E_FRIEND_SORT_TYPE type);

    FriendSlots<MyFriendSlot> slots;
    Ref<CustomTextMesh> m_textFriendCount;
    Ref<CommonButton> btnSendAll;
    Ref<OrvaneUIDropDownMenu> UIDropDownMenu;
    E_FRIEND_SORT_TYPE eCurrentListSortType{};
};
