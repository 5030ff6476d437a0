#pragma once
#include "sample/services/SampleAccounts.h"
#include "sample/services/SampleSheet.h"
#include "user/services/PublisherBridge.h"

struct CashShopData;

/// Stands in for the publisher's kit, in which a player signs in, pays and shares.
class SamplePublisher : public PublisherBridge, public SampleSignIn {
public:
    SamplePublisher() : SampleSignIn("publisher") {}
    void Call(const std::string& method, const Arguments& arguments) override;
    using PublisherBridge::listener; // a test may speak for it
    bool canInitialize = true;
    std::string serverRefusal;        // of the next server checks; empty: accepted
    std::vector<Arguments> arguments; // of each of the calls

    /// What its own shop has. It tells the game's server of a sale, which delivers.
    static bool Sells(const CashShopData& product);

private:
    void OfferGoods();
    void ShowPage(const std::string& text, const std::vector<SampleSheet::Choice>& choices);
};
