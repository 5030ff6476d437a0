#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/quests/IQuestData.h"

class QuestDataManager : public OrvaneDataMono<QuestDataManager, eDataManagerType::QuestDataManager> {
public:
    const QuestData* GetQuestData_ByQuestID(int questID) const; // null for the steps of packages too
    /// The quest that opens the portal of that step; null if there is none, and for other types.
    const QuestData* GetQuestData_FieldOpen_ByStep(eQuestType type, int step) const;
    const QuestData* GetMainQuestData_ByQuestTitleCount(int titleCount) const;

    // In table order. A type or a daily group without quests is logged.
    using List = std::vector<const QuestData*>;
    List GetQuestDataList_ByQuestType(const std::vector<eQuestType>& types) const; // type after type
    List GetQuestDataList_ByRequestNpcID(int requestNpcID) const;
    List GetQuestDataList_ByDailyGroup(eQuestType type, int dailyGroupID) const; // by relay_seq
    /// Those whose level limit lies between the two levels, both included; it logs nothing.
    List GetQuestDataList_ByQuestTypeAndLevelTo(eQuestType questType, int prev_level, int after_level) const;

    /// The chapters up to and with that one; all of them if it is none.
    std::vector<const GroupQuestData*> GetMainQuestBefore(const GroupQuestData& groupData) const;
    std::vector<const IQuestData*> GetQuestListStartingAt(int mapIndex) const;
    const Records<QuestData>& originQuestDataList() const { return rows.Rows(); }

    // By rising rewardStep.
    std::vector<QuestRewardPackageData> questRwdPackageDataList;
    std::vector<LevelRewardPackageData> levelRwdPackageDataList;

    /// Daily groups, the chapters of the main story, then single quests; an entry's ID is its place here.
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
    // Like the rows that point at them, entries stay when the table is read again.
    std::forward_list<GroupQuestData> groupEntries;
    std::forward_list<SingleQuestData> singleEntries;
};
