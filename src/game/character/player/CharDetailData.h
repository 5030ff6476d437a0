#pragma once
#include "game/skills/SkillLevels.h"
#include "user/character/CharacterStats.h"
#include "user/character/UserCharacterData.h"

class SkillTreePageList;

/// Everything that the server sends about another player's character.
struct CharDetailData {
    static constexpr int accBoardSize = 4;

    std::shared_ptr<UserCharacterData> ucd = std::make_shared<UserCharacterData>();
    std::array<int, accBoardSize> accBoard{};
    CharacterStats monBookStats{ucd.get()};
    std::vector<const GuildSkillData*> guildSkills;
    int m_nBattlePower = 0, m_nHousePoint = 0;
    uint8_t m_nHouseOption = 0;

    SkillLevels m_nSkillLevelInfoList{};
    std::shared_ptr<SkillTreePageList> m_CurrSkillTreePageList; // that character's skill tree
    void ApplySkillLevelInfo(const GSObject& obj);
};
