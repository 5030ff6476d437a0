#pragma once
#include "sample/server/User.h"

struct CashShopData;
struct OwnedCharacter;

/// An account's packages that deliver more than once.
struct OwnedPackages {
    uint8_t questPurchases = 0, levelPurchases = 0;
    bool hasGoodsToday = false; // from the daily package
    uint8_t days = 0;           // days collected; 0: no daily package
    uint8_t lastDay = 0;

    static OwnedPackages& Of(User& user); // up to date for today
    SAVED_FIELDS(questPurchases, levelPurchases, hasGoodsToday, days, lastDay, day)

private:
    long long day = 0;
};

/// A character's packages that are collected step by step: the last step collected; -1 if it has no such package.
struct CollectedSteps {
    int16_t quest = -1, level = -1;
    uint8_t bought = 0; // one bit per package that each character can buy once
};

/// Limited-time offers to an account.
struct LimitedOffers {
    struct Offer {
        int index = 0, product = 0;
        long long endsAt = 0;
        bool isSoldOut = false;
    };
    std::vector<Offer> all;
    Offer* Live(int product, long long now); // null if it isn't offered, or was bought
};
/// Kept in the world: whether new heroes get an offer. ./play turns it on in editions that sell for real money.
struct NewcomersOffer {
    using NotSaved = void;
    bool on = false;
};
void OfferToNewcomer(User& user, int level);
void StartLimitedOffer(User& user, int product, double hours); // also informs the client

/// Delivers a paid product. Its goods are mailed; what a package unlocks goes to the account, or to the character that
/// ordered it. Returns the kind of package if the client must know it, or else 0.
uint8_t GrantPaid(User& user, OwnedCharacter& buyer, const CashShopData& product);
/// Refuses with BUY_LIMITED if the account or character already has this package.
void CheckPackage(User& user, const CashShopData& product);
void TellOfPackages(User& user, GSObject& userInfo);
