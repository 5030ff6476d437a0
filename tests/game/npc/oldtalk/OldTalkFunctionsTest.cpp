#include "engine/draw/BlurEffect.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/director/BattleDisplay.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/game/npc/oldtalk/OldTalkWorld.h"

using testing::ElementsAre, testing::IsEmpty, testing::SizeIs;

class OldTalkFunctionsTest : public OldTalkWorld {
protected:
    /// The story has reached Harl, so other NPCs have only greetings.
    static auto Greeted() { return With({{MAIN, 8003}}); }
    void Hurt(int by) {
        const int hp = Me().playerHealth->MaxHP() - by;
        Me().playerHealth->SetHP(hp);
        OnServer([=](::User& user) { PlayedBy(user).hp = hp; });
    }
    void SetGold(int gold) {
        Own().SetGold(gold);
        OnServer([=](::User& user) { PlayedBy(user).gold = gold; });
    }
};

TEST_F(OldTalkFunctionsTest, GreetingOffersFunctionsAndEachStartsWithItsLines) {
    Join({.more = Greeted()});
    Wait(4);
    TalkTo(Mira);
    EXPECT_THAT(Buttons(), ElementsAre("Next"));
    ReadOn();
    Wait(3);
    EXPECT_THAT(Buttons(), ElementsAre("Buy", "Sell", "Storage", "Craft", "Talk", "Close"));
    Picture("oldtalk_functions");
    Tap("Storage");
    Wait(3);
    EXPECT_EQ(Line(), Text(150107));
    EXPECT_THAT(Buttons(), ElementsAre("Next"));
    TapAnywhere();
    EXPECT_FALSE(IsOpen());

    OrvaneUIManager::Instance()->CloseAllUI();
    NpcRow(Mira).evtTalkArr[0].clear();
    TalkTo(Mira);
    ReadOn();
    Tap("Buy");
    EXPECT_FALSE(IsOpen());
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(OldTalkFunctionsTest, SingleLineIsShownImmediatelyAndTalkEndsWithoutFunctions) {
    Join();
    TalkTo(Harl);
    EXPECT_EQ(View().talkTMesh->Text(), Text(150301));
    EXPECT_FALSE(Sees("Skip"));
    // "Craft" and "Buy", as the NPC has two shops
    EXPECT_THAT(Buttons(), ElementsAre("Craft", "Buy", "Quests", "Talk", "Close"));
    EXPECT_EQ(View().ButtonList.at(1)->id, 1);
    Tap("Talk");
    Wait(3);
    EXPECT_THAT(Buttons(), ElementsAre("Close"));
    Tap("Close");
    EXPECT_THAT(Heard(), ElementsAre("ended"));
}

TEST_F(OldTalkFunctionsTest, RefusedHealKeepsTheDialogueOpen) {
    Join({.level = 11, .more = Greeted()});
    Wait(4);
    const auto& requests = Watch(Protocol::REQUEST_HEAL_TOWN);
    TalkTo(Tobin);
    Tap("Heal");
    WaitFor(260370);
    ExpectBackInTheField();

    Hurt(100);
    SetGold(9);
    TalkTo(Tobin);
    Wait(0.5);
    EXPECT_EQ(Read("priceTMesh"), "10");
    Picture("oldtalk_heal");
    Tap("Heal");
    WaitFor("Not enough gold");
    Back();

    Own().SetGold(10); // only the client believes that the hero has enough gold
    Tap("Heal");
    Tap("OK");
    Wait(0.5);
    EXPECT_THAT(requests, SizeIs(1));
    Tap("OK"); // closes the message with the refusal
    ASSERT_TRUE(IsOpen());

    SetGold(100);
    Tap("Heal");
    Tap("OK");
    ExpectBackInTheField();
    EXPECT_EQ(std::pair(Me().playerHealth->HP(), Own().Gold()), std::pair(Me().playerHealth->MaxHP(), 90));
}

TEST_F(OldTalkFunctionsTest, NewJobNeedsItsLevelAndTheRankingOnlyShowsAMessage) {
    Join({.level = 39, .more = Greeted()});
    TalkTo(Tobin);
    Tap("New job");
    EXPECT_THAT(Popups(), ElementsAre(Text(260474)));
    Tap("OK");
    ExpectBackInTheField();
    Own().SetLevel(40);
    TalkTo(Tobin);
    Tap("New job");
    EXPECT_FALSE(IsOpen() || !Popups().empty());

    using enum eNPCEventType;
    NpcRow(Tobin).evtTypeArr = {TOWN_WARP, NIGHTMARE_QUEST_BLACK, HOUSING_RANKING};
    TalkTo(Tobin);
    EXPECT_THAT(Buttons(), ElementsAre("Ranking", "Quests", "Talk", "Close"));
    Tap("Ranking");
    EXPECT_THAT(Popups(), ElementsAre(Text(260427)));
    EXPECT_FALSE(IsOpen());
}

TEST_F(OldTalkFunctionsTest, QuestIsCompletedOnceThenTheNextOneStarts) {
    Join({.more = With({{MAIN, 8001, {5, 0}}})});
    Wait(4);
    const auto& requests = Watch(Protocol::QUEST_REWARD);
    Quests().OnAcceptQuestForClient.Add(nullptr, [this](const auto& quest) { heard.push_back(quest->QuestName); });
    TalkTo(Tobin);
    Wait(3);
    EXPECT_EQ(Line(), "Quiet at last. Thank you, Arin.");
    TapAnywhere();
    Wait(6);
    TapAnywhere();
    Wait(0.5);
    Picture("oldtalk_complete");
    for (const auto& button : View().questHolder->GetAllInChildren<Kit2dUIItem>())
        if (button->Object().name == "acceptButton") {
            button->SimulateClick();
            button->SimulateClick();
        }
    Wait(5);
    EXPECT_THAT(requests, SizeIs(1));
    EXPECT_EQ(HeldID(MAIN), 8002);
    EXPECT_EQ(Line(), Text(151201));
    TapAnywhere();
    Tap("Accept");
    EXPECT_THAT(Heard(), ElementsAre("Jelly for Mira"));
    ExpectBackInTheField();
}

TEST_F(OldTalkFunctionsTest, SideQuestIsAcceptedFromTheListAndAbandoned) {
    Join();
    Wait(4);
    TalkTo(Harl);
    Tap("Quests");
    ReadOn();
    Tap(Target("questHolder/CommonTalkQuestSlot"));
    Wait(0.3);
    Picture("oldtalk_quests");
    Tap("progressButton");
    Wait(3);
    EXPECT_EQ(HeldID(SUB_1), 8051);
    EXPECT_EQ(Line(), Text(919531));
    TapAnywhere();
    Tap(260073);
    ExpectBackInTheField();
    EXPECT_FALSE(Held(SUB_1));
}

TEST_F(OldTalkFunctionsTest, CurrentQuestIsMentionedBeforeTheFunctions) {
    Join();
    TalkTo(Tobin);
    Wait(3);
    EXPECT_EQ(Line(), Text(151103));
    EXPECT_THAT(Buttons(), ElementsAre("Heal", "New job", "Quests", "Talk", "Close"));
    Tap("Close");
    Tap("Turn");
    Wait(4);
    TalkTo(Tobin);
    Wait(3);
    Picture("oldtalk_upright");
}

TEST_F(OldTalkFunctionsTest, FullBagOrRefusalLeavesTheDialogueUsable) {
    Join({.items = std::vector<Hero::Item>(40, {1002}), .more = With({{MAIN, 8002, {3, 2}}, {SUB_1, 8051, {4, 0}}})});
    const auto& requests = Watch(Protocol::QUEST_REWARD);
    TalkTo(Harl);
    Tap("Skip");
    Tap(260041);
    EXPECT_THAT(Popups(), ElementsAre(Text(260373)));
    Tap("OK");
    ExpectBackInTheField();
    EXPECT_THAT(requests, IsEmpty());

    ChangeAnswer(Protocol::QUEST_REWARD, [](auto&, auto&, auto&) { throw Refused{ResultCode::NOT_ENOUGH_INVENTORY}; });
    TalkTo(Mira);
    Tap("Skip");
    Tap(260041);
    Tap("OK");
    Tap(260074);
    ExpectBackInTheField();
    EXPECT_EQ(HeldID(MAIN), 8002);
}

TEST_F(OldTalkFunctionsTest, LostConnectionClosesTheWindowAndBlur) {
    Join({.more = With({{MAIN, 8001, {5, 0}}})});
    const auto blur = BattleDisplay::Instance()->mainCam.blurFX;
    TalkTo(Tobin);
    Tap("Skip");
    EXPECT_TRUE(blur->Enabled());
    LoseConnection();
    UntilPlaying(101);
    ExpectBackInTheField();
    EXPECT_FALSE(blur->Enabled());
}
