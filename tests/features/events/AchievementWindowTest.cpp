#include "game/events/AchieveDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/events/Achievements.h"
#include "sample/server/events/Happened.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/character/UserCharacterData.h"
#include "user/records/DCharAchieve.h"

using testing::ElementsAre;

class AchievementWindowTest : public FieldTest {
protected:
    void Do(const Deed& deed, int times) {
        std::shared_ptr<ByteArray> record;
        OnServer([&](::User& user) {
            Happened(user, deed, times);
            record = Achievements::Of(user).Record();
        });
        AchieveDataManager::Instance()->SetUserAchieveData(record);
    }
    void Open() {
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_ACHIEVEMENT);
        WaitFor("Achievements");
        Wait(0.5);
    }
    /// Returns which of the known names are in the list, from top to bottom.
    std::vector<std::string> Names(const std::vector<std::string>& known) {
        std::vector<std::string> names;
        for (const std::string& shown : Shown())
            if (std::ranges::count(known, shown) > 0) names.push_back(shown);
        return names;
    }
};

TEST_F(AchievementWindowTest, ReachedAchievementIsListedFirstAndClaimedOnce) {
    Join();
    Wait(5);
    Do(Deeds::PetDraw, 1);
    Open();
    const std::vector<std::string> daily{"Day's Work", "Pocket Money", "A New Friend"};
    EXPECT_THAT(Names(daily), ElementsAre("A New Friend", "Day's Work", "Pocket Money"));
    EXPECT_TRUE(CanTap("Daily/New") || Sees("(1/1)"));
    Picture("achievements");
    const auto& claims = Watch(Protocol::ACHIEVE_REWARD);
    const int64_t dia = AccountDataManager::Instance()->Dia();
    const Vector2 button = PlaceOf(Target("Claim").Beside("A New Friend"));
    TapAt(button);
    TapAt(button);
    WaitFor("Complete");
    Wait(0.5);
    EXPECT_EQ(claims.size(), 1u);
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), dia + 3);
    EXPECT_THAT(Names(daily), ElementsAre("Day's Work", "Pocket Money", "A New Friend"));
    Picture("achievements-claimed");
}

TEST_F(AchievementWindowTest, AchievementReachedMeanwhileCanBeClaimed) {
    Join();
    Wait(5);
    Open();
    EXPECT_FALSE(CanTap(Target("Claim").Beside("A New Friend")));
    AchieveDataManager::Instance()->IncreasePetGachaAchieveCount(1);
    Wait(0.1);
    EXPECT_TRUE(CanTap(Target("Claim").Beside("A New Friend")));
}

TEST_F(AchievementWindowTest, LastingAchievementIsClaimedStepByStep) {
    Join();
    Wait(5);
    Do(Deeds::TowerFloor, 12);
    Open();
    Tap("Lasting");
    Wait(0.3);
    Tap(Target("Claim").Beside("Tower Climber I"));
    Wait(0.5);
    Tap(Target("Claim").Beside("Tower Climber II"));
    Wait(0.5);
    ScrollTo("Tower Climber III", "scrollArea");
    EXPECT_FALSE(CanTap(Target("Claim").Beside("Tower Climber III")));
    Picture("achievements-lasting");
    Do(Deeds::TowerFloor, 20);
    AchieveDataManager::Instance()->OnChangeAchieveList();
    Wait(0.2);
    ScrollTo("Tower Climber III", "scrollArea", {0, -60});
    Tap(Target("Claim").Beside("Tower Climber III"));
    Wait(0.5);
    ScrollTo("Tower Climber III", "scrollArea");
    EXPECT_TRUE(Sees("(20/20)"));
}

TEST_F(AchievementWindowTest, ReplyCountsAfterTheWindowHasClosed) {
    Join();
    Wait(5);
    Do(Deeds::PetDraw, 1);
    Open();
    const int64_t dia = AccountDataManager::Instance()->Dia();
    OnServer([](::User& user) { user.Lag(); });
    Tap(Target("Claim").Beside("A New Friend"));
    OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_ACHIEVEMENT)->Close();
    OnServer([](::User& user) { user.CatchUp(); });
    Wait(0.5);
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), dia + 3);
    Open();
    EXPECT_FALSE(CanTap(Target("Claim").Beside("A New Friend")));
}
