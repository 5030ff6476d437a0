#include "ground/data/tables/quests/QuestDataManager.h"

#include "ground/core/Debugs.h"

#include <algorithm>
#include <map>

TABLE_MANAGER(QuestDataManager);

namespace {

/// The main story, starting with its first quest. It is built backwards from the quest without a next one.
std::vector<QuestData*> MainChain(const std::vector<QuestData*>& candidates) {
    std::map<int, QuestData*> byNext;
    for (QuestData* quest : candidates) byNext.emplace(quest->next_quest_id, quest);
    std::vector<QuestData*> chain;
    for (int next = 0; auto before = byNext.extract(next); next = chain.back()->quest_id)
        chain.push_back(before.mapped());
    std::ranges::reverse(chain);
    return chain;
}

bool IsPackageStep(const QuestData& row) {
    using enum eQuestType;
    return row.eQuestType() == QUEST_REWARD_PACKAGE_DATA || row.eQuestType() == LEVEL_REWARD_PACKAGE_DATA;
}

} // namespace

const QuestData* QuestDataManager::GetQuestData_ByQuestID(int questID) const {
    const QuestData* quest = rows.Find(questID);
    return quest && !IsPackageStep(*quest) ? quest : nullptr;
}

void QuestDataManager::ReadData(OrvaneDB& db) {
    using enum eQuestType;
    rows.Read(db.GameDB());
    questRwdPackageDataList.clear();
    levelRwdPackageDataList.clear();
    questDataList.clear();
    mainQuestGroupList.clear();

    Quests story, daily, singles;
    for (QuestData& quest : rows.Rows()) {
        const eQuestType type = quest.eQuestType();
        if (type == QUEST_REWARD_PACKAGE_DATA) questRwdPackageDataList.push_back(quest.AsQuestRwdPackageData());
        else if (type == LEVEL_REWARD_PACKAGE_DATA) levelRwdPackageDataList.push_back(quest.AsLevelRwdPackageData());
        else {
            if (type == MAIN || type == TUTORIAL) story.push_back(&quest);
            else if (quest.daily_group_id == 0) singles.push_back(&quest);
            if (quest.daily_group_id != 0) daily.push_back(&quest);
        }
    }
    std::ranges::stable_sort(questRwdPackageDataList, {}, &QuestRewardPackageData::rewardStep);
    std::ranges::stable_sort(levelRwdPackageDataList, {}, &LevelRewardPackageData::rewardStep);

    AddDailyGroups(daily, singles);
    AddChapters(MainChain(story));
    for (QuestData* quest : singles) AddSingle(*quest);
}

/// Groups are sorted by type, then in table order. A group with only one quest is added to the single quests.
void QuestDataManager::AddDailyGroups(const Quests& quests, Quests& singles) {
    std::vector<Quests> groups;
    std::map<std::pair<int, int>, size_t> places;
    for (QuestData* quest : quests) {
        const auto [place, isNew] = places.emplace(std::pair(quest->quest_type, quest->daily_group_id), groups.size());
        if (isNew) groups.emplace_back();
        groups[place->second].push_back(quest);
    }
    std::ranges::stable_sort(groups, {}, [](const Quests& group) { return group[0]->quest_type; });
    for (Quests& group : groups) {
        std::ranges::stable_sort(group, {}, &QuestData::relay_seq);
        if (group.size() == 1) singles.push_back(group[0]);
        else AddGroup(group);
    }
}

/// The last quest of the story doesn't start a new chapter, but belongs to the one before it.
void QuestDataManager::AddChapters(const Quests& story) {
    Quests chapter;
    for (QuestData* quest : story) {
        if (!chapter.empty() && quest->chapter_id != chapter[0]->chapter_id && quest != story.back())
            mainQuestGroupList.push_back(AddGroup(std::exchange(chapter, {})));
        chapter.push_back(quest);
    }
    if (!chapter.empty()) mainQuestGroupList.push_back(AddGroup(chapter));
}

const GroupQuestData* QuestDataManager::AddGroup(const Quests& quests) {
    const GroupQuestData& group = groupEntries.emplace_front(quests, static_cast<int>(questDataList.size()));
    questDataList.push_back(&group);
    for (int index = 0; QuestData * quest : quests) {
        quest->translatedData = &group;
        quest->indexInGroup = index++;
    }
    return &group;
}

void QuestDataManager::AddSingle(QuestData& quest) {
    quest.translatedData = &singleEntries.emplace_front(quest, static_cast<int>(questDataList.size()));
    quest.indexInGroup = -1;
    questDataList.push_back(quest.translatedData);
}

QuestDataManager::List QuestDataManager::Where(auto matches) const {
    List found;
    for (const QuestData& quest : rows.Rows())
        if (!IsPackageStep(quest) && matches(quest)) found.push_back(&quest);
    return found;
}

const QuestData* QuestDataManager::GetQuestData_FieldOpen_ByStep(eQuestType type, int step) const {
    using enum eQuestType;
    if (type != FIELD_OPEN && type != HIDDEN_FIELD_OPEN) return nullptr;
    for (const QuestData* quest : GetQuestDataList_ByQuestType({type}))
        if (quest->quest_title_count == step) return quest;
    return nullptr;
}

const QuestData* QuestDataManager::GetMainQuestData_ByQuestTitleCount(int titleCount) const {
    for (const QuestData& quest : rows.Rows())
        if (quest.eQuestType() == eQuestType::MAIN && quest.quest_title_count == titleCount) return &quest;
    return nullptr;
}

QuestDataManager::List QuestDataManager::GetQuestDataList_ByQuestType(const std::vector<eQuestType>& types) const {
    List found;
    for (const eQuestType type : types) {
        const List ofType = Where([=](const QuestData& quest) { return quest.eQuestType() == type; });
        if (ofType.empty()) Debugs::LogErrorFormat("Cannot find questData. questType: {0}", type);
        found.insert(found.end(), ofType.begin(), ofType.end());
    }
    return found;
}

QuestDataManager::List QuestDataManager::GetQuestDataList_ByRequestNpcID(int requestNpcID) const {
    return Where([=](const QuestData& quest) { return quest.request_npc_id == requestNpcID; });
}

QuestDataManager::List QuestDataManager::GetQuestDataList_ByDailyGroup(eQuestType type, int dailyGroupID) const {
    List group = Where([=](const QuestData& quest) {
        return dailyGroupID != 0 && quest.eQuestType() == type && quest.daily_group_id == dailyGroupID;
    });
    if (group.empty())
        Debugs::LogErrorFormat("Cannot find questData. QuestType:{0} DailyGroupID: {1}", static_cast<int>(type),
                               dailyGroupID);
    std::ranges::stable_sort(group, {}, &QuestData::relay_seq);
    return group;
}

QuestDataManager::List QuestDataManager::GetQuestDataList_ByQuestTypeAndLevelTo(eQuestType questType, int prev_level,
                                                                                int after_level) const {
    return Where([=](const QuestData& quest) {
        const int level = quest.quest_limit_lv;
        return quest.eQuestType() == questType && level > 0 && level >= prev_level && level <= after_level;
    });
}

std::vector<const GroupQuestData*> QuestDataManager::GetMainQuestBefore(const GroupQuestData& groupData) const {
    std::vector<const GroupQuestData*> chapters;
    for (const GroupQuestData* chapter : mainQuestGroupList) {
        chapters.push_back(chapter);
        if (chapter->ID == groupData.ID) break;
    }
    return chapters;
}

std::vector<const IQuestData*> QuestDataManager::GetQuestListStartingAt(int mapIndex) const {
    std::vector<const IQuestData*> entries = questDataList;
    std::erase_if(entries, [=](const IQuestData* entry) { return entry->requestMapIndex != mapIndex; });
    return entries;
}
