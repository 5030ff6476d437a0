#include "features/dungeon/party/DungeonWaitingRoomFriendUI.h"

#include "features/dungeon/party/DungeonWaitingRoomUI.h"
#include "features/dungeon/party/GameScene_PlayDungeon.h"
#include "game/Window.h"
#include "game/friends/FriendManager.h"
#include "game/guild/GuildManager.h"
#include "game/party/PartyManager.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/constants/SocialValues.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/OrvaneUIDropDownMenu.h"
#include "user/chat/ChatData.h"
#include "user/requests/Game_Popup_FriendDetail.h"

#include <algorithm>

COMPONENT(DungeonFriendSlot);
COMPONENT(DungeonWaitingRoomFriendUI);

// A row.

void DungeonFriendSlot::Init(const FriendData& data, int place) {
    uid = data.m_nUid;
    cid = data.m_nCid;
    playerName = data.m_strName;
    invitePosition = place;
    m_textInfo->SetText(data.GetInfoString());
    GameObjectUtils::SetJobIcon(m_spriteJobIcon, data.m_eJobBaseType());
    GameObjectUtils::SetFaceIcon(spriteFace, data.m_nJob, data.m_nGender);
    ShowPower(data.m_nBattlePower);
    ShowWhetherHere();
}

static std::string InfoOf(int level, const std::string& name) {
    return Format("[FF0FFF0F]LV.{0}[/c] {1}", level, ChatText::ShownName(name));
}

void DungeonFriendSlot::Init(const GuildMember& data, int place) {
    uid = data.uid;
    cid = data.cid;
    playerName = data.name;
    invitePosition = place;
    m_textInfo->SetText(InfoOf(data.level, data.name));
    GameObjectUtils::SetJobIcon(m_spriteJobIcon, data.job);
    GameObjectUtils::SetFaceIcon(spriteFace, data.job, data.gender);
    ShowPower(data.powerScore);
    ShowWhetherHere();
}

void DungeonFriendSlot::Init(const PartyMember& data, int place) {
    uid = data.m_nUid;
    cid = data.m_nCid;
    playerName = data.m_strName;
    invitePosition = place;
    m_textInfo->SetText(InfoOf(data.m_nLevel, data.m_strName));
    GameObjectUtils::SetJobIcon(m_spriteJobIcon, data.m_eJobBaseType);
    GameObjectUtils::SetFaceIcon(spriteFace, data.m_eJobBaseType, data.m_eGender);
    m_textBattlePower->SetText(data.m_strLastMapName.empty() ? "" : data.GetPlaceString());
    ShowWhetherHere();
}

void DungeonFriendSlot::ShowPower(int power) {
    m_textBattlePower->SetText(
        FilledText(ValueTexts::BattlePower, {{ReplacingValueType::VALUE, Format("{0:n0}", power)}}));
}

/// Keeps the row up to date when the player joins or declines.
void DungeonFriendSlot::ShowWhetherHere() {
    constexpr int invitedText = 926011, hereText = 926018;
    const auto scene = GameScene_PlayDungeon::Current();
    if (!scene) return;
    scene->OnChangeDungeonMember.RemoveOwner(this);
    scene->OnChangeDungeonMember.Add(this, &DungeonFriendSlot::ShowWhetherHere);
    const DungeonMember* member = scene->FindDungeonMemberByCID(cid);
    m_btnInvite->SetText(!member ? ButtonTexts::Invite : member->IsPlayer() ? hereText : invitedText);
    m_btnInvite->SetBlock(member);
}

void DungeonFriendSlot::OnClickInviteButton() {
    if (const auto scene = GameScene_PlayDungeon::Current())
        scene->Request_InviteFriend(cid, uid, static_cast<uint8_t>(invitePosition));
}

void DungeonFriendSlot::OnClickDetail() { Game_Popup_FriendDetail::Open(uid, cid, playerName); }

void DungeonFriendSlot::NameFields(Fields& f) {
    f("m_spriteJobIcon", m_spriteJobIcon);
    f("spriteFace", spriteFace);
    f("m_textInfo", m_textInfo);
    f("m_textBattlePower", m_textBattlePower);
    f("m_btnInvite", m_btnInvite);
    f.Action("OnClickInviteButton", &DungeonFriendSlot::OnClickInviteButton);
    f.Action("OnClickDetail", &DungeonFriendSlot::OnClickDetail);
}

// List.

static OnlineFriendList& Friends() { return FriendManager::Instance()->m_OnlineFriendList; }

void DungeonWaitingRoomFriendUI::OnWake() {
    roomUI = Object().GetInParents<DungeonWaitingRoomUI>();
    toggleGroup->OnChange.Add(this, [this](const auto&) { ChangeTapGroup(); });
    UIDropDownMenu->OnChangeSelectIndex.Add(this, [this](int index) {
        if (std::exchange(eCurrentListSortType, E_FRIEND_SORT_TYPE{index}) != E_FRIEND_SORT_TYPE{index})
            ChangeTapGroup();
    });
}

void DungeonWaitingRoomFriendUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIBase::Init(data, bInitLocalPos);
    position = RequestAs<Window_DungeonWaitRoom_FriendList>(data).invitePosition;
    eCurrentListSortType = E_FRIEND_SORT_TYPE{UIDropDownMenu->GetSelectIndex()};
    const auto scene = GameScene_PlayDungeon::Current();
    const bool guildOnly = scene && scene->IsCropDungeon(); // only guild members can take part in a harvest
    toggleGroup->SetBlock(GUILD, !GuildManager::Instance()->g_ClientHasGuild());
    toggleGroup->SetBlock(FRIEND, guildOnly);
    toggleGroup->SetBlock(PARTY, guildOnly || !PartyManager::Instance()->GetClientFieldParty());
    toggleGroup->SetSelectedIndex(guildOnly ? GUILD : FRIEND);
    ChangeTapGroup();
    Friends().RefreshUpdateKey();
    if (!guildOnly) Friends().TryUpdate();
}

void DungeonWaitingRoomFriendUI::SetEvents(int tab) {
    ClearEvents();
    if (tab == GUILD)
        return GuildManager::Instance()->OnUpdateOnlineGuildMemberList.Add(
            this, &DungeonWaitingRoomFriendUI::AddGuildMemeberSlots);
    if (tab == PARTY) return;
    Friends().OnAddFriend.Add(this, [this](const Friend& each) { AddSlot(*each); });
    Friends().OnRemoveFriend.Add(this, [this](const Friend& each) { RemoveSlot(each->m_nCid); });
    Friends().OnClearList.Add(this, &DungeonWaitingRoomFriendUI::ClearSlotList);
    Friends().OnUpdateList.Add(this, &DungeonWaitingRoomFriendUI::Repaint_FriendList);
}

void DungeonWaitingRoomFriendUI::ClearEvents() {
    if (!FriendManager::Instance()) return; // the game is closing
    Friends().OnAddFriend.RemoveOwner(this);
    Friends().OnRemoveFriend.RemoveOwner(this);
    Friends().OnClearList.RemoveOwner(this);
    Friends().OnUpdateList.RemoveOwner(this);
    GuildManager::Instance()->OnUpdateOnlineGuildMemberList.RemoveOwner(this);
}

void DungeonWaitingRoomFriendUI::ChangeTapGroup() {
    const int tab = toggleGroup->SelectedIndex();
    SetEvents(tab);
    UIDropDownMenu->Object().SetActive(tab == FRIEND);
    if (tab == FRIEND) Repaint_FriendList();
    if (tab == GUILD) MakeGuildMemeberSlots();
    if (tab == PARTY) ShowParty();
}

void DungeonWaitingRoomFriendUI::Repaint_FriendList() {
    using enum E_FRIEND_SORT_TYPE;
    ClearSlotList();
    std::vector<Friend> sorted = *Friends().MainList;
    const auto by = [&](auto key) { std::ranges::stable_sort(sorted, {}, key); };
    switch (eCurrentListSortType) {
    case JOB: by([](const Friend& each) { return each->m_nJob; }); break;
    case LOGIN: by([](const Friend& each) { return each->m_nLastLogin; }); break;
    case GET: by([](const Friend& each) { return -each->saveTime; }); break;
    case LEVEL: by([](const Friend& each) { return -each->m_nLevel; }); break;
    }
    for (const Friend& each : sorted) AddSlot(*each);
    Repaint_MemberCount(static_cast<int>(sorted.size()));
}

void DungeonWaitingRoomFriendUI::MakeGuildMemeberSlots() {
    ClearSlotList();
    if (!GuildManager::Instance()->TryUpdateOnlineList()) AddGuildMemeberSlots();
}

void DungeonWaitingRoomFriendUI::AddGuildMemeberSlots() {
    using enum E_FRIEND_SORT_TYPE;
    ClearSlotList(); // the guild's list may arrive more than once
    std::vector<GuildMember> sorted = GuildManager::Instance()->OnlineGuildMemberList;
    const auto by = [&](auto key) { std::ranges::stable_sort(sorted, {}, key); };
    switch (eCurrentListSortType) {
    case JOB: by(&GuildMember::job); break;
    case LOGIN: by(&GuildMember::login_time); break;
    case GET: by(&GuildMember::position); break;
    case LEVEL: by(&GuildMember::level); break;
    }
    for (const GuildMember& each : sorted) AddSlot(each);
    Repaint_MemberCount(static_cast<int>(sorted.size()));
}

/// Lists the player's party in the field.
void DungeonWaitingRoomFriendUI::ShowParty() {
    ClearSlotList();
    if (const auto party = PartyManager::Instance()->GetClientFieldParty())
        for (const auto& each : party->m_PartyMemberList)
            if (!each->m_bIsClientCharacter()) AddSlot(*each);
    Repaint_MemberCount(static_cast<int>(m_SlotList.size()));
}

void DungeonWaitingRoomFriendUI::Repaint_MemberCount(int count) {
    const int tab = toggleGroup->SelectedIndex();
    const int most = tab == GUILD   ? BasisType::GUILD_MEMBER_LIMIT->GetInt()
                     : tab == PARTY ? Constants::D_PARTY_MEMBER_MAX - 1
                                    : FriendManager::nMaxFriendNumber;
    textFriendNum->SetText(Format("[f40]{0}[/f]/{1}", count, most));
}

template <class Person>
void DungeonWaitingRoomFriendUI::AddSlot(const Person& person) {
    m_SlotList.push_back(Instantiate(slotTemplete, scrollArea->contentContainer));
    m_SlotList.back()->Init(person, position);
}

void DungeonWaitingRoomFriendUI::RemoveSlot(int cid) {
    std::erase_if(m_SlotList, [=](const Ref<DungeonFriendSlot>& each) {
        if (each->Cid() != cid) return false;
        Destroy(Ref(&each->Object()));
        return true;
    });
}

void DungeonWaitingRoomFriendUI::ClearSlotList() {
    for (const auto& each : std::exchange(m_SlotList, {})) Destroy(Ref(&each->Object()));
    scrollArea->SetValue(0);
}

void DungeonWaitingRoomFriendUI::OnClickCloseButton() { roomUI->GotoState(&roomUI->UIState_Default); }

void DungeonWaitingRoomFriendUI::HideUI() {
    ClearEvents();
    ClearSlotList();
    Object().SetActive(false);
}

void DungeonWaitingRoomFriendUI::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("slotTemplete", slotTemplete);
    f("scrollArea", scrollArea);
    f("toggleGroup", toggleGroup);
    f("textFriendNum", textFriendNum);
    f("UIDropDownMenu", UIDropDownMenu);
    f.Action("OnClickCloseButton", &DungeonWaitingRoomFriendUI::OnClickCloseButton);
}
