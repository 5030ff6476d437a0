#include "engine/Numbers.h"
#include "features/gacha/GachaShopService.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "features/items/bag/Window_Item_Inventory.h"
#include "features/items/use/panel/CommonDetail.h"
#include "features/pet/window/Window_Pet_Inventory.h"
#include "game/Window.h"
#include "game/user/items/UserItemData.h"
#include "game/user/records/DCharSimpleInfo.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/market/Market.h"
#include "tests/support/FieldTest.h"
#include "tests/support/Possessions.h"

namespace {

using T = UIControlType;

/// Whatever the player does with goods and money, and whenever the line breaks: client and server count alike.
class TradesTest : public FieldTest {
protected:
    static constexpr int Mira = 7001, Harl = 7003, blank = 1032, ironSword = 1002, randomBox = 3207, jelly = 4001;

    struct Deed {
        const char* name;
        std::function<void()> prepare;
        Target decide; // the tap that pays or takes
    };

    // ---- What a player does

    void Open(const UIControlType* window, int npc) { OrvaneUIManager::OpenUIControl(window, npc), Wait(1); }
    void OpenBag(const char* page) {
        Window_Item_Inventory::Open(false, 0), Wait(0.5), Tap(page), Wait(0.3);
    }
    void PickInBag(int id) {
        const auto bag = As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(T::WINDOW_ITEM));
        Tap(bag->ListUI()->GetSlot(id)), Wait(0.3);
    }
    void ChooseRecipe(const char* name) {
        Open(T::WINDOW_ITEM_CRAFT_EQUIP, Harl), Tap(name), Wait(0.3), Tap("craftButton"), WaitFor("Make it?");
    }
    void OpenPets(const char* page) { Window_Pet_Inventory::Open(0), Wait(0.5), Tap(page), Wait(0.3); }
    void OpenMarket() { OrvaneUIManager::OpenUIControl(T::GAME_POPUP_EXCHANGE), Wait(0.5), Tap("guideRoot"), Wait(0.3); }
    void OfferOnTheMarket() {
        OpenMarket(), Tap("Sell"), Wait(0.8), Tap(std::to_string(Own().CharItemInfo.GetUserItemCount(jelly))), Wait(0.5);
        Tap(OrvaneUIManager::Instance()->CommonDetail()->GetButtonHandle(0).UIItem), Wait(0.5);
        Tap("PickCount"), Wait(0.2), Tap("key5"), Tap("okButton"), Wait(0.2);
        Tap("PickPrice"), Wait(0.2), Tap("key2"), Tap("key0"), Tap("okButton"), Wait(0.2);
        Tap("registButton"), Wait(0.3);
    }

    // ---- How it goes on

    /// Through the show of a draw and all questions, to the field.
    void LeaveAllWindows() {
        for (int i = 0; i < 40 && !CanTap("Jump"); i++) {
            if (CanTap("Skip")) Tap("Skip");
            else if (CanTap("touchButton")) Drag("touchButton", {60, 0});
            else if (CanTap("OK")) Tap("OK");
            else Back();
            Wait(0.7);
        }
        EXPECT_TRUE(CanTap("Jump")) << WhyNot("Jump");
    }
    /// Once the player has decided, his request goes through, or its answer gets lost, or it does itself.
    enum Fate { Answered, Unanswered, Unheard };
    void Decide(const Target& decisive, Fate fate) {
        if (fate == Answered) return Tap(decisive), Wait(1), LeaveAllWindows();
        if (fate == Unheard) OnServer([](::User& user) { user.Lag(); });
        server.Do([&](World&) { losesAnswers = fate == Unanswered; });
        Tap(decisive), Wait(0.3);
        server.Do([&](World&) { losesAnswers = false; });
        Net().Execute_RestartApp(eNetworkConnectType::RECONNECT, "");
        const auto state = [] { return Net().NetState(); };
        Until([=] { return state() == NetworkStateType::Game_Server || state() == NetworkStateType::None; });
        if (state() == NetworkStateType::None) SignInAgain(); // it led over the title
        UntilPlaying(101), Wait(1);
    }
    void SignInAgain() {
        if (Net().NetState() != NetworkStateType::None) Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
        EXPECT_TRUE(UntilScene(GameScene::Login));
        SignIn();
        Hub().SendJoinGameMap(Listed(cid));
        UntilPlaying(101), Wait(1);
    }
    std::string Disagreement() {
        Settle();
        const std::string token = Net().socketInfoDatas.Find(eSocketType::GAME)->serverClient.SessionToken();
        return Differences(ShownPossessions(), KeptPossessions(server, token));
    }

    void JoinAsVeteran() {
        AllowError("Request, Response match error."); // of every rejoin
        server.Do([&](World& world) {
            StockTheMarket(world);
            for (auto& [command, answer] : world.answers)
                answer = [this, before = answer](::User& user, const GSObject& request, GSObject& reply) {
                    before(user, request, reply);
                    if (losesAnswers) throw NoAnswer{};
                };
        });
        Join(Veteran()), Wait(5);
        cid = Own().CID;
    }

    int cid = 0;
    bool losesAnswers = false; // of the server's thread
};

TEST_F(TradesTest, ANewSignInFindsWhatTheClientShowed) {
    Random::SetSeed(1);
    JoinAsVeteran();
    const Target first = Target("CommonSlotUI").Nth(0), second = Target("CommonSlotUI").Nth(1),
                 lastOffer = Target("Take back").Nth(0);
    const auto sell = [&] { Open(T::WINDOW_SELL_SHOP, Mira), Tap(first), Tap("AllSell"), Wait(0.5); };
    const Deed deeds[] = {
        {"buys for gold", [&] { Open(T::WINDOW_BUY_SHOP, Mira), Tap("Small Potion"); }, "Buy"},
        {"buys for diamonds", [&] { Open(T::WINDOW_BUY_SHOP, Mira), Tap("Chest"), Tap("Traveller's Chest"); }, "Buy"},
        {"sells", sell, "OK"},
        {"buys back", [&] { sell(), Tap("OK"), Wait(1), Tap("Sold items"), Wait(1); }, Target("buyBtn").Nth(0)},
        {"stores", [&] { Open(T::WINDOW_STORAGE, Mira), Tap(Target("inventory/CommonSlotUI").Nth(2)), Wait(0.3); }, "Store"},
        {"enchants", [&] { OpenBag("Tabs/Enchant"), PickInBag(ironSword), PickInBag(blank); }, "Start"},
        {"feeds a pet", [&] { OpenPets("LevelUp"), Tap(first), Wait(0.3), Tap(second), Wait(0.3); }, "growButton"},
        {"opens a box", [&] { OpenBag("Supplies"), PickInBag(randomBox); }, "Use"},
        {"forges", [&] { ChooseRecipe("Iron Sword"); }, "OK"},
        {"draws", [&] { Open(GachaShopService::GetCurrentGachaShopUIType(), 0), Tap("Second"), Wait(0.5); }, "OK"},
        {"takes a letter", [&] { Tap("Mail"), WaitFor("Mailbox"), Wait(0.5); }, Target("Take").Nth(0)},
        {"offers", [&] { OfferOnTheMarket(); }, "YesButton"},
        {"takes it back", [&] { OfferOnTheMarket(), Tap("YesButton"), Wait(1), Tap(lastOffer), Wait(0.3); }, "YesButton"},
    };
    for (int round = 0; round < 3; round++) {
        for (size_t i = 0; i < std::size(deeds); i++) {
            const auto fate = static_cast<Fate>((round + i) % 3); // each deed meets each
            SCOPED_TRACE(Format("{0}, fate {1}", deeds[i].name, static_cast<int>(fate)));
            deeds[i].prepare();
            const Possessions before = ShownPossessions();
            Decide(deeds[i].decide, fate);
            if (fate != Unanswered) EXPECT_EQ(ShownPossessions() != before, fate == Answered);
            EXPECT_EQ(Disagreement(), "");
        }
    }
    const Possessions shown = ShownPossessions();
    SignInAgain();
    EXPECT_EQ(Differences(shown, ShownPossessions()), "");
}

} // namespace
