#include "game/director/BattleDisplay.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/game/npc/oldtalk/OldTalkWorld.h"

#include <random>

using testing::ElementsAre, testing::IsEmpty, testing::StartsWith;

class OldTalkTest : public OldTalkWorld {
protected:
    static constexpr Color Lit{1, 1, 1, 1}, Grey{0.5f, 0.5f, 0.5f, 1}, Clear{0, 0, 0, 0};
    static bool IsFading() { return BattleDisplay::Instance()->bd_FadeEffect.IsPlaying(); }
    std::pair<Color, Color> Portraits() const {
        return {View().cutInArr[0].sprite->Color(), View().cutInArr[1].sprite->Color()};
    }
    std::pair<Color, float> Mask() const {
        return {View().colorMask->Color(), View().colorMask->Object().LocalPosition().z};
    }
};

TEST_F(OldTalkTest, LineIsTypedAndATapFinishesItThenContinues) {
    Join();
    Play(1101);
    const std::string whole = Text(151101);
    for (int i = 0; i < 10; i++) Step(0.021);
    EXPECT_THAT(whole, StartsWith(Line()));
    EXPECT_NEAR(static_cast<double>(Line().size()), 11, 2);
    TapAnywhere();
    EXPECT_EQ(View().talkTMesh->Text(), whole);
    Wait(0.5);
    EXPECT_EQ(Portraits(), std::pair(Clear, Lit));

    for (int touch = 0; touch < 3; touch++) { // three taps finish two lines
        TapAnywhere();
        Wait(0.5);
    }
    EXPECT_EQ(Read("nameTMesh"), "Arin");
    EXPECT_EQ(Portraits(), std::pair(Lit, Grey));
    Wait(4);
    Picture("oldtalk_two");
    EXPECT_FALSE(Sees("Skip"));
    TapAnywhere(); // only a tap on the close button closes the dialogue
    EXPECT_THAT(Heard(), IsEmpty());
    Tap("Close");
    EXPECT_THAT(Heard(), ElementsAre("ended"));
    ExpectBackInTheField();
}

TEST_F(OldTalkTest, ScenarioPlaysItsChainsInOrder) {
    Join();
    Wait(4);
    Open({{2001, 2021}, {2031}});
    ReadOn();
    Wait(3);
    EXPECT_EQ(Portraits().second, Clear);
    EXPECT_EQ(View().nameTMesh->Text(), "");
    EXPECT_EQ(View().imageHolder.sprite->Color(), Lit);
    Picture("oldtalk_scene");

    TapAnywhere();
    Wait(3);
    EXPECT_THAT(Line(), StartsWith("That scout was Nell's grandmother, Arin. We have her to"));
    EXPECT_EQ(std::tuple(Portraits().second, View().imageHolder.sprite->Color(), Mask().first),
              std::tuple(Lit, Clear, Clear));
    EXPECT_EQ(View().background->Color(), (Color{1, 1, 1, 0.5f}));
    Picture("oldtalk_line");

    TapAnywhere();
    Wait(1.5);
    EXPECT_THAT(Buttons(), ElementsAre("Go on", "Close"));
    Picture("oldtalk_chapter");
    Tap("Go on");
    Wait(2);
    EXPECT_EQ(Line(), Text(922021));
    EXPECT_THAT(Buttons(), ElementsAre("Epilogue", "Close"));
    Tap("Epilogue");
    Wait(4);
    EXPECT_THAT(Line(), StartsWith("Welcome, Arin!"));
    EXPECT_THAT(Buttons(), ElementsAre("Close"));
}

TEST_F(OldTalkTest, TagsApplyImmediatelyExceptMostOnTheLastLine) {
    Join();
    LineRow(2014).EventTypeID1 = 0;
    Play(2012);
    EXPECT_EQ(Mask(), std::pair(Color{1, 0, 0, 0.5f}, -3.f));
    EXPECT_TRUE(IsFading());
    TapAnywhere();
    TapAnywhere();
    Wait(0.1);
    EXPECT_EQ(Mask(), std::pair(Color{0, 0, 0, 1}, -6.f));
    EXPECT_FALSE(IsFading()); // the previous fade ended with its line, and this one has an invalid duration
    ReadOn();
    Wait(0.5);
    EXPECT_EQ(Mask(), std::pair(Color{0, 0, 0, 1}, -6.f));
    EXPECT_EQ(View().imageHolder.sprite->Color(), Lit);
    EXPECT_FALSE(NPCManager::Instance()->GetNpcControl(Harl)->isVisible());
}

TEST_F(OldTalkTest, SkipRemovesTheSameCharactersAndEndsTheTalk) {
    Join();
    Play(2011);
    const auto mask = View().colorMask;
    talk->OnClose.Add(nullptr, [&] {
        EXPECT_EQ(mask->Color(), Clear);
        EXPECT_EQ(Line(), "There he goes again.");
    });
    Tap("Skip");
    EXPECT_THAT(Heard(), ElementsAre("ended"));
    EXPECT_FALSE(NPCManager::Instance()->GetNpcControl(Harl)->isVisible());
    ExpectBackInTheField();
}

TEST_F(OldTalkTest, BackKeyEndsTheFade) {
    Join();
    Play(2012);
    Wait(0.5);
    EXPECT_TRUE(IsFading());
    Back();
    EXPECT_FALSE(IsFading());
    EXPECT_THAT(Heard(), IsEmpty());
    ExpectBackInTheField();
}

TEST_F(OldTalkTest, TalkCanFollowOrReplaceAnother) {
    Join();
    Open({2021, [this] { Play(2031); }, false});
    Tap("Skip");
    Wait(4);
    ASSERT_TRUE(IsOpen());
    EXPECT_THAT(Line(), StartsWith("Welcome, Arin!"));

    Play(2004);
    Wait(0.1);
    Play(2031);
    Wait(1); // the first, shorter line would be over by now
    EXPECT_THAT(Buttons(), ElementsAre("Next"));
    Wait(3);
    Tap("Close");
    EXPECT_THAT(Heard(), ElementsAre("ended"));
    ExpectBackInTheField();
}

TEST_F(OldTalkTest, GuideIsInFrontOfTheBox) {
    Join();
    Wait(4);
    Open({2031, {}, true});
    TapAnywhere();
    EXPECT_LT(View().cutInArr[0].sprite->Object().Position().z, View().talkArea->Object().Position().z);
    Picture("oldtalk_guide");
}

TEST_F(OldTalkTest, PlayerNameIsShownWithoutMarkup) {
    Join();
    Own().SetName("<%s><img=5>");
    Play(2004);
    Wait(1);
    EXPECT_EQ(View().nameTMesh->ShownText(), "<%s><img=5>");
    EXPECT_EQ(View().imageHolder.sprite->Color(), Clear);
}

TEST_F(OldTalkTest, MissingFirstLineClosesItAndALoopEndsBeforeItsRepeat) {
    ExpectError("Cannot find NpcTalkData. 77");
    ExpectError("comes back to line 2002");
    Join();
    Play(77);
    ExpectBackInTheField();
    Open({std::vector<int>(), std::vector<int>()});
    ExpectBackInTheField();
    EXPECT_THAT(Heard(), IsEmpty());

    LineRow(2003).EventTypeID1 = 2002;
    Play(2001);
    ReadOn();
    ReadOn();
    Wait(3);
    EXPECT_THAT(Buttons(), ElementsAre("Close"));
    EXPECT_EQ(LineRow(2003).EventTypeID1, 2002);
}

TEST_F(OldTalkTest, RandomLinesCanAlwaysBeReadOrSkippedToTheEnd) {
    AllowError("NpcTalkData");
    Join();
    std::mt19937 random(18);
    const auto pick = [&](std::vector<int> from) { return from[random() % from.size()]; };
    const std::vector lines{2001, 2002, 2003, 2004, 2011, 2012, 2013, 2014, 2015};
    for (int round = 0; round < 30; round++) {
        for (const int no : lines) {
            NpcTalkData& row = LineRow(no);
            row.EventTypeID1 = pick({0, -5, 77, pick(lines), pick(lines), pick(lines), pick(lines), pick(lines)});
            row.CutInPos = pick({-1, 0, 1, 2, INT_MIN});
            row.CutInImage = pick({0, -1, 9, 10003, INT_MIN});
            row.Message_id = pick({row.Message_id, 922011, 0});
        }
        Play(pick(lines));
        for (size_t taps = 0; taps <= 2 * lines.size() && IsOpen(); taps++)
            (random() % 6 ? View().next->uiItem : View().skip)->SimulateClick();
        ASSERT_THAT(Heard(), ElementsAre("ended")) << "round " << round;
        Step(0.02);
    }
    ExpectBackInTheField();
}
