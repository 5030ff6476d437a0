#pragma once
#include "data/db/OrvaneDataMono.h"
#include "data/tables/quests/IQuestData.h"

class QuestDataManager : public OrvaneDataMono<QuestDataManager, eDataManagerType::QuestDataManager> {
public:
    const QuestData* GetQuestData_ByQuestID(int questID) const; // null for the steps of packages too
    /// The quest that opens the portal of that step; null if there is none, and for other types.
    const QuestData* GetQuestData_FieldOpen_ByStep(eQuestType type, int step) const;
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
    void AddDailyGroups(const Quests& quests, Quests& singles);
    void AddChapters(const Quests& story);
    const GroupQuestData* AddGroup(const Quests& quests);
    void AddSingle(QuestData& quest);

    Table<&QuestData::quest_id> rows;
    // Like the rows that point at them, entries stay when the table is read again.
    std::forward_list<GroupQuestData> groupEntries;
    std::forward_list<SingleQuestData> singleEntries;
};
