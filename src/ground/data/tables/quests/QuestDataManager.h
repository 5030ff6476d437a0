#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/quests/IQuestData.h"

class QuestDataManager : public OrvaneDataMono<QuestDataManager, eDataManagerType::QuestDataManager> {
public:
    const QuestData* GetQuestData_ByQuestID(int questID) const; // null for steps of reward packages, too
    /// The quest that opens the portal with this step. Null if there is none, or if the type doesn't open portals.
    const QuestData* GetQuestData_FieldOpen_ByStep(eQuestType type, int step) const;
    const QuestData* GetMainQuestData_ByQuestTitleCount(int titleCount) const;

    // In table order. A type or daily group without quests is logged.
    using List = std::vector<const QuestData*>;
    List GetQuestDataList_ByQuestType(const std::vector<eQuestType>& types) const; // type by type
    List GetQuestDataList_ByRequestNpcID(int requestNpcID) const;
    List GetQuestDataList_ByDailyGroup(eQuestType type, int dailyGroupID) const; // by relay_seq
    /// Quests whose level limit is between the two levels, including both. Doesn't log anything.
    List GetQuestDataList_ByQuestTypeAndLevelTo(eQuestType questType, int prev_level, int after_level) const;

    /// The chapters up to and including this one; all chapters if it isn't one.
    std::vector<const GroupQuestData*> GetMainQuestBefore(const GroupQuestData& groupData) const;
    std::vector<const IQuestData*> GetQuestListStartingAt(int mapIndex) const;
    const Records<QuestData>& originQuestDataList() const { return rows.Rows(); }

    // By ascending rewardStep.
    std::vector<QuestRewardPackageData> questRwdPackageDataList;
    std::vector<LevelRewardPackageData> levelRwdPackageDataList;

    /// Daily groups, the chapters of the main story, then single quests. The ID of an entry is its index in this list.
    std::vector<const IQuestData*> questDataList;
    std::vector<const GroupQuestData*> mainQuestGroupList; // the chapters

    void ReadData(OrvaneDB& db) override;

private:
    using Quests = std::vector<QuestData*>;
    List Where(auto matches) const;
    void AddDailyGroups(const Quests& quests, Quests& singles);
    void AddChapters(const Quests& story);
    const GroupQuestData* AddGroup(const Quests& quests);
    void AddSingle(QuestData& quest);

    Table<&QuestData::quest_id> rows;
    // When the table is read again, old entries stay, like the rows that point to them.
    std::forward_list<GroupQuestData> groupEntries;
    std::forward_list<SingleQuestData> singleEntries;
};
