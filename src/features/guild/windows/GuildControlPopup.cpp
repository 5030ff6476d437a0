/*
 * Lists the players who have asked to join and sends the answer for each. Opening the popup
 * subscribes to OnRefreshUI, requests the list and shows the applicants already known; each later
 * signal redraws the rows from ApproveList. A row keeps its own copy of the applicant, which its
 * buttons use.
 */
#include "features/guild/windows/GuildControlPopup.h"

#include "game/Window.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/menu/PushBarUI.h"
#include "ground/core/Resubscribe.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "user/character/PlayerNames.h"
#include "user/requests/Game_Popup_FriendDetail.h"

COMPONENT(GuildApproveSlot);
COMPONENT(GuildControlPopup);

void GuildApproveSlot::NameFields(Fields& f) {
    f("JobIcon", JobIcon);
    f("image", image);
    f("levelName", levelName);
    f.Action("Detail", &GuildApproveSlot::Detail);
    f.Action("Approve", &GuildApproveSlot::Approve);
    f.Action("Refuse", &GuildApproveSlot::Refuse);
}

void GuildApproveSlot::Init(const ApproveData& applicant) {
    data = applicant;
    GameObjectUtils::SetFaceIcon(image, data.job, data.gender);
    GameObjectUtils::SetJobIcon(JobIcon, data.job);
    levelName->SetText(Format("LV.{0} {1}", data.level, PlayerNames::Shown(data.name, data.cid)));
}

void GuildApproveSlot::Detail() { Game_Popup_FriendDetail::Open(data.uid, data.cid, data.name); }

// Approving and refusing differ only in the flag sent. The row isn't removed here; it goes when a
// refresh shows an ApproveList without it.
void GuildApproveSlot::Answer(bool approve) {
    GuildCommands::Guild_ProcJoinRequest(data.sequence, approve);
    Guilds()->m_requestMemberTime.LetThrough();
    Guilds()->RequestGuildMemeber();
}

void GuildControlPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    list.NameFields(f);
}

void GuildControlPopup::SetScreen(const OpenRequest&) {
    const auto hud = BattleFieldUI::Instance();
    // The player is about to see the requests, so their push bar entries are dropped. Either the
    // HUD or its bar may be absent.
    if (hud && hud->m_pushBarUI) hud->m_pushBarUI->RemoveOrderOfType(E_PUSHBAR_ORDER_TYPE::GUILD_JOIN_REQUEST);
    Guilds()->showJointRequestPushBar = true;
    // Subscribing before the request makes sure that its reply can't be missed.
    Resubscribe(Guilds()->OnRefreshUI, Ref(this), &GuildControlPopup::RefreshApproveList);
    GuildCommands::Guild_GetApproveList();
    RefreshApproveList();
}

void GuildControlPopup::RefreshApproveList() { list.Show(Guilds()->ApproveList); }
