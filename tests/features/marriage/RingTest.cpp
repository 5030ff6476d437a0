#include "features/growth/sheet/CharacterInfoUI.h"
#include "features/items/bag/pick/PopupInventoryListUI.h"
#include "features/marriage/service/RingEXPInfo.h"
#include "features/marriage/service/WeddingManager.h"
#include "game/character/player/UIInputManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/marriage/Marriages.h"
#include "sample/server/social/Friendships.h"
#include "tests/features/marriage/Rings.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"

namespace {

class RingTest : public FieldTest {
protected:
    void JoinWithIsa() {
        Join(Veteran());
        OnServer([](::User& user) { PlayedBy(user).x = 700; });
        isa.emplace(server, Hero{.name = "Isa",
                                 .gender = 2,
                                 .level = 40,
                                 .x = static_cast<int>(PixelOf(Me()).x) + 90,
                                 .y = 800,
                                 .items = {{FirstRing}}});
        OnServer([this](::User& user) { user.world.Of<Friendships>().Begin(PlayedBy(user).cid, isa->cid); });
        Wait(1);
    }
    void Marry(bool isMarried, int ring = FirstRing, int exp = 0) {
        OnServer([=, this](::User& user) {
            Marriages& all = Marriages::In(user.world);
            Couple& couple = all.Engage(user.world, PlayedBy(user).cid, isa->cid, ring);
            couple.isMarried = isMarried;
            couple.ringExp = exp;
            if (isMarried) couple.date = user.world.Now();
            Marriages::TellOfChange(user.world, couple);
        });
        Wait(1);
    }
    void OpenBoard() {
        OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_CHARACTER_INFO);
        Wait(3);
        Tap("Wedding");
        Wait(1.5);
    }
    std::shared_ptr<UserCharacterData> Isa() { return CharacterManager::Instance()->GetUserCharacterData(isa->cid); }
    void OpenProposal() {
        const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_PROPOSE);
        request->Put("targetUser", Isa());
        OrvaneUIManager::OpenUIControl(request);
        Wait(1.5);
    }
    void IsaProposes() {
        int64_t ring = 0;
        OnServer([&](::User& user) {
            for (const OwnedItem& each : PlayedBy(*WhoPlays(user.world, isa->cid)).items)
                if (each.id == FirstRing) ring = each.serial;
            Marriages::In(user.world).nextProposal.clear();
        });
        isa->Ask(Protocol::MARRY_PROPOSE,
                 Keys({{"1", ring}, {"2", Own().UID}, {"3", Own().CID}, {"4", std::string("Be mine")}}));
        Wait(1);
    }
    /// The bag's list that is open next to the window.
    static Ref<PopupInventoryListUI> List() {
        return As<PopupInventoryListUI>(
            OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_INVENTORY_LIST));
    }
    void Pick(int item) {
        const auto slot = std::ranges::find_if(
            List()->ItemSlots(), [item](const auto& each) { return each->m_Data_Item->m_nItemId() == item; });
        Tap(*slot);
        Wait(0.3);
    }
    std::optional<FieldBot> isa;
};

TEST_F(RingTest, AcceptedProposalUsesUpTheRing) {
    JoinWithIsa();
    OpenProposal();
    Picture("marriage-propose");
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    Picture("marriage-propose-upright");
    UseScreen(720, 960); // the shape of a tablet's screen
    Wait(0.5);
    Picture("marriage-propose-tablet");
    EXPECT_EQ(WhyNot("ProposePopup/CloseButton"), "");
    UseScreen(1280, 720);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Landscape);
    Wait(1);
    Tap("proposeButton");
    EXPECT_TRUE(Sees("Choose a ring from the list."));
    Tap("OK");
    Pick(FirstRing);
    Type("proposeInputText", "Marry me <3");
    Picture("marriage-propose-ready");
    Tap("proposeButton");
    Tap("OK");
    Wait(1.5);
    EXPECT_FALSE(UIInputManager::Instance()->isEnabled);
    Picture("marriage-proposing");
    EXPECT_EQ(isa->Await(Protocol::MARRY_PROPOSE)->GetString("6"), "Marry me <3");
    isa->Ask(Protocol::MARRY_PROPOSE_RESPONSE, Keys({{"1", Own().UID}, {"2", Own().CID}, {"3", true}}));
    Wait(1);
    Picture("marriage-accepted");
    Tap("OK");
    EXPECT_TRUE(UIInputManager::Instance()->isEnabled);
    EXPECT_FALSE(Own().CharItemInfo.GetUserItem(FirstRing));
    EXPECT_EQ(Own().CurrentUserMarryInfo.ToUserName, "Isa");
    OpenBoard();
    Picture("marriage-engaged-board");
    Tap("Choose an outfit");
    Wait(1.5);
    Tap(Target("Try on").Nth(0));
    Wait(1);
    Picture("marriage-dress");
    const int gold = Own().Gold();
    Tap("Buy");
    Tap("OK");
    Wait(2);
    EXPECT_EQ(Own().Gold(), gold - 900);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(43210) + Own().CharItemInfo.GetUserItemCount(43211) +
                  Own().CharItemInfo.GetUserItemCount(43212), 3);
}

TEST_F(RingTest, ProposalCanBeDeclinedOrIgnored) {
    JoinWithIsa();
    IsaProposes();
    Picture("marriage-asked");
    Tap("No, thank you");
    Wait(0.5);
    EXPECT_TRUE(UIInputManager::Instance()->isEnabled);
    IsaProposes();
    EXPECT_FALSE(UIInputManager::Instance()->isEnabled);
    Wait(32);
    EXPECT_TRUE(UIInputManager::Instance()->isEnabled);
    EXPECT_FALSE(Sees("A proposal!"));
    EXPECT_THAT(PopupMessages(), testing::IsEmpty());
    EXPECT_FALSE(Own().IsAlreadyMarry);
    isa->heard.clear();

    IsaProposes();
    OrvaneUIManager::Instance()->CloseAllUI(); // as death or an NPC dialog does
    Wait(0.5);
    EXPECT_FALSE(isa->Await(Protocol::MARRY_PROPOSE_RESPONSE)->GetBool("5")) << "no answer counts as a no";
    EXPECT_TRUE(UIInputManager::Instance()->isEnabled);

    IsaProposes();
    CutOff(isa); // before the answer
    Wait(0.5);
    EXPECT_TRUE(UIInputManager::Instance()->isEnabled);
    EXPECT_FALSE(Sees("A proposal!"));
    Tap("OK");
}

TEST_F(RingTest, AcceptingAProposalEndsOnesOwn) {
    JoinWithIsa();
    OpenProposal();
    Pick(FirstRing);
    Type("proposeInputText", "Marry me!");
    Tap("proposeButton");
    EXPECT_TRUE(Sees("with this ring"));
    IsaProposes();
    Picture("marriage-both-propose");
    Tap("acceptButton");
    Wait(1);
    EXPECT_TRUE(Own().IsAlreadyMarry);
    Tap("OK");
    Wait(0.5);
    EXPECT_FALSE(Sees("with this ring"));
    EXPECT_FALSE(OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_PROPOSE) || List());
}

TEST_F(RingTest, UnansweredProposalIsReported) {
    JoinWithIsa();
    OpenProposal();
    Pick(FirstRing);
    Type("proposeInputText", "Marry me!");
    Tap("proposeButton");
    Tap("OK");
    Wait(29);
    EXPECT_FALSE(UIInputManager::Instance()->isEnabled);
    WaitFor("Isa hasn't answered.");
    EXPECT_TRUE(UIInputManager::Instance()->isEnabled);
    EXPECT_TRUE(Own().CharItemInfo.GetUserItem(FirstRing));

    Wait(25); // Isa's phone was asleep, so she reads the proposal only now
    isa->Ask(Protocol::MARRY_PROPOSE_RESPONSE, Keys({{"1", Own().UID}, {"2", Own().CID}, {"3", true}}));
    WaitFor("are going to marry!");
    EXPECT_FALSE(Own().CharItemInfo.GetUserItem(FirstRing));
}

TEST_F(RingTest, SecondProposalToTheSamePersonIsRefused) {
    JoinWithIsa();
    FieldBot corin(server, Hero{.name = "Corin", .level = 40, .x = static_cast<int>(PixelOf(Me()).x) + 60, .y = 800,
                                .items = {{FirstRing}}});
    int64_t ring = 0;
    OnServer([&](::User& user) {
        user.world.Of<Friendships>().Begin(corin.cid, isa->cid);
        ring = PlayedBy(*WhoPlays(user.world, corin.cid)).items.back().serial;
    });
    Wait(1);
    OpenProposal();
    Pick(FirstRing);
    Type("proposeInputText", "Marry me!");
    corin.Ask(Protocol::MARRY_PROPOSE,
              Keys({{"1", ring}, {"2", Isa()->UID}, {"3", isa->cid}, {"4", std::string("No, me!")}}));
    Wait(0.5);
    Tap("proposeButton");
    Tap("OK");
    Wait(1);
    Picture("marriage-asked-by-two");
    Tap("OK");
    EXPECT_TRUE(UIInputManager::Instance()->isEnabled);
    isa->Ask(Protocol::MARRY_PROPOSE_RESPONSE, Keys({{"1", 0}, {"2", corin.cid}, {"3", true}}));
    Wait(1);
    EXPECT_FALSE(Own().IsAlreadyMarry);
    EXPECT_TRUE(Own().CharItemInfo.GetUserItem(FirstRing)) << "the player must keep the ring";
}

TEST_F(RingTest, EngagementEndsIfThePartnersCharacterIsDeleted) {
    JoinWithIsa();
    Marry(false);
    EXPECT_TRUE(Own().IsAlreadyMarry);
    OnServer([this](::User& user) {
        ::User& partner = *WhoPlays(user.world, isa->cid);
        PlayedBy(partner).deletableAt = user.world.Now();
        ChooseCharacter(partner, 0);
    });
    isa->Ask(Protocol::DELETE_CHARACTER_COMPLETE, Keys({{"1", isa->cid}, {"2", std::string("Isa")}}));
    Wait(1);
    Tap("OK");
    EXPECT_FALSE(Own().IsAlreadyMarry);
}

TEST_F(RingTest, RingGrowsWithPotionsAndIsUpgradedWithMaterials) {
    JoinWithIsa();
    const auto serverHp = [this] {
        int hp = 0;
        OnServer([&hp](::User& user) { hp = PlayedBy(user).MaxHp(); });
        return hp;
    };
    const int hpWithout = serverHp();
    Marry(true);
    OpenBoard();
    Picture("marriage-board");
    Tap("Make the ring grow");
    Wait(1.5);
    Pick(43006);
    Tap("+");
    Wait(0.3);
    Picture("marriage-ring-preview");
    Tap("levelUpButton");
    Wait(1);
    EXPECT_TRUE(Sees("The ring has grown."));
    Tap("OK");
    EXPECT_FALSE(List()->CurrentSelectedItem) << "the potion is no longer marked";
    EXPECT_EQ(Own().CurrentUserMarryInfo.MarryRing.EXP, 500);
    Pick(43006);
    Tap("MAX");
    const std::string expected = Read("expText");
    Tap("levelUpButton");
    Wait(1);
    Tap("OK");
    EXPECT_EQ(Read("expText"), expected) << "the last potion gives more than the ring still needs";
    const auto& ring = Own().CurrentUserMarryInfo.MarryRing;
    EXPECT_TRUE(CommonUtil::GetMarryRingLevel(*ring.Item, ring.EXP).IsTop());
    EXPECT_EQ(serverHp(), hpWithout + 200);
    Picture("marriage-ring-top");
    OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_RING_LEVEL_UP)->Close();
    Wait(1);
    Tap("Upgrade the ring");
    Wait(1.5);
    Picture("marriage-upgrade");
    Tap("upgradeButton");
    Picture("marriage-upgrade-missing");
    Tap("OK");
    for (const int material : {4001, 4002}) {
        Pick(material);
        Wait(0.5);
        Tap("MAX");
        if (material == 4001) Picture("marriage-hand-in");
        Tap("OK");
        Wait(0.3);
        Tap("OK");
        Wait(1);
        Tap("OK");
        Wait(0.3);
    }
    Picture("marriage-upgrade-ready");
    Tap("upgradeButton");
    Wait(1);
    Tap("OK");
    EXPECT_EQ(ring.Item->m_nId, FirstRing + 1);
    EXPECT_EQ(ring.EXP, 0);
}

TEST_F(RingTest, RingUpgradeTakesOnlyTheMaterialsItNeeds) {
    constexpr int jelly = 4001, needed = 4, grown = 100'000;
    JoinWithIsa();
    Marry(true, FirstRing, grown);
    OpenBoard();
    Tap("Upgrade the ring");
    Wait(1.5);
    const int held = Own().CharItemInfo.GetUserItemCount(jelly);
    Pick(jelly);
    Wait(0.5);
    Tap("MAX");
    Tap("OK");
    Wait(0.3);
    // The partner hands in some materials meanwhile, and the client doesn't know yet.
    OnServer([](::User& user) { Marriages::Own(user).ringMaterials = {3, 0}; });
    Tap("OK");
    Wait(1);
    Tap("OK");
    Wait(0.5);
    Picture("marriage-materials");
    EXPECT_TRUE(Sees("4/4"));
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(jelly), held - (needed - 3));
}

TEST_F(RingTest, PartnersUpgradeShowsTheNextRing) {
    constexpr int grown = 100'000;
    JoinWithIsa();
    Marry(true, FirstRing, grown);
    OpenBoard();
    Tap("Upgrade the ring");
    Wait(1.5);
    const std::string lastName = ItemDataManager::Instance()->GetItemData(LastRing)->m_strName;
    EXPECT_FALSE(Sees(lastName));
    OnServer([](::User& user) {
        Couple& couple = Marriages::Own(user);
        couple.ring = FirstRing + 1;
        couple.ringExp = 0;
        Marriages::TellOfChange(user.world, couple);
    });
    Wait(1);
    EXPECT_TRUE(Sees(lastName));
}

TEST_F(RingTest, MarriageEndsByAgreementOrByForce) {
    JoinWithIsa();
    Marry(true);
    OpenBoard();
    Tap("Divorce");
    Wait(1);
    Type("divorceInputText", "Farewell");
    Picture("marriage-divorce");
    Tap("Ask for it");
    Wait(2);
    Picture("marriage-divorce-waits");
    EXPECT_EQ(isa->Await(Protocol::RESULT_DIVORCE_REQUEST)->GetString("1"), "Farewell");
    isa->Send(Protocol::MARRY_DIVORCE_REQUEST, Keys({{"1", std::string("I was about to ask")}}));
    isa->Ask(Protocol::MARRY_DIVORCE_RESPONSE, Keys({{"1", true}}));
    Wait(1.5);
    Picture("marriage-divorced");
    Tap("OK");
    Wait(1);
    EXPECT_FALSE(Own().IsAlreadyMarry);
    EXPECT_FALSE(Own().CurrentUserMarryInfo.MarryRing.Item);

    Marry(true);
    isa->Send(Protocol::MARRY_DIVORCE_REQUEST, Keys({{"1", std::string("So long")}}));
    isa->Settle();
    Wait(1);
    Picture("marriage-divorce-asked");
    Wait(32);
    EXPECT_FALSE(isa->Await(Protocol::RESULT_DIVORCE_RESPONSE)->GetBool("1")) << "no answer counts as a no";
    EXPECT_TRUE(Own().IsAlreadyMarry);

    int64_t potion = 0;
    OnServer([&](::User& user) { potion = PlayedBy(*WhoPlays(user.world, isa->cid)).Give(user.world, 43009).serial; });
    isa->Ask(Protocol::MARRY_DIVORCE_FORCE, Keys({{"1", std::string("It's over")}, {"2", potion}}));
    Wait(1.5);
    Picture("marriage-left");
    EXPECT_FALSE(Own().IsAlreadyMarry);
}

TEST_F(RingTest, DivorceEndsTheOtherPartnersRequestToo) {
    JoinWithIsa();
    Marry(true);
    WeddingManager::Instance()->RequestDivorce("Farewell");
    isa->Send(Protocol::MARRY_DIVORCE_REQUEST, Keys({{"1", std::string("I was about to ask")}}));
    isa->Settle();
    Wait(1);
    Tap("YesButton"); // agrees to Isa's request, while waiting for her answer
    Wait(2);
    Tap("OK");
    Wait(1);
    EXPECT_FALSE(Own().IsAlreadyMarry);
    EXPECT_FALSE(Sees("Waiting for your partner's answer"));

    Marry(true);
    WeddingManager::Instance()->RequestDivorce("Farewell");
    isa->Send(Protocol::MARRY_DIVORCE_REQUEST, Keys({{"1", std::string("I was about to ask")}}));
    isa->Settle();
    Wait(1);
    isa->Ask(Protocol::MARRY_DIVORCE_RESPONSE, Keys({{"1", true}}));
    Wait(2);
    Tap("closeButton");
    Wait(1);
    EXPECT_FALSE(Own().IsAlreadyMarry);
    EXPECT_FALSE(Sees("Do you agree?"));
}

} // namespace
