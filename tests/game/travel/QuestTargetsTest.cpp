#include "game/quest/tracker/TrackerLines.h"
#include "ground/data/tables/events/CollectData.h"
#include "ground/data/tables/quests/QuestData.h"
#include "tests/game/world/MapWorld.h"
#include "tests/support/ground/LoggedErrors.h"
#include "user/character/quests/CommonUtilQuests.h"
#include "user/character/quests/DCharQuest.h"

namespace {

using QuestTargetsTest = MapWorld;

auto EventOf(const std::shared_ptr<MapNodeLeap>& leap) {
    const auto& event = dynamic_cast<const MapNodeEventLeap&>(*leap);
    return std::tuple(event.MapIndex, event.MapEventType, event.MapEventID, event.MapIndexOfEvent);
}

TEST_F(QuestTargetsTest, QuestWithoutAMapStartsFromTheCurrentMap) {
    Enter(102);
    QuestData quest{};
    quest.request_npc_id = 7;
    quest.complete_npc_id = 8;
    quest.complete_map_index = 103;
    EXPECT_EQ(EventOf(CommonUtil::GetQuestRequestNode(&quest)), std::tuple(102, eMAPEVENTType::NPC, 7, 0));
    EXPECT_EQ(EventOf(CommonUtil::GetQuestCompleteNode(&quest)), std::tuple(103, eMAPEVENTType::NPC, 8, 103));
    quest.quest_type = static_cast<uint8_t>(eQuestType::HIDDEN_FIELD_OPEN);
    EXPECT_EQ(EventOf(CommonUtil::GetQuestCompleteNode(&quest)), std::tuple(103, eMAPEVENTType::PORTAL, 8, 103));
}

TEST_F(QuestTargetsTest, ConditionLeadsToItsTargetOrAtLeastItsMap) {
    QuestData quest{};
    quest.quest_id = 5;
    quest.quest_progress_map_index = 101;
    quest.quest_progress_map_index_02 = 103;
    quest.quest_complete_type_02 = static_cast<uint8_t>(eQuestCompleteType::COLLECT);
    quest.quest_complete_type_id_02 = 44;

    const auto hunt = std::dynamic_pointer_cast<MapNodeMobLeap>(CommonUtil::GetQuestProcessNode(&quest, 2));
    ASSERT_TRUE(hunt);
    EXPECT_EQ(std::pair(hunt->MapIndex, hunt->MobID), std::pair(103, 44));
    for (int number : {1, 2, 3})
        EXPECT_EQ(CommonUtil::IsSameCompleteType(&quest, number, eQuestCompleteType::COLLECT, 44), number == 2);

    ExpectError("Cannot find quest process node. (5:1)");
    const auto walk = std::dynamic_pointer_cast<MapNodeXYLeap>(CommonUtil::GetQuestProcessNode(&quest, 1));
    ASSERT_TRUE(walk);
    EXPECT_EQ(walk->MapIndex, 101);
}

TEST_F(QuestTargetsTest, GatheringLeadsToTheFirstMatchingPointOfTheMap) {
    // Turns Brookfield's first three NPCs into a tree and two ore veins. The portal stays.
    const auto events = maps->GetDataList_MAPEVENT(1, 1);
    for (int index = 1; const int point : {3, 2, 2}) {
        auto& event = const_cast<MAPEVENT&>(*events.at(index++));
        event.EventType = static_cast<int>(eMAPEVENTType::GATHERING);
        event.EventTypeID = point;
    }
    QuestData quest{};
    quest.quest_id = 5;
    quest.quest_progress_map_index = 101;
    quest.quest_complete_type_01 = static_cast<uint8_t>(eQuestCompleteType::GATHERING);
    quest.quest_complete_type_id_01 = 2;
    EXPECT_EQ(EventOf(CommonUtil::GetQuestProcessNode(&quest, 1)),
              std::tuple(101, eMAPEVENTType::GATHERING, events[2]->No, 0));

    ExpectError("Cannot find quest process node. (5:1)");
    quest.quest_complete_type_id_01 = 1; // the portal has the same number as a fishing point
    EXPECT_TRUE(std::dynamic_pointer_cast<MapNodeXYLeap>(CommonUtil::GetQuestProcessNode(&quest, 1)));
}

TEST_F(QuestTargetsTest, ConditionShowsItsCountUntilReached) {
    QuestData data{};
    data.name_id = data.quest_complete_desc_id_01 = 260086; // the text "Main"
    data.quest_complete_type_01 = static_cast<uint8_t>(eQuestCompleteType::COLLECT);
    data.quest_complete_count_01 = 10;
    data.quest_complete_type_02 = static_cast<uint8_t>(eQuestCompleteType::ARRIVED);
    data.quest_complete_type_id_02 = data.complete_map_index = 103;
    data.quest_progress_map_index = data.quest_progress_map_index_02 = 103;
    ASSERT_FALSE(maps->NpcMapEventList.empty());
    data.complete_npc_id = maps->NpcMapEventList.front()->EventTypeID;
    EXPECT_EQ(CommonUtil::GetQuestConditionText(1, &data), "Collect: Main");
    EXPECT_EQ(CommonUtil::GetQuestConditionText(2, &data), "Go to " + maps->GetMAPDataByMapIndex(103)->Name);

    for (const auto& [count, line] : {std::pair(3, "Main (3/10)"), std::pair(10, "Main (collected)")}) {
        const DCharQuest quest(eQuestPositionType::MAIN, &data, eQuestState::PROCESS, count, 0);
        EXPECT_EQ(CommonUtil::GetQuestConditionText(1, quest), line);
    }
}

TEST_F(QuestTargetsTest, GatheringTextNamesItsKind) {
    const std::tuple<eGatherType, const char*, const char*> kinds[] = {
        {eGatherType::Fishing, "Whispering Woods fishing", "Fish in"},
        {eGatherType::Mining, "Whispering Woods mining", "Mine in"},
        {eGatherType::Logging, "Whispering Woods woodcutting", "Cut wood in"},
        {eGatherType::Herb, "Whispering Woods herb picking", "Pick herbs in"}};
    constexpr auto gathering = eQuestCompleteType::GATHERING;
    for (const auto& [kind, task, line] : kinds) {
        QuestData quest{};
        quest.quest_complete_type_01 = static_cast<uint8_t>(gathering);
        quest.quest_complete_type_id_01 = static_cast<int>(kind);
        quest.quest_progress_map_index = 103;
        EXPECT_THAT(CommonUtil::GetQuestConditionFormat(gathering, static_cast<int>(kind), 0, 103, 0, true, 0, 3),
                    testing::HasSubstr(task));
        EXPECT_THAT(TrackerLines::Condition(quest, 1), testing::StartsWith(line));
    }
}

} // namespace
