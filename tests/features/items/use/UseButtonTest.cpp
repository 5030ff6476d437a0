#include "features/items/use/CommonDetailPresenter.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/dungeon/PlayerLocalGameData.h"
#include "ground/data/tables/sets/ItemType.h"
#include "tests/features/items/use/BagUserTest.h"
#include "user/items/ItemConsumer.h"
#include "user/requests/GachaShopService.h"

namespace {

struct Noting : ItemConsumer {
    void Use() override { uses++; }
    void OnReceieve(bool, const Reply&, const ResultCode*) override {}
    int uses = 0;
};

class UseButtonTest : public BagUserTest {
protected:
    /// Presses the button for an item of that type, and returns its handler.
    std::shared_ptr<Noting> Press(ItemBaseType type, int value = 0) {
        const auto data = kinds.emplace_back(std::make_shared<ItemGameData>());
        data->m_eItemBaseType = type;
        data->m_nItemType = static_cast<uint8_t>(type);
        data->m_nMinValue = value;
        const auto item = std::make_shared<UserItemData>(data.get());
        const auto handler = std::make_shared<Noting>();
        item->ItemConsumer = handler;
        CommonDetailPresenter::UseConsumableItem(item);
        Wait(0.2);
        return handler;
    }
    std::vector<std::shared_ptr<ItemGameData>> kinds;
};

TEST_F(UseButtonTest, ItemsAreUsedOrAskForConfirmation) {
    using enum ItemBaseType;
    Join({.name = "Rowan"});
    Wait(5);
    for (const ItemBaseType type : {BUFF_ITEM, RESET_CHARISTIC_ITEM, SKILL_UPGRADE_TICKET, RAND_ITEM, PACK_BOX_ITEM,
                                    BLU_DIA_ITEM, FOOD_ITEM, PORTAL_ITEM})
        EXPECT_EQ(Press(type)->uses, 1) << EnumName(type);
    EXPECT_EQ(Press(SOCIAL_MOTION, 99999)->uses, 1);
    EXPECT_EQ(Press(ITEM_ETC)->uses, 0);

    const std::tuple<ItemBaseType, int, const char*> questions[] = {
        {CALL_NAME, 0, "earn its title"},
        {MULTIDUNGEON_TICKET, 0, "You have no entries left"},
        {EVENT_MULTIDUNGEON_TICKET, 0, "You have no entries left"},
        {HOT_TIME_ITEM, 90'000, "1 min 30 s"},
        {MAIN_CHARACTER_CHANGE_ITEM, 0, "Make Rowan"},
    };
    Own().SetMultiDungeonTicket(0);
    Own().SetEventMultiDungeonTicket(0);
    for (const auto& [type, value, question] : questions) {
        const auto handler = Press(type, value);
        WaitFor(question);
        EXPECT_EQ(handler->uses, 0) << question;
        Tap("OK");
        Wait(0.3);
        EXPECT_EQ(handler->uses, 1) << question;
    }
    Own().SetMultiDungeonTicket(2);
    EXPECT_EQ(Press(MULTIDUNGEON_TICKET)->uses, 0);
    WaitFor("still have 2");
    Tap("OK");
    Wait(0.3);

    Me().playerAnimation->isPlayingMotion = true;
    Press(RAND_HAIR_ITEM);
    WaitFor("social motion");
}

TEST_F(UseButtonTest, SomeItemsOpenTheirOwnWindow) {
    using T = UIControlType;
    const std::pair<int, const T*> cases[] = {
        {3002, T::GAME_POPUP_TRESUREBOX},         {3421, T::COMMON_POPUP_YESorNO_NORMAL}, // a title
        // The next four show only a message, as some entries are left.
        {3241, T::COMMON_POPUP_YES_NORMAL},       {3242, T::COMMON_POPUP_YES_NORMAL},
        {3243, T::COMMON_POPUP_YES_NORMAL},       {3244, T::COMMON_POPUP_YES_NORMAL},
        {3307, T::GAME_POPUP_RESET_GRIDING_ITEM}, {3213, T::GAME_POPUP_RANDOM_ITEM},
        {3212, T::GAME_POPUP_RANDOM_ITEM},        {3422, T::COMMON_POPUP_YESorNO_NORMAL}, // hot time
        {3303, T::GAME_POPUP_OPTIONCHANGER},      {3305, T::GAME_POPUP_OPTIONCHANGER},
        {3306, T::GAME_POPUP_OPTIONCHANGER},      {3211, T::COMMON_POPUP_YESorNO_NORMAL}, // the main character
        {3612, T::GenderConvertUI},               {3611, T::NAME_CHANGE_POPUP},
        {3214, T::SELECTABLE_LIST_POPUP},         {3401, T::MEGAPHONE_UI},
        {3441, GachaShopService::GetCurrentGachaShopUIType()},
    };
    std::vector<Hero::Item> items;
    for (const auto& [id, opens] : cases) items.push_back({id, 2});
    Join({.job = 2, .level = 30, .items = items});
    Wait(5);
    for (const auto& [id, opens] : cases) {
        SCOPED_TRACE(id);
        Use(id);
        EXPECT_TRUE(OrvaneUIManager::CheckUIControl(opens));
        const bool coversDetails =
            opens == T::SELECTABLE_LIST_POPUP || opens == GachaShopService::GetCurrentGachaShopUIType();
        EXPECT_EQ(CommonDetail::Instance()->IsShowing(), !coversDetails)
            << "the details would be visible behind the window";
        Back();
        Wait(0.5);
        EXPECT_FALSE(OrvaneUIManager::CheckUIControl(opens));
        EXPECT_EQ(Count(id), 2);
    }
}

TEST_F(UseButtonTest, TicketsRestoreEntriesWhenNoneAreLeft) {
    constexpr int trialPass = 3241, towerPass = 3242;
    Join({.job = 2, .level = 30, .items = {{trialPass, 1}, {towerPass, 1}}});
    Wait(8);
    const std::pair<int, PlayerLocalGameData*> passes[] = {{trialPass, &OwnLocalGames->day},
                                                           {towerPass, &OwnLocalGames->tower}};
    const auto use = [&](int pass, PlayerLocalGameData& game) {
        game.curPoint = 0;
        Use(pass);
        WaitFor("You have no entries left");
        Tap("OK");
        Wait(0.3);
    };
    for (const auto& [pass, game] : passes) { // the server knows that some entries are left, and refuses
        use(pass, *game);
        EXPECT_EQ(Count(pass), 1);
        while (!Popups().empty()) {
            Tap("OK");
            Wait(0.3);
        }
    }
    server.Do([](World& world) { world.answers[Protocol::REQUEST_USE_ITEM] = [](auto&&...) {}; });
    for (const auto& [pass, game] : passes) {
        use(pass, *game);
        WaitFor("You can enter again!");
        EXPECT_EQ(std::pair(game->curPoint, Count(pass)), std::pair(game->maxPoint, 0));
        Wait(2);
    }
}

} // namespace
