#pragma once
#include "sample/services/SampleAccounts.h"
#include "sample/services/SampleSheet.h"
#include "user/services/PublisherBridge.h"

struct CashShopData;

/// Stands in for the publisher's SDK, which handles sign-in, payment and sharing.
class SamplePublisher : public PublisherBridge, public SampleSignIn {
public:
    SamplePublisher() : SampleSignIn("publisher") {}
    void Call(const std::string& method, const Arguments& arguments) override;
    using PublisherBridge::listener; // public, so that tests can send its events
    bool canInitialize = true;
    std::string serverRefusal;        // for the next server checks; empty: accepted
    std::vector<Arguments> arguments; // of each call

    /// Whether the publisher's own shop sells this product. That shop reports a sale to the game's server, which
    /// delivers the goods.
    static bool Sells(const CashShopData& product);

private:
    void OfferGoods();
    void ShowPage(const std::string& text, const std::vector<SampleSheet::Choice>& choices);
};
