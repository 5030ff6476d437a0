/*
 * Drives the costume book's windows by taps and typed text, with a sample server answering the
 * requests, and checks what is then on screen. Several tests first register a robe and a hat, then
 * open the player's own book, a detail popup, the older book or someone else's book. The waits
 * between steps let answers and notices come and go, so the order of steps matters. A refusal is
 * staged by replacing the answer to one protocol just before the step that meets it. The ranking
 * tests reuse the same helpers under another edition of the client.
 */
#include "features/costume/book/CostumeBookDetailPopupUI.h"
#include "features/costume/book/CostumeBookRegistPopupUI.h"
#include "features/costume/book/CostumeRankingUI.h"
#include "features/costume/book/NewCostumeBookUI.h"
#include "features/costume/older/CostumeBookUI.h"
#include "features/looks/FittingModel.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/costume/CostumeBook.h"
#include "sample/server/field/Veteran.h"
#include "tests/features/costume/Costumes.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/Edition.h"
#include "tests/support/ground/LoggedErrors.h"
#include "user/character/CostumePart.h"
#include "user/items/UserItemData.h"
#include "user/requests/Game_Popup_FriendDetail.h"

using testing::HasSubstr, testing::StartsWith;

namespace {

/// A player whose costume book contains a robe and a hat of one set.
struct BookWindowTest : FieldTest {
    using FieldTest::FieldTest;
    // Registers both costumes by the same request that the client sends, instead of planting them
    // on the server. Registering uses up the items, so afterwards they are in the book but no
    // longer in the bag.
    void Enter() {
        Join({.level = 10, .map = 102, .items = {{Robe, 103}, {Hat, 0}}});
        CostumeBookService service;
        for (const int id : {Robe, Hat}) {
            // The request takes the number of the owned item, not the id of its row. The item is
            // dereferenced at once, so it must still be in the bag, which limits each id to one
            // registration per joined item.
            service.RequestRegist(Own().CharItemInfo.GetUserItem(id)->m_nNo, {});
            Wait(0.2);
        }
        Wait(8); // until the notices have disappeared
    }
    void OpenOwn() {
        // The ids decide whose book is shown: the same call opens another player's book further
        // down.
        Window_NewCostumeBook::Open(Own().UID, Own().CID, Own().Name());
        Wait(0.5);
    }
    /// The window's nodes that its own popups cover.
    const std::vector<std::string> Covered{"CloseButton", "tabs",       "searchBar", "clearBtn",       "searchBtn",
                                           "closeButton", "sideScroll", "scroll",    "rewardDetailBtn"};
    static bool IsOpen() { return !!OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_NEW_COSTUMEBOOK); }
};

// All steps use one window, so each starts from the tab and filter that the previous step left
// behind.
TEST_F(BookWindowTest, CostumesAreFoundByGradeCategoryAndName) {
    Enter();
    OpenOwn();
    Picture("costume-book");
    EXPECT_EQ(Read("levelText"), "Beauty level 1");
    Tap("tabs/Fine");
    Wait(0.3);
    Tap("Wonders");
    Wait(0.5);
    Picture("costume-book-sets");
    EXPECT_TRUE(Sees("Stargazer"));
    // The 2 stands for the robe and the hat from Enter. Only the start is compared, so the total
    // may change with the item tables.
    EXPECT_THAT(Read("collectPercentText"), StartsWith("2 of "));
    Tap("tabs/Mine");
    Wait(0.3);
    Tap("All of them");
    Wait(0.3);
    Picture("costume-book-mine");
    EXPECT_TRUE(Sees("Stargazer"));
    EXPECT_FALSE(Sees("Shining Knight"));
    EXPECT_FALSE(Sees("collected"));

    // Searches for the name of a set, and for that of a piece.
    for (const auto& [text, found, other] : {std::tuple("stargazer", "Stargazer", "Shining Knight"),
                                             std::tuple("Knight", "Shining Knight", "Stargazer")}) {
        // Clears the text of the previous round before typing. The search reaches beyond the
        // selected tab, as "Shining Knight" was absent from the player's own costumes above but is
        // found now. Letter case doesn't matter ("stargazer" finds "Stargazer"), and a part of the
        // name is enough ("Knight").
        Tap("clearBtn");
        Type("searchBar", text);
        Tap("searchBtn");
        Wait(0.3);
        EXPECT_TRUE(Sees(found));
        EXPECT_FALSE(Sees(other));
    }
    Tap("clearBtn");
    Type("searchBar", "Umbrella");
    Tap("searchBtn");
    Wait(0.3);
    EXPECT_FALSE(Sees("Shining Knight"));
    EXPECT_TRUE(Sees("No costume has that name"));
    Back();
    Wait(0.5);
    EXPECT_FALSE(IsOpen());
}

// Opens popups from the book one after another and checks that going back uncovers the book
// instead of closing it.
TEST_F(BookWindowTest, SetOpensItsPiecesAndOutfit) {
    Enter();
    OpenOwn();
    Tap("tabs/Fine");
    Tap("Wonders");
    Wait(0.3);
    // The button's text can occur once per set, so the target is narrowed to the one beside the
    // set's name.
    Tap(Target("Try on").Beside("Stargazer"));
    Wait(0.5);
    Picture("costume-book-outfit", Covered);
    Back();
    Wait(0.3);
    EXPECT_TRUE(IsOpen()) << "only the outfit window closes";
    Tap(Target("P2/CommonSlotUI").Beside("Stargazer"));
    Wait(0.5);
    Picture("costume-book-detail");
    EXPECT_TRUE(Sees("Grade 1"));
    Tap("CloseButton");
    Wait(0.3);
    Tap(Target("P3/CommonSlotUI").Beside("Stargazer"));
    Wait(0.5);
    Picture("costume-book-detail-unregistered");
    EXPECT_TRUE(Sees(964112));
    // This opens something above the details, so it takes two steps back to reach the book again.
    Tap(263208);
    Wait(0.5);
    Back();
    Wait(0.3);
    Back();
    Wait(0.3);

    // The bonuses open on top of the levels. Each step back removes one layer, and after two of
    // them the book itself must remain.
    Tap("rewardDetailBtn");
    Wait(0.5);
    Picture("costume-book-levels", Covered);
    Tap("bonusEffectPopupButton");
    Wait(0.5);
    Picture("costume-book-bonuses");
    Back();
    Wait(0.3);
    Back();
    Wait(0.3);
    EXPECT_TRUE(IsOpen());
}

// The popup is opened directly from an item row, without the book window below it.
TEST_F(BookWindowTest, DetailsListAllGradesOfALook) {
    Enter();
    const ItemGameData& robe = *ItemDataManager::Instance()->GetItemData(Robe);
    CostumeBookDetailPopupUI::Open(robe, false);
    Wait(0.5);
    Picture("costume-book-detail-grades");
    // The listed grades are 1, 3 and 5, so the middle one is 3, although the popup was opened with
    // the row of Robe.
    EXPECT_EQ(Read("costumeNameText"), "Moonlit Star Robe") << "selects the middle grade first";
    for (const char* grade : {"Grade 1", "Grade 3", "Grade 5"}) EXPECT_TRUE(Sees(grade)) << grade;
    Back();
    Wait(0.3);

    // Set after the first opening, which is therefore unaffected. The second one is refused: once
    // the message is confirmed, no detail popup may be left.
    ChangeAnswer(Protocol::REQUEST_COSTUME_BOOK_DETAIL, [](auto&&...) { throw Refused{ResultCode::NOT_EXISTS}; });
    CostumeBookDetailPopupUI::Open(robe, true);
    Wait(0.5);
    Tap("YesButton");
    Wait(0.5);
    EXPECT_FALSE(OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_COSTUME_BOOK_DETAIL));
}

// Reaches another player's book through their profile and checks that it offers less than one's
// own: neither the reward details nor the grade tabs can be tapped.
TEST_F(BookWindowTest, AnotherPlayersBookShowsTheirCostumes) {
    Enter();
    // The bot's account is filled with four looks on the server, so this client learns of them
    // only by asking.
    const FieldBot isa(server, {.name = "Isa", .map = 102, .more = [](::User& user, OwnedCharacter&) {
                                    CollectLooks(user.account->Of<CostumeBook>(), 4);
                                }});
    int uid = 0;
    // The bot knows its cid but the profile also needs the uid, so the account owning that
    // character is searched on the server. Without a match, uid would stay 0.
    server.Do([&](World& world) {
        for (auto& [id, account] : world.accounts)
            for (const OwnedCharacter& each : account.Of<Belongings>().characters)
                if (each.cid == isa.cid) uid = account.Of<Belongings>().uid;
    });
    Game_Popup_FriendDetail::Open(uid, isa.cid, "Isa");
    Wait(0.5);
    Tap("seeCostumeBookBtn");
    Wait(0.5);
    Tap("All of them");
    Wait(0.3);
    Picture("costume-book-other");
    EXPECT_THAT(Read("levelText"), HasSubstr("Isa"));
    EXPECT_FALSE(CanTap("rewardDetailBtn"));
    EXPECT_FALSE(CanTap("tabs/Fine"));
    Tap(Target("P1/CommonSlotUI").Nth(0));
    Wait(0.5);
    Picture("costume-book-other-look", Covered);
    Back(); // closes the look's details
    Wait(0.5);
    EXPECT_TRUE(IsOpen());
    Back();
    Wait(0.5);
    EXPECT_FALSE(IsOpen());

    // The book is closed at this point, so a window found after the refusal could only come from
    // the new call.
    ChangeAnswer(Protocol::REQUEST_COSTUME_BOOK_LIST_ANOTHER, [](auto&&...) { throw Refused{ResultCode::NOT_EXISTS}; });
    Window_NewCostumeBook::Open(uid, isa.cid, "Isa");
    Wait(0.5);
    EXPECT_FALSE(IsOpen()) << "the request was refused";
}

// The older book dresses a fitting figure. Taps change what the figure has chosen, while the
// player's own looks stay as they are.
TEST_F(BookWindowTest, OlderBookChangesOnlyThePreview) {
    Enter();
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_BOOK_SELECT);
    Wait(0.3);
    Tap("CostumeBook/Open");
    Wait(0.5);
    // Finds the figure anew on each call, so no reference is kept across taps that may rebuild the
    // preview.
    const auto figure = [] { return Scene::FindAll<FittingModel>().at(0); };
    const auto looks = [&](ITEM_POS slot) { return CostumePart::Of(slot)->Chosen(figure()->Wearer()).code; };
    Tap("slotMenuToggle/D");
    Wait(0.3);
    Tap("Pointed Hat");
    Wait(0.3);
    EXPECT_EQ(looks(ITEM_POS::C_HELMET), ItemDataManager::Instance()->GetItemData(Hat)->m_nItemAppear);
    // The hat is in the book since Enter but was never chosen by the player, hence 0 here while
    // the figure already shows it.
    EXPECT_EQ(CostumePart::Of(ITEM_POS::C_HELMET)->Chosen(Own()).code, 0);
    Tap("TopTab");
    Wait(0.3);
    Tap("Star Robe");
    Wait(0.5);
    Picture("costume-book-older");
    // Removing one piece must leave the others: the helmet goes back to 0 and the robe stays until
    // the reset.
    Tap("Worn/Hat/close");
    Wait(0.3);
    EXPECT_EQ(looks(ITEM_POS::C_HELMET), 0);
    EXPECT_NE(looks(ITEM_POS::C_ARMOR), 0);
    Tap("resetBtn");
    Wait(0.3);
    EXPECT_EQ(looks(ITEM_POS::C_ARMOR), 0);
    Wait(2.5); // until the notice has disappeared
    Tap(Target("Whole set").Beside("Bunny Coat"));
    Wait(0.3);
    Picture("costume-book-older-set");
    // The set fills three slots at once. The cape stays 0, so slots without a piece in the set
    // aren't filled.
    for (const auto slot : {ITEM_POS::C_HELMET, ITEM_POS::C_ARMOR, ITEM_POS::C_PANTS}) EXPECT_NE(looks(slot), 0);
    EXPECT_EQ(looks(ITEM_POS::C_CAPE), 0);
}

// Joins without Enter, because the robe must still be in the bag to be registered through the
// popup. This one piece already reaches level 1.
TEST_F(BookWindowTest, NewLevelMessageOpensTheBook) {
    Join({.map = 102, .items = {{Robe, 0}}});
    Wait(5);
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_COSTUME_BOOK_REGIST,
                                   std::make_shared<Window_CostumeBook_Regist>(Own().CharItemInfo.GetUserItem(Robe)));
    Wait(0.5);
    Tap("yesButton");
    Wait(0.5);
    Tap("My book");
    Wait(0.5);
    EXPECT_EQ(Read("levelText"), "Beauty level 1");
}

/// The client's default edition has no ranking of costume books.
struct BookRankingTest : BookWindowTest {
    // Works through the constructors that BookWindowTest inherits from FieldTest, so the edition
    // is settled before any test joins.
    BookRankingTest() : BookWindowTest({ProjectType::Tessary_ENG, true}) {}
};

TEST_F(BookRankingTest, RankingLoadsPageByPage) {
    Enter();
    // A reference to a list that grows with each request, so it is taken before the ranking opens
    // and read at the end.
    const auto& pages = Watch(Protocol::REQUEST_COSTUME_BOOK_RANK);
    int refusals = 1;
    // The counter is captured by reference. The first request finds 1 and is refused; later ones
    // find 0 or less and get the usual answer.
    ChangeAnswer(Protocol::REQUEST_COSTUME_BOOK_RANK, [&](auto&&...) {
        if (refusals-- > 0) throw Refused{ResultCode::IMPOSSIBLE};
    });
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_RANKING);
    Wait(0.5);
    Tap("CostumeTab");
    Wait(0.5); // after the refusal, it asks again
    // Turns the wheel until the end of the list is reached, then drags past it, which is what asks
    // for a further page.
    const auto pull = [&] {
        for (int i = 0; i < 8; i++) TurnWheel("CostumeRankingUI/scroll", -50);
        Drag("CostumeRankingUI/scroll", {0, 120});
        Wait(0.5);
    };
    Picture("costume-ranking");
    EXPECT_TRUE(Sees("Ada"));
    EXPECT_THAT(Read("CostumeRankingUI/mySlot"), HasSubstr("Arin"));
    // One pull is enough to get page 1. The other two prove that nothing more is requested after
    // the last page.
    pull();
    pull();
    pull();
    std::string asked;
    for (const auto& page : pages) asked += std::to_string(page->GetInt("1"));
    EXPECT_EQ(asked, "001") << "asks for page 0 twice, as it was refused at first, then for page 1, which is the last";
    EXPECT_TRUE(Sees("Zora"));
    // A row of the ranking leads to that player's book, recognised by the name in the level text.
    Tap("Zora");
    Wait(0.5);
    EXPECT_THAT(Read("levelText"), HasSubstr("Zora"));
}

// The score is set on the server before the player enters, so rank 1 is already known right after
// joining. Rank 1 selects effect 5, which is the number at the end of the effect's name.
TEST_F(BookRankingTest, BestCollectorHasAGlowEffect) {
    Join({.map = 102, .more = [](::User& user, OwnedCharacter&) {
              CollectLooks(user.account->Of<CostumeBook>(), 10);
              user.account->Of<CostumeBook>().score = 5000;
          }});
    EXPECT_EQ(Own().CostumeRank, 1);
    EXPECT_TRUE(std::ranges::any_of(
        Scene::All(true), [](const auto& each) { return each->name.starts_with("FX_Character_Ranking_Reward_5"); }));
    Wait(5);
    Picture("costume-glow");
}

} // namespace
