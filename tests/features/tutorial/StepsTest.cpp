#include "engine/BoxCollider.h"
#include "engine/Rects.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/pet/growth/PetGrowthUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/TutorialButton.h"
#include "game/quest/tracker/BattleFieldQuestTemplate.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "sample/server/field/fight/Monsters.h"
#include "tests/features/tutorial/TutorialPlayer.h"
#include "tests/support/SameDeeds.h"
#include "user/character/quests/DCharQuest.h"
#include "user/items/UserItemData.h"

namespace {

struct Lesson {
    int step;
    std::optional<ProjectType> edition = {}; // the client's default edition if empty
    bool upright = false;
};

class StepsTest : public TutorialPlayer, public testing::WithParamInterface<Lesson> {
protected:
    StepsTest() : TutorialPlayer(Start{GetParam().edition}) {}
};

TEST_P(StepsTest, StepCanBeFollowedToTheNext) {
    takesPictures = true;
    const auto [step, edition, upright] = GetParam();
    if (upright) pictureName = "upright-step";
    if (edition) pictureName = std::string(EnumName(*edition)) + "-step";
    JoinAtStep(step, {.gold = 1000, .more = [step = step](::User& user, OwnedCharacter& made) {
        if (step >= 2) made.Give(user.world, 1006).position = step > 2 ? ITEM_POS::WEAPON : ITEM_POS::INVEN;
        if (step >= 3) made.Give(user.world, 1032);
        if (step >= 9) Belongings::Of(user).GivePet(user.world, 9001);
        if (step >= 10) Belongings::Of(user).GivePet(user.world, 9003);
        if (step >= 13) made.Give(user.world, 4001, 5);
    }});
    if (upright) {
        ASSERT_TRUE(FollowUntil(30, [this] { return CanTap("turnTouch"); }));
        Tap("turnTouch");
        Wait(1);
    }
    const bool led = FollowUntil(90, [step = step] {
        // whether the next step teaches nothing, and may be over immediately
        const bool hasQuietNext = step == 3 || step == 7 || step == 10;
        const int now = Tutorial().tutorialStep();
        return now != step && !(hasQuietNext && now == step + 1);
    });
    if (!led) Picture(pictureName + "-stuck-" + std::to_string(step), {"BattleFieldUI"});
    if (step > 0) EXPECT_GT(pictures, 0) << "no step has pointed at a button";
    EXPECT_TRUE(led) << Tutorial().MainTutoStepController().ToString() << testing::PrintToString(Shown());
    OnServer(ExpectSameDeeds);
}
INSTANTIATE_TEST_SUITE_P(All, StepsTest,
                         testing::Values(Lesson{0}, Lesson{1}, Lesson{2}, Lesson{3}, Lesson{5}, Lesson{6}, Lesson{7},
                                         Lesson{9}, Lesson{10}, Lesson{12}, Lesson{13}));
INSTANTIATE_TEST_SUITE_P(Upright, StepsTest,
                         testing::Values(Lesson{0, {}, true}, Lesson{1, {}, true}, Lesson{2, {}, true},
                                         Lesson{3, {}, true}, Lesson{5, {}, true}, Lesson{6, {}, true},
                                         Lesson{7, {}, true}, Lesson{9, {}, true}, Lesson{10, {}, true},
                                         Lesson{12, {}, true}, Lesson{13, {}, true}));
// In these editions the bag, the pets and the shops are in the menu, and the draw has other windows.
INSTANTIATE_TEST_SUITE_P(Editions, StepsTest,
                         testing::Values(Lesson{2, ProjectType::Tessary_JPN}, Lesson{7, ProjectType::Tessary_JPN},
                                         Lesson{9, ProjectType::Tessary_JPN}, Lesson{7, ProjectType::Marlowe_TH},
                                         Lesson{7, ProjectType::Halden_Japan}, Lesson{13, ProjectType::Halden_Japan}));

/// How the last step ends in other editions: with a reward in the mail, or with the choice of a name.
struct Ending {
    ProjectType edition;
    const char* shows;
};

class EndingTest : public TutorialPlayer, public testing::WithParamInterface<Ending> {
protected:
    EndingTest() : TutorialPlayer(Start{GetParam().edition}) {}
};

TEST_P(EndingTest, ShowsWhatComesNext) {
    JoinAtStep(13, {.more = [](::User& user, OwnedCharacter& made) { made.Give(user.world, 4001, 5); }});
    const bool showed = FollowUntil(120, [this] { return Sees(GetParam().shows); });
    Wait(0.5);
    Picture("ending-" + std::string(EnumName(GetParam().edition)), {"BattleFieldUI"});
    EXPECT_TRUE(showed) << testing::PrintToString(Shown());
    EXPECT_EQ(Tutorial().tutorialStep(), TutorialManager::Finished);
}
INSTANTIATE_TEST_SUITE_P(, EndingTest, testing::Values(Ending{ProjectType::Tessary_KR, "For your first steps"},
                                                       Ending{ProjectType::Halden_Japan, "Another name"}));

TEST_F(TutorialPlayer, FirstNpcAlsoRespondsToMovingTheJoystickUp) {
    JoinAtStep(0);
    ASSERT_TRUE(FollowUntil(30, [] { return Overlay() && Overlay()->IsFingerShown(); }));
    Push({0, 40}, 0.3);
    EXPECT_TRUE(FollowUntil(
        1, [] { return OrvaneUIManager::FindUIControlByUIView(UIControlType::COMMON_TALK_UI2) != nullptr; }));
}

TEST_F(TutorialPlayer, TownGiftWaitsUntilTheTutorialIsOver) {
    const auto& claims = Watch(Protocol::REQUEST_FIRST_VISIT_MAP_REWARD);
    JoinAtStep(
        13, {.firstVisits = true, .more = [](::User& user, OwnedCharacter& made) { made.Give(user.world, 4001, 5); }});
    ASSERT_TRUE(FollowUntil(120, [] { return !Tutorial().isPlayingMainTutorial(); }))
        << testing::PrintToString(Shown());
    EXPECT_TRUE(claims.empty());
    OrvaneUIManager::Instance()->CloseAllUI();
    for (const int portal : {1, 5}) TakePortal(portal); // leaves the town and comes back
    Wait(1);
    EXPECT_EQ(claims.size(), 1u);
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::FIRST_VISIT_REWARD_UI));
    Picture("gift-of-the-first-town", {"BattleFieldUI"});
}

TEST_F(TutorialPlayer, NewFeaturesAreAnnouncedAfterTheTutorial) {
    picturesShowNotices = true;
    JoinAtStep(13, {.level = 2, .more = [](::User& user, OwnedCharacter& made) { made.Give(user.world, 4001, 5); }});
    CharacterManager::Instance()->CharacterLevelUp(Own().CID, 3, Own().EXP(), 0);
    const auto isTold = [this] { return Sees("Something new is open to you:"); };
    const auto isOver = [] { return !Tutorial().isPlayingMainTutorial(); };
    ASSERT_TRUE(FollowUntil(120, [=] { return isTold() || isOver(); })) << testing::PrintToString(Shown());
    EXPECT_TRUE(isOver());
    for (int seconds = 0; seconds < 30 && !isTold(); seconds++) {
        OrvaneUIManager::Instance()->CloseAllUI(); // closes the gift and the story's first dialog
        Wait(1);
    }
    EXPECT_TRUE(isTold()) << testing::PrintToString(Shown());
}

TEST_F(TutorialPlayer, BlockedPortalExplainsWhy) {
    JoinAtStep(1);
    const int stage = GameSettingsManager::Instance()->CurCurMapData()->Stage;
    bool isShut = false;
    for (const MAPEVENT& event : MapDataManager::Instance()->GetDataList_MAPEVENT(stage))
        if (event.eEventType() == eMAPEVENTType::PORTAL) isShut |= Tutorial().BlockEvent(event);
    EXPECT_TRUE(isShut);
    EXPECT_TRUE(OrvaneUIManager::FindUIControlByUIView(UIControlType::COMMON_POPUP_INFOR_POPUP));
}

/// Slimes are killed before the story asks for them. The server may already count them, and then its message comes too
/// early.
struct EarlySlimes : TutorialPlayer, testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(, EarlySlimes, testing::Bool());

TEST_P(EarlySlimes, QuestProgressFollowsTheServer) {
    JoinAtStep(13, {.more = [](::User& user, OwnedCharacter& made) { made.Give(user.world, 4001, 5); }});
    OnServer([](::User& user) {
        if (GetParam()) FirstSteps::Of(user).step = FirstSteps::Done;
        PlayedBy(user).map = 102; // the server counts these slimes only on this map
        for (int slime = 0; slime < 7; slime++) {
            const auto message = Keys({{"id", 5001}});
            FieldHook::Run(FieldHook::Kill, user, *message);
            user.Send(Protocol::MONSTER_DEATH_INFO, message);
        }
        FirstSteps::Of(user).step = 13;
        PlayedBy(user).map = 101;
    });
    const auto story = [] { return Own().CharQuestInfo.GetDCharQuest(8001); };
    ASSERT_TRUE(FollowUntil(120, [=] { return story() != nullptr; })) << testing::PrintToString(Shown());
    EXPECT_EQ(story()->StateType, GetParam() ? eQuestState::FULFILL_CONDITION : eQuestState::PROCESS);
    EXPECT_EQ(story()->CurQuestCount_01(), GetParam() ? 5 : 0);
}

TEST_F(TutorialPlayer, BlockedTapRepeatsTheMessage) {
    JoinAtStep(1);
    ASSERT_TRUE(FollowUntil(90, [this] { return Sees("Go to the golden mark"); })) << testing::PrintToString(Shown());
    Wait(0.5);
    const auto message = Overlay()->Object().Find("infoMsg");
    EXPECT_EQ(message->LocalScale().x, 1);
    const auto quest =
        BattleFieldUI::Instance()->questUI->GetBattleFieldQuestSlot(Tutorial().CurrQuest()->Data->quest_id);
    TapAt(CenterOf(quest->Object().GetInChildren<BoxCollider>()->WorldRect()));
    EXPECT_LT(message->LocalScale().x, 1);
    Picture("blocked-tap", {"BattleFieldUI"});
    Wait(0.5);
    EXPECT_EQ(message->LocalScale().x, 1);
}

TEST_F(TutorialPlayer, MessageLeavesTheSlotsVisible) {
    JoinAtStep(10, {.more = [](::User& user, OwnedCharacter&) {
                   for (const int pet : {9001, 9003}) Belongings::Of(user).GivePet(user.world, pet);
               }});
    ASSERT_TRUE(FollowUntil(90, [this] { return Sees("Choose a pet to use up for it."); }))
        << testing::PrintToString(Shown());
    Wait(0.5);
    const auto areaOf = [](const SceneObject& each) {
        const auto sprite = each.GetInChildren<Kit2dSprite>();
        return Placed(RectOf(sprite->GetBounds()), sprite->Object().Matrix());
    };
    const Rect message = areaOf(*Overlay()->Object().Find("infoMsg"));
    const auto places = OrvaneUIManager::Instance()->uiRoot->GetAllInChildren<PetMaterialPlace>();
    EXPECT_EQ(places.size(), 5u);
    for (const auto& place : places) EXPECT_FALSE(HasArea(Overlap(message, areaOf(place->Object()))));
}

TEST_F(TutorialPlayer, FirstHuntStartsWithAHat) {
    constexpr int strawHat = 2201;
    JoinAtStep(2, {.more = [](::User& user, OwnedCharacter& made) { made.Give(user.world, 1006); }});
    ASSERT_TRUE(FollowUntil(90, [] { return Tutorial().tutorialStep() == 12; })) << testing::PrintToString(Shown());
    Wait(0.5);
    Picture("first-hat", {"BattleFieldUI"});
    const auto hat = Own().CharItemInfo.GetEquippedItem(ITEM_POS::C_HELMET);
    ASSERT_TRUE(hat);
    EXPECT_EQ(hat->m_nItemId(), strawHat);
    OnServer([](::User& user) { EXPECT_TRUE(PlayedBy(user).Worn(ITEM_POS::C_HELMET)); });
}

TEST_F(TutorialPlayer, LongHuntStillLeadsToTheNextStep) {
    JoinAtStep(12, {.level = 3, .more = [](::User& user, OwnedCharacter& made) {
                        made.Give(user.world, 1006).position = ITEM_POS::WEAPON;
                    }});
    ASSERT_TRUE(FollowUntil(120, [] {
        const auto button = TutorialManager::FindTutorialButton(TutorialTag::QuestContinue);
        return button && button->Object().ActiveInScene();
    })) << testing::PrintToString(Shown());
    Wait(30);
    EXPECT_TRUE(FollowUntil(120, [] { return Tutorial().tutorialStep() != 12; })) << testing::PrintToString(Shown());
}

TEST_F(TutorialPlayer, ServerNoticeAppearsDuringTheTutorial) {
    JoinAtStep(0);
    FieldTest::Push(Protocol::REQUEST_SYSTEM_MSG,
                    Keys({{"1", uint8_t{0}}, {"2", std::string("The server rests soon")}}));
    // The notice waits until no tutorial text is shown and no button is asked for.
    EXPECT_TRUE(FollowUntil(120, [this] { return Sees("The server rests soon"); })) << testing::PrintToString(Shown());
}

TEST_F(TutorialPlayer, MonstersCannotKillAPlayerInTheTutorial) {
    JoinAtStep(12, {.map = 102});
    OnServer([](::User& user) {
        OwnedCharacter& hero = PlayedBy(user);
        Monsters& monsters = Monsters::Of(Room::Of(user));
        DamageList list;
        for (int blow = 0; blow < 200; blow++) monsters.Strike(monsters.all.begin()->second, nullptr, hero, list);
        EXPECT_EQ(hero.hp, 1);
    });
}

TEST_F(TutorialPlayer, DuelsAreRefusedDuringTheTutorial) {
    JoinAtStep(1);
    FieldBot isa(server, {.name = "Isa", .x = 540});
    ASSERT_TRUE(FollowUntil(30, [] { return Overlay() && Overlay()->HasFakeButton(); }));
    isa.Ask(Protocol::REQUEST_FIELD_PVP_REQUEST, Keys({{"1", Own().CID}, {"2", Own().UID}, {"3", Own().Name()}}));
    Wait(1);
    EXPECT_FALSE(Sees("Isa challenges you"));
    EXPECT_TRUE(isa.Await(Protocol::REQUEST_FIELD_PVP_REQUEST_REJECT)->ContainsKey("2"));
}

TEST_F(TutorialPlayer, RefusedStepRestartsAndGivesItsItemOnce) {
    JoinAtStep(1);
    int refusals = 0;
    server.Do([&](World& world) {
        world.answers[Protocol::REQUEST_TUTORIAL_STEP] =
            [&refusals, answer = CommandAnswer::All().at(Protocol::REQUEST_TUTORIAL_STEP)](
                ::User& user, const Request& request, GSObject& reply) {
                if (refusals++ == 0) throw Refused{ResultCode::NOT_VALUE};
                answer(user, request, reply);
            };
    });
    ASSERT_TRUE(FollowUntil(90, [&] { return refusals == 1; }));
    TryTap("OK");
    EXPECT_EQ(Tutorial().tutorialStep(), 1);
    ASSERT_TRUE(FollowUntil(90, [this] {
        TryTap("OK");
        return Tutorial().tutorialStep() == 2;
    })) << testing::PrintToString(Shown());
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(1006), 1);
}

TEST_F(TutorialPlayer, BackKeyClosesOnlyWhatTheTutorialAllows) {
    JoinAtStep(1);
    const auto bag = [] { return OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM); };
    ASSERT_TRUE(FollowUntil(90, [=] { return bag() != nullptr; }));
    Back();
    EXPECT_TRUE(Sees("You can't leave during the tutorial.")) << "the tutorial is asking for an item";
    Tap("OK");
    ASSERT_TRUE(FollowUntil(30, [this] { return Sees("Well done! Close the window."); }));
    Back();
    Wait(0.5);
    EXPECT_FALSE(bag() || Sees("OK"));
    EXPECT_TRUE(FollowUntil(60, [] { return Tutorial().tutorialStep() != 1; }));
}

TEST_F(TutorialPlayer, StepContinuesAfterALostConnection) {
    JoinAtStep(2, {.more = [](::User& user, OwnedCharacter& made) { made.Give(user.world, 1006); }});
    ASSERT_TRUE(
        FollowUntil(30, [] { return OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM) != nullptr; }));
    LoseConnection();
    EXPECT_TRUE(FollowUntil(120, [this] {
        TryTap("OK");
        return Tutorial().tutorialStep() == 3;
    })) << testing::PrintToString(Shown());
}

} // namespace
