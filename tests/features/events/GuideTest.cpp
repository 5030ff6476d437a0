#include "features/events/guide/AccountGuideAchieveInfo.h"
#include "features/events/guide/GuideTriggers.h"
#include "game/user/account/AccountDataManager.h"
#include "game/user/character/UserCharacterData.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/events/Happened.h"
#include "tests/support/FieldTest.h"

using namespace testing;

class GuideTest : public FieldTest {
protected:
    static AccountGuideAchieveInfo& Guide() { return *AccountDataManager::Instance()->GuideAchieveInfo; }
    static UserGuideQuestInfo& Goal(int place) { return *Guide().GetUserGQInfoList().at(place); }
    void Open() { Tap("alarmBtn"), WaitFor("Guide"), Wait(0.5); }
};

TEST_F(GuideTest, AGoalIsTriedReachedAndClaimed) {
    Join(), Wait(4);
    EXPECT_EQ(Guide().GetUserGQInfoList().size(), 11u);
    Picture("guide-alarm");
    Open();
    EXPECT_TRUE(Sees("1 / 2"));
    Picture("guide");
    Tap("rightBtn"), Wait(0.2);
    EXPECT_TRUE(Sees("2 / 2"));
    Tap("leftBtn"), Wait(0.2);

    OnServer([](::User& user) { Happened(user, Deeds::ItemEnchant); }), Wait(0.3);
    EXPECT_EQ(Goal(1).State, eGuideAchieveState::Complete);
    const int potions = Own().CharItemInfo.GetUserItemCount(3001), exp = Own().EXP();
    Tap(Target("Claim").Beside("Better Steel")), Wait(0.5);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(3001), potions + 5);
    EXPECT_EQ(Own().EXP(), exp + 20);
    EXPECT_TRUE(Goal(1).IsRewarded);

    // One that is reached by looking at what it is about.
    Tap(Target("Try it").Beside("A Look in the Bag")), Wait(0.5);
    EXPECT_EQ(Goal(0).State, eGuideAchieveState::Complete);
}

TEST_F(GuideTest, ItsTriggersOpenTheirWindows) {
    Join({.level = 60}), Wait(4);
    for (const int id : {221, 340, 100010, 100011, 100012, 100014, 100015, 100017}) {
        EXPECT_TRUE(OpenGuideTrigger(id)) << id;
        Wait(0.2);
        OrvaneUIManager::Instance()->CloseAllUIWithoutException(), Wait(0.1);
    }
    EXPECT_FALSE(OpenGuideTrigger(123456));
}
