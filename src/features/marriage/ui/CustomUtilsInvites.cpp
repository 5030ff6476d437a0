#include "features/marriage/ui/CustomUtilsInvites.h"

#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/stats/ACharacterStats.h"
#include "game/friends/FriendData.h"
#include "game/guild/GuildMember.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

std::string UserInviteData::InfoText() const {
    return GameObjectUtils::ColorForm("LV." + std::to_string(Level), HexColor::Friend_Yellow) + " " +
           GameObjectUtils::ColorForm(CustomTextMesh::StripSymbols(Name), HexColor::White);
}

UserInviteData CustomUtils::ToUserInviteData(const FriendData& player) {
    return {player.m_nUid, player.m_nCid, player.m_nLevel, player.m_strName, player.m_eJobBaseType(),
            player.m_eGenderType(), player.m_nBattlePower};
}

UserInviteData CustomUtils::ToUserInviteData(const GuildMember& member) {
    return {member.uid, member.cid, member.level, member.name, JobBaseType{member.job}, GenderType{member.gender},
            member.powerScore};
}

UserInviteData CustomUtils::ToUserInviteData(const UserCharacterData& character) {
    const auto inField = CharacterManager::Instance()->GetPlayerCharacterInit(character.CID);
    return {character.UID, character.CID, character.Level(), character.Name(), character.Job(), character.Gender,
            inField && inField->playerStats ? inField->playerStats->LastBattlePower() : 0};
}
