#pragma once
#include "sample/server/User.h"

struct CashShopData;
struct OwnedCharacter;

/// What an account has of the packages that give more than once.
struct OwnedPackages {
    uint8_t questPurchases = 0, levelPurchases = 0;
    bool hasGoodsToday = false; // of the daily package
    uint8_t days = 0;           // of it that were collected; 0 without one
    uint8_t lastDay = 0;

    static OwnedPackages& Of(User& user); // as they are today
    LASTS(questPurchases, levelPurchases, hasGoodsToday, days, lastDay, day)

private:
    long long day = 0;
};

/// The same for a character: the last step collected, or -1.
struct CollectedSteps {
    int16_t quest = -1, level = -1;
    uint8_t bought = 0; // a bit for each package that a character can buy once
};

/// What the server offers to an account for a limited time.
struct LimitedOffers {
    struct Offer {
        int index = 0, product = 0;
        long long endsAt = 0;
        bool isSoldOut = false;
    };
    std::vector<Offer> all;
    Offer* Live(int product, long long now); // null without one that can be bought
};
/// Kept in the world: whether a new hero is made one. ./play turns it on where the edition sells for money.
struct NewcomersOffer {
    using OfThisRun = void;
    bool on = false;
};
void OfferToNewcomer(User& user, int level);
void StartLimitedOffer(User& user, int product, double hours); // and tells of it

/// What a paid product gives, by mail, and to the character that ordered it. Gives the kind of package that the client
/// must know of, else 0.
uint8_t GrantPaid(User& user, OwnedCharacter& buyer, const CashShopData& product);
/// Refuses with BUY_LIMITED what the account or the character has.
void CheckPackage(User& user, const CashShopData& product);
void TellOfPackages(User& user, GSObject& userInfo);
