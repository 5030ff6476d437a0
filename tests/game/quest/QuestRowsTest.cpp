#include "ground/data/tables/quests/QuestDataManager.h"

#include "engine/Clock.h"
#include "ground/data/texts/cText.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"
#include "user/character/quests/CommonUtilQuests.h"

namespace {

using testing::ElementsAre, testing::EndsWith, testing::FieldsAre, testing::IsEmpty, testing::UnorderedElementsAre;

class QuestTest : public ChangedWorld {
protected:
    static constexpr auto quests = OrvaneDataManager::questDataManager;
    static const QuestData& Quest(int id) { return *quests->GetQuestData_ByQuestID(id); }

    /// The quest ids of each entry in the list. Each quest must know its entry and its position in it.
    static std::vector<std::vector<int>> Entries() {
        std::vector<std::vector<int>> entries;
        for (const IQuestData* entry : quests->questDataList) {
            EXPECT_EQ(entry->ID, std::ssize(entries));
            std::vector<int>& ids = entries.emplace_back();
            const auto singles = entry->isGroup ? static_cast<const GroupQuestData*>(entry)->childs
                                                : std::vector{*static_cast<const SingleQuestData*>(entry)};
            for (const SingleQuestData& each : singles) {
                EXPECT_EQ(each.ID, entry->ID);
                EXPECT_EQ(each.questData->translatedData, entry);
                EXPECT_EQ(each.questData->indexInGroup, entry->isGroup ? std::ssize(ids) : -1);
                ids.push_back(each.questData->quest_id);
            }
        }
        return entries;
    }
};

TEST(QuestRecordTest, Columns) { ExpectColumnOrder<QuestData>(); }

TEST(QuestRecordTest, RewardsAreGoldExperienceAndUsedSlots) {
    auto quest = RowOfPlaces<QuestData>();
    const GiftData first(33, 36, 39), third(35, 38, 41);
    EXPECT_THAT(quest.GetRewards(), ElementsAre(GiftData(E_GIFT_TYPE::GOLD, 0, 32), GiftData(E_GIFT_TYPE::EXP, 0, 31),
                                                first, GiftData(34, 37, 40), third));
    quest.reward_gold = quest.reward_exp = -1;
    quest.reward_type_2 = 0;
    EXPECT_THAT(quest.GetRewards(), ElementsAre(first, third));
    EXPECT_THAT(QuestData{}.GetRewards(), IsEmpty());
}

TEST(QuestRecordTest, PackageStepUsesTheFirstConditionOfItsRow) {
    auto row = RowOfPlaces<QuestData>();
    row.quest_complete_type_id_01 = 70000;
    EXPECT_THAT(row.AsQuestRwdPackageData(), FieldsAre(4464, 20, &row));
    EXPECT_THAT(row.AsLevelRwdPackageData(), FieldsAre(4464, 20, &row));
    EXPECT_EQ(row.AsQuestRwdPackageData().GetRewards(), row.GetRewards());
    EXPECT_EQ(row.AsLevelRwdPackageData().GetRewards(), row.GetRewards());
    EXPECT_THAT(QuestRewardPackageData::Null.GetRewards(), IsEmpty());
    EXPECT_THAT(LevelRewardPackageData::Null.GetRewards(), IsEmpty());
}

TEST_F(QuestTest, EventStartAndEndTimesAreExclusive) {
    Clock::Hold(DateTime(2020, 5, 1).ToUnixMilliseconds(), 0);
    const struct {
        const char *start, *end;
        bool acceptable, remains;
    } cases[] = {
        {"2020-04-30 23:59:59", "2020-05-01 00:00:01", true, true},
        {"2020-04-01", "2020-05-01 00:00:00", false, false},
        {"2020-05-01 00:00:00", "2020-06-01", true, false},
        {"2020-05-02", "2020-06-01", true, false},
        {"", "2020-06-01", true, false},
        {"2020-04-01", "never", false, false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(std::string(each.start) + " to " + each.end);
        QuestData quest{.quest_type = 8, .start_date = each.start, .end_date = each.end};
        EXPECT_EQ(quest.quest_acceptable_date(), each.acceptable);
        EXPECT_EQ(quest.RemainPeriod(), each.remains);
        quest.quest_type = 1;
        EXPECT_TRUE(quest.quest_acceptable_date());
    }
}

TEST_F(QuestTest, EachConditionHasALineAndTheLastNamesTheNpc) {
    QuestData quest = Quest(8002);
    const std::string mira = "Go to Brookfield: Mira the Grocer";
    EXPECT_THAT(quest.GetQuestCondition(1, 2),
                ElementsAre("Collect: Fresh Jelly (1/3)", "Defeat Meadow Bee (2/2)", mira));
    EXPECT_THAT(quest.GetQuestConditions(false),
                ElementsAre("Collect: Fresh Jelly (0/3)", "Defeat Meadow Bee (0/2)", mira));
    EXPECT_THAT(quest.GetQuestConditions(true),
                ElementsAre("Collect: Fresh Jelly (3/3)", "Defeat Meadow Bee (2/2)", mira));
    quest.quest_complete_type_01 = 0;
    EXPECT_THAT(quest.GetQuestCondition(2, 1), ElementsAre("Defeat Meadow Bee (1/2)", mira));
    EXPECT_THAT(errors.Take(), IsEmpty());
}

TEST_F(QuestTest, UnknownMapOrNpcHasAnEmptyName) {
    EXPECT_THAT((QuestData{.complete_map_index = 9907, .complete_npc_id = 5}).GetQuestConditions(false),
                ElementsAre("Go to : "));
    EXPECT_THAT(errors.Take(),
                UnorderedElementsAre("Cannot find mapData. StageID: 99, GroupID: 7", "Cannot find NpcDatas. 5"));
}

TEST_F(QuestTest, PortalQuestEndsWithTheMapBehindItsPortal) {
    QuestData quest = Quest(7901);
    for (const uint8_t type : {4, 5}) {
        quest.quest_type = type;
        EXPECT_EQ(quest.GetQuestConditions(false).back(), "Go to Whispering Woods");
    }
    quest.complete_map_index = 101;
    quest.complete_npc_id = 2; // this event isn't a portal
    EXPECT_EQ(quest.GetQuestConditions(false).back(), "Go to ");
    EXPECT_THAT(errors.Take(), ElementsAre("Cannot find the portal that quest 7901 opens."));
}

TEST_F(QuestTest, ConditionTextsNameTheirTarget) {
    ExpectError("Cannot find NpcDatas");
    ExpectError("Cannot find make data");
    using enum eQuestCompleteType;
    const std::string unknown = cText::GetText(260069);
    const std::tuple<eQuestCompleteType, int, std::string> cases[] = {
        {NONE, 7003, "Talk to Smith Harl"},
        {NONE, 1, "Talk to " + unknown},
        {HUNT, 1, "Defeat " + unknown + " (3/10)"},
        {GATHERING, 4, "Gather: Willow Meadow herb picking (3/10)"},
        {GATHERING, 5, "Gather: Willow Meadow " + unknown + " (3/10)"},
        {MAKE, 1, "Make Potion Pack (3/10)"},
        {MAKE, 999, "Make " + unknown + " (3/10)"},
        {TUTORIAL, 0, "Elder Tobin"},
        {PLAY_PVP, 0, unknown},
    };
    for (const auto& [kind, id, line] : cases)
        EXPECT_EQ(CommonUtil::GetQuestConditionFormat(kind, id, 0, 102, 107001, true, 3, 10), line);
    EXPECT_EQ(CommonUtil::GetQuestConditionFormat(HUNT, 5001, 0, 0, 0, false, 3, 10), "Defeat Green Slime ({0}/{1})");
}

TEST_F(QuestTest, PackageStepsAreSortedAndArentQuests) {
    SetRows("QuestData", "quest_id, quest_type, quest_complete_type_id_01",
            "(1, 10, 2), (2, 11, 9), (3, 10, 1), (4, 11, 3)");
    Read(quests);
    const auto& rows = quests->originQuestDataList();
    EXPECT_THAT(quests->questRwdPackageDataList, ElementsAre(FieldsAre(1, 0, &rows[2]), FieldsAre(2, 0, &rows[0])));
    EXPECT_THAT(quests->levelRwdPackageDataList, ElementsAre(FieldsAre(3, 0, &rows[3]), FieldsAre(9, 0, &rows[1])));
    EXPECT_FALSE(quests->GetQuestData_ByQuestID(1));
    EXPECT_FALSE(quests->GetQuestData_ByQuestID(2));
    EXPECT_THAT(Entries(), IsEmpty());
}

TEST_F(QuestTest, ListHasDailyGroupsThenChaptersThenSingleQuests) {
    ExpectError("The dates of the event quest");
    SetRows("QuestData", "quest_id, quest_type, daily_group_id, relay_seq, chapter_id, next_quest_id",
            "(80, 8, 5, 1, 0, 0), (81, 8, 5, 2, 0, 0), (60, 7, 1, 1, 0, 0), (20, 2, 0, 0, 0, 0),"
            "(73, 7, 5, 3, 0, 0), (71, 7, 5, 1, 0, 0), (72, 7, 5, 2, 0, 0), (75, 7, 2, 1, 0, 0), (76, 7, 2, 2, 0, 0),"
            "(4, 1, 0, 0, 2, 0), (2, 1, 0, 0, 1, 3), (1, 3, 0, 0, 1, 2), (3, 1, 0, 0, 2, 4), (9, 1, 0, 0, 1, 9)");
    Read(quests);
    EXPECT_EQ(Entries(), (std::vector<std::vector<int>>{{71, 72, 73}, {75, 76}, {80, 81}, {1, 2}, {3, 4}, {20}, {60}}));
    EXPECT_THAT(quests->mainQuestGroupList, ElementsAre(quests->questDataList[3], quests->questDataList[4]));
    EXPECT_FALSE(Quest(9).translatedData); // quest 9 isn't part of the story
}

TEST_F(QuestTest, QuestsAreFoundByTypeAndOtherProperties) {
    using enum eQuestType;
    const auto ids = [](const QuestDataManager::List& list) {
        std::vector<int> found;
        for (const QuestData* quest : list) found.push_back(quest->quest_id);
        return found;
    };
    EXPECT_THAT(ids(quests->GetQuestDataList_ByQuestType({EVENT, QUEST_REWARD_PACKAGE_DATA, SUB})),
                ElementsAre(8201, 8051, 8401, 8451));
    EXPECT_THAT(ids(quests->GetQuestDataList_ByRequestNpcID(7003)),
                ElementsAre(8004, 8051, 8518, 8013, 8014, 8023, 8032, 8703, 8710, 8704, 8705, 8706));
    EXPECT_THAT(ids(quests->GetQuestDataList_ByDailyGroup(DAILY, 3)), ElementsAre(8111, 8112, 8113));
    EXPECT_THAT(quests->GetQuestDataList_ByDailyGroup(EVENT, 3), IsEmpty());
    EXPECT_THAT(ids(quests->GetQuestDataList_ByQuestTypeAndLevelTo(MAIN, 2, 4)), ElementsAre(8003, 8004, 8005));
    EXPECT_EQ(quests->GetMainQuestData_ByQuestTitleCount(4), &Quest(8004));
    EXPECT_EQ(quests->GetQuestData_FieldOpen_ByStep(HIDDEN_FIELD_OPEN, 1), &Quest(7911));
    EXPECT_FALSE(quests->GetQuestData_FieldOpen_ByStep(MAIN, 1));
    EXPECT_THAT(errors.Take(), ElementsAre("Cannot find questData. questType: QUEST_REWARD_PACKAGE_DATA",
                                           "Cannot find questData. QuestType:8 DailyGroupID: 3"));

    const auto& chapters = quests->mainQuestGroupList;
    EXPECT_THAT(quests->GetMainQuestBefore(*chapters.at(0)), ElementsAre(chapters[0]));
    EXPECT_EQ(quests->GetMainQuestBefore(static_cast<const GroupQuestData&>(*Quest(8111).translatedData)), chapters);
    EXPECT_THAT(quests->GetQuestListStartingAt(103), ElementsAre(Quest(7911).translatedData));
}

TEST_F(QuestTest, LastStoryQuestStartsNoChapter) {
    const std::string columns = "quest_id, quest_type, chapter_id, next_quest_id";
    SetRows("QuestData", columns, "(1, 1, 7, 2), (2, 1, 7, 3), (3, 1, 8, 0)");
    Read(quests);
    EXPECT_THAT(Entries(), ElementsAre(ElementsAre(1, 2, 3)));
    SetRows("QuestData", columns, "(1, 1, 7, 2), (2, 1, 8, 3), (3, 1, 8, 0)");
    Read(quests);
    EXPECT_THAT(Entries(), ElementsAre(ElementsAre(1), ElementsAre(2, 3)));
    EXPECT_THAT(errors.Take(), ElementsAre(EndsWith(". 7"))); // a group with a single quest
    SetRows("QuestData", columns, "(0, 1, 7, 0)");            // the quest's next quest is itself
    Read(quests);
    EXPECT_THAT(Entries(), ElementsAre(ElementsAre(0)));
    EXPECT_THAT(errors.Take(), ElementsAre(EndsWith(". 7")));
}

TEST_F(QuestTest, EntriesHaveNamesAndStayValidAfterReadingAgain) {
    const QuestData& jelly = Quest(8002);
    Read(quests);
    const auto& chapter = static_cast<const GroupQuestData&>(*jelly.translatedData);
    EXPECT_EQ(chapter.name(), "[Main] First Steps");
    EXPECT_EQ(chapter.childs.at(1).name(), "[Main] 2. Jelly for Mira");
    EXPECT_EQ(chapter.childs.at(1).description(), "Mira needs fresh jelly for her potions.");
    const IQuestData& patrol = *Quest(8101).translatedData;
    EXPECT_EQ(patrol.name(), "[Daily] Daily Patrol");
    EXPECT_EQ(std::tuple(patrol.requestMapIndex, patrol.consumingID, patrol.maxCount, patrol.levelLimit),
              std::tuple(101, 1, 4, 2));
    EXPECT_EQ(Quest(8201).translatedData->from, DateTime(2020, 1, 1));
    EXPECT_EQ(Quest(8201).translatedData->to, DateTime(2099, 1, 1));
}

} // namespace
