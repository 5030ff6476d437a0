/*
 * Builds the rows of the quest lists from the quests the character holds and those offered nearby.
 * Main quests are listed by chapter. The other lists start with InProgress and then pass through
 * Offer, which adds what can be started and marks what can't yet be accepted. ChildrenOf later
 * expands a row, relying on the progress and the option stored there. Nothing is kept between
 * calls, so each list reflects the state at the time of the call.
 */
#include "features/quests/QuestLists.h"

#include "game/world/GameSettingsManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

#include <algorithm>
#include <functional>
#include <ranges>

using enum eQuestType;
using Quest = std::shared_ptr<DCharQuest>;
using Rows = std::vector<QuestSlotData>;
using Entries = std::vector<const IQuestData*>;

static const CharacterQuestInfo& Held() { return OwnData().CharQuestInfo; }

// Without a current main quest that belongs to a chapter, the list is empty, earlier chapters
// included.
Rows QuestLists::MainQuests() {
    const Quest current = Held().GetDCharQuest(eQuestPositionType::MAIN, false);
    const IQuestData* chapter = current ? current->Data->translatedData : nullptr;
    if (!chapter || !chapter->isGroup) return {};
    // Applies only to a chapter's first quest. With a limit of 30 and a level of 28 the whole
    // chapter is left out, but from its second quest on it stays listed.
    const bool isTooEarly = current->Data->indexInGroup == 0 && OwnData().Level() < current->Data->quest_limit_lv;
    Rows rows;
    const auto& thisChapter = static_cast<const GroupQuestData&>(*chapter);
    const auto chapters = QuestDataManager::Instance()->GetMainQuestBefore(thisChapter);
    for (const GroupQuestData* each : chapters | std::views::reverse) {
        const bool isCurrent = each->ID == chapter->ID;
        if (isCurrent && isTooEarly) continue;
        // The option is Complete even for the current chapter, but ChildrenOf ignores it for a row
        // that has progress data.
        rows.push_back({each, isCurrent ? current : nullptr, ProgressAssertOption::Complete});
    }
    return rows;
}

// Quests without translatedData are skipped, because Offer reads the ID of every row's entry.
static Rows InProgress(bool (*belongs)(eQuestType)) {
    Rows rows;
    for (const Quest& quest : Held().GetDCharQuestList())
        if (belongs(quest->Data->eQuestType()) && quest->Data->translatedData)
            rows.push_back({quest->Data->translatedData, quest});
    return rows;
}

/// Adds the offered quests, except those that are already in the rows.
static void Offer(Rows& rows, const Entries& offered, const std::function<bool(const IQuestData&)>& isTakeable) {
    const auto held = std::ranges::subrange(rows.begin(), rows.end()) |
                      std::views::transform([](const QuestSlotData& row) { return row.questData->ID; });
    // Copied before any row is added: the view above reads through iterators into `rows`, which
    // push_back may invalidate.
    const std::vector<int> ids(held.begin(), held.end());
    for (const IQuestData* entry : offered) {
        if (std::ranges::count(ids, entry->ID)) continue;
        // An offer that can't be taken is still listed, but as Unacceptable. A level limit of 30
        // does this at level 29, whatever isTakeable says.
        const bool takeable = OwnData().Level() >= entry->levelLimit && isTakeable(*entry);
        rows.push_back({entry, nullptr, takeable ? ProgressAssertOption::None : ProgressAssertOption::Unacceptable});
    }
}

/// The quests that start in this map's town.
static Entries OfTown(eQuestType type) {
    const MAPDATA* here = GameSettingsManager::Instance()->CurCurMapData();
    // Without a map, or on one with no return map, there is no town and so nothing to offer.
    if (!here || here->ReturnMapIndex == 0) return {};
    Entries entries = QuestDataManager::Instance()->GetQuestListStartingAt(here->ReturnMapIndex);
    std::erase_if(entries, [=](const IQuestData* entry) { return entry->questType != type; });
    return entries;
}

// With a maxCount of 3, two uses leave the quest available and three don't.
static bool IsLeftToday(const IQuestData& entry) {
    return Held().GetQuestConsumeCount(entry.consumingID) < entry.maxCount;
}

Rows QuestLists::DailyQuests() {
    Rows rows = InProgress([](eQuestType type) { return type == DAILY; });
    // Once the daily allowance has run out, the offers remain visible but none can be accepted.
    // Quests in progress are not affected.
    const bool ranOut = Held().IsDailyQuestRanOut();
    Offer(rows, OfTown(DAILY), [=](const IQuestData& entry) { return !ranOut && IsLeftToday(entry); });
    return rows;
}

Rows QuestLists::NormalQuests() {
    // Takes in progress every type not named here, while the offers below are limited to SUB.
    Rows rows =
        InProgress([](eQuestType type) { return type != MAIN && type != TUTORIAL && type != DAILY && type != EVENT; });
    Offer(rows, OfTown(SUB), [](const IQuestData&) { return true; });
    return rows;
}

/// Some event quests can be started wherever their NPC is.
static void AddOfNpcsHere(Entries& entries) {
    const MAPDATA* here = GameSettingsManager::Instance()->CurCurMapData();
    if (!here || here->ReturnMapIndex == 0) return;
    for (const MAPEVENT* each : MapDataManager::Instance()->GetDataList_MAPEVENT(here->Stage, here->Group)) {
        if (each->eEventType() != eMAPEVENTType::NPC) continue;
        // A request_map_index of 0 means that the quest is tied to no map, so OfTown can't be
        // relied on to find it.
        for (const QuestData* quest : QuestDataManager::Instance()->GetQuestDataList_ByRequestNpcID(each->EventTypeID))
            if (quest->request_map_index == 0 && quest->eQuestType() == EVENT && quest->translatedData)
                entries.push_back(quest->translatedData);
    }
}

Rows QuestLists::EventQuests() {
    Rows rows = InProgress([](eQuestType type) { return type == EVENT; });
    Entries entries = OfTown(EVENT);
    AddOfNpcsHere(entries);
    const DateTime now = ServerTime();
    // Both ends of the period are inclusive. Filtering before Offer removes quests outside their
    // period altogether instead of listing them as Unacceptable, and leaves held ones alone.
    std::erase_if(entries, [=](const IQuestData* entry) { return entry->from > now || entry->to < now; });
    const bool ranOut = Held().IsEventQuestRanOut();
    Offer(rows, entries, [=](const IQuestData& entry) { return !ranOut && IsLeftToday(entry); });
    return rows;
}

// The row's entry must be a group, as the cast doesn't check it. Callers have to test isGroup
// first.
std::vector<QuestLists::Child> QuestLists::ChildrenOf(const QuestSlotData& row) {
    const auto& group = static_cast<const GroupQuestData&>(*row.questData);
    // Story groups reveal nothing beyond the current quest, and not even that one while the
    // character's level is below its limit.
    const bool isStory = group.questType == MAIN || group.questType == TUTORIAL;
    // Used only for a row without progress data, where every child gets the same state.
    const ProgressOption others = row.progressAssertOption == ProgressAssertOption::Complete ? ProgressOption::Complete
                                  : row.progressAssertOption == ProgressAssertOption::Unacceptable
                                      ? ProgressOption::Unacceptable
                                      : ProgressOption::None;
    std::vector<Child> children;
    // True until the current quest is met. If that is the second of four, the states are Complete,
    // Uncomplete, None, None; in a story the list ends after the second.
    bool isPast = true;
    for (const SingleQuestData& each : group.childs) {
        if (!row.progressData) {
            children.push_back({&each, others});
            continue;
        }
        const QuestData& current = *row.progressData->Data;
        if (each.questData->quest_id != current.quest_id) {
            children.push_back({&each, isPast ? ProgressOption::Complete : ProgressOption::None});
            continue;
        }
        // The story's last entry only marks its end.
        if (isStory && (OwnData().Level() < current.quest_limit_lv || current.next_quest_id == 0)) break;
        children.push_back({&each, ProgressOption::Uncomplete});
        isPast = false;
        if (isStory) break;
    }
    return children;
}
