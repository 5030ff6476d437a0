#include "engine/Format.h"
#include "features/items/bag/pick/PopupInventoryListUI.h"
#include "features/marriage/service/RingEXPInfo.h"
#include "features/marriage/service/WeddingManager.h"
#include "game/character/model/CharacterAssemblyData.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/motion/SocialMotionManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/core/time/Times.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Pay.h"
#include "sample/server/marriage/Marriages.h"
#include "sample/server/social/Friendships.h"
#include "tests/features/marriage/Rings.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/LoggedErrors.h"
#include "user/items/UserItemData.h"
#include "user/records/DCharSimpleInfo.h"

namespace {

constexpr int LovePotion = 43005, OblivionPotion = 43009, Jelly = 4001, Twig = 4002;

/// Unusual cases between two players who are, were or want to be a couple: refusals, double taps, lost answers.
class CoupleTest : public FieldTest {
protected:
    void Meet(uint8_t gender = 1, int freeSlots = 100) {
        Join({.gender = gender, .level = 40, .x = 700, .y = 800, .gold = 50'000,
              .items = {{FirstRing}, {LovePotion, 20}, {OblivionPotion}, {Jelly, 30}, {Twig, 30}},
              .more = [=](::User& user, OwnedCharacter& hero) {
                  while (FreeBagSlots(hero) > freeSlots) hero.Give(user.world, 1001);
              }});
        isa = std::make_unique<FieldBot>(
            server, Hero{.name = "Isa", .gender = 2, .level = 40, .x = 790, .y = 800, .items = {{FirstRing}}});
        OnServer([&](::User& user) { user.world.Of<Friendships>().Begin(PlayedBy(user).cid, isa->cid); });
        Wait(0.5);
    }
    void Engage(bool isMarried, int ring = FirstRing, int exp = 0) {
        OnServer([&](::User& user) {
            Couple& couple = Marriages::In(user.world).Engage(user.world, PlayedBy(user).cid, isa->cid, ring);
            couple.ringExp = exp;
            couple.isMarried = isMarried;
            if (isMarried) couple.date = user.world.Now();
            Marriages::TellOfChange(user.world, couple);
        });
        Wait(0.5);
    }
    void OpenBoard() {
        OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_CHARACTER_INFO);
        Wait(2);
        Tap("Tabs/Wedding");
        Wait(1);
    }
    void Pick(int item) {
        const auto list =
            As<PopupInventoryListUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_INVENTORY_LIST));
        Tap(*std::ranges::find_if(list->ItemSlots(),
                                  [item](const auto& each) { return each->m_Data_Item->m_nItemId() == item; }));
        Wait(0.3);
    }
    int64_t RingOf(int cid) {
        int64_t serial = 0;
        OnServer([&](::User& user) {
            for (const OwnedItem& each : FindCharacter(user.world, cid).character->items)
                if (each.id == FirstRing) serial = each.serial;
        });
        return serial;
    }
    static bool Plays(int cid, const char* clip) { return Seen(cid)->playerAnimation->IsPlayingAnimation(clip); }
    static bool IsOpen(const UIControlType* type) { return OrvaneUIManager::CheckUIControl(type); }
    static const MarryRing& Ring() { return Own().CurrentUserMarryInfo.MarryRing; }
    std::unique_ptr<FieldBot> isa;
};

TEST_F(CoupleTest, ProposalShowsRefusalsAndTheWaitingTime) {
    Meet();
    const auto friends = [&](void (Friendships::*change)(int, int)) {
        OnServer([&](::User& user) { (user.world.Of<Friendships>().*change)(PlayedBy(user).cid, isa->cid); });
    };
    friends(&Friendships::End);
    Tap(Seen(isa->cid)->modelRoot);
    Wait(0.3);
    Tap("Propose marriage");
    WaitFor("Become friends first.");
    Tap("OK");
    friends(&Friendships::Begin);
    Wait(0.3);
    Tap("Propose marriage");
    Wait(0.5);
    Pick(FirstRing);
    const struct {
        std::string words;
        const char* answer;
    } cases[] = {
        {"", "Say something!"}, {std::string(31, 'x'), "Keep it short"}, {"Shall we [f00]grow old?", "with this ring"}};
    for (const auto& each : cases) {
        if (!each.words.empty()) Type("proposeInputText", each.words);
        Tap("proposeButton");
        WaitFor(each.answer);
        Tap("OK");
        Wait(0.2);
    }
    Wait(1);
    EXPECT_FALSE(IsOpen(UIControlType::GAME_POPUP_PROPOSE) || IsOpen(UIControlType::GAME_POPUP_INVENTORY_LIST) ||
                 IsOpen(UIControlType::GAME_POPUP_PLAYER_TOUCH));
    EXPECT_TRUE(Plays(Own().CID, "social_Wedding_Propose") && Plays(isa->cid, "social_Wedding_Think"));
    EXPECT_TRUE(Me().charAssemblyData->fakePrimaryWeapon) << "the character holds the bouquet";
    Picture("couple-proposal");
    isa->Ask(Protocol::MARRY_PROPOSE_RESPONSE, Keys({{"1", Own().UID}, {"2", Own().CID}, {"3", false}}));
    Wait(0.5);
    EXPECT_TRUE(Sees("Isa said no."));
    EXPECT_FALSE(Plays(Own().CID, "social_Wedding_Propose") || Plays(isa->cid, "social_Wedding_Think"));
    EXPECT_FALSE(Me().charAssemblyData->fakePrimaryWeapon);
    EXPECT_TRUE(Own().CharItemInfo.GetUserItem(FirstRing));
    Tap(Seen(isa->cid)->modelRoot);
    Wait(0.3);
    EXPECT_TRUE(Sees("You can propose in 1 d"));
    Picture("couple-propose-wait");
}

TEST_F(CoupleTest, EngagementOfOthersIsVisible) {
    Meet();
    FieldBot corin(server, {.name = "Corin", .level = 40, .x = 880, .y = 800});
    OnServer([&](::User& user) { user.world.Of<Friendships>().Begin(corin.cid, isa->cid); });
    Wait(1.5); // until their models are loaded
    const int64_t ring = RingOf(isa->cid);
    isa->Ask(Protocol::MARRY_PROPOSE,
             Keys({{"1", ring}, {"2", 0}, {"3", corin.cid}, {"4", std::string("You and me?")}}));
    Wait(1.5);
    EXPECT_TRUE(Plays(isa->cid, "social_Wedding_Propose") && !Me().CharacterState().IsProposing);
    EXPECT_TRUE(Sees("You and me?"));
    Picture("couple-of-others");
    corin.Ask(Protocol::MARRY_PROPOSE_RESPONSE, Keys({{"1", 0}, {"2", isa->cid}, {"3", true}}));
    Wait(0.5);
    EXPECT_FALSE(Plays(isa->cid, "social_Wedding_Propose"));
    EXPECT_TRUE(CharacterManager::Instance()->GetUserCharacterData(corin.cid)->IsAlreadyMarry);
    EXPECT_FALSE(Sees("are going to marry"));
}

TEST_F(CoupleTest, LateProposalIsRefusedAsTheOtherIsBusy) {
    Meet();
    FieldBot corin(server, {.name = "Corin", .level = 40, .x = 880, .y = 800});
    OnServer([&](::User& user) { user.world.Of<Friendships>().Begin(corin.cid, isa->cid); });
    Wait(0.5);
    const int64_t ring = RingOf(isa->cid);
    OnServer([](::User& user) { user.Lag(); });
    WeddingManager::Instance()->RequestPropose(Own().CharItemInfo.GetUserItem(FirstRing),
                                               CharacterManager::Instance()->GetUserCharacterData(isa->cid), "Me?");
    isa->Ask(Protocol::MARRY_PROPOSE,
             Keys({{"1", ring}, {"2", 0}, {"3", corin.cid}, {"4", std::string("You and me?")}}));
    Wait(0.5);
    OnServer([](::User& user) { user.CatchUp(); });
    Wait(0.5);
    EXPECT_TRUE(Sees("busy"));
    Picture("couple-too-late");
}

TEST_F(CoupleTest, ProposalOfOthersIsIgnoredWhileChangingMaps) {
    Meet();
    FieldBot corin(server, {.name = "Corin", .level = 40, .x = 880, .y = 800});
    OnServer([&](::User& user) { user.world.Of<Friendships>().Begin(corin.cid, isa->cid); });
    const int64_t ring = RingOf(isa->cid);
    OnServer([](::User& user) { user.Lag(); });
    MAPEVENT portal{};
    portal.No = 1;
    Hub().Request_Move_FieldMap(portal);
    isa->Ask(Protocol::MARRY_PROPOSE,
             Keys({{"1", ring}, {"2", 0}, {"3", corin.cid}, {"4", std::string("You and me?")}}));
    Step(0.1);
    OnServer([](::User& user) { user.CatchUp(); });
    UntilPlaying(102);
    Wait(1);
    EXPECT_THAT(Popups(), testing::IsEmpty());
}

TEST_F(CoupleTest, BoardOpensWhileMarriageDataIsLoading) {
    Meet();
    Engage(true);
    OnServer([](::User& user) { user.Lag(); });
    Push(Protocol::RESULT_MARRY_INFO_CHANGE, Keys({}));
    OpenBoard();
    OnServer([](::User& user) { user.CatchUp(); });
    Wait(1);
    Picture("couple-board-after-news");
    EXPECT_TRUE(Sees("Promise Ring, level 0"));
}

TEST_F(CoupleTest, ProposalExpiresAfterThirtySeconds) {
    Meet();
    isa->Ask(Protocol::MARRY_PROPOSE,
             Keys({{"1", RingOf(isa->cid)}, {"2", Own().UID}, {"3", Own().CID}, {"4", std::string("[f00]Me?")}}));
    Wait(0.5);
    EXPECT_TRUE(Sees("[f00]Me?") && Sees("30 s left"));
    EXPECT_FALSE(SocialMotionManager::Instance()->isTouchAvaliable(false))
        << "no other motions are possible during a proposal";
    Back();
    Wait(29);
    EXPECT_TRUE(Sees("1 s left"));
    Wait(1);
    EXPECT_FALSE(IsOpen(UIControlType::GAME_POPUP_PROPOSE_REQUEST) || Me().CharacterState().IsProposing);
}

TEST_F(CoupleTest, ProposalEndsWithTheMapOrConnection) {
    Meet();
    const auto ask = [&] {
        isa->Ask(Protocol::MARRY_PROPOSE,
                 Keys({{"1", RingOf(isa->cid)}, {"2", Own().UID}, {"3", Own().CID}, {"4", std::string("Me?")}}));
        Wait(0.5);
        EXPECT_TRUE(Me().CharacterState().IsProposing);
    };
    const auto isFree = [] {
        return !IsOpen(UIControlType::GAME_POPUP_PROPOSE_REQUEST) && !Me().CharacterState().IsProposing;
    };
    ask();
    LoseConnection();
    UntilPlaying(101);
    EXPECT_TRUE(isFree()) << "otherwise neither auto-play nor quests would work";
    OnServer([](::User& user) { Marriages::In(user.world).nextProposal.clear(); });
    ask();
    TakePortal(1);
    EXPECT_TRUE(isFree());
}

TEST_F(CoupleTest, DoubleTapFeedsTheRingOnce) {
    Meet();
    Engage(true);
    OpenBoard();
    const auto& fed = Watch(Protocol::MARRY_RING_ENCHANT);
    const int hp = CharacterManager::Instance()->GetMaxHP(Own().CID);
    Tap("Make the ring grow");
    Wait(0.5);
    Pick(LovePotion);
    for (int i = 0; i < 5; i++) Tap("plusButton");
    Wait(0.2);
    EXPECT_TRUE(Sees("level 2")) << "the preview";
    Picture("couple-ring-preview");
    const Vector2 button = PlaceOf("levelUpButton");
    Press(button);
    Lift();
    Press(button);
    Lift();
    Wait(0.5);
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(fed.size(), 1u);
    EXPECT_EQ(Ring().Level, 2);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(LovePotion), 15);
    EXPECT_GT(CharacterManager::Instance()->GetMaxHP(Own().CID), hp) << "the new level raises the HP";
    Tap("PopupInventoryListUI/CloseButton");
    Wait(0.3);
    EXPECT_FALSE(IsOpen(UIControlType::GAME_POPUP_RING_LEVEL_UP));
}

TEST_F(CoupleTest, MissingReplyLeavesTheRingUpgradeUsable) {
    Meet();
    Engage(true, FirstRing, 1'000'000);
    OpenBoard();
    ChangeAnswer(Protocol::MARRY_RING_UPGRADE_RECEIPT_REGISTER, [](auto&&...) { throw NoAnswer{}; });
    Tap("Upgrade the ring");
    Wait(0.7);
    Pick(Jelly);
    Tap("ItemSelectionUI/maxButton");
    Tap("ItemSelectionUI/submitButton");
    WaitFor("Handed in is handed in");
    Tap("OK");
    Wait(0.5);
    ExpectError("[ResponseDelay]");
    Wait(31);
    WaitFor("The server doesn't answer");
    Tap("Cancel");
    Wait(0.5);
    Tap("RingUpgradeUI/CloseButton");
    Wait(0.5);
    EXPECT_FALSE(IsOpen(UIControlType::GAME_POPUP_RING_UPGRADE));
}

TEST_F(CoupleTest, RingUpgradedByThePartnerIsUpdated) {
    Meet();
    OnServer([&](::User& user) { FindCharacter(user.world, isa->cid).character->Give(user.world, LovePotion, 20); });
    Engage(true);
    OpenBoard();
    const auto feed = [&](int count) {
        int64_t potion = 0;
        OnServer([&](::User& user) {
            for (const OwnedItem& each : FindCharacter(user.world, isa->cid).character->items)
                if (each.id == LovePotion) potion = each.serial;
        });
        isa->Ask(Protocol::MARRY_RING_ENCHANT, Keys({{"1", potion}, {"2", count}}));
        Wait(0.5);
    };
    feed(5);
    Picture("couple-ring-fed-by-her");
    EXPECT_EQ(Ring().Level, 2);
    EXPECT_TRUE(Sees("Promise Ring, level 2"));
    Tap("Make the ring grow");
    Wait(0.5);
    const std::string before = Read("expText");
    feed(1);
    EXPECT_NE(Read("expText"), before);
}

TEST_F(CoupleTest, WeddingDayIsShownInThePlayersTimeZone) {
    constexpr int64_t hour = 3'600'000, day = 24 * hour;
    Meet();
    Engage(true);
    int64_t wedding = 0; // in the evening in UTC, when the next day has already begun on the server
    OnServer([&](::User& user) { Marriages::Own(user).date = wedding = user.world.Now() / day * day - 4 * hour; });
    OpenBoard();
    const DateTime own = Times::TranslateUTCToLocalTime(wedding);
    EXPECT_TRUE(Sees(Format("Married on {0}-{1:D2}-{2:D2}", own.Year(), own.Month(), own.Day())));
}

TEST_F(CoupleTest, EngagementExpiresWhileTheWindowIsOpen) {
    Meet();
    Engage(false);
    OpenBoard();
    EXPECT_TRUE(Sees("13 d 23 h"));
    Step(13.5 * 24 * 3600); // the phone is asleep
    Wait(1);
    EXPECT_TRUE(Sees("11 h"));
    Picture("couple-last-hours");
    Step(12 * 3600);
    WaitFor("The engagement has ended.");
    Tap("OK");
    EXPECT_FALSE(Own().IsAlreadyMarry || Ring().Item);
    EXPECT_GT(Own().CurrentUserMarryInfo.ProposeCoolTime, ServerTime().AddHours(23))
        << "the client must know the server's waiting time";
}

TEST_F(CoupleTest, OutdatedRingIsCorrected) {
    Meet();
    Engage(true, FirstRing, 1'000'000);
    OpenBoard();
    Tap("Upgrade the ring");
    Wait(0.7);
    // as if Isa had upgraded the ring first
    OnServer([&](::User& user) { Marriages::In(user.world).Of(isa->cid)->ring = LastRing; });
    Pick(Jelly);
    Tap("ItemSelectionUI/maxButton");
    Tap("ItemSelectionUI/submitButton");
    WaitFor("Handed in is handed in");
    Tap("OK");
    Wait(0.7);
    EXPECT_EQ(Ring().Item->m_nId, LastRing);
    EXPECT_FALSE(IsOpen(UIControlType::GAME_POPUP_RING_UPGRADE)) << "there is no further upgrade";
    EXPECT_TRUE(Sees("no finer ring"));
}

TEST_F(CoupleTest, ThanksAppearOnlyAfterBuyingTheWholeOutfit) {
    Meet(2);
    Engage(false);
    OpenBoard();
    Tap("Choose an outfit");
    Wait(0.7);
    int asked = 0;
    ChangeAnswer(Protocol::REQUEST_BUY_ITEM_SHOP, [&](auto&&...) {
        if (++asked == 2) throw Refused{ResultCode::NOT_EXISTS};
    });
    const auto buy = [&] {
        Tap(Target("Try on").Nth(0));
        Wait(0.5);
        Tap("buyButton");
        Wait(0.3);
        Picture("couple-outfit-price");
        Tap("OK");
        Wait(1);
    };
    buy();
    EXPECT_EQ(asked, 3);
    EXPECT_FALSE(Sees("It's all yours"));
    TryTap("OK");
    Tap("Take off");
    Wait(0.3);
    buy();
    EXPECT_TRUE(Sees("It's all yours"));
    Picture("couple-her-outfit");
    Wait(3);
    Tap("WeddingDressUI/CloseButton");
    Wait(0.5);
    EXPECT_FALSE(IsOpen(UIControlType::GAME_POPUP_WEDDING_DRESS_UI));

    Tap("Break it off");
    Wait(0.3);
    Picture("couple-break-off");
    Tap("OK");
    Wait(0.5);
    EXPECT_FALSE(Own().IsAlreadyMarry || Ring().Item);
    EXPECT_FALSE(CharacterManager::Instance()->GetUserCharacterData(isa->cid)->IsAlreadyMarry)
        << "the player may propose to Isa again";
    EXPECT_GT(Own().CurrentUserMarryInfo.ProposeCoolTime, ServerTime().AddHours(23));
    isa->Await(Protocol::RESULT_MARRY_INFO_CHANGE);
}

TEST_F(CoupleTest, OutfitIsNotSoldWithoutRoomForAllOfIt) {
    Meet(2, 1);
    Engage(false);
    OpenBoard();
    Tap("Choose an outfit");
    Wait(0.7);
    const int gold = Own().Gold();
    const auto& asked = Watch(Protocol::REQUEST_BUY_ITEM_SHOP);
    Tap(Target("Try on").Nth(0));
    Wait(0.5);
    Tap("buyButton");
    Wait(0.3);
    Tap("OK");
    Wait(1);
    EXPECT_TRUE(asked.empty());
    EXPECT_EQ(Own().Gold(), gold);
    Picture("couple-outfit-no-room");
}

TEST_F(CoupleTest, AbsentPartnerCannotAgreeButCanBeDivorced) {
    Meet();
    Engage(true);
    OnServer(
        // a divorce without a potion is possible only after a week
        [](::User& user) { Marriages::Own(user).date -= 8 * 24 * 3'600'000LL; });
    const int isas = isa->cid;
    CutOff(isa);
    OpenBoard();
    Tap("Divorce");
    Wait(1);
    Type("divorceInputText", "Farewell");
    Tap("Ask for it");
    Wait(1);
    Picture("couple-partner-away");
    Tap("OK");
    Wait(0.5);
    EXPECT_TRUE(Own().IsAlreadyMarry);
    Tap("forcedDivorceButton");
    Wait(1.5);
    EXPECT_FALSE(Own().IsAlreadyMarry || Ring().Item);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(OblivionPotion), 1) << "after a week, no potion is needed";
    OnServer([&](::User& user) {
        EXPECT_EQ(std::ranges::count(PlayedBy(user).items, OblivionPotion, &OwnedItem::id), 1);
        EXPECT_EQ(Marriages::In(user.world).untold.at(isas).message, "Farewell") << "Isa is told when she is back";
    });
}

TEST_F(CoupleTest, PlayerLearnsOfADivorceAfterSigningIn) {
    Meet();
    Engage(true);
    const int own = Own().CID;
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    ASSERT_TRUE(UntilScene(GameScene::Login));
    server.Do([&](World& world) {
        auto& all = Marriages::In(world);
        all.End(world, *all.Of(own), isa->cid, "[f00]It's over");
    });
    SignIn();
    Hub().SendJoinGameMap(Listed(own));
    UntilPlaying(101);
    Wait(1.5);
    EXPECT_TRUE(Sees("[f00]It's over"));
    Picture("couple-left-while-away");
    EXPECT_FALSE(Own().IsAlreadyMarry || Ring().Item);
}

TEST_F(CoupleTest, RingLevelDependsOnItsExperience) {
    Join();
    ItemGameData ring;
    ring.m_nUpgradeDemandExp = 100;
    ring.m_nItemGrade = 10; // the step from level n to the next needs 100 + 110 n² experience
    const auto at = [&](int exp) { return CommonUtil::GetMarryRingLevel(ring, exp); };
    EXPECT_EQ(at(99), (RingEXPInfo{0, 99, 100}));
    EXPECT_EQ(at(100), (RingEXPInfo{1, 0, 210}));
    const int all = 1000 + 285 * 110;
    EXPECT_EQ(at(all - 1).Level, 9);
    EXPECT_TRUE(at(all).IsTop());
    for (const auto& [current, need, percent] : {std::tuple{1, 8, 12}, {3, 8, 37}, {2, 3, 66}, {999, 1000, 99}})
        EXPECT_EQ((RingEXPInfo{0, current, need}.Percent()), static_cast<float>(percent))
            << "100 is shown only when the gauge is full";
}

} // namespace
