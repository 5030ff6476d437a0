#pragma once
#include "game/events/EventManager.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/gacha/Odds.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/Popups.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/character/UserCharacterData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/requests/GachaShopService.h"

/// Opens the draw shop of the newest edition, unless a test names another edition.
class DrawShopTest : public FieldTest {
protected:
    explicit DrawShopTest(ProjectType edition = ProjectType::Castor_Global) : FieldTest(Start{edition}) {}

    void Enter(int dia = 2000) {
        Join({.level = 20, .more = [=](::User& user, OwnedCharacter& hero) {
                  Belongings& own = Belongings::Of(user);
                  own.freeDia = dia;
                  own.petSlots = 60;
                  own.blueDia = 2000;
                  hero.gold = 50'000;
              }});
        Wait(6);
    }
    void OpenShop() {
        OrvaneUIManager::OpenUIControl(GachaShopService::GetCurrentGachaShopUIType());
        Wait(1);
    }
    void NextDraws(std::initializer_list<GiftData> gifts) {
        OnServer([&](::User& user) { user.world.Of<FixedDraws>().next.assign(gifts.begin(), gifts.end()); });
    }
    /// Pulls the lever and opens all capsules together.
    void WatchTheShow() {
        const bool isMany = CanTap("Skip");
        Drag("touchButton", {60, 0});
        Wait(6);
        Tap(isMany ? "Skip" : "touchButton");
        Wait(1.5);
        Tap("touchButton");
        Wait(0.7);
    }
    static int Dia() { return AccountDataManager::Instance()->Dia(); }
    void ExpectSameBalances() {
        const int dia = Dia(), gold = Own().Gold(), mileage = AccountDataManager::Instance()->Mileage();
        const size_t pets = AccountDataManager::Instance()->AccountPet().UserPetList.size(),
                     items = Own().CharItemInfo.UserItemList().size();
        OnServer([=](::User& user) {
            const Belongings& own = Belongings::Of(user);
            EXPECT_EQ(dia, own.freeDia + own.paidDia);
            EXPECT_EQ(gold, PlayedBy(user).gold);
            EXPECT_EQ(mileage, own.mileage);
            EXPECT_EQ(pets, own.pets.size());
            EXPECT_EQ(items, PlayedBy(user).items.size());
        });
    }
};
