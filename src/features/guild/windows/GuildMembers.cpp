#include "features/guild/windows/GuildMembers.h"

#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "game/party/PartyInviteMemberDataManager.h"
#include "game/party/PartyManager.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "ground/ui/widgets/lists/PulledPastEnd.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/character/OwnData.h"
#include "user/character/PlayerNames.h"
#include "user/requests/Game_Popup_FriendDetail.h"

COMPONENT(GuildMemberSlot);
COMPONENT(GuildMembers);

void GuildMemberSlot::NameFields(Fields& f) {
    f("m_btnInviteParty", m_btnInviteParty);
    f("Attend", Attend);
    f("Delete", Delete);
    f("online", online);
    f("positionIcon", positionIcon);
    f("JobIcon", JobIcon);
    f("characterImage", characterImage);
    f("levelName", levelName);
    f("lastLogin", lastLogin);
    f.Action("OnClickAttend", &GuildMemberSlot::OnClickAttend);
    f.Action("OnClickDetail", &GuildMemberSlot::OnClickDetail);
    f.Action("CheckDeleteMemeber", &GuildMemberSlot::CheckDeleteMemeber);
}

void GuildMemberSlot::Init(const GuildMember& member) {
    data = member;
    const bool isOwn = IsOwnCharacter(member.cid);
    m_CurrMember = std::make_shared<PartyInviteMember>(member);
    m_btnInviteParty->Init(this, &GuildMemberSlot::OnInviteParty);
    m_btnInviteParty->SetActive(!isOwn);
    if (!isOwn) PartyInviteMemberDataManager::ShowOn(m_btnInviteParty, m_CurrMember);

    levelName->SetText(Format("LV.{0} {1}", member.level, PlayerNames::Shown(member.name, member.cid)));
    GameObjectUtils::SetJobIcon(JobIcon, member.job);
    GameObjectUtils::SetFaceIcon(characterImage, member.job, member.gender);
    positionIcon->Object().SetActive(member.position > eGuildPosition::Member);
    if (member.position > eGuildPosition::Member)
        positionIcon->SetSprite(member.position == eGuildPosition::Master ? "c_window_162" : "c_window_163");
    Attend->SetActive(member.isAttended);
    Delete->SetActive(Guilds()->g_bIsClientMaster() && !isOwn);
    online->SetActive(member.m_bIsOn());
    lastLogin->Object().SetActive(!member.m_bIsOn());
    lastLogin->SetText(LastLogin());
}

std::string GuildMemberSlot::LastLogin() const {
    static constexpr int unknownText = 262976, hoursText = 262974, daysText = 262975;
    if (data.login_time <= 0) return cText::GetText(unknownText);
    const TimeSpan ago = ServerTime() - CommonUtil::LongToDateTime(data.login_time);
    return FilledText(ago.Days() < 1 ? hoursText : daysText,
                      {{ReplacingValueType::HOUR, std::max(0, ago.Hours())}, {ReplacingValueType::DAY, ago.Days()}});
}

void GuildMemberSlot::OnInviteParty() { PartyManager::Instance()->Request_InviteParty(m_CurrMember); }

void GuildMemberSlot::OnClickAttend() {
    static constexpr int attendedText = 262522;
    const DateTime today = ServerTime();
    SimpleDescribedUI::Instance()->Show(Format(cText::GetText(attendedText), today.Year(),
                                               Format("{0:D2}", today.Month()), Format("{0:D2}", today.Day())),
                                        Object().Position(), SimpleDescribedUI::ShowingAnchor::LowerLeft, true);
}

void GuildMemberSlot::OnClickDetail() {
    using enum Game_Popup_FriendDetail::PopupType;
    Game_Popup_FriendDetail::Open(data.uid, data.cid, data.name,
                                  IsOwnCharacter(data.cid) ? CurrPlayerCharacter : Guild);
}

void GuildMemberSlot::CheckDeleteMemeber() {
    static constexpr int sureText = 262733, onlyMasterText = 260272;
    if (!Guilds()->g_bIsClientMaster()) return OrvaneUIManager::YesPopup(onlyMasterText);
    OrvaneUIManager::YesNoPopup(
        FilledText(sureText, {{ReplacingValueType::USER_NAME, CustomTextMesh::StripSymbols(data.name)}}),
        Bound(this, [this] { DeleteMemeber(); }));
}

void GuildMemberSlot::DeleteMemeber() {
    if (IsOwnCharacter(data.cid)) {
        TellBriefly(RefusalTexts::NotToYourself, 1);
        return;
    }
    GuildCommands::Guild_MemberKick(data.uid, data.cid, [cid = data.cid] {
        Guilds()->Members.Remove(cid);
        if (const auto character = CharacterManager::Instance()->GetUserCharacterData(cid)) {
            character->GuildName.clear();
            character->Emblem = GuildEmblem();
            character->OnGuildChanged();
        }
        Guilds()->m_requestMemberTime.LetThrough();
        Guilds()->DecreaseTotalNum();
        Guilds()->OnRefreshMember();
        Guilds()->Members.AskLastPageAgain();
        Guilds()->LoadGuildMember();
    });
}

// List.

void GuildMembers::NameFields(Fields& f) {
    list.NameFields(f);
    f("m_memberCntT", m_memberCntT);
}

void GuildMembers::OnWake() {
    OnPulledPastEnd(list.scrollArea, this, [] { Guilds()->LoadGuildMember(); });
}

void GuildMembers::Init() {
    Resubscribe(Guilds()->OnRefreshMember, Ref(this), &GuildMembers::RefreshList);
    Resubscribe(Guilds()->OnRefreshGuild, Ref(this), &GuildMembers::AskIfOthers);
    RefreshList();
    Guilds()->RequestGuildMemeber();
}

/// Only requests the list again if members have joined or left, the guild has a new master, or the player has a new
/// position, since a new list starts at the top.
void GuildMembers::AskIfOthers() {
    const GuildData* guild = Guilds()->MyGuild();
    if (!guild) return;
    const bool hasNewMaster = std::ranges::any_of(Guilds()->MemberList(), [&](const GuildMember& each) {
        return (each.position == eGuildPosition::Master) != (each.cid == guild->GuildInfo.masterCid);
    });
    if (!hasNewMaster && shownTo == Guilds()->Position() &&
        guild->GuildInfo.member_count == Guilds()->TotalMemberNumber())
        return;
    Guilds()->m_requestMemberTime.LetThrough();
    Guilds()->RequestGuildMemeber();
}

void GuildMembers::RefreshList() {
    m_memberCntT->SetText(Format("{0} / {1}", Guilds()->ActiveMemberNumber(), Guilds()->TotalMemberNumber()));
    list.Show(Guilds()->MemberList());
    shownTo = Guilds()->Position();
}
