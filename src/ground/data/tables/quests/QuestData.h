#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "ground/data/tables/quests/eQuestType.h"

class IQuestData;
struct LevelRewardPackageData;
struct QuestRewardPackageData;

/// A quest, or a step of a reward package. A map index is stage * 100 + map group.
struct QuestData {
    int quest_id;
    uint8_t quest_type;
    int chapter_id, name_id, quest_desc_id;         // text ids
    int quest_title_count;                          // number in the story or tutorial; for a portal quest, its step
    int relay_seq, daily_group_id, daily_max_count; // the position in a group that shares a daily limit; group 0: none
    std::string start_date, end_date;
    int quest_limit_lv;
    int request_map_index, request_npc_id;
    int request_desc_start_id, progress_desc_id; // ids of talk lines

    int quest_progress_map_index;
    uint8_t quest_complete_type_01;
    int quest_complete_type_id_01, quest_complete_count_01, quest_complete_desc_id_01;
    int quest_progress_map_index_02;
    uint8_t quest_complete_type_02;
    int quest_complete_type_id_02, quest_complete_count_02, quest_complete_desc_id_02;

    int complete_map_index;
    int complete_npc_id;        // for a quest that opens a field: the number of the portal's map event
    int complete_desc_start_id; // id of a talk line
    int next_quest_id;
    int reward_exp, reward_gold;
    uint8_t reward_type_1, reward_type_2, reward_type_3;
    int reward_id_1, reward_id_2, reward_id_3, reward_count_1, reward_count_2, reward_count_3;
    int period_max_count;
    COLUMNS(quest_id, quest_type, chapter_id, name_id, quest_desc_id, quest_title_count, relay_seq, daily_group_id,
            daily_max_count, start_date, end_date, quest_limit_lv, request_map_index, request_npc_id,
            request_desc_start_id, progress_desc_id, quest_progress_map_index, quest_complete_type_01,
            quest_complete_type_id_01, quest_complete_count_01, quest_complete_desc_id_01, quest_progress_map_index_02,
            quest_complete_type_02, quest_complete_type_id_02, quest_complete_count_02, quest_complete_desc_id_02,
            complete_map_index, complete_npc_id, complete_desc_start_id, next_quest_id, reward_exp, reward_gold,
            reward_type_1, reward_type_2, reward_type_3, reward_id_1, reward_id_2, reward_id_3, reward_count_1,
            reward_count_2, reward_count_3, period_max_count)

    // Set by QuestDataManager.
    const IQuestData* translatedData = nullptr; // the quest's entry in the quest list, or null
    int indexInGroup = 0;                       // -1 if that entry isn't a group

    ::eQuestType eQuestType() const { return ::eQuestType{quest_type}; }
    eQuestCompleteType eQuestCompleteType01() const { return eQuestCompleteType{quest_complete_type_01}; }
    eQuestCompleteType eQuestCompleteType02() const { return eQuestCompleteType{quest_complete_type_02}; }

    bool OpensField() const; // whether this is a portal quest, hidden or not

    struct Condition {
        eQuestCompleteType kind;
        int target, mapIndex, count, descId;
        bool Present() const { return kind != eQuestCompleteType::NONE; }
    };
    Condition GetCondition(int number) const; // 1: the first condition; otherwise the second
    /// The map that the opened portal leads to; 0 if there is no such portal.
    int OpenedMapIndex() const;

    /// Gold, experience and the rewards of the three slots, without empty ones.
    std::vector<GiftData> GetRewards() const;

    /// One line per condition with the current count, and a last line that tells the player which NPC to go to.
    std::vector<std::string> GetQuestCondition(int count1, int count2) const;
    /// Like GetQuestCondition, with all or none of the conditions met. For a quest that opens a field, the last line
    /// names the map behind the portal.
    std::vector<std::string> GetQuestConditions(bool completeCondition) const;
    /// Only the last line of GetQuestConditions. Empty if the quest opens a field but there is no such portal.
    std::string HandInLine() const;

    // These compare with the server's time, excluding both dates themselves. They return false for an invalid date.
    bool quest_acceptable_date() const; // true unless this is an event that has ended
    bool RemainPeriod() const;          // between start_date and end_date

    QuestRewardPackageData AsQuestRwdPackageData() const;
    LevelRewardPackageData AsLevelRwdPackageData() const;
};

/// A step of the reward package for progress in the main story.
struct QuestRewardPackageData {
    int16_t rewardStep;
    int questStep; // the step of the story that unlocks it
    const QuestData* questData;

    static const QuestRewardPackageData Null; // no step
    std::vector<GiftData> GetRewards() const { return questData ? questData->GetRewards() : std::vector<GiftData>(); }
    bool operator==(const QuestRewardPackageData&) const = default;
};
inline constexpr QuestRewardPackageData QuestRewardPackageData::Null{-1, -1, nullptr};

/// A step of the reward package for the character's level.
struct LevelRewardPackageData {
    int16_t rewardStep;
    int targetLevel;
    const QuestData* questData;

    static const LevelRewardPackageData Null; // no step
    std::vector<GiftData> GetRewards() const { return questData ? questData->GetRewards() : std::vector<GiftData>(); }
    bool operator==(const LevelRewardPackageData&) const = default;
};
inline constexpr LevelRewardPackageData LevelRewardPackageData::Null{-1, -1, nullptr};
