#include "features/dungeon/party/DungeonWaitingRoomPlayerSlot.h"

#include "game/Window.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "game/character/player/CharacterManager.h"
#include "game/friends/FriendManager.h"
#include "game/guild/GuildManager.h"
#include "game/party/PartyManager.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/constants/ModelValues.h"
#include "ground/data/texts/ButtonTexts.h"

COMPONENT(DungeonWaitingRoomPlayerSlot);

static constexpr int CancelText = 263097;
static constexpr float Outline = 0.35f;

/// Only the inviting player's client knows the name, since it was in one of the lists there.
static std::string NameOfInvited(int cid) {
    for (const Friend& each : *FriendManager::Instance()->m_OnlineFriendList.MainList)
        if (each->m_nCid == cid) return each->m_strName;
    for (const GuildMember& each : GuildManager::Instance()->OnlineGuildMemberList)
        if (each.cid == cid) return each.name;
    const auto member = PartyManager::Instance()->FindPartyMember(cid);
    return member ? member->m_strName : "";
}

void DungeonWaitingRoomPlayerSlot::Show(const DungeonMember& shown, bool canInvite) {
    using enum DungeonMember::eSlotType;
    member = shown;
    const bool isInvited = member.SlotType == INVITING;
    roomLeaderGO->SetActive(member.SlotType == LEADER);
    invitingGO->SetActive(isInvited);
    invitedName->SetText(isInvited ? CustomTextMesh::StripSymbols(NameOfInvited(member.CID)) : "");
    inviteButton->SetActive(canInvite && !member.IsPlayer());
    inviteButtonText->SetText(cText::GetText(isInvited ? CancelText : ButtonTexts::Invite));
    inviteButtonIcon->SetSprite(isInvited ? "close" : "plus");
    existGO->SetActive(member.IsPlayer());
    ShowFigure(member.IsPlayer() ? member.CID : 0);
}

void DungeonWaitingRoomPlayerSlot::ShowFigure(int cid) {
    const auto data = cid ? CharacterManager::Instance()->GetUserCharacterData(cid) : nullptr;
    if (data) level->SetText(Format("LV.{0}", data->Level())); // may have increased during a run
    if (cid == shownCid) return;
    if (characterBuildData) Destroy(std::exchange(characterBuildData, nullptr)->characterModel);
    shownCid = data ? cid : 0; // 0: tries again when the hero's data has arrived
    if (!data) return;
    playerName->SetText(CustomTextMesh::StripSymbols(data->FullName()));
    GameObjectUtils::SetJobIcon(jobMark, data->Job());
    GameObjectUtils::SetFaceIcon(face, data->Job(), data->Gender);
    characterBuildData = CharacterGenerator::CreateUICharacter(
        data, characterHolder, {}, Constants::uiCharBuildScale_DungeonWaitingRoomPlayerSlot, Outline);
}

void DungeonWaitingRoomPlayerSlot::NameFields(Fields& f) {
    f("existGO", existGO);
    f("roomLeaderGO", roomLeaderGO);
    f("invitingGO", invitingGO);
    f("invitedName", invitedName);
    f("characterHolder", characterHolder);
    f("inviteButton", inviteButton);
    f("inviteButtonText", inviteButtonText);
    f("inviteButtonIcon", inviteButtonIcon);
    f("playerName", playerName);
    f("level", level);
    f("jobMark", jobMark);
    f("face", face);
    f.Action("OnClickInviteButton", &DungeonWaitingRoomPlayerSlot::OnClickInviteButton);
}
