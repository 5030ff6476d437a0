#include "engine/sprites/Kit2dSprite.h"
#include "game/character/combat/buffs/BuffIconUIManager.h"
#include "game/menu/TimerUI.h"
#include "tests/support/FieldTest.h"
#include "tests/support/HudWorld.h"
#include "user/character/BuffTimeData.h"

using testing::ElementsAre;

class TimerTest : public HudWorld {};

TEST_F(TimerTest, WarnsAtThirtySecondsAndEndsOnce) {
    TimerUI& timer = *Hud().Timer;
    int ends = 0;
    timer.Show();
    for (int round = 0; round < 2; round++) { // must warn again in the second round
        timer.StartTimer(31, [&] { ends++; });
        WaitFor("30 s left");
        WaitUntilGone("30 s left");
    }
    timer.StartTimer(75.2f, [&] { ends++; });
    Frame(0);
    EXPECT_EQ(Read("_customTextMesh"), "01:15");
    timer.IsCounting = false;
    Frame(80);
    Wait(1);
    EXPECT_EQ(std::pair(ends, Read("_customTextMesh")), std::pair(0, std::string("01:15")));
    timer.IsCounting = true;
    Wait(2);
    EXPECT_EQ(std::pair(ends, Read("_customTextMesh")), std::pair(1, std::string("00:00")));
}

class BuffIconsTest : public FieldTest {
protected:
    static BuffIconUIManager& Row() { return *BattleFieldUI::Instance()->BuffIconUI; }
    static std::vector<std::string> Icons() {
        std::vector<std::string> names;
        for (const auto& icon : Row().Object().GetAllInChildren<Kit2dSprite>()) names.push_back(icon->SpriteName());
        return names;
    }
};

TEST_F(BuffIconsTest, PurchasedBuffOutlastsAnotherOfItsGroup) {
    Join({.level = 5, .x = 1200, .y = 784});
    const auto own = CharacterManager::Instance()->CurrentUserCharacterData();
    ByteArray joined;
    for (const int16_t id : {12001, 12004}) {
        joined.WriteShort(id);
        joined.WriteLong(60'000);
    }
    joined.WriteInt(0); // these four bytes are too short for another buff
    Row().AddBuffList(joined);
    Row().Init(own);
    EXPECT_THAT(Icons(), ElementsAre("courage", "teamwork"));

    const auto bought = std::make_shared<ByteArray>();
    bought->WriteByte(0);
    bought->WriteInt(0);
    bought->WriteShort(12001);
    bought->WriteLong(900'000);
    bought->WriteInt(0);
    GSArray reply;
    reply.AddByteArray(bought);
    Row().AddBuffList(reply);
    Row().Init(own); // as on the next map
    EXPECT_THAT(Icons(), ElementsAre("teamwork", "courage"));
    EXPECT_EQ(own->BuffList.back()->buffDuration, 900'000);

    TimerUI& timer = *BattleFieldUI::Instance()->Timer;
    Wait(4);
    timer.StartTimer(200, {});
    timer.Show();
    Tap("Buff2");
    WaitFor(own->BuffList.back()->buffReference->name);
    Picture("buffs_and_timer");
    own->RemoveBuff(own->BuffList.front()->BuffGroup());
    EXPECT_THAT(Icons(), ElementsAre("courage"));
}
