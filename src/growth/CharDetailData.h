#pragma once
#include "data/user/character/CharacterStats.h"
#include "data/user/character/UserCharacterData.h"

class SkillTreePageList;

/// All that the server tells of another player's character.
struct CharDetailData {
    static constexpr int accBoardSize = 4;

    std::shared_ptr<UserCharacterData> ucd = std::make_shared<UserCharacterData>();
    std::array<int, accBoardSize> accBoard{};
    CharacterStats monBookStats{ucd.get()};
    std::vector<const GuildSkillData*> guildSkills;
    int m_nBattlePower = 0, m_nHousePoint = 0;
    uint8_t m_nHouseOption = 0;

    std::array<uint8_t, 60> m_nSkillLevelInfoList{};            // three pages of 20
    std::shared_ptr<SkillTreePageList> m_CurrSkillTreePageList; // the job's own, which all such records share
    void ApplySkillLevelInfo(const GSObject& obj);
};
