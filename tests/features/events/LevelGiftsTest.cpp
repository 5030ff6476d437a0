#include "game/events/AccountGuideAchieveInfo.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/character/UserCharacterData.h"

/// Rewards for levels in the Japanese edition. Other editions can't claim them, so the sample world has none.
class LevelGiftsTest : public FieldTest {
protected:
    LevelGiftsTest() : FieldTest(Start{.edition = ProjectType::Halden_Japan}) {
        OrvaneDB& db = OrvaneDB::Instance();
        for (const int level : {5, 10, 20}) {
            const std::string number = std::to_string(level);
            db.GameDB()->ExecQuery("CREATE TEMP TABLE Copied AS SELECT * FROM QuestData WHERE quest_id = 8501;"
                                   "UPDATE Copied SET quest_id = 8600 + " + number + ", relay_seq = 40 + " + number +
                                   ", quest_complete_type_01 = 27, quest_complete_count_01 = " + number +
                                   ", request_desc_start_id = 0, reward_gold = 500;"
                                   "INSERT INTO QuestData SELECT * FROM Copied; DROP TABLE Copied;");
        }
        QuestDataManager::Instance()->ReadData(db);
        server.Do([](World& world) {
            world.answers[Protocol::REQUEST_GUIDE_QUEST_REWARD] = [](::User&, const Request& request,
                                                                     GSObject& reply) {
                reply.PutInt("1", request.GetInt("1"));
                reply.PutInt("6", 500);
            };
        });
    }
};

TEST_F(LevelGiftsTest, RewardWindowOpensAtItsLevel) {
    Join({.level = 4});
    Wait(8);
    const auto isOpen = [] {
        return bool(OrvaneUIManager::FindUIControlByUIView(UIControlType::LV_UP_SPECIAL_REWARD_UI));
    };
    EXPECT_FALSE(isOpen());
    CharacterManager::Instance()->CharacterLevelUp(Own().CID, 5, 0, 0);
    for (int i = 0; i < 15 && !isOpen(); i++) {
        Wait(1);
        if (!isOpen()) TapAt({0, 150}); // closes the level-up panel
    }
    EXPECT_TRUE(isOpen()) << testing::PrintToString(Shown());
}

TEST_F(LevelGiftsTest, WindowOpensAutomaticallyAndHasPages) {
    Join({.level = 12});
    for (int i = 0; i < 80 && !OrvaneUIManager::FindUIControlByUIView(UIControlType::LV_UP_SPECIAL_REWARD_UI); i++)
        Wait(0.1);
    WaitFor("Level rewards");
    Wait(0.5);
    Picture("level-gifts");
    const int gold = Own().Gold();
    Tap("Claim");
    Wait(0.5);
    Tap("next");
    Wait(0.2);
    Tap("Claim");
    Wait(0.5);
    EXPECT_EQ(Own().Gold(), gold + 1000);
    Tap("next");
    Wait(0.2);
    EXPECT_FALSE(CanTap("rewardButton")) << "needs level 20";
    Tap("CloseButton");
    Wait(0.3);
    EXPECT_FALSE(CanTap("GuideAchieveShortcutButton/root"));
}
