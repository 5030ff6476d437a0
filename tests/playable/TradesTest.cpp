#include "engine/Numbers.h"
#include "features/detail/CommonDetail.h"
#include "features/growth/board/AccountBoardUI.h"
#include "features/growth/board/StatsCircle.h"
#include "features/growth/skilltree/SkillTreeSlot.h"
#include "features/growth/skilltree/SkillTreeUI.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "game/Window.h"
#include "game/menu/BFMenuUI.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/housing/House.h"
#include "sample/server/items/Storage.h"
#include "sample/server/market/Market.h"
#include "sample/server/marriage/Marriages.h"
#include "tests/support/FieldTest.h"
#include "tests/support/InTurns.h"
#include "tests/support/Possessions.h"
#include "user/account/AccountDataManager.h"
#include "user/items/UserItemData.h"
#include "user/records/DCharSimpleInfo.h"
#include "user/requests/GachaShopService.h"
#include "user/requests/Window_Character_Info.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/requests/Window_Pet_Inventory.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/UserItemSlot.h"

namespace {

using T = UIControlType;

/// Whatever players do with their possessions, and whenever the connection breaks, client and server must agree.
///     TRADES_SEED=7 ./test playable 'Trades*'
class TradesTest : public InTurns<FieldTest> {
protected:
    static constexpr int Mira = 7001, Harl = 7003, blank = 1032, ironSword = 1002, randomBox = 3207, jelly = 4001,
                         carrot = 3005, greatPotion = 43006;
    static constexpr int64_t Stored = 9'000'000'000; // the serial number of the first item in the storage

    TradesTest() : InTurns(std::getenv("TRADES_SEED") ? std::stoul(std::getenv("TRADES_SEED")) : 1) {}

    struct Deed {
        const char* name;
        std::function<void()> prepare;
        Target decide;        // the tap that makes the payment or takes the item
        bool repeats = false; // a second tap is intentional: it buys another item, or opens the next letter
    };

    // Player actions

    void Open(const UIControlType* window, int npc) {
        OrvaneUIManager::OpenUIControl(window, npc);
        Wait(1);
    }
    void OpenBag(const char* page) {
        Window_Item_Inventory::Open(false, 0);
        Wait(0.5);
        Tap(page);
        Wait(0.3);
    }
    void PickInBag(int id) {
        const auto bag = As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(T::WINDOW_ITEM));
        Tap(bag->ListUI()->GetSlot(id));
        Wait(0.3);
    }
    void ChooseRecipe(const char* name) {
        Open(T::WINDOW_ITEM_CRAFT_EQUIP, Harl);
        Tap(name);
        Wait(0.3);
        Tap("craftButton");
        WaitFor("Make it?");
    }
    void OpenPets(const char* page) {
        Window_Pet_Inventory::Open(0);
        Wait(0.5);
        Tap(page);
        Wait(0.3);
    }
    void OpenMarket() {
        OrvaneUIManager::OpenUIControl(T::GAME_POPUP_EXCHANGE);
        Wait(0.5);
        Tap("guideRoot");
        Wait(0.3);
    }
    void OfferOnTheMarket() {
        OpenMarket();
        Tap("Sell");
        Wait(0.8);
        Tap(std::to_string(Own().CharItemInfo.GetUserItemCount(jelly)));
        Wait(0.5);
        Tap(CommonDetail::Instance()->GetButtonHandle(0).UIItem);
        Wait(0.5);
        Tap("PickCount");
        Wait(0.2);
        Tap("key5");
        Tap("okButton");
        Wait(0.2);
        Tap("PickPrice");
        Wait(0.2);
        Tap("key2");
        Tap("key0");
        Tap("okButton");
        Wait(0.2);
        Tap("registButton");
        Wait(0.3);
    }

    Ref<CommonSlot> SlotOf(int itemId, int64_t fromSerial = 0) {
        for (const auto& slot : Scene::FindAll<CommonSlot>()) {
            const auto shown = std::dynamic_pointer_cast<UserItemSlot>(slot->m_ShowableData);
            const auto item = shown ? shown->ItemData : slot->m_Data_Item;
            if (item && item->m_nItemId() == itemId && item->m_nNo >= fromSerial && CanTap(slot)) return slot;
        }
        return nullptr;
    }
    static Ref<StatsCircle> NextCircle() {
        const auto account = AccountDataManager::Instance();
        const auto board = OrvaneUIManager::Instance()->uiRoot->GetInChildren<AccountBoardUI>();
        return board->GetStatsCircle(account->m_bAccountBoardDataIsGet(1) ? 2 : 1);
    }
    static Ref<SkillTreeSlot> FirstSkill() {
        const auto tree = As<SkillTreeUI>(OrvaneUIManager::FindTopUIControlByUIView(T::WINDOW_SKILLTREE));
        for (const auto& node : SkillTreeManager::Instance()->m_MySkillTreeList->GetPage(1)->m_NodeList)
            if (node->IsActivated()) return tree->GetSlot(node->m_SkillGroup->m_nGroupId);
        return nullptr;
    }

    /// A double tap, and a third tap after the reply. The action must happen only once.
    void DecideHastily(const Deed& deed) {
        const Vector2 place = PlaceOf(deed.decide);
        server.Do([this](World&) { granted.clear(); });
        for (int tap = 0; tap < 3; tap++) {
            TapAt(place);
            Wait(0.12);
        }
        server.Do([&](World&) {
            granted.erase(Protocol::REQUEST_REGISTER_PET_BOOK); // sent automatically by the client, not by the taps
            for (const auto& [command, times] : granted) EXPECT_TRUE(times == 1 || deed.repeats) << command->Key;
        });
        Wait(1);
    }

    // What happens next

    /// Skips the animation of a draw and confirms all questions, until the field is visible.
    void LeaveAllWindows() {
        for (int i = 0; i < 40 && !CanTap("Jump"); i++) {
            if (CanTap("Skip")) Tap("Skip");
            else if (CanTap("touchButton")) Drag("touchButton", {60, 0});
            else if (CanTap("TouchButton")) Tap("TouchButton");
            else if (CanTap("OK")) Tap("OK");
            else Back();
            Wait(0.7);
        }
        EXPECT_TRUE(CanTap("Jump")) << WhyNot("Jump");
    }
    /// The player's request succeeds, its reply is lost, or the request itself is lost.
    enum Fate { Answered, Unanswered, Unheard };
    void Decide(const Deed& deed, Fate fate) {
        if (fate == Answered) return DecideHastily(deed), LeaveAllWindows();
        if (fate == Unheard) OnServer([](::User& user) { user.Lag(); });
        server.Do([&](World&) { losesAnswers = fate == Unanswered; });
        Tap(deed.decide);
        Wait(0.3);
        server.Do([&](World&) { losesAnswers = false; });
        Net().Execute_RestartApp(eNetworkConnectType::RECONNECT, "");
        const auto state = [] { return Net().NetState(); };
        Until([=] { return state() == NetworkStateType::Game_Server || state() == NetworkStateType::None; });
        if (state() == NetworkStateType::None) SignInAgain(); // the client has returned to the title
        UntilPlaying(101);
        Wait(1);
    }
    void SignInAgain() {
        if (Net().NetState() != NetworkStateType::None) Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
        EXPECT_TRUE(UntilScene(GameScene::Login));
        SignIn();
        Hub().SendJoinGameMap(Listed(cid));
        UntilPlaying(101);
        Wait(1);
    }
    Possessions Shown() {
        AskForPossessions();
        Settle();
        return ShownPossessions();
    }
    std::string Disagreement() {
        const Possessions shown = Shown();
        const std::string token = Net().socketInfoDatas.Find(eSocketType::GAME)->serverClient.SessionToken();
        return Differences(shown, KeptPossessions(server, token));
    }

    void JoinAsVeteran() {
        server.Do([&](World& world) {
            StockTheMarket(world);
            for (auto& [command, answer] : world.answers)
                answer = [this, command, before = answer](::User& user, const Request& request, GSObject& reply) {
                    try {
                        before(user, request, reply);
                        granted[command]++;
                    } catch (const Refused& refused) {
                        refusals += Format("\n  {0} was refused with {1}", command->Key, refused.code->Key);
                        throw;
                    }
                    if (losesAnswers) throw NoAnswer{};
                };
        });
        Join(Veteran());
        Wait(5);
        cid = Own().CID;
    }

    /// Gives the hero a guild with a crop, a partner, a house, seeds and a full storage.
    void SettleDown() {
        OnServer([](::User& user) {
            World& world = user.world;
            const int cid = PlayedBy(user).cid;
            ServerGuild& guild = Guilds::In(world).Found(world, cid, "Owls", GuildEmblem(), "Come in!");
            guild.crop = {.id = 1, .season = 1, .endsAt = world.Now() + DayLength};
            Guilds::In(world).coins[cid] = 1000;

            Belongings& other = world.accounts["isa"].Of<Belongings>();
            other.uid = 5000;
            Couple& couple = Marriages::In(world).Engage(world, cid, other.AddCharacter(world, "Isa", 1, 2).cid, 43001);
            couple.isMarried = true;
            couple.date = world.Now();

            House::Of(user).Buy(50001);
            Pay(user, {{E_GIFT_TYPE::MORPH_SEED, 0, 1000}});
            for (int i = 0; i < 3; i++)
                user.account->Of<Storage>().items.push_back({.serial = Stored + i, .id = ironSword});
        });
        SignInAgain();
    }

    /// Tries each action with each outcome.
    void Try(std::span<const Deed> deeds) {
        for (size_t round = 0; round < 3; round++) {
            for (size_t i = 0; i < deeds.size(); i++) {
                const auto fate = static_cast<Fate>((round + i) % 3);
                SCOPED_TRACE(Format("{0}, fate {1}", deeds[i].name, static_cast<int>(fate)));
                deeds[i].prepare();
                const Possessions before = Shown();
                refusals.clear();
                Decide(deeds[i], fate);
                EXPECT_EQ(Shown() != before, fate != Unheard) << refusals;
                EXPECT_EQ(Disagreement(), "");
            }
        }
        const Possessions shown = Shown();
        SignInAgain();
        EXPECT_EQ(Differences(shown, Shown()), "");
    }

    int cid = 0;
    bool losesAnswers = false; // used on the server's thread
    std::string refusals;      // used on the server's thread; the test reads it while the server is idle
    std::map<const Protocol*, int> granted; // how often each command succeeded; used on the server's thread
};

TEST_F(TradesTest, NewSignInShowsTheSamePossessions) {
    JoinAsVeteran();
    const Target first = Target("CommonSlotUI").Nth(0), second = Target("CommonSlotUI").Nth(1),
                 lastOffer = Target("Take back").Nth(0);
    const auto sell = [&] {
        Open(T::WINDOW_SELL_SHOP, Mira);
        Tap(first);
        Tap("AllSell");
        Wait(0.5);
    };
    Try(std::vector<Deed>{
        {"buys for gold",
         [&] {
             Open(T::WINDOW_BUY_SHOP, Mira);
             Tap("Potion Pack");
         },
         "Buy", true},
        {"buys for diamonds",
         [&] {
             Open(T::WINDOW_BUY_SHOP, Mira);
             Tap("Treasure box");
             Tap("Traveller's Chest");
             Tap("Buy");
             Wait(0.5);
         },
         "OK"},
        {"sells", sell, "OK"},
        {"buys back",
         [&] {
             sell();
             Tap("OK");
             Wait(1);
             Tap("Sold items");
             Wait(1);
         },
         Target("buyBtn").Nth(0)},
        {"stores",
         [&] {
             Open(T::WINDOW_STORAGE, Mira);
             Tap(Target("inventory/CommonSlotUI").Nth(2));
             Wait(0.3);
         },
         "Store"},
        {"enchants",
         [&] {
             OpenBag("Tabs/Enchant");
             PickInBag(ironSword);
             PickInBag(blank);
         },
         "Start"},
        {"feeds a pet",
         [&] {
             OpenPets("LevelUp");
             Tap(first);
             Wait(0.3);
             Tap(second);
             Wait(0.3);
         },
         "growButton"},
        {"opens a box",
         [&] {
             OpenBag("Supplies");
             PickInBag(randomBox);
         },
         "Use"},
        {"forges", [&] { ChooseRecipe("Iron Spear"); }, "OK"},
        {"draws",
         [&] {
             Open(GachaShopService::GetCurrentGachaShopUIType(), 0);
             Tap("Second");
             Wait(0.5);
         },
         "OK"},
        {"takes a letter",
         [&] {
             Tap("Mail");
             WaitFor("Mailbox");
             Wait(0.5);
         },
         Target("Claim").Nth(0), true},
        {"offers", [&] { OfferOnTheMarket(); }, "YesButton"},
        {"takes it back",
         [&] {
             OfferOnTheMarket();
             Tap("YesButton");
             Wait(1);
             Tap(lastOffer);
             Wait(0.3);
         },
         "YesButton"},
    });
}

/// Like NewSignInShowsTheSamePossessions, but for what belongs to a guild, a couple or a house, and for honour, points
/// and seeds.
TEST_F(TradesTest, NewSignInShowsTheSameGuildRingAndHouse) {
    JoinAsVeteran();
    SettleDown();
    const auto openSheet = [&](int tab) {
        Window_Character_Info::Open(tab, false);
        Wait(3);
    };
    Try(std::vector<Deed>{
        {"buys for guild coins",
         [&] {
             Tap("Menu");
             Tap("Shops");
             Tap("Guild shop");
             Wait(0.5);
             Tap("Garden");
             Wait(0.2);
             Tap(Target("buyButton").Beside("Radish Seed"));
             WaitFor("Buy Radish Seed?");
         },
         "OK"},
        {"feeds the crop",
         [&] {
             Tap("Menu");
             Tap("People");
             Tap("Guild");
             Wait(0.4);
             Tap("Crop");
             Wait(0.3);
             Tap("Feed");
             Wait(0.3);
             Tap(SlotOf(carrot));
             Wait(0.2);
             Tap("confirmButton");
         },
         "YesButton"},
        {"learns a stat circle",
         [&] {
             openSheet(1);
             Tap(NextCircle());
             Wait(0.2);
             Tap("m_learnButton");
             WaitFor("honour?");
         },
         "OK"},
        {"raises a skill",
         [&] {
             Tap("Menu");
             Tap("Skills");
             Tap("Skill tree");
             Wait(0.5);
             Tap(FirstSkill());
             Wait(0.5);
         },
         "m_btnLevelUp"},
        {"feeds the ring",
         [&] {
             openSheet(0);
             Tap("Wedding");
             Wait(1.5);
             Tap("Make the ring grow");
             Wait(1.5);
             Tap(SlotOf(greatPotion));
             Wait(0.3);
             Tap("+");
             Wait(0.3);
         },
         "levelUpButton"},
        {"buys furniture",
         [&] {
             Open(T::GAME_POPUP_HOUSING_SHOP, 0);
             Tap("Oak Chair");
             Wait(0.3);
         },
         "Buy"},
        {"exchanges seeds",
         [&] {
             BFMenuUI::OpenUI(MenuItemType::NightmareExchange);
             Wait(0.5);
             Tap(Target("buyButton").Nth(0));
             Wait(0.3);
         },
         "OK"},
        {"takes out of the storage",
         [&] {
             Open(T::WINDOW_STORAGE, Mira);
             Tap(SlotOf(ironSword, Stored));
             Wait(0.3);
         },
         "Take out"},
    });
}

} // namespace
