#include "game/party/PartyInviteMemberDataManager.h"

#include "game/character/player/CharacterManager.h"
#include "game/friends/FriendManager.h"
#include "game/guild/GuildManager.h"
#include "game/party/PartyManager.h"
#include "ground/core/PerHero.h"
#include "ground/ui/widgets/controls/CommonButton.h"

using enum E_PARTY_INVITE_MEMBER_TYPE;

/// Stores which player a button invites. The player may join or leave the party while the button is visible. The button
/// can also be reused for another player.
struct InvitedPlayer : Component {
    PartyInviteMemberDataManager::Invite player;
    void Repaint() {
        const bool waits = PartyManager::Instance()->Search_PartyInviteSendList(player->m_nCid) != nullptr;
        Object().Get<CommonButton>()->SetBlock(waits || !PartyInviteMemberDataManager::CheckInviteAble(*player));
    }
};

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
    const Invite waiting = CheckInviteAble(*player) ? parties->Search_PartyInviteSendList(player->m_nCid) : nullptr;
    if (waiting) player = waiting;
    player->SetCurrBtn(button);

    auto shown = button->Object().Get<InvitedPlayer>();
    if (!shown) shown = button->Object().Add<InvitedPlayer>();
    shown->player = player;
    shown->Repaint();
    const auto follow = [&](auto& event) {
        event.RemoveOwner(shown.Get());
        event.Add(shown.Get(), [shown](auto&&...) { shown->Repaint(); });
    };
    follow(parties->g_OnClientJoinPartyMember);
    follow(parties->g_OnClientLeavePartyMember);
    follow(parties->g_OnClientPartyDestroy);
}

} // namespace PartyInviteMemberDataManager
