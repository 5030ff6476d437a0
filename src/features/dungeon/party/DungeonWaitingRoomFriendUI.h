#pragma once
#include "game/friends/FriendData.h"
#include "ground/ui/framework/windows/OrvaneUIBase.h"

#include <memory>

class CommonButton;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIScrollableArea;
class Kit2dUIToggleButtonGroup;
class OrvaneUIDropDownMenu;
class PartyMember;
struct GuildMember;

/// A friend, guild member or party member. Can be invited unless already in the room.
class DungeonFriendSlot : public Component {
public:
    void Init(const FriendData& friendData, int invitePosition);
    void Init(const GuildMember& member, int invitePosition);
    void Init(const PartyMember& member, int invitePosition);
    int Cid() const { return cid; }
    void NameFields(Fields& f) override;

private:
    void ShowPower(int power);
    void ShowWhetherHere();
    void OnClickInviteButton();
    void OnClickDetail();

    int uid = 0, cid = 0, invitePosition = 0;
    std::string playerName;
    Ref<Kit2dSprite> m_spriteJobIcon, spriteFace;
    Ref<CustomTextMesh> m_textInfo, m_textBattlePower;
    Ref<CommonButton> m_btnInvite;
};

/// The list of players who can be invited to a free place in the waiting room. Shown in front of the room's figures.
class DungeonWaitingRoomFriendUI : public OrvaneUIBase {
public:
    void OnClickCloseButton();

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnWake() override;
    void ShowUI() override { Object().SetActive(true); }
    void HideUI() override;
    void ClearEvents() override;
    void NameFields(Fields& f) override;

private:
    enum E_TAB_TYPE : int { FRIEND = 0, GUILD = 1, PARTY = 2 };
    enum class E_FRIEND_SORT_TYPE : int { JOB = 0, LOGIN = 1, GET = 2, LEVEL = 3 }; // same order as the menu

    void SetEvents(int tab);
    void ChangeTapGroup();
    void Repaint_FriendList();
    void MakeGuildMemeberSlots();
    void AddGuildMemeberSlots();
    void ShowParty();
    void Repaint_MemberCount(int count);
    template <class Person>
    void AddSlot(const Person& person);
    void RemoveSlot(int cid);
    void ClearSlotList();

    Ref<class DungeonWaitingRoomUI> roomUI;
    int position = 0; // the place that the invited player gets
    std::vector<Ref<DungeonFriendSlot>> m_SlotList;
    E_FRIEND_SORT_TYPE eCurrentListSortType{};

    Ref<DungeonFriendSlot> slotTemplete;
    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<Kit2dUIToggleButtonGroup> toggleGroup;
    Ref<CustomTextMesh> textFriendNum;
    Ref<OrvaneUIDropDownMenu> UIDropDownMenu;
};
