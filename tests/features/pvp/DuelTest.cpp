#include "features/events/banners/EventBannerUI.h"
#include "features/housing/scene/GameScene_House.h"
#include "features/housing/scene/HouseCommands.h"
#include "game/character/player/PlayerForce.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/duel/PvPManager.h"
#include "game/hub/DamageProcessor.h"
#include "game/hub/GameScene_Base.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/HudWidget.h"
#include "game/hud/NotificationUI.h"
#include "game/npc/NPCManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "sample/server/field/Banners.h"
#include "sample/server/field/TownBots.h"
#include "sample/server/housing/House.h"
#include "sample/server/pvp/Duels.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/Popups.h"

class DuelTest : public FieldTest {
protected:
    void SetUp() override {
        FieldTest::SetUp();
        Join({.name = "Arin", .level = 20, .map = 102, .x = 500,
              // without potions, as the character would drink them automatically
              .more = [](::User&, OwnedCharacter& hero) { hero.potions = 0; }});
    }
    FieldBot Isa() { return FieldBot(server, {.name = "Isa", .level = 20, .map = 102, .x = 540}); }
    static PvPManager& Duels() { return *PvPManager::Instance(); }
    static bool CanBeHit(int cid) {
        return GameScene_Base::Current()->damageProcessor->enableRestrictedPvP && PlayerForce::isEnemy(cid);
    }
    void Challenge(const FieldBot& bot) {
        Tap(Seen(bot.cid)->modelRoot);
        Tap("duelButton");
        Wait(0.2); // until the server has passed on the challenge
    }
    static void Answer(FieldBot& bot, bool accept) {
        const auto challenge = bot.Await(Protocol::RESULT_FIELD_PVP_REQUEST);
        const std::string ticket = challenge->GetString("6");
        if (accept)
            bot.Send(Protocol::REQUEST_FIELD_PVP_REQUEST_OK,
                     Keys({{"1", challenge->GetInt("2")}, {"2", challenge->GetInt("1")}, {"3", ticket}}));
        else bot.Send(Protocol::REQUEST_FIELD_PVP_REQUEST_REJECT, Keys({{"1", ticket}}));
        bot.Settle();
    }
    void Begin(FieldBot& bot) {
        Challenge(bot);
        Answer(bot, true);
        Wait(3.3);
    }
    void Weaken(int cid) {
        OnServer([cid](::User& user) { PlayedBy(*WhoPlays(user.world, cid)).hp = 1; });
    }
};

TEST_F(DuelTest, ChallengeCanBeRefusedOrLeadToADuel) {
    FieldBot isa = Isa();
    Wait(0.5);
    Challenge(isa);
    EXPECT_TRUE(Sees("You have challenged Isa to a duel."));
    Answer(isa, false);
    Wait(0.2);
    EXPECT_TRUE(Sees("Isa would rather not fight."));

    Challenge(isa);
    Answer(isa, true);
    Wait(0.4);
    Picture("duel_countdown");
    EXPECT_TRUE(Duels().isPlayingDuel(isa.cid));
    EXPECT_FALSE(CanBeHit(isa.cid)) << "nobody can be hit during the countdown";
    Wait(3);
    EXPECT_TRUE(CanBeHit(isa.cid));
    Picture("duel");
    Weaken(isa.cid);
    for (int blow = 0; blow < 5 && Duels().isPlayingDuel(isa.cid); blow++) { // the character may face away at first
        Hold("Attack", 0.1);
        Wait(0.7);
    }
    EXPECT_FALSE(Duels().isPlayingDuel(isa.cid));
    EXPECT_FALSE(CanBeHit(isa.cid));
    EXPECT_TRUE(Sees("Arin has won the duel!"));
    OnServer([&](::User& user) { EXPECT_EQ(PlayedBy(*WhoPlays(user.world, isa.cid)).hp, 1); });
}

TEST_F(DuelTest, BothChallengedPlayersCanReply) {
    FieldBot isa = Isa(), corin(server, {.name = "Corin", .level = 20, .map = 102, .x = 640});
    Wait(0.5);
    for (const FieldBot* each : {&isa, &corin}) {
        Duels().ChallengeToDuel(*Seen(each->cid)->userCharacterData);
        Wait(0.2);
    }
    for (FieldBot* each : {&isa, &corin}) {
        Answer(*each, false);
        WaitFor(each == &isa ? "Isa would rather not fight." : "Corin would rather not fight.");
    }
}

TEST_F(DuelTest, HitHealedByAPotionIsNotCountedTwice) {
    FieldBot isa = Isa();
    Wait(0.5);
    Begin(isa);
    const PlayerHealth& shown = *Seen(isa.cid)->playerHealth;
    const auto hp = [&] {
        int left = 0;
        server.Do([&](World& world) { left = PlayedBy(*WhoPlays(world, isa.cid)).hp; });
        return left;
    };
    const int full = hp();
    for (int frame = 0; frame < 300 && hp() == full; frame++) { // the attack may miss, or go in the wrong direction
        if (frame % 30 == 0) Hold("Attack", 0.03);
        else Step(0.03);
    }
    ASSERT_LT(hp(), full);
    ASSERT_EQ(shown.HP(), full) << "the hit must not have been shown yet";
    isa.Send(Protocol::REQUEST_CONSUME_HP_ITEM, Keys({{"1", uint8_t{1}}}));
    isa.Settle();
    Wait(2.5);
    EXPECT_EQ(shown.HP(), hp());
}

TEST_F(DuelTest, ChangingMapsEndsAChallenge) {
    ExpectError("previous exit packet"); // the news that Isa has left comes too late
    constexpr int toTown = 5;
    FieldBot isa = Isa();
    const auto bringIsaTo = [&](int map) {
        OnServer([&](::User& user) { Room::Arrive(*WhoPlays(user.world, isa.cid), map, 540, 800); });
    };
    const auto leaveWhile = [&](const std::function<void()>& deed) {
        OnServer([](::User& user) { user.Lag(); });
        MAPEVENT portal{};
        portal.No = toTown;
        Hub().Request_Move_FieldMap(portal);
        deed();
        bringIsaTo(101); // she comes along
        Step(0.1);
        OnServer([](::User& user) { user.CatchUp(); });
        UntilPlaying(101);
        Wait(4);
        ASSERT_TRUE(Seen(isa.cid));
    };
    Wait(0.5);
    Challenge(isa);
    leaveWhile([&] { Answer(isa, true); });
    EXPECT_FALSE(Duels().isThisClientPlayingDuel());

    TakePortal(1);
    bringIsaTo(102);
    Wait(0.5);
    leaveWhile([&] {
        isa.Ask(Protocol::REQUEST_FIELD_PVP_REQUEST, Keys({{"1", Own().CID}, {"2", Own().UID}, {"3", Own().Name()}}));
    });
    EXPECT_THAT(Popups(), testing::IsEmpty());
}

TEST_F(DuelTest, WellArmedPlayerSurvivesTenHits) {
    constexpr int staff = 1613;
    const auto wizard = [](const char* name, int x) {
        return Hero{.name = name, .job = 3, .level = 20, .map = 102, .x = x, .items = {{staff, 1, ITEM_POS::WEAPON}}};
    };
    FieldBot isa(server, wizard("Isa", 540)), bo(server, wizard("Bo", 580));
    OnServer([&](::User& user) { Duels::In(user.world).running.push_back({isa.cid, bo.cid, user.world.Now()}); });
    for (int blows = 0; blows < 10; blows++) isa.Strike(bo.cid);
    OnServer([&](::User& user) {
        const OwnedCharacter& struck = PlayedBy(*WhoPlays(user.world, bo.cid));
        EXPECT_LT(struck.hp, struck.MaxHp());
        EXPECT_TRUE(Duels::In(user.world).Of(bo.cid)) << "the duel is over; HP left: " << struck.hp;
    });
}

TEST_F(DuelTest, ChallengedPlayerCanRefuseLoseOrGiveUp) {
    FieldBot isa = Isa();
    const auto challenge = [&] {
        isa.Ask(Protocol::REQUEST_FIELD_PVP_REQUEST, Keys({{"1", Own().CID}, {"2", Own().UID}, {"3", Own().Name()}}));
        Wait(0.3);
        EXPECT_NE(WhyNot("Accept"), "")
            << "the button must ignore taps at first, as they were meant for something else";
        Back(); // the back key is ignored at first, too
        Wait(0.5);
        EXPECT_EQ(WhyNot("Accept"), "");
    };
    challenge();
    Picture("duel_challenged");
    Back();
    Wait(0.2);
    EXPECT_TRUE(isa.Await(Protocol::REQUEST_FIELD_PVP_REQUEST_REJECT)->ContainsKey("2"))
        << "the back key refuses the duel";

    challenge();
    OrvaneUIManager::Instance()->CloseAllUI(); // as death or an NPC dialog does
    Wait(0.2);
    EXPECT_TRUE(isa.Await(Protocol::REQUEST_FIELD_PVP_REQUEST_REJECT)->ContainsKey("2"))
        << "no answer refuses the duel";

    challenge();
    Tap("Accept");
    Wait(3.3);
    isa.Strike(Own().CID);
    Weaken(Own().CID);
    isa.Strike(Own().CID);
    Settle();
    Wait(0.5);
    EXPECT_EQ(Me().playerHealth->HP(), 1);
    EXPECT_TRUE(Sees("Isa has won the duel!"));
    isa.Strike(Own().CID);
    Settle();
    Wait(0.5);
    EXPECT_EQ(Me().playerHealth->HP(), 1) << "nobody can be hit after the end";

    challenge();
    Tap("Accept");
    Wait(3.3);
    Tap("Give up");
    Wait(0.2);
    Picture("duel_give_up");
    Tap("OK");
    Wait(0.2);
    EXPECT_TRUE(Sees("Isa has won the duel!"));
    EXPECT_NE(WhyNot("Give up"), "");
}

TEST_F(DuelTest, CountdownEndsIfTheOpponentLeaves) {
    auto isa = std::make_unique<FieldBot>(server, Hero{.name = "Isa", .level = 20, .map = 102, .x = 540});
    Wait(0.5);
    Challenge(*isa);
    Answer(*isa, true);
    Wait(0.5);
    const auto count = BattleFieldUI::Instance()->ObjectOf(HudWidget::Duel)->Find("Top/DuelNotice");
    EXPECT_TRUE(count->ActiveInScene());
    CutOff(isa);
    Wait(0.1);
    EXPECT_FALSE(count->ActiveInScene()) << "there is nobody left to fight";
}

TEST_F(DuelTest, PlayerWhoDiesBeforeTheDuelCanRevive) {
    FieldBot isa = Isa();
    Wait(0.5);
    Challenge(isa);
    OnServer([](::User& user) { PlayedBy(user).hp = 0; });
    Me().playerHealth->StartPlayDeath();
    WaitFor("Revive here");
    Answer(isa, true);
    Wait(0.5);
    EXPECT_TRUE(Sees("Revive here"));
}

TEST_F(DuelTest, PlayerWhoDiesWhileAcceptingCanRevive) {
    FieldBot isa = Isa();
    Wait(0.5);
    isa.Ask(Protocol::REQUEST_FIELD_PVP_REQUEST, Keys({{"1", Own().CID}, {"2", Own().UID}, {"3", Own().Name()}}));
    Wait(1);
    OnServer([](::User& user) { user.Lag(); });
    Tap("Accept");
    server.Do([&](World& world) { PlayedBy(*WhoPlays(world, Own().CID)).hp = 0; });
    Me().playerHealth->StartPlayDeath();
    WaitFor("Revive here");
    OnServer([](::User& user) { user.CatchUp(); });
    Wait(0.5);
    EXPECT_TRUE(Sees("Revive here"));
}

TEST_F(DuelTest, ChallengePopupClosesWhenItIsOutdated) {
    constexpr int slime = 1000; // the key of the slime that attacks
    std::optional<FieldBot> bo;
    const auto ask = [&](int cid) {
        bo->Ask(Protocol::REQUEST_FIELD_PVP_REQUEST, Keys({{"1", cid}, {"2", 0}, {"3", std::string()}}));
        Wait(1);
    };
    const auto challenge = [&] {
        bo.reset();
        bo.emplace(server, Hero{.name = "Bo", .level = 20, .map = 102, .x = 540});
        ask(Own().CID);
        WaitFor("Accept");
    };
    const auto isForgotten = [this] {
        Wait(0.5);
        return PopupMessages().empty(); // no message, not even about a refusal, as the other player has gone
    };
    challenge();
    CutOff(bo);
    EXPECT_TRUE(isForgotten());
    challenge();
    TakePortal(5); // to town
    EXPECT_TRUE(isForgotten());
    TakePortal(1);

    FieldBot isa = Isa();
    challenge();
    ask(Own().CID);
    EXPECT_EQ(PopupMessages().size(), 1) << "the same player asks again, so there must be only one question";
    ask(isa.cid);
    Answer(isa, true);
    EXPECT_TRUE(isForgotten()) << "the challenger is fighting someone else";
    challenge();
    Weaken(bo->cid);
    for (int blows = 0; blows < 9; blows++) // some attacks miss
        bo->Send(Protocol::REQUEST_ATTACK_FIELD_PLAYER, Keys({{"1", slime}, {"2", 0}, {"6", bo->cid}}));
    bo->Settle();
    EXPECT_TRUE(isForgotten()) << "the challenger has died";

    Begin(isa);
    Tap("Give up");
    isa.Send(Protocol::REQUEST_FIELD_PVP_GIVEUP);
    isa.Settle();
    Wait(0.5);
    EXPECT_FALSE(Duels().isPlayingDuel(isa.cid));
    EXPECT_TRUE(PopupMessages().empty());
}

TEST_F(DuelTest, TapOutsideClosesThePlayersButtons) {
    FieldBot isa = Isa();
    Wait(0.5);
    Tap(Seen(isa.cid)->modelRoot);
    Wait(0.5);
    TapAt(PlaceOf("duelButton") + Vector2{0, 25});
    Wait(0.5);
    EXPECT_EQ(WhyNot("duelButton"), "");
    TapAt({-300, 0});
    Wait(0.5);
    EXPECT_NE(WhyNot("duelButton"), "");
}

TEST_F(DuelTest, DeadPlayersCannotBeChallenged) {
    FieldBot isa = Isa();
    Wait(0.5);
    Seen(isa.cid)->playerHealth->StartPlayDeath();
    Wait(1);
    Tap(Seen(isa.cid)->modelRoot);
    Wait(0.5);
    EXPECT_EQ(WhyNot("Whisper"), "");
    EXPECT_NE(WhyNot("duelButton"), "");
}

TEST_F(DuelTest, AcceptingADuelClosesOpenWindows) {
    FieldBot isa = Isa();
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_WALKTHROUGH_TIP);
    Wait(0.5);
    isa.Ask(Protocol::REQUEST_FIELD_PVP_REQUEST, Keys({{"1", Own().CID}, {"2", Own().UID}, {"3", Own().Name()}}));
    Wait(1);
    Tap("Accept");
    Wait(0.5);
    EXPECT_TRUE(Duels().isPlayingDuel(isa.cid));
    EXPECT_FALSE(Sees("Grow stronger"));
}

TEST_F(DuelTest, NoticesWaitUntilTheCountdownIsOver) {
    FieldBot isa = Isa();
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_WALKTHROUGH_TIP);
    NotificationUI::OfField()->ShowSystemMessageNotify("The festival begins at noon.");
    Wait(0.5);
    isa.Ask(Protocol::REQUEST_FIELD_PVP_REQUEST, Keys({{"1", Own().CID}, {"2", Own().UID}, {"3", Own().Name()}}));
    Wait(1);
    Tap("Accept");
    picturesShowNotices = true;
    for (int tenths = 0; tenths < 29; tenths++) {
        Wait(0.1);
        EXPECT_FALSE(Sees("festival")) << tenths;
        if (tenths == 10) Picture("duel_countdown_news");
    }
    Wait(0.5);
    EXPECT_TRUE(Duels().isThisClientPlayingDuel());
    WaitFor("festival");
    Picture("duel_news");
}

TEST_F(DuelTest, PortraitControlsDoNotCoverTheFighters) {
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(0.5);
    FieldBot isa = Isa();
    Wait(0.5);
    Begin(isa);
    Picture("duel_upright");
    Tap("Give up");
    Tap("OK");
    Wait(0.2);
    EXPECT_FALSE(Duels().isPlayingDuel(isa.cid));
}

TEST_F(DuelTest, PlayerWhoLeavesLosesTheDuel) {
    for (const double after : {1.0, 3.5}) {
        std::optional<FieldBot> isa(
            std::in_place, server, Hero{.name = "Isa" + std::to_string(int(after)), .level = 20, .map = 102, .x = 540});
        const int cid = isa->cid;
        Wait(0.3);
        Challenge(*isa);
        Answer(*isa, true);
        Wait(after);
        CutOff(isa);
        Wait(0.3);
        EXPECT_TRUE(Sees("Arin has won the duel!"));
        EXPECT_FALSE(CanBeHit(cid));
        Wait(4);
        EXPECT_FALSE(Duels().isThisClientPlayingDuel());
    }
}

TEST_F(DuelTest, DuelNeedsATicketAndIsVisibleToOthers) {
    FieldBot isa = Isa(), corin(server, {.name = "[f99]Co", .level = 20, .map = 102, .x = 560});
    isa.Ask(Protocol::REQUEST_FIELD_PVP_REQUEST, Keys({{"1", corin.cid}, {"2", 0}, {"3", std::string()}}));
    corin.Send(Protocol::REQUEST_FIELD_PVP_REQUEST_OK, Keys({{"1", isa.cid}, {"2", 0}, {"3", std::string("guess")}}));
    corin.Settle();
    Settle();
    Wait(0.1);
    EXPECT_FALSE(Duels().isPlayingDuel(isa.cid));
    isa.Strike(corin.cid);
    OnServer([&](::User& user) {
        const OwnedCharacter& struck = PlayedBy(*WhoPlays(user.world, corin.cid));
        EXPECT_EQ(struck.hp, struck.MaxHp());
    });
    Answer(corin, true);
    Settle();
    Wait(3.3);
    EXPECT_TRUE(Duels().isPlayingDuel(isa.cid));
    EXPECT_FALSE(CanBeHit(isa.cid));
    isa.Send(Protocol::REQUEST_FIELD_PVP_GIVEUP);
    isa.Settle();
    Settle();
    Wait(0.2);
    EXPECT_TRUE(Sees("[f99]Co has won the duel!"));
    EXPECT_FALSE(Duels().isPlayingDuel(isa.cid));
}

TEST_F(DuelTest, NpcsCannotBeTalkedToDuringADuel) {
    constexpr int elder = 7002;
    TakePortal(5);
    FieldBot isa(server, {.name = "Isa", .level = 20});
    Wait(0.5);
    Duels().StartDuel(Own().CID, isa.cid);
    for (int seconds = 0; seconds < 5; seconds++) {
        NPCManager::Instance()->GetNpcControl(elder)->OnTouchNpc();
        Wait(1);
        EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::COMMON_TALK_UI2)) << seconds;
    }
    Duels().OnGivenUp(isa.cid, Own().CID);
    NPCManager::Instance()->GetNpcControl(elder)->OnTouchNpc();
    Wait(1);
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::COMMON_TALK_UI2));
}

TEST_F(DuelTest, TownBotAcceptsAChallengeAndFightsBack) {
    TownBots townBots(server);
    TakePortal(5);
    Me().playerMovement->Init({7, -8, -1});
    const auto pass = [&](int tenths) {
        while (tenths--) {
            townBots.Step();
            Wait(0.1);
        }
    };
    pass(20);
    int cid = 0;
    OnServer([&](::User& user) {
        for (::User* each : Room::Of(user).Members())
            if (each != &user) cid = PlayedBy(*each).cid;
    });
    Duels().ChallengeToDuel(*CharacterManager::Instance()->GetUserCharacterData(cid));
    // the bot may still be walking
    for (int tenths = 0; tenths < 200 && !Duels().isThisClientPlayingDuel(); tenths++) pass(1);
    EXPECT_TRUE(Duels().isThisClientPlayingDuel());
    const int before = Me().playerHealth->HP();
    pass(150);
    EXPECT_LT(Me().playerHealth->HP(), before);

    OnServer([](::User& user) { PlayedBy(user).hp = 1; });
    for (int tenths = 0; tenths < 100 && Duels().isThisClientPlayingDuel(); tenths++) pass(1);
    ASSERT_FALSE(Duels().isThisClientPlayingDuel());
    const auto& attacks = Watch(Protocol::REQUEST_ATTACK_FIELD_MONSTER);
    pass(100);
    EXPECT_TRUE(attacks.empty()) << "the duel is over";
}

TEST_F(DuelTest, TownsBannersLeaveRoomForTheOpponentsHealth) {
    server.Do([](World& world) { world.Of<Banners>().on = true; });
    FieldBot isa(server, {.name = "Isa", .level = 20});
    TakePortal(5);
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    const auto banners = [] { return BattleFieldUI::Instance()->eventBannerUI->Object().Find("root")->ActiveSelf(); };
    EXPECT_TRUE(banners());
    Duels().ChallengeToDuel(*CharacterManager::Instance()->GetUserCharacterData(isa.cid));
    Wait(0.2);
    Answer(isa, true);
    Wait(1);
    EXPECT_FALSE(banners());
    Wait(2.5);
    EXPECT_FALSE(banners());
    Me().playerMovement->Init(Seen(isa.cid)->Object().Position() - Vector3{0.5f, 0, 0});
    Weaken(isa.cid);
    for (int blow = 0; blow < 5 && Duels().isThisClientPlayingDuel(); blow++) {
        Hold("Attack", 0.1);
        Wait(0.7);
    }
    EXPECT_FALSE(Duels().isThisClientPlayingDuel());
    EXPECT_FALSE(banners()) << "Isa's health is still shown";
    Picture("duel_over_upright");
    Wait(5);
    EXPECT_TRUE(banners());
    Picture("duel_over_upright_banners");
}

TEST_F(DuelTest, GuestsCanDuelInAHouse) {
    FieldBot isa = Isa();
    int uid = 0;
    server.Do([&](World& world) {
        ::User& user = *WhoPlays(world, isa.cid);
        House::Of(user).Buy(50001);
        uid = Belongings::Of(user).uid;
    });
    HouseCommands::EnterHouse(uid, isa.cid, "Isa");
    ASSERT_TRUE(UntilScene(GameScene::House));
    ASSERT_TRUE(
        Until([] { return GameSettingsManager::Instance()->loaded && GameScene_House::Shown()->stageBatcher; }));
    Wait(3);
    isa.Ask(Protocol::REQUEST_ENTER_HOUSE, Keys({{"1", uid}, {"2", false}}));
    Wait(1);
    ASSERT_TRUE(Seen(isa.cid));
    Duels().ChallengeToDuel(*CharacterManager::Instance()->GetUserCharacterData(isa.cid));
    Wait(0.2);
    Answer(isa, true);
    Wait(3.5);
    Picture("duel_house");
    EXPECT_TRUE(CanBeHit(isa.cid));
    isa.Ask(Protocol::REQUEST_OUT_HOUSE);
    Wait(1);
    EXPECT_TRUE(Sees("Arin has won the duel!"));
}
