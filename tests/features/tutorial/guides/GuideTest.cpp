#include "engine/device/AppFolders.h"
#include "features/housing/scene/HouseCommands.h"
#include "features/items/bag/ItemUI.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "features/tutorial/HousingGuides.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/duel/PvPManager.h"
#include "game/events/AchieveDataManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/menu/BFMenuUI.h"
#include "game/quest/QuestCommands.h"
#include "game/quest/QuestRequests.h"
#include "game/tutorial/TutorialSetting.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/tables/housing/HouseShopData.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "sample/files/Files.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/housing/House.h"
#include "sample/server/quests/Quests.h"
#include "tests/features/tutorial/TutorialPlayer.h"
#include "tests/support/ground/Popups.h"
#include "user/account/AccountDataManager.h"
#include "user/house/AccountHouseInfo.h"
#include "user/records/DCharSimpleInfo.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/slots/CommonSlot.h"

namespace {

using Guide = eGuideTutorial;
using Type = UIControlType;

/// Each guide starts when its window opens, is followed to its end, and doesn't start again.
class GuideTest : public TutorialPlayer {
protected:
    void Begin(const Hero& hero) {
        pictureName = "guide-";
        Join(hero);
        *TutorialSetting::withoutGuides = false;
    }
    void Follow(Guide guide, const std::string& name) {
        EXPECT_EQ(Tutorial().PlayingGuide(), guide) << name;
        FollowUntil(name, [] { return !Tutorial().isPlayingGuideTutorial(); });
        const bool isDone = Tutorial().GetGuideTutoStepProcess(static_cast<int>(guide));
        if (!isDone) Picture("guide-" + name + "-stuck");
        EXPECT_TRUE(isDone) << name << " didn't reach its end";
    }
    void FollowUntil(const std::string& name, const std::function<bool()>& holds) {
        for (double seconds = 60; seconds > 0 && !holds(); seconds -= 0.25) {
            const bool reads = TryTap("Next");
            if (!reads && Overlay() && Overlay()->HasFakeButton() && CanTap(Overlay()->FakeButtonItem())) {
                TakeGuidePicture(name);
                Tap(Overlay()->FakeButtonItem());
            }
            Wait(0.25);
        }
    }
    void TakeGuidePicture(const std::string& name) {
        std::vector<std::string> behind{"BattleFieldUI"};
        for (const auto& each : OrvaneUIManager::Instance()->ItemList(OrvaneUIManager::normal))
            behind.push_back(each->Object().name);
        Picture(pictureName + name + "-" + std::to_string(++number), behind);
    }
    /// Opens the window, follows its guide to the end, and opens the window once more.
    void Play(Guide guide, const std::string& name, const std::function<void()>& open) {
        number = 0;
        open();
        Wait(0.5);
        Follow(guide, name);
        OrvaneUIManager::Instance()->CloseAllUI();
        Wait(0.5);
        open();
        Wait(0.5);
        EXPECT_NE(Tutorial().PlayingGuide(), guide) << name << " starts again";
        OrvaneUIManager::Instance()->CloseAllUI();
        Wait(0.5);
    }
    static std::function<void()> Window(const UIControlType* type) {
        return [type] { OrvaneUIManager::OpenUIControl(type); };
    }
    static std::function<void()> Group(MenuItemType group) {
        return [group] { BFMenuUI::OpenUI(group); };
    }
    std::function<void()> Page(const UIControlType* window, const char* tab) {
        return [=, this] {
            OrvaneUIManager::OpenUIControl(window);
            Wait(1.5);
            Tap(Target(std::string("Tabs/") + tab));
        };
    }
    int number = 0;
};

/// Tests each guide twice: with the phone in landscape and in portrait.
struct HeldGuideTest : GuideTest, testing::WithParamInterface<bool> {
    void Begin(const Hero& hero) {
        GuideTest::Begin(hero);
        if (!GetParam()) return;
        pictureName = "guide-upright-";
        Tap("Turn");
        Wait(1);
    }
};
INSTANTIATE_TEST_SUITE_P(, HeldGuideTest, testing::Bool());

TEST_P(HeldGuideTest, ExplainsMenuWindows) {
    Begin({.level = 20});
    Play(Guide::ItemInventory, "bag", [] { Window_Item_Inventory::Open(false, 0, true); });
    Play(Guide::Achieve, "achievements", Window(Type::GAME_POPUP_ACHIEVEMENT));
    Play(Guide::PetBook, "petbook", Window(Type::GAME_POPUP_BOOK_SELECT));
    Play(Guide::MonsterBook, "monsterbook", Group(MenuItemType::BookMenu));
    Play(Guide::ItemBook, "itembook", Group(MenuItemType::BookMenu));
    Play(Guide::Guild, "guild", Window(Type::WINDOW_GUILD_NONE_PARTICIPANT));
    Play(Guide::HotTime, "hottime", Window(Type::GAME_POPUP_FIELD_HOT_TIME));
}

TEST_F(GuideTest, BookGuidesStartOneAtATime) {
    Begin({.level = 20});
    for (const auto& open : {Window(Type::GAME_POPUP_BOOK_SELECT), Group(MenuItemType::BookMenu)}) {
        open();
        Wait(0.5);
        FollowUntil("book", [] { return !Tutorial().isPlayingGuideTutorial(); });
        Back(); // back to the choice of books
        Wait(0.5);
        EXPECT_FALSE(Tutorial().isPlayingGuideTutorial())
            << "the next guide must wait until the books are opened again";
        Back();
        Wait(0.5);
    }
    EXPECT_TRUE(Tutorial().IsDone(Guide::PetBook) && Tutorial().IsDone(Guide::MonsterBook));
}

TEST_F(GuideTest, LogsAnErrorIfItsTargetWasRenamed) {
    ExpectError("A guide explains Tabs, which");
    Begin({.level = 20});
    const auto window = OrvaneUIManager::OpenUIControl(Type::GAME_POPUP_ACHIEVEMENT);
    for (SceneObject* each : window->Object().Tree(true))
        if (each->name == "Tabs") each->name = "Kinds";
    Wait(0.5);
    Follow(Guide::Achieve, "renamed");
}

TEST_F(GuideTest, BackKeyDoesNotEndTheGuide) {
    Begin({.level = 20});
    const auto window = OrvaneUIManager::OpenUIControl(Type::GAME_POPUP_ACHIEVEMENT);
    Wait(0.5);
    for (int time = 0; time < 2; time++) {
        Back();
        EXPECT_THAT(PopupMessages(), testing::ElementsAre("You can't leave during the tutorial."));
        if (time == 0) Picture("guide-back-key", {"BattleFieldUI", "GAME_POPUP_ACHIEVEMENT"});
        Back();
        Wait(0.3);
        EXPECT_THAT(PopupMessages(), testing::IsEmpty());
    }
    EXPECT_FALSE(window->isDestroyed());
    Follow(Guide::Achieve, "back-key");
}

TEST_F(GuideTest, StartsAgainAfterALostConnection) {
    Begin({.level = 20});
    for (int time = 0; time < 2; time++) {
        Window_Item_Inventory::Open(false, 0, true);
        Wait(0.5);
        EXPECT_EQ(Tutorial().PlayingGuide(), Guide::ItemInventory) << time;
        if (time > 0) break;
        LoseConnection();
        UntilPlaying(101);
        Wait(1);
    }
}

// Harl sends new players to the bag to open his gift. The guide, about making room, would be in the way.

class GiftTest : public GuideTest {
protected:
    void BeginWithGift(int junk) {
        Begin({.level = 3, .more = [=](::User& user, OwnedCharacter& made) {
                   made.Give(user.world, harlsBundle);
                   for (int each = 0; each < junk; each++) made.Give(user.world, 2001);
               }});
        OpenBag();
    }
    void OpenBag() {
        Tap("Bag");
        Wait(2);
    }
    static constexpr int harlsBundle = 3622;
};

TEST_F(GiftTest, BagsGuideWaitsUntilTheGiftIsOpen) {
    BeginWithGift(0);
    EXPECT_FALSE(Tutorial().isPlayingGuideTutorial());
    Tap("Supplies");
    Wait(0.5);
    const auto bag = As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(Type::WINDOW_ITEM));
    Tap(bag->ListUI()->GetSlot(harlsBundle));
    Wait(0.5);
    Picture("bag-gift", {"BattleFieldUI"});
    Tap("Use");
    Wait(1);
    OrvaneUIManager::Instance()->CloseAllUI();
    Wait(1);
    EXPECT_FALSE(Own().CharItemInfo.GetUserItem(harlsBundle));
    OpenBag();
    EXPECT_EQ(Tutorial().PlayingGuide(), Guide::ItemInventory);
}

TEST_F(GiftTest, BagsGuideDoesNotWaitIfTheBagIsFull) {
    BeginWithGift(37);
    EXPECT_EQ(Own().EmptyInventorySlotCount(), 0);
    EXPECT_EQ(Tutorial().PlayingGuide(), Guide::ItemInventory);
}

TEST_P(HeldGuideTest, ExplainsDungeonsAndTheArena) {
    Begin({.level = 20});
    Play(Guide::Dungeon, "dungeons", Group(MenuItemType::DungeonMenu));
    Play(Guide::PVP, "arena", Window(Type::WINDOW_PVP_MAIN));
}

TEST_P(HeldGuideTest, ExplainsHowToImproveItemsAndPets) {
    Begin(Veteran());
    Play(Guide::ItemUpgrade, "upgrade", Page(Type::WINDOW_ITEM, "Upgrade"));
    Play(Guide::ItemGrinding, "grinding", Page(Type::WINDOW_ITEM, "Grinding"));
    Play(Guide::PetUpgrade, "petskill", Page(Type::WINDOW_PET, "SkillEnchant"));
    Play(Guide::PetEvolve, "petevolve", Page(Type::WINDOW_PET, "Evolution"));
    Play(Guide::PetSuperLevelUp, "petsuper", Page(Type::WINDOW_PET, "Transcendence"));
    Play(Guide::DailyQuest, "daily", [] { OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Quest>(1)); });
}

TEST_F(GuideTest, DoesNotStartForAWindowAlreadyUsed) {
    Begin({.level = 5, .map = 102}); // a map with monsters, where no guide starts
    const auto useBoth = [this] {
        Tap("Bag");
        Wait(2);
        EXPECT_FALSE(Tutorial().isPlayingGuideTutorial());
        OrvaneUIManager::Instance()->CloseAllUI();
        OrvaneUIManager::OpenUIControl(Type::GAME_POPUP_ACHIEVEMENT);
        Wait(2);
        EXPECT_FALSE(Tutorial().isPlayingGuideTutorial());
        OrvaneUIManager::Instance()->CloseAllUI();
    };
    useBoth();
    TakePortal(5);
    useBoth();
}

/// The window about the new level covers the guide's dialog until the guide has ended.
TEST_F(GuideTest, ContinuesBehindTheLevelUpWindow) {
    Begin({.level = 5});
    Tap("Bag");
    WaitFor("Next");
    CharacterManager::Instance()->CharacterLevelUp(Own().CID, 6, 0, 0);
    Wait(1);
    Follow(Guide::ItemInventory, "new-level");
}

TEST_F(GuideTest, ExplainsFriendsAndParties) {
    Begin({.level = 20});
    Play(Guide::Friend, "friends", Window(Type::GAME_POPUP_FRIEND));
    Play(Guide::Party, "party", [] {
        const auto side = BattleFieldUI::Instance()->sideToggleMenu;
        side->SetSelectedIndex(0);
        side->SetSelectedIndex(1);
    });
}

TEST_F(GuideTest, ExplainsTheBeautyShop) {
    Begin(Veteran());
    OrvaneUIManager::OpenUIControl(Type::WINDOW_BEAUTY_SHOP);
    Wait(1);
    FollowUntil("beauty", [this] { return Sees("diamonds are scarce"); });
    Wait(0.5);
    Picture("guide-beauty-draws", {"BattleFieldUI"});
    Follow(Guide::BeautyShop, "beauty");
}

/// Guides that start with the story's next quest.
class StoryGuideTest : public GuideTest {
protected:
    void TakeQuestAfter(int quest, Hero hero) {
        hero.more = [quest](::User&, OwnedCharacter& made) {
            made.Of<QuestLog>().Take(eQuestPositionType::MAIN, quest).counts = {1, 0};
        };
        Begin(hero);
        QuestCommands::SendQuestRewardReq(Own().CharQuestInfo.GetDCharQuest(eQuestPositionType::MAIN, false), -1, 0);
        Wait(2);
    }
};

TEST_F(StoryGuideTest, LeadsToTheHouseSellerAndHome) {
    TakeQuestAfter(8025, {.level = 20, .gold = 5000});
    Follow(Guide::Housing, "housing");
    EXPECT_EQ(GameSceneManager::Instance()->CurScene(), GameScene::House);
    EXPECT_TRUE(AccountDataManager::Instance()->AccountHouse->HasHouse());
}

/// Makes the house cost diamonds, in the client's tables and the server's.
struct HouseForDiamonds {
    HouseForDiamonds() {
        auto& house = const_cast<HouseShopData&>(*HousingDataManager::Instance()->GetHouseGoods());
        auto& sold = const_cast<HouseShopData&>(*SampleTable<&HouseShopData::shop_id>().Find(house.shop_id));
        row = &sold;
        for (HouseShopData* each : {&house, &sold}) each->need_gold = 0, each->need_cash = 50;
    }
    ~HouseForDiamonds() { *row = before; } // other tests use the server's table too
    HouseShopData* row;
    const HouseShopData before = *HousingDataManager::Instance()->GetHouseGoods();
};

/// If the player refuses the price, the guide ends in the shop, and will start again later.
TEST_F(StoryGuideTest, HouseForDiamondsCanBeDeclined) {
    TakeQuestAfter(8025, {.level = 20});
    const HouseForDiamonds costsDiamonds;
    OnServer([](::User& user) { Belongings::Of(user).freeDia = 100; });
    AccountDataManager::Instance()->SetFreeDia(100);
    const auto comeToThePrice = [this] {
        Tutorial().OnGuideTutorial(Guide::Housing, false);
        FollowUntil("diamonds", [this] { return CanTap("OK"); });
    };
    for (const bool byKey : {false, true}) {
        comeToThePrice();
        Picture("guide-house-for-diamonds", {"BattleFieldUI", "GAME_POPUP_HOUSING_SHOP"});
        byKey ? Back() : Tap("Close");
        Wait(0.3);
        EXPECT_FALSE(Tutorial().isPlayingGuideTutorial());
        EXPECT_FALSE(Tutorial().IsDone(Guide::Housing));
        Tap("CloseButton");
        Wait(0.3);
        EXPECT_EQ(WhyNot("Jump"), "");
    }
    comeToThePrice();
    Tap("OK");
    Follow(Guide::Housing, "housing-for-diamonds");
    EXPECT_EQ(GameSceneManager::Instance()->CurScene(), GameScene::House);
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), 50);
}

TEST_F(StoryGuideTest, EndsIfThePlayerCannotReachTheSeller) {
    TakeQuestAfter(8025, {.level = 20, .gold = 5000});
    const auto isWalking = [] { return !Me().playerAI->IsIdle(); };
    FollowUntil("housing-halfway", isWalking);
    ASSERT_TRUE(isWalking() && Tutorial().isPlayingGuideTutorial());
    Me().playerAI->StopAuto(); // as a duel does
    Wait(7);
    EXPECT_FALSE(Tutorial().isPlayingGuideTutorial());
    EXPECT_EQ(WhyNot("Jump"), "");
    EXPECT_FALSE(Tutorial().GetGuideTutoStepProcess(static_cast<int>(Guide::Housing)))
        << "the guide must start again later";
}

TEST_F(StoryGuideTest, WaitsUntilThePlayerCanAffordAHouse) {
    TakeQuestAfter(8025, {.level = 20, .gold = 10});
    EXPECT_FALSE(Tutorial().isPlayingGuideTutorial());
    EXPECT_FALSE(Tutorial().GetGuideTutoStepProcess(static_cast<int>(Guide::Housing)));
    EXPECT_EQ(WhyNot("Jump"), "");
}

TEST_F(StoryGuideTest, ExplainsHowToLevelUpForAHardQuest) {
    // this setting must not open the guide's window before the guide does
    UserGameSettings::SetIsProcessQuestAuto(true);
    TakeQuestAfter(8003, {.level = 2});
    CharacterQuestInfo& quests = Own().CharQuestInfo;
    quests.OnAcceptQuestForClient(quests.GetDCharQuest(eQuestPositionType::MAIN, false));
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(Type::GAME_POPUP_FIELD_RECOMMENDATION));
    Follow(Guide::FirstLevelLimitMainQuest, "toohard");
}

TEST_F(GuideTest, DoesNotStartNearMonsters) {
    Begin({.level = 5, .map = 102});
    Tap("Bag");
    Wait(1);
    EXPECT_FALSE(Tutorial().isPlayingGuideTutorial());
}

TEST_F(GuideTest, DoesNotStartDuringADuel) {
    Begin({.level = 20});
    FieldBot isa(server, {.name = "Isa", .level = 20});
    Wait(0.5);
    const auto fight = [&] { PvPManager::Instance()->StartDuel(Own().CID, isa.cid); };
    const auto isGuided = [this](const UIControlType* window = Type::GAME_POPUP_ACHIEVEMENT) {
        OrvaneUIManager::OpenUIControl(window);
        Wait(0.5);
        return Tutorial().isPlayingGuideTutorial();
    };
    fight();
    Wait(1);
    EXPECT_FALSE(isGuided()) << "no guide must start during the countdown";
    OrvaneUIManager::Instance()->CloseAllUI();
    Wait(4);
    EXPECT_FALSE(isGuided());
    OrvaneUIManager::Instance()->CloseAllUI();
    PvPManager::Instance()->OnGivenUp(isa.cid, Own().CID);
    Wait(1);
    EXPECT_TRUE(isGuided(Type::WINDOW_GUILD_NONE_PARTICIPANT)) << "the duel is over, so guides can start again";
    fight();
    Wait(4);
    EXPECT_FALSE(Tutorial().isPlayingGuideTutorial()) << "the duel must end the guide";
    EXPECT_EQ(WhyNot("Attack"), "");
}

TEST_F(StoryGuideTest, DoesNotStartNearMonsters) {
    TakeQuestAfter(8003, {.level = 2, .map = 102});
    EXPECT_FALSE(Tutorial().isPlayingGuideTutorial());
    EXPECT_EQ(WhyNot("Jump"), "");
    TakePortal(5);
    UntilPlaying(101);
    Wait(1);
    Follow(Guide::FirstLevelLimitMainQuest, "toohard-home");
}

TEST_F(GuideTest, DoesNotStartForAFeatureAlreadyUsed) {
    Begin({.level = 20});
    AchieveDataManager::Instance()->ItemUpgradeCheck();
    Page(Type::WINDOW_ITEM, "Upgrade")();
    Wait(0.5);
    EXPECT_FALSE(Tutorial().isPlayingGuideTutorial());
    EXPECT_TRUE(Tutorial().IsDone(Guide::ItemUpgrade));
}

TEST_F(GuideTest, IsRememberedAfterTheCharacterSelection) {
    Begin({.level = 20, .more = [](::User& user, OwnedCharacter&) { House::Of(user).Buy(50001); }});
    Tutorial().ForceGuideTutoSetting(static_cast<int>(Guide::Achieve), true);
    PlayInstead(Listed(Own().CID));
    EXPECT_TRUE(Tutorial().IsDone(Guide::Housing)) << "the player already has a house";
    EXPECT_TRUE(Tutorial().IsDone(Guide::Achieve));
}

TEST_F(GuideTest, StartsAgainIfInterrupted) {
    Begin({.level = 20});
    OrvaneUIManager::OpenUIControl(Type::GAME_POPUP_ACHIEVEMENT);
    Wait(0.5);
    Tap("Next");
    Wait(0.5);
    OrvaneUIManager::Instance()->CloseAllUI();
    Wait(0.5);
    EXPECT_FALSE(Tutorial().isPlayingGuideTutorial());
    EXPECT_EQ(WhyNot("Jump"), "");
    OrvaneUIManager::OpenUIControl(Type::GAME_POPUP_ACHIEVEMENT);
    Wait(0.5);
    Follow(Guide::Achieve, "again");
}

TEST_F(GuideTest, PicturesExplainTheHouse) {
    Join({.level = 30});
    Files files({0, identity.certificate, identity.key, AppFolders::Assets() + "/GuidePictures"});
    Net().orvaneServerInfo.webImgFormat = files.Url("/{0}.png");
    TutorialGuides::ShowHousingGuide_Housing();
    WaitFor("Your house");
    Wait(0.3);
    Picture("guide-picture-house", {"BattleFieldUI"});
    Tap("ImageCloseButton");
    EXPECT_FALSE(Sees("Your house"));
    TutorialGuides::ShowHousingGuide_Furniture();
    WaitFor("A piece stays where");
    Wait(0.3);
    Picture("guide-picture-furniture", {"BattleFieldUI"});
    Back();
    Wait(0.2);
    EXPECT_FALSE(Sees("A piece stays where") || Sees("OK")); // and the game doesn't ask whether to quit

    Net().orvaneServerInfo.webImgFormat = files.Url("/missing/{0}.png");
    TutorialGuides::ShowHousingGuide_Housing();
    WaitFor("The picture could not be loaded.");
    EXPECT_FALSE(Sees("Your house"));
    Tap("ImageCloseButton");
    EXPECT_EQ(WhyNot("Jump"), "");
}

TEST_F(GuideTest, ExplainsTheHouse) {
    Begin({.level = 30, .more = [](::User& user, OwnedCharacter&) { House::Of(user).Buy(50001); }});
    HouseCommands::EnterHouse(AccountDataManager::Instance()->UserID, Own().CID, "");
    ASSERT_TRUE(UntilScene(GameScene::House));
    Wait(4);
    OrvaneUIManager::Instance()->CloseAllUI();
    Wait(0.5);
    OrvaneUIManager::OpenUIControl(Type::GAME_POPUP_HOUSING_DESC);
    Wait(0.5);
    Follow(Guide::HousingDetail, "house");
    Tap("Tabs/Storeys");
    Wait(0.3);
    Follow(Guide::HousingDetailLayer, "storeys");
    Tap("Tabs/Styles");
    Wait(0.3);
    Follow(Guide::HousingDetailSkin, "styles");
    OrvaneUIManager::Instance()->CloseAllUI();
    Wait(0.5);
    OrvaneUIManager::OpenUIControl(Type::GAME_POPUP_HOUSING_HOUSE_UPGRADE);
    Wait(0.5);
    Follow(Guide::HousingUpgrade, "houseupgrade");
}

} // namespace
