/*
 * Checks how NPC rows and their talk lines become the records the game uses, and how names are
 * drawn for random characters. A talk is stored as linked lines, each giving the number of the
 * next; reading the NPC table follows these links, so NPC and talk rows have to be in place before
 * Read is called. Bad links, loops and unknown numbers are logged and leave the rest usable, and
 * the tests check the exact messages through the fixture's error list.
 */
#include "ground/data/tables/npcs/NPCDataManager.h"

#include "engine/Numbers.h"
#include "ground/data/tables/npcs/RandomCharNameDataManager.h"
#include "ground/data/tables/sound/SoundDataManager.h"
#include "ground/data/texts/CustomUtilsText.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"

namespace {

using testing::_, testing::AllOf, testing::Each, testing::ElementsAre, testing::Gt, testing::IsEmpty, testing::Lt,
    testing::NotNull, testing::Pair, testing::SizeIs;

// Reduces a talk to its line numbers in order, so that a failed check prints readable numbers
// instead of pointers.
std::vector<int> Numbers(const NpcTalk& talk) {
    std::vector<int> numbers;
    for (const NpcTalkData* line : talk) numbers.push_back(line->No);
    return numbers;
}

class NpcTest : public ChangedWorld {
protected:
    static constexpr auto npcs = OrvaneDataManager::npcDataManager;
};

TEST(NpcRecordTest, Columns) {
    using enum eNPCEventType;
    ExpectColumnOrder<NpcData>();
    ExpectColumnOrder<NpcTalkData>();
    // The table and its columns are named differently from the struct and its fields, so the
    // differing names are passed in.
    ExpectColumnOrder<RandomCharNameData>("RandNameData",
                                          {{"id", "rand_id"}, {"name", "rand_name"}, {"randRate", "rand_rate"}});
    // Event types and their talks alternate in the row: the talks sit in columns 7, 9, 11 and 13,
    // and the types in the columns just before them.
    const auto npc = RowOfPlaces<NpcData>();
    EXPECT_THAT(npc.GetEventTypes(), ElementsAre(CRAFT_EQUIP, TOWN_WARP, FURNI_SHOP_SELL, HOUSING_RANKING));
    EXPECT_THAT(npc.GetEventTalkIDs(), ElementsAre(7, 9, 11, 13));
}

TEST(NpcRecordTest, NightmareFunctionInAnyColumnMakesANightmareNpc) {
    // 15 and 18 lie just outside the two nightmare functions, 16 and 17, so this catches a range
    // that is one too wide at either end.
    EXPECT_FALSE((NpcData{.EventType1 = 15, .EventType2 = 3, .EventType3 = 18}).IsNightmareNPC());
    EXPECT_TRUE(NpcData{.EventType1 = 16}.IsNightmareNPC());
    EXPECT_TRUE(NpcData{.EventType4 = 17}.IsNightmareNPC());
}

TEST_F(NpcTest, NpcHasItsNameTalksAndSound) {
    const NpcDatas& mira = *npcs->GetNpcDatas(7001);
    EXPECT_EQ(CustomUtils::GetNpcName(&mira), "Mira the Grocer");
    EXPECT_THAT(Numbers(mira.baseTalkData), ElementsAre(101, 102));
    EXPECT_THAT(Numbers(mira.mainTalkData), ElementsAre(103));
    EXPECT_THAT(Numbers(mira.questTalkData), ElementsAre(104));
    // The type and talk arrays share their index: entry 2 of one belongs to entry 2 of the other.
    // The talk holds the table's own line, not a copy.
    EXPECT_EQ(mira.evtTypeArr[2], eNPCEventType::STORAGE);
    EXPECT_THAT(mira.evtTalkArr[2], ElementsAre(npcs->GetNpcTalkData(107)));
    EXPECT_THAT(mira.m_nSoundEffectData, AllOf(NotNull(), SoundDataManager::Instance()->GetSoundDataByCondition(34)));
    EXPECT_EQ(NpcTalkData(107002, 150201).NpcName(), "Elder Tobin");
}

TEST_F(NpcTest, TalkEndsAtZeroAMissingLineOrALoop) {
    // This NPC has no talks, so reading it logs nothing that could be mistaken for an error of the
    // first case.
    SetRows("NpcData", "No", "(1)");
    SetRows("NpcTalkData", "No, EventTypeID1",
            "(10, 11), (11, 12), (12, 0), (20, 21), (21, 99), (30, 30), (40, 41), (41, 42), (42, 41)");
    Read(npcs);
    const struct {
        int start;
        std::vector<int> lines;
        std::vector<std::string> errors;
    } cases[] = {
        {10, {10, 11, 12}},
        {0, {0}},
        {20, {20, 21}, {"Cannot find NpcTalkData. 99"}},
        {99, {}, {"Cannot find NpcTalkData. 99"}},
        {30, {30}, {"The talk that starts at NpcTalkData 30 comes back to line 30."}},
        {40, {40, 41, 42}, {"The talk that starts at NpcTalkData 40 comes back to line 41."}},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(Numbers(npcs->GetTalkChain(each.start)), each.lines);
        EXPECT_EQ(errors.Take(), each.errors);
    }
}

TEST_F(NpcTest, BrokenTalksStillLoadAndTheGreetingIsNeverEmpty) {
    SetRows("NpcData", "No, BaseTalkID, MainTalkID, QuestTalkID, sound_id", "(1, 98, 99, 10, 777)");
    SetRows("NpcTalkData", "No, EventTypeID1", "(10, 11), (11, 10)");
    Read(npcs);
    const NpcDatas& npc = *npcs->GetNpcDatas(1);
    EXPECT_THAT(Numbers(npc.baseTalkData), ElementsAre(0));
    EXPECT_THAT(npc.mainTalkData, IsEmpty());
    EXPECT_THAT(Numbers(npc.questTalkData), ElementsAre(10, 11));
    EXPECT_FALSE(npc.m_nSoundEffectData);
    EXPECT_THAT(errors.Take(), SizeIs(3)); // no error for the missing sound
}

TEST_F(NpcTest, MostImportantFunctionDefinesTheNpcsType) {
    using enum eNPCEventType;
    // The type follows a ranking, not the column or the size of the number: the first NPC has 11,
    // 6 and 5, and 6 wins although it stands third and is neither the largest nor the smallest.
    SetRows("NpcData", "No, EventType1, EventType2, EventType3, EventType4",
            "(1, 11, 0, 6, 5), (2, 17, 16, 1, 0), (3, 0, 0, 0, 0), (4, 0, 0, 0, 11)");
    Read(npcs);
    EXPECT_EQ(npcs->GetNpcDatas(1)->type, CRAFT_EQUIP);
    EXPECT_EQ(npcs->GetNpcDatas(2)->type, NIGHTMARE_QUEST_WHITE);
    EXPECT_EQ(npcs->GetNpcDatas(3)->type, NONE);
    EXPECT_EQ(npcs->GetNpcDatas(4)->type, JOB_ADVANCE);
}

TEST_F(NpcTest, UnknownNumberIsLoggedUnlessTheCallerHandlesIt) {
    int misses = 0;
    EXPECT_TRUE(npcs->GetNpcDatas(7001, [&] { misses++; }));
    EXPECT_FALSE(npcs->GetNpcDatas(7, [&] { misses++; }));
    // A null callback silences the miss entirely, while leaving the argument out, as for 8, logs
    // it.
    EXPECT_FALSE(npcs->GetNpcDatas(7, nullptr));
    EXPECT_EQ(misses, 1);
    EXPECT_FALSE(npcs->GetNpcDatas(8));
    EXPECT_FALSE(npcs->GetNpcData(9));
    EXPECT_THAT(errors.Take(), ElementsAre("Cannot find NpcDatas. 8", "Cannot find NpcData. 9"));
}

TEST_F(NpcTest, RandomNamesAreEquallyLikelyAtAnyRate) {
    const auto names = OrvaneDataManager::randomCharNameDataManager;
    // The fixed seed makes the draws repeatable. With five equally likely names, 1000 draws give
    // about 200 each, and the limits allow 60 either way, so a name favoured by its rate would
    // fall outside them.
    Random::SetSeed(1);
    std::map<std::string, int> drawn;
    for (int i = 0; i < 1000; i++) drawn[names->GetRandCharName()->name]++;
    EXPECT_THAT(drawn, AllOf(SizeIs(5), Each(Pair(_, AllOf(Gt(140), Lt(260))))));

    OrvaneDB::Instance().GameDB()->DeleteAll("RandNameData");
    Read(names);
    // An empty table gives null, so callers must check before they read the name.
    EXPECT_FALSE(names->GetRandCharName());
}

} // namespace
