#include "game/party/PartyInviteMemberDataManager.h"

#include "game/character/player/CharacterManager.h"
#include "game/friends/FriendManager.h"
#include "game/guild/GuildManager.h"
#include "game/party/PartyManager.h"
#include "ground/core/PerHero.h"
#include "ground/ui/widgets/controls/CommonButton.h"

using enum E_PARTY_INVITE_MEMBER_TYPE;

namespace PartyInviteMemberDataManager {

static PerHero<std::map<E_PARTY_INVITE_MEMBER_TYPE, std::vector<Invite>>> lists;

const std::map<E_PARTY_INVITE_MEMBER_TYPE, std::vector<Invite>>& g_PartyInviteMemberDic() { return *lists; }

void UpdateMemberList(E_PARTY_INVITE_MEMBER_TYPE type) {
    auto &all = (*lists)[ALL], &ofType = (*lists)[type];
    all.clear();
    ofType.clear();
    const auto offer = [&](const auto& player) {
        if (PartyManager::Instance()->FindClientPartyMember(PartyInviteMember(player).m_nCid)) return;
        ofType.push_back(std::make_shared<PartyInviteMember>(player));
        all.push_back(std::make_shared<PartyInviteMember>(player));
    };
    if (type == GUILD)
        for (const GuildMember& each : GuildManager::Instance()->OnlineGuildMemberList)
            if (each.m_bIsOn()) offer(each);
    if (type == FRIENDS)
        for (const auto& each : *FriendManager::Instance()->m_OnlineFriendList.MainList)
            if (each->m_bIsOn()) offer(*each);
    if (type == NEARBY)
        for (const auto& each : CharacterManager::Instance()->GetNearbyUserCharacterDatas()) offer(*each);
}

bool CheckInviteAble(const PartyInviteMember& player) {
    return player.m_bIsOn && !PartyManager::Instance()->FindPartyMember(player.m_nCid);
}

void ShowOn(const Ref<CommonButton>& button, Invite& player) {
    const auto parties = PartyManager::Instance();
    parties->ReleaseButton(button);
    const bool canInvite = CheckInviteAble(*player);
    const Invite waiting = canInvite ? parties->Search_PartyInviteSendList(player->m_nCid) : nullptr;
    if (waiting) player = waiting;
    player->SetCurrBtn(button);
    button->SetBlock(!canInvite || waiting);

    // He may join the party while the button shows him, or leave it.
    const auto follow = [&](auto& event) {
        event.RemoveOwner(button.Get());
        event.Add(button.Life(), [=](auto&&...) {
            button->SetBlock(!CheckInviteAble(*player) || parties->Search_PartyInviteSendList(player->m_nCid));
        });
    };
    follow(parties->g_OnClientJoinPartyMember);
    follow(parties->g_OnClientLeavePartyMember);
    follow(parties->g_OnClientPartyDestroy);
}

} // namespace PartyInviteMemberDataManager
