#include "features/events/titles/TitleChecks.h"
#include "ground/data/tables/quests/TitleDataManager.h"

#include "engine/Clock.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/quests/QuestData.h"
#include "tests/support/ground/ColumnOrder.h"
#include "tests/support/ground/SampleWorld.h"
#include "user/account/AccountDataManager.h"
#include "user/character/UserCharacterData.h"

namespace {

using testing::ElementsAre, testing::SizeIs;

class TitleTest : public SampleWorld {
protected:
    UserCharacterData character;

    static const TitleData& Title(int id) { return *TitleDataManager::Instance()->GetTitleDataByID(id); }
    bool Earned(int id) {
        std::vector<bool> answers;
        CheckAvailable(Title(id), character, [&](bool earned) { answers.push_back(earned); });
        EXPECT_THAT(answers, SizeIs(1));
        return answers.at(0);
    }
};

TEST(TitleRecordTest, ColumnsAreReadIntoTheirFields) { ExpectColumnOrder<TitleData>(); }

TEST(TitleRecordTest, GradeHasAFrameAndAColour) {
    const TitleData::Grade* fifth = TitleData{.title_grade = 5}.TitleGrade();
    EXPECT_EQ(fifth->TemplateSpriteName(), "c_window_229");
    EXPECT_EQ(fifth->TitleColor, (Color{1, 60 / 255.f, 55 / 255.f, 1}));
    EXPECT_EQ(TitleData{.title_grade = 9}.TitleGrade(), &*TitleData::Grade::NONE);
}

TEST_F(TitleTest, TitlesAreEarnedWhenCountsReachTheirLimit) {
    const auto account = OrvaneDataManager::accountDataManager;
    const auto earned = [&] { return std::vector{Earned(1), Earned(3), Earned(103)}; };
    character.SetLevel(9);
    account->FieldBossKillCount = 4;
    account->TotalNameChangeCount = 1;
    EXPECT_THAT(earned(), ElementsAre(false, false, false));
    character.SetLevel(10);
    EXPECT_THAT(earned(), ElementsAre(true, false, false));
    account->FieldBossKillCount = 5;
    EXPECT_THAT(earned(), ElementsAre(true, true, false));
    account->TotalNameChangeCount = 2;
    EXPECT_THAT(earned(), ElementsAre(true, true, true));
}

TEST_F(TitleTest, StoryTitleIsEarnedAfterItsQuest) {
    QuestData side{.name_id = 101001, .quest_title_count = 9, .complete_map_index = 101, .complete_npc_id = 7001};
    QuestData story = side;
    story.quest_title_count = 2;
    const auto held = std::make_shared<DCharQuest>(eQuestPositionType::SUB_1, &side, -1, 0.f);
    character.CharQuestInfo.Init({held, std::make_shared<DCharQuest>(eQuestPositionType::MAIN, &story, -1, 0.f)});
    EXPECT_FALSE(Earned(2));
    story.quest_title_count = 3;
    EXPECT_TRUE(Earned(2));

    std::string error;
    character.CharQuestInfo.OnErrorOccurred.Add(nullptr, [&](const std::string& message) { error = message; });
    character.CharQuestInfo.Init({held});
    EXPECT_TRUE(Earned(2));
    EXPECT_EQ(error, "Cannot find Quest on Character Quest List. MAIN");
}

TEST_F(TitleTest, GrantedTitleIsStoredAsABit) {
    using Bits = std::vector<uint8_t>;
    for (const auto& [bits, earned] : {std::pair(Bits{0x00, 0x02}, true), {{0xFF, 0xFD}, false}, {{0xFF}, false}}) {
        character.achievedTitleInfo = bits;
        EXPECT_EQ(Earned(101), earned);
    }
}

TEST_F(TitleTest, WeddingDayCountsAsTheFirstDay) {
    Clock::Hold();
    character.CurrentUserMarryInfo = {.IsMarried = true, .WeddingDate = ServerTime().AddDays(-6)};
    EXPECT_FALSE(Earned(102));
    Clock::Advance(1);
    EXPECT_TRUE(Earned(102));
    character.CurrentUserMarryInfo.IsMarried = false;
    EXPECT_FALSE(Earned(102));
}

TEST_F(TitleTest, UnknownConditionNeverCallsBack) {
    CheckAvailable(TitleData{.title_type = 5}, character, [](bool) { ADD_FAILURE(); });
}

TEST_F(TitleTest, ZeroMeansNoTitle) {
    EXPECT_FALSE(IsWornBy(character, TitleData{}));
    character.SetCallNameID(2);
    EXPECT_TRUE(IsWornBy(character, Title(2)));
    EXPECT_FALSE(IsWornBy(character, Title(1)));
}

} // namespace
