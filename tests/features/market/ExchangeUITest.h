#pragma once
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/market/Market.h"
#include "tests/support/FieldTest.h"
#include "user/character/UserCharacterData.h"

/// Tests with the market's window. The market has the same offers as with `./play`.
struct ExchangeUITest : FieldTest {
    using FieldTest::FieldTest;
    void Enter(const Hero& hero = {.level = 20, .gold = 3000}) {
        Play(hero);
        OpenMarket();
    }
    void Play(Hero hero) {
        server.Do([](World& world) { StockTheMarket(world); });
        hero.more = [more = hero.more](::User& user, OwnedCharacter& own) {
            Belongings::Of(user).blueDia = 1000;
            if (more) more(user, own);
        };
        Join(hero);
        Wait(5);
    }
    void OpenMarket() {
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_EXCHANGE);
        Wait(0.5);
    }
    /// Types a number on the number pad of a listing.
    void Pick(const char* what, const std::string& number) {
        Tap(what);
        Wait(0.2);
        for (const char digit : number) Tap(std::string("key") + digit);
        Tap("okButton");
        Wait(0.2);
    }
    void OpenKinds(const char* category, const char* kind) {
        Tap(category);
        Wait(0.3);
        Tap(kind);
        Wait(0.8);
    }
};
