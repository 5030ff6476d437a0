#include "engine/Numbers.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hud/BattleFieldUI.h"
#include "game/quest/tracker/BattleFieldQuestTemplate.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "sample/files/SampleTables.h"
#include "sample/server/quests/Quests.h"
#include "tests/support/FieldTest.h"

namespace {

/// Plays the main story by only tapping the tracker and reading the dialogues.
class StoryTest : public FieldTest {
protected:
    StoryTest() { Random::SetSeed(1); }
    static constexpr int SomethingWarm = 8011, TheKingBelow = 8007;
    static constexpr uint8_t Wizard = 3; // the weakest job

    static std::shared_ptr<DCharQuest> Story() {
        return Own().CharQuestInfo.GetDCharQuest(eQuestPositionType::MAIN, false);
    }
    static int Chapter() { return Story() ? Story()->Data->quest_id : 0; }

    /// Does one thing, if there is anything to do.
    void PlayOn() {
        for (const char* answer : {"Complete", "Accept", "Next", "OK", "CloseButton"})
            if (TryTap(answer)) return;
        if (Me().playerHealth->HpPercent() < 0.5f && TryTap("potion")) return;
        const auto tracker = BattleFieldUI::Instance()->questUI;
        const auto slot = tracker->GetBattleFieldQuestSlot(Chapter());
        const bool isOnIt = tracker->nowPlayingAutoQuestID() == Chapter() && !(slot && slot->isContinuingRequired());
        if (slot && !isOnIt) TryTap(slot);
    }
    /// Plays until the next quest of the story. Fails if that takes more than five minutes, or if the hero dies.
    void PlayChapter() {
        const int chapter = Chapter();
        for (double seconds = 0; Chapter() == chapter; seconds += 0.5) {
            if (seconds > 300 || Sees("You have fallen")) Picture("story-stuck", {"BattleFieldUI"});
            ASSERT_FALSE(Sees("You have fallen")) << "in quest " << chapter;
            ASSERT_LE(seconds, 300) << "no progress in quest " << chapter << ": " << testing::PrintToString(Shown());
            PlayOn();
            Wait(0.5);
        }
    }
    void PlayTo(int quest) {
        while (Chapter() != quest) {
            ASSERT_NO_FATAL_FAILURE(PlayChapter());
            if (const auto* next = Story() ? Story()->Data : nullptr)
                ASSERT_GE(Own().Level(), next->quest_limit_lv) << "the level is too low for quest " << next->quest_id;
        }
    }
};

TEST_F(StoryTest, LeadsToTheWoods) {
    Join({.job = Wizard});
    PlayTo(SomethingWarm);
}

TEST_F(StoryTest, LeadsThroughTheGladeToLevelTen) {
    constexpr int smithsStaff = 1063, pip = 9001;
    Join({.job = Wizard,
          .level = 6,
          .items = {{smithsStaff, 1, ITEM_POS::WEAPON}},
          .more = [](::User& user, OwnedCharacter& made) {
              made.potions = 10; // a hero who has played this far has about ten left
              OwnedPet& first = Belongings::Of(user).GivePet(user.world, pip);
              first.cid = made.cid;
              first.position = 1;
              made.Of<QuestLog>().Take(eQuestPositionType::MAIN, SomethingWarm);
          }});
    PlayTo(TheKingBelow);
    EXPECT_GE(Own().Level(), 10);
    Picture("story-level-ten");
}

/// Between these chapters, players have to hunt by themselves.
class LaterStoryTest : public StoryTest, public testing::WithParamInterface<int> {};

TEST_P(LaterStoryTest, EachAreaCanBePlayedAtItsLevel) {
    const QuestData& quest = *SampleTable<&QuestData::quest_id>().Find(GetParam());
    // The comet sword is available from the level `ridgesFarEnd`.
    constexpr int ironSword = 1002, cometSword = 1622, ridgesFarEnd = 50;
    Join({.job = 2,
          .level = static_cast<int16_t>(quest.quest_limit_lv),
          .items = {{quest.quest_limit_lv < ridgesFarEnd ? ironSword : cometSword, 1, ITEM_POS::WEAPON},
                    {2002, 1, ITEM_POS::ARMOR}},
          .more = [](::User&, OwnedCharacter& made) {
              made.potions = 30;
              made.Of<QuestLog>().Take(eQuestPositionType::MAIN, GetParam());
          }});
    PlayChapter();
    EXPECT_EQ(Chapter(), quest.next_quest_id);
}
INSTANTIATE_TEST_SUITE_P(, LaterStoryTest,
                         testing::Values(8021, 8022, 8023, 8024, 8025, 8031, 8033, 8041, 8042, 8043, 8034, 8035, 8037,
                                         8036));

} // namespace
