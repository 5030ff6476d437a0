#include "engine/Resources.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/shop/package/HotPackageUI.h"
#include "features/shop/package/PackageADUI.h"
#include "features/shop/package/ShopRoutes.h"
#include "game/events/HotPackageManager.h"
#include "ground/core/PerHero.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"
#include "sample/files/Files.h"
#include "sample/server/shop/HotPackages.h"
#include "tests/support/FieldTest.h"
#include "user/requests/Game_Popup_PackageAD.h"

using testing::ElementsAre;

namespace {

using HotPackageTest = FieldTest;

TEST_F(HotPackageTest, PackagesAreShownOnJoiningAndCanBeHiddenForADay) {
    server.Do([](World& world) { world.Of<HotPackages>().on = true; });
    Join();
    WaitFor("Potions on sale");
    Picture("hot_packages");
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Picture("hot_packages_upright");
    Tap("Potions on sale");
    Wait(0.5);
    EXPECT_TRUE(Sees("Always here"));
    Tap("To the shop");
    Wait(1);
    EXPECT_TRUE(Sees("10 HP Potions"));
    Back();
    Wait(1);
    Tap("Don't show this again today");
    Wait(0.5);
    Tap("CloseButton");
    Wait(1);
    const auto packages = HotPackageManager::Instance();
    EXPECT_TRUE(packages->skipShowing());
    Clock::Advance(24 * 3600);
    EXPECT_FALSE(packages->skipShowing());
}

TEST_F(HotPackageTest, EachPictureIsDownloadedOnce) {
    Join();
    Wait(6);
    Files files({0, identity.certificate, identity.key, "sample/web"});
    const std::string picture = ReadFile(AppFolders::Assets() + "/PackageAD/parcels.png");
    std::atomic<int> fetched = 0;
    files.SetPage("/offer.png", [&](const std::string&) {
        fetched++;
        return Files::Page{picture};
    });
    const auto packages = HotPackageManager::Instance();
    for (const char* name : {"First offer", "Second offer"})
        packages->AddHotPackageList(
            {.icon = "goods_gold", .name = name, .imageUrl = files.Url("/offer.png"), .always = true});
    OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Hot_Package>());
    const auto isShown = [] { return Scene::FindAll<HotPackageUI>()[0]->spriteBackGround->Object().ActiveSelf(); };
    EXPECT_TRUE(Until(isShown));
    Wait(0.5);
    Picture("hot_package_from_the_web");
    const auto& large = Scene::FindAll<HotPackageUI>()[0]->spriteBackGround;
    const auto frame = large->Object().Parent()->Get<Kit2dSlicedSprite>()->GetBounds();
    EXPECT_LT(large->Sprite()->GetBounds().Size().x, frame.Size().x);
    Tap("Second offer");
    EXPECT_TRUE(Until(isShown));
    for (const char* name : {"First offer", "Second offer"}) {
        Tap(name);
        Wait(0.3);
        EXPECT_TRUE(isShown()) << "the picture is cached, so it must appear at once";
    }
    EXPECT_EQ(fetched, 2);
}

TEST_F(HotPackageTest, PackagesAreSortedAndExpireByTheServersClock) {
    Join();
    const auto packages = HotPackageManager::Instance();
    EndHero();
    const int64_t now = Clock::UtcMilliseconds();
    for (const auto& [seq, left] : {std::pair{3, 5000}, {1, 5000}, {2, -5000}, {3, 9000}})
        packages->AddHotPackageList({.seq = seq, .endTime = now + left});
    std::vector<int64_t> ends;
    for (const HotPackageItem& each : *packages->HotPackageList) ends.push_back(each.endTime - now);
    EXPECT_THAT(ends, ElementsAre(5000, 5000, 9000));
    EXPECT_EQ(packages->HotPackageList->front().seq, 1);
}

TEST_F(HotPackageTest, OnlyNewOrLimitedPackagesOpenAutomatically) {
    Join();
    const auto packages = HotPackageManager::Instance();
    constexpr int64_t day = 24 * 3'600'000;
    const std::string today = UserGameSettings::Today();
    const struct {
        const char* what;
        bool always;
        int64_t age;
        std::string seen;
        bool greets;
    } cases[] = {{"it ends", false, 5 * day, today, true},
                 {"it is there for good", true, 5 * day, today, false},
                 {"he has never seen it", true, 5 * day, "", true},
                 {"it has come since", true, -day, today, true}};
    for (const auto& each : cases) {
        packages->HotPackageList->clear();
        UserGameSettings::SetHotPackageDateTime(each.seen);
        const int64_t now = Clock::UtcMilliseconds();
        packages->AddHotPackageList({.startTime = now - each.age, .endTime = now + day, .always = each.always});
        packages->Finish();
        EXPECT_EQ(*packages->reserved, each.greets) << each.what;
    }
}

TEST_F(HotPackageTest, AdvertOpensItsShopAndContinuesAfterwards) {
    Join();
    Wait(6);
    Files files({0, identity.certificate, identity.key, "sample/web"});
    const std::string picture = ReadFile(AppFolders::Assets() + "/PackageAD/parcels.png");
    files.SetPage("/parcels.png", [=](const std::string&) { return Files::Page{picture}; });
    Net().orvaneServerInfo.packageImgFormat = "https://127.0.0.1:" + std::to_string(files.Port()) + "/{0}";
    int ended = 0;
    const auto open = [&] {
        OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_PackageAD>([&] { ended++; }));
        Until([] {
            const auto all = Scene::FindAll<PackageADUI>();
            return all.empty() || !all[0]->loadingTMesh->Object().ActiveSelf();
        });
        Wait(0.5);
    };
    Resources::Load<PackageADUI>("Public/UI/POPUP/shop/PackageADUI")->closePackageUI = false;
    open();
    Picture("package_advert");
    Tap("Picture");
    Wait(1);
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::WINDOW_PACKAGESHOP));
    EXPECT_EQ(ended, 0);
    Back();
    Wait(1);
    EXPECT_EQ(ended, 1);
    open();
    Tap("Don't show this again today");
    Wait(0.5);
    EXPECT_EQ(ended, 2);
    open(); // the window closes immediately
    EXPECT_EQ(ended, 3);
    UserGameSettings::SetPackageADDate("yesterday");
    files.SetPage("/parcels.png", {});
    open(); // the window also closes if its picture is missing
    EXPECT_EQ(ended, 4);
}

} // namespace
