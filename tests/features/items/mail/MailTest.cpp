#include "features/items/use/mail/MailGains.h"
#include "features/items/use/mail/MailSlot.h"
#include "features/items/use/mail/MailUI.h"
#include "game/friends/FriendManager.h"
#include "ground/data/tables/housing/FurniData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/account/Pay.h"
#include "sample/server/housing/House.h"
#include "sample/server/social/Friendships.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Gains.h"
#include "user/badges/ContentsAlarm.h"
#include "user/house/AccountHouseInfo.h"
#include "user/house/FurnitureInvenData.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"

using enum E_GIFT_TYPE;

class MailTest : public FieldTest {
protected:
    static constexpr int Sword = 1001, Jelly = 4001;
    void Send(const std::vector<GiftData>& gifts) {
        OnServer([&](::User& user) {
            for (const GiftData& gift : gifts) SendLetter(user.world, *user.account, gift);
        });
    }
    size_t Kept() {
        size_t count = 0;
        OnServer([&](::User& user) { count = user.account->Of<Mailbox>().letters.size(); });
        return count;
    }
    void FillTheBag() {
        OnServer([](::User& user) {
            std::vector<GiftData> swords(FreeBagSlots(PlayedBy(user)), GiftData(ITEM, Sword, 1));
            const auto goods = Pay(user, swords);
            user.Of<Record>() = Keys({{"1", goods}});
        });
        Record message;
        OnServer([&](::User& user) { message = user.Of<Record>(); });
        TakeGains(message, {.goods = "1"});
    }
    int Count(int id) { return Own().CharItemInfo.GetUserItemCount(id); }
};

TEST_F(MailTest, LettersCanBeClaimedSinglyOrTogether) {
    Join({.gold = 100});
    Wait(5);
    GiftData gold(GOLD, 0, 50);
    gold.senderName = "[b][#ff0000]Isa";
    gold.contents = "[u]For you[/u] and a long while that never ends, however small one writes it into this letter";
    Send({{HP_POTION, 0, 2}, {ITEM, Sword, 1}, {ITEM, Jelly, 7}, gold});
    Tap("Mail");
    WaitFor("Mailbox");
    Wait(0.5);
    Picture("mail");
    EXPECT_TRUE(Sees(gold.senderName)); // the name must look exactly as the sender wrote it
    EXPECT_TRUE(Sees("[u]For you[/u]"));
    Tap(Target("Claim").Beside("Slime Jelly x7"));
    Wait(0.5);
    EXPECT_EQ(Count(Jelly), 7);
    EXPECT_FALSE(Sees("Slime Jelly x7"));
    EXPECT_EQ(Kept(), 3u);
    Tap("Claim all");
    Wait(0.5);
    EXPECT_EQ(Own().Gold(), 150);
    picturesShowNotices = true;
    Picture("mail-gains");
    WaitFor("No letters");
    Picture("mail-empty");
    EXPECT_EQ(Kept(), 0u);
}

TEST_F(MailTest, LettersExpireWhileTheListIsOpen) {
    Join();
    Wait(5);
    Send({{GOLD, 0, 5}, {GOLD, 0, 7}, {GOLD, 0, 9}});
    Sleep(40 * 24);
    PlayOn();
    Wait(5);
    Tap("RestRewardUI/CloseButton");
    OnServer(
        [](::User& user) { user.account->Of<Mailbox>().letters.front().endsAt = user.world.Now() + 26 * 3'600'000LL; });
    Tap("Mail");
    WaitFor("1 d 2 h left");
    Step(25.5 * 3600); // the phone is asleep
    Wait(1);
    EXPECT_TRUE(Sees("29 min left"));
    EXPECT_TRUE(Sees("28 d 22 h 29 min left"));
    Picture("mail-a-day-later");
    Step(3600);
    Wait(1);
    EXPECT_FALSE(Sees("9 gold"));

    OnServer([](::User& user) { // as if the letter was claimed on another phone
        user.account->Of<Mailbox>().letters.remove_if([](const auto& each) { return each.gift.item_count == 7; });
    });
    Tap(Target("Claim").Beside("7 gold"));
    WaitFor("Couldn't claim the gift.");
    Tap("OK");
    Wait(0.5);
    EXPECT_FALSE(Sees("7 gold"));
    Tap(Target("Claim").Beside("5 gold"));
    Wait(0.5);
    EXPECT_EQ(Own().Gold(), 5);
}

TEST_F(MailTest, MailboxHasPagesPointsAndTickets) {
    Join();
    Wait(5);
    std::vector<GiftData> many(13, GiftData(GOLD, 0, 1));
    many.insert(many.end(), {{BUDDY_POINT, 0, 30}, {BUDDY_POINT, 0, 12}, {ITEM_TICKET, 0, 1}});
    Send(many);
    Tap("Mail");
    WaitFor("Mailbox");
    Wait(0.3);
    EXPECT_EQ(Scene::FindAll<MailSlot>().size(), 10u);
    Flick("scrollableArea", {0, 200});
    Wait(1);
    Drag("scrollableArea", {0, 200});
    Wait(0.5);
    Drag("scrollableArea", {0, 200});
    Wait(0.5);
    Drag("scrollableArea", {0, 200});
    Wait(0.5);
    EXPECT_EQ(Scene::FindAll<MailSlot>().size(), 13u);

    Tap("Points");
    Wait(0.5);
    Tap(Target("Claim").Nth(0));
    Wait(0.5);
    EXPECT_EQ(FriendManager::Instance()->FriendPoint(), 12);
    Tap("Claim all");
    Wait(0.5);
    EXPECT_EQ(FriendManager::Instance()->FriendPoint(), 42);
    Tap("Tickets");
    Wait(5);
    Picture("mail-tickets");
    const int swords = Count(1002);
    Tap(Target("Claim").Nth(0));
    Wait(1);
    EXPECT_EQ(Count(1002), swords + 1);
}

TEST_F(MailTest, ListScrollsAndKeepsItsPlaceWhenMailArrives) {
    Join();
    Wait(5);
    Send(std::vector<GiftData>(10, GiftData(GOLD, 0, 1)));
    Tap("Mail");
    WaitFor("Mailbox");
    Wait(0.3);
    const auto mailbox = OrvaneUIManager::GetTopUIControlByUIView();
    const auto area = mailbox->Object().GetInChildren<Kit2dUIScrollableArea>();
    const auto pullByALetter = [this](float up) {
        const Vector2 line = PlaceOf(Target("Claim").Nth(1)) - Vector2{250, 0};
        Press(line);
        for (float part = 0.1f; part <= 1; part += 0.1f) {
            Wait(0.03);
            Move(line + Vector2{0, up * part});
        }
        Wait(0.3);
        Lift();
        Wait(1);
    };
    pullByALetter(120);
    const float read = area->Value();
    EXPECT_GT(read, 0);
    Send({{HP_POTION, 0, 2}});
    ContentsAlarm::ApplyAlarm(AlarmContentsType::MAIL_GIFT, true);
    Wait(0.5);
    EXPECT_EQ(area->Value(), read);
    pullByALetter(-300);
    EXPECT_EQ(area->Value(), 0);
    EXPECT_EQ(Scene::FindAll<MailSlot>().size(), 10u);
    WaitFor("HP Potion");

    OnServer([](::User& user) { user.Lag(); });
    ContentsAlarm::ApplyAlarm(AlarmContentsType::MAIL_GIFT, true);
    pullByALetter(120); // the letters are being loaded again; the player doesn't know this and keeps scrolling
    const float readNow = area->Value();
    EXPECT_GT(readNow, 0);
    OnServer([](::User& user) { user.CatchUp(); });
    Wait(0.5);
    EXPECT_EQ(area->Value(), readNow);
}

TEST_F(MailTest, FriendsGiftAppearsInTheOpenMailbox) {
    Join();
    FieldBot isa(server, {.name = "Isa"});
    OnServer([&](::User& user) { user.world.Of<Friendships>().Begin(PlayedBy(user).cid, isa.cid); });
    Tap("Mail");
    WaitFor("Mailbox");
    Tap("Points");
    WaitFor("No letters");
    isa.Ask(Protocol::FRIEND_POINT_SEND, Keys({{"2", Own().CID}}));
    WaitFor("Your friend thinks of you.");
    Tap("Claim all");
    WaitFor("No letters");
    EXPECT_EQ(FriendManager::Instance()->FriendPoint(), 1);
}

TEST_F(MailTest, LettersWithoutRoomStayAndLeadToTheBag) {
    Join();
    Wait(5);
    FillTheBag();
    std::vector<GiftData> letters(10, GiftData(GOLD, 0, 5));
    // The newest letters come first, so this sword is on the second page.
    letters.insert(letters.begin(), GiftData(ITEM, Sword, 1));
    letters.insert(letters.end(), {{ITEM, Sword, 1}, {ITEM, Sword, 1}, {GOLD, 0, 5}});
    Send(letters);
    const auto refused = [] {
        return std::ranges::count_if(Scene::FindAll<CommonSlot>(), [](const auto& slot) {
            return slot->Object().ActiveInScene() && slot->Object().Parent()->Parent()->name == "FirstCell";
        });
    };
    Tap("Mail");
    WaitFor("Mailbox");
    Wait(0.3);
    Tap(Target("Claim").Nth(1));
    Wait(0.3);
    WaitFor("There is no room");
    Picture("mail-full", {"Letters", "receiveAllButton", "CloseButton"});
    EXPECT_EQ(refused(), 10); // all letters of the page
    Back();
    Wait(0.2);
    EXPECT_FALSE(Sees("There is no room"));
    Tap("Claim all");
    Wait(2);
    EXPECT_FALSE(Sees("There is no room")) << "the items that did arrive are shown first";
    Wait(3);
    EXPECT_EQ(Own().Gold(), 55);
    EXPECT_EQ(Kept(), 3u);
    WaitFor("There is no room");
    EXPECT_EQ(refused(), 3);
    Tap("itemInvenBtn");
    WaitFor("Default");
}

TEST_F(MailTest, ManyClaimedItemsAreShownQuickly) {
    Join({.more = [](::User&, OwnedCharacter& own) { own.openedSlots = 160; }});
    Wait(5);
    Send(std::vector<GiftData>(160, GiftData(ITEM, Sword, 1)));
    Tap("Mail");
    WaitFor("Mailbox");
    Tap("Claim all");
    Wait(0.5);
    EXPECT_TRUE(Sees("Received by mail"));
    Wait(30);
    EXPECT_FALSE(Sees("Received by mail"));
}

TEST_F(MailTest, FurnitureNeedsAHouseWithRoom) {
    constexpr int rug = 15003;
    Join();
    Wait(5);
    Send({{FURNI_ITEM, rug, 1}});
    Tap("Mail");
    WaitFor("Mailbox");
    Wait(0.3);
    Tap(Target("Claim").Nth(0));
    WaitFor("no house");
    Back();
    Wait(0.3);
    const auto house = AccountDataManager::Instance()->AccountHouse;
    house->house_map_index = 50001;
    OnServer([](::User& user) { House::Of(user).Buy(50001); });
    house->furniture_inven_count = -1000;
    Tap(Target("Claim").Nth(0));
    WaitFor("There is no room");
    Back();
    Wait(0.3);
    house->furniture_inven_count = 0;
    Tap(Target("Claim").Nth(0));
    Wait(0.5);
    EXPECT_EQ(Kept(), 0u);
    EXPECT_EQ(house->furnitureInvenDataList->at(0)->furniData->furni_id, rug);
}

TEST_F(MailTest, NoRoomListLeadsToPetsAndHouse) {
    Join({.level = 60});
    Wait(5);
    FillTheBag();
    Send({{ITEM, Sword, 1}});
    const auto leave = [this](const char* button) {
        Tap("Mail");
        WaitFor("Mailbox");
        Wait(0.3);
        Tap(Target("Claim").Nth(0));
        WaitFor("There is no room");
        Tap(button);
        Wait(1);
    };
    leave("petInvenBtn");
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::WINDOW_PET));
    Back();
    Wait(0.5);
    AccountDataManager::Instance()->AccountHouse->house_map_index = 50001;
    OnServer([](::User& user) { House::Of(user).Buy(50001); });
    leave("goToMyRoomBtn");
    EXPECT_TRUE(UntilScene(GameScene::House));
}

TEST_F(MailTest, NoticeAddsUpEqualItems) {
    Join();
    std::vector<Record> goods;
    OnServer([&](::User& user) {
        for (const GiftData& gift :
             {GiftData(GOLD, 0, 100), GiftData(ITEM, Jelly, 2), GiftData(GOLD, 0, 50), GiftData(DIA, 0, 10),
              GiftData(REAL_CASH, 0, 5), GiftData(ITEM, Jelly, 3), GiftData(ITEM, Sword, 1)}) {
            goods.push_back(Pay(user, {gift})->GetGSObject(0));
            if (gift.Kind() == ITEM) goods.back()->PutInt("55", gift.item_count);
        }
    });
    const auto gains = ConvertToMailItemData(goods);
    ASSERT_EQ(gains.size(), 4u);
    EXPECT_EQ(gains[0].giftData, GiftData(GOLD, 0, 150));
    EXPECT_EQ(gains[1].giftData, GiftData(DIA, 0, 15));
    EXPECT_EQ(gains[2].dCharItem->m_nItemId(), Sword);
    EXPECT_EQ(std::pair(gains[3].dCharItem->m_nItemId(), gains[3].dCharItem->m_nItemCount), std::pair(Jelly, short{5}));
    constexpr int64_t second = 1000, minute = 60 * second, hour = 60 * minute;
    for (const auto& [left, text] : {std::pair(25 * hour, "1 d 1 h left"), std::pair(45 * second, "45 s"),
                                     std::pair(150 * second, "2 min left"), std::pair(int64_t{0}, "Time is up")})
        EXPECT_EQ(MailSlot::TimeLeft(left), text);
    EXPECT_EQ(MailSlot::GiftLine({CHOICE_ITEM, Sword, 1}), "Oak Sword");
    EXPECT_EQ(MailSlot::GiftLine({GUILD_POINT, 0, 5}), "5 Guild Points");
}
