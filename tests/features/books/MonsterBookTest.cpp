#include "engine/Scene.h"
#include "engine/models/ModelRenderer.h"
#include "features/events/books/MonsterBookSlotTemplate.h"
#include "features/events/books/MonsterBookUI.h"
#include "features/events/books/MonsterBook_DetailUI.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/events/MonsterBook.h"
#include "sample/server/improve/Forging.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/LoggedErrors.h"
#include "user/saved/SaveDataManager.h"
#include "user/slots/CommonSlot.h"

namespace {

enum : int { SlimeCard = 30401, EmberCard = 30404 };

struct MonsterBookTest : FieldTest {
    MonsterBookTest() {
        Join({.level = 10, .map = 102, .items = {{SlimeCard, 40}, {EmberCard, 4}}, .more = [](::User& user, auto&) {
                  Belongings::Of(user).freeDia = 25;
              }});
        Wait(4); // until the map's name has disappeared
    }
    void OpenBook() {
        Tap("Menu");
        Wait(0.3);
        Tap("Books");
        Wait(0.3);
        Tap("Monster book");
        Wait(0.5);
    }
    void LetRegistrationsSucceed(bool yes) {
        OnServer([yes](::User& user) { user.world.Of<Forging>().outcome = yes ? 0 : 9999; });
    }
    void Register(const char* button) {
        Tap(button);
        Wait(0.3);
        Tap("OK");
        Wait(0.3);
    }
    const std::vector<std::string> Below{"Choice", "scrollableAreaMain", "MonsterBookUI"}; // covered by the details
    int Count(int entry) { return (*SaveDataManager::Instance()->monsterBookDic)[entry]; }
    int Held(int item) { return Own().CharItemInfo.GetUserItemCount(item); }
};

TEST_F(MonsterBookTest, MonstersAreListedByPlaceAndByStat) {
    OpenBook();
    EXPECT_TRUE(Sees("Green Slime"));
    EXPECT_FALSE(Sees("No monster raises this"));
    EXPECT_FALSE(Sees("Whispering Woods/nameTMesh"));
    Picture("monsterbook_places");
    Tap("Whispering Woods");
    Wait(0.2);
    EXPECT_FALSE(Sees("Green Slime"));
    EXPECT_TRUE(Sees("Slime King"));
    Tap("m_filterMenu");
    Wait(0.2);
    Tap("By stat");
    WaitFor("No monster raises this");
    Picture("monsterbook_stats");
    ScrollTo("Critical", "scrollableArea");
    Tap("Critical");
    Wait(0.2);
    const auto book = As<MonsterBookUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_MONSTER_BOOK));
    EXPECT_EQ(book->MapSlotList().size(), 2u) << "also the place of the monster that increases speed";
    Tap("Green Slime");
    Wait(0.5);
    EXPECT_EQ(Read("AfterTMesh"), "Critical +0.2%");
}

TEST_F(MonsterBookTest, BossModelStaysBelowItsName) {
    OpenBook();
    // the monster's icon opens the same details as its row
    Tap(Scene::FindAll<MonsterBookSlotTemplate>().back()->Object().GetInChildren<CommonSlot>());
    Wait(1);
    ASSERT_TRUE(Sees("Slime King Card"));
    Picture("monsterbook_boss", Below);
    const auto page = Scene::FindAll<MonsterBook_DetailUI>().front()->Object().Find("Panel/Sheet/Body/Page/Monster");
    const auto name = page->Find("MonsterNameTMesh");
    const auto parts = page->Find("monsterModelHolder")->GetAllInChildren<ModelRenderer>(true);
    ASSERT_FALSE(parts.empty());
    for (const auto& part : parts) EXPECT_LT(part->Bounds().Max().y, name->Position().y);
}

TEST_F(MonsterBookTest, FailedRegistrationsUseUpCardsToo) {
    OpenBook();
    const int hpBefore = Own().MaxHP();
    Tap("Green Slime");
    Wait(0.5);
    EXPECT_TRUE(Sees("Not yet"));
    Picture("monsterbook_detail", Below);
    Drag("modelSlider", {70, 0});
    Wait(0.2);

    LetRegistrationsSucceed(false);
    Tap("RegistButton");
    Wait(0.3);
    Picture("monsterbook_question");
    Tap("OK");
    Wait(0.3);
    EXPECT_TRUE(Sees("It didn't work"));
    EXPECT_EQ(Held(SlimeCard), 35);
    EXPECT_EQ(Count(1), 0);
    Wait(3);

    LetRegistrationsSucceed(true);
    Register("RegistButton");
    Picture("monsterbook_success");
    EXPECT_EQ(Held(SlimeCard), 30);
    EXPECT_EQ(Count(1), 1);
    EXPECT_EQ(Own().MaxHP(), hpBefore + 10);
    OnServer([&](::User& user) { EXPECT_EQ(PlayedBy(user).MaxHp(), Own().MaxHP()); });
    Wait(3);
    EXPECT_EQ(Read("BeforeTMesh"), "HP +10");
    EXPECT_EQ(Read("AfterTMesh"), "HP +20");
    Picture("monsterbook_registered", Below);
    Back();
    Wait(0.2);
    EXPECT_TRUE(Sees("1/5"));
    Tap("All bonuses");
    Wait(0.3);
    Picture("monsterbook_bonuses", Below);
    EXPECT_EQ(Read("m_optionValue"), "10");

    // Loads the data again, as the next sign-in does.
    OnServer([&](::User& user) { Own().monsterBookUpdateKey = PlayedBy(user).Of<MonsterBook>().updateKey; });
    SaveDataManager::Instance()->LoadMonsterBookData(Own().CID);
    Wait(0.2);
    EXPECT_EQ(Count(1), 1);
}

TEST_F(MonsterBookTest, PayingWithDiamondsAlwaysSucceedsUntilTheEntryIsFull) {
    OnServer([](::User& user) { PlayedBy(user).Of<MonsterBook>().counts[1] = 4; });
    (*SaveDataManager::Instance()->monsterBookDic)[1] = 4;
    LetRegistrationsSucceed(false);
    OpenBook();
    Tap("Green Slime");
    Wait(0.5);
    Tap("CashButton");
    Wait(0.3);
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), 25);
    OnServer([](::User& user) { Belongings::Of(user).freeDia = 100; });
    Back();
    Wait(0.3);
    AccountDataManager::Instance()->SetFreeDia(100);
    Register("CashButton");
    EXPECT_EQ(Count(1), 5);
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), 70);
    Wait(3);
    Picture("monsterbook_full", Below);
    Tap("CashButton");
    Wait(0.3);
    EXPECT_TRUE(Sees("as often as you can"));
}

TEST_F(MonsterBookTest, RefusedRegistrationReloadsTheBook) {
    OpenBook();
    const int hpBefore = Own().MaxHP();
    Tap("Green Slime");
    Wait(0.5);
    const auto& sent = Watch(Protocol::REQUEST_GET_MONSTER_BOOK);
    OnServer([](::User& user) { PlayedBy(user).Of<MonsterBook>().counts[1] = 2; }); // now the client's copy is outdated
    Register("RegistButton");
    EXPECT_EQ(sent.size(), 1u);
    Tap("OK");
    Wait(0.3); // closes the server's message
    EXPECT_TRUE(Sees("loaded again")) << testing::PrintToString(Shown());
    EXPECT_EQ(Held(SlimeCard), 40);
    EXPECT_EQ(Own().MaxHP(), hpBefore + 20) << "the stats are updated, too";
    Tap("OK");
    Wait(0.3);
    EXPECT_TRUE(Sees("Registered 2 of 5"));
    Back();
    Wait(0.2);
    EXPECT_TRUE(Sees("2/5")) << "the list is updated, too";
}

struct JapansBookTest : FieldTest {
    JapansBookTest() : FieldTest(Start{.edition = ProjectType::Halden_Japan}) {}
};

TEST_F(JapansBookTest, HudHasAButtonForTheBook) {
    Join({.level = 10, .map = 102});
    Wait(4);
    Picture("monsterbook_button");
    Tap("MonsterBookButton");
    Wait(0.5);
    EXPECT_TRUE(Sees("Green Slime"));
}

TEST_F(MonsterBookTest, OpeningTheBookForAnItemSelectsItsPlace) {
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_MONSTER_BOOK);
    request->Put("Item", ItemDataManager::Instance()->GetItemData(EmberCard));
    OrvaneUIManager::OpenUIControl(request);
    Wait(0.3);
    EXPECT_TRUE(Sees("Slime King"));
}

} // namespace
