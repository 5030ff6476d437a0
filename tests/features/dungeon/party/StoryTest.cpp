#include "features/dungeon/party/DungeonWaitingRoomUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/quest/tracker/BattleFieldQuestTemplate.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/world/GameSettingsManager.h"
#include "sample/server/quests/Quests.h"
#include "tests/features/dungeon/party/DungeonTest.h"

namespace {

constexpr int TheKingBelow = 8007, Nell = 7007;

using DungeonStoryTest = PartyDungeonTest;

/// The player opens the dungeon from the quest tracker, clears it with auto play, and leaves by talking to the NPC at
/// the exit.
TEST_F(DungeonStoryTest, StoryQuestLeadsThroughADungeon) {
    // The character is as strong as players usually are at this point of the story.
    Join({.level = 10,
          .items = {{1002, 1, ITEM_POS::WEAPON}, {2002, 1, ITEM_POS::ARMOR}},
          .more = [](::User&, OwnedCharacter& made) {
              made.potions = 15;
              made.Of<QuestLog>().Take(eQuestPositionType::MAIN, TheKingBelow);
          }});
    Tap(BattleFieldUI::Instance()->questUI->GetBattleFieldQuestSlot(TheKingBelow));
    WaitFor("Root Cellar");
    Picture("dungeon-recommended");
    Tap("OK");
    Wait(1);
    Picture("dungeon-select-for-the-story");
    Tap("New room");
    UntilState(State::WAITING_ROOM);
    Wait(1);
    Tap("Auto play: on"); // can't be switched off for this quest
    Picture("dungeon-room-of-the-story", {"DungeonWaitingRoomUI"});
    Tap("OK");
    Tap("Start");
    UntilState(State::SHOWING_RESULT, 300);
    WaitFor("Dungeon cleared!");
    Wait(3);
    WaitFor("Pick a card!");
    Tap("RewardCard");
    Wait(10);
    Picture("dungeon-way-out");
    EXPECT_EQ(Own().CharQuestInfo.GetDCharQuest(TheKingBelow)->StateType, eQuestState::FULFILL_CONDITION);
    Tap("Hand it in");
    WaitFor("There you are!");
    Picture("dungeon-exit-talk");
    while (CanTap("Next")) {
        Tap("Next");
        Wait(0.3);
    }
    Tap("Close");
    UntilPlaying(101);
    EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
}

} // namespace
