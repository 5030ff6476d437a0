#pragma once
#include "features/shop/purchase/PurchaseManager.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "sample/server/Downloads.h"
#include "sample/server/shop/Packages.h"
#include "sample/server/shop/Payments.h"
#include "sample/store/SampleStore.h"
#include "tests/support/FieldTest.h"
#include "user/records/DCharSimpleInfo.h"

/// A phone with an app store, in an edition that sells for real money.
class StoreTest : public FieldTest {
protected:
    explicit StoreTest(ProjectType edition = ProjectType::Tessary_ENG) : FieldTest(Start{edition}) {
        AppStore::Install(store);
        const std::string key = "00112233445566778899aabbccddeeff", iv = "ffeeddccbbaa99887766554433221100";
        Net().SetAES_KEY(key);
        Net().SetAES_IV(iv);
        server.Do([&](World& world) {
            world.Of<StoreKey>().key = SampleStore::KeyOf(folder + "/store");
            world.Of<DataKeys>() = {key, iv};
        });
    }
    /// Joins with a player who is old enough to pay.
    void Enter(int level = 1) {
        SignIn(level);
        UserGameSettings::SetIsPowerSavingModeEnable(false); // some tests wait for days
        StartPlaying();
    }
    void SignIn(int level = 1) {
        cid = MakeCharacter({.level = static_cast<int16_t>(level),
                             .more = [](::User& user, OwnedCharacter&) { user.account->Of<Payments>().age = 3; }})
                  .cid;
    }
    void StartPlaying() {
        Hub().SendJoinGameMap(Listed(cid));
        UntilPlaying(101);
        Wait(6);
    }
    /// Cuts the connection and waits until the character is back. If a reply was missing, this leads to the title
    /// screen and needs a new login.
    void Return() {
        Net().Execute_RestartApp(eNetworkConnectType::RECONNECT, "");
        Until([] {
            return Net().NetState() == NetworkStateType::Game_Server || Net().NetState() == NetworkStateType::None;
        });
        if (Net().NetState() == NetworkStateType::None) {
            UntilScene(GameScene::Login);
            WaitFor("The connection is gone.");
            Tap("OK");
            FieldTest::SignIn();
            Hub().SendJoinGameMap(Listed(cid));
        }
        UntilPlaying(101);
        Wait(1);
    }
    static PurchaseManager& Store() { return *PurchaseManager::Instance(); }
    static const CashShopData& Row(int id) { return *CashShopDataManager::Instance()->GetCashShopData(id); }
    /// Returns the number of payments that the server has credited.
    size_t Grants() {
        size_t count = 0;
        server.Do([&](World& world) { count = world.Of<Ledger>().granted.size(); });
        return count;
    }
    int cid = 0;
    const std::shared_ptr<SampleStore> store = std::make_shared<SampleStore>(folder + "/store");
};
