#pragma once
#include "app/services/publisher/PublisherBridge.h"
#include "sample/services/SampleAccounts.h"
#include "sample/services/SampleSheet.h"

/// Stands in for the publisher's kit, in which a player signs in, pays and shares.
class SamplePublisher : public PublisherBridge, public SampleSignIn {
public:
    SamplePublisher() : SampleSignIn("publisher") {}
    void Call(const std::string& method, const Arguments& arguments) override;
    using PublisherBridge::listener; // a test may speak for it
    bool canInitialize = true;
    std::string serverRefusal; // of the next server checks; empty: accepted
    std::vector<Arguments> arguments; // of each of the calls

private:
    void ShowPage(const std::string& text, const std::vector<SampleSheet::Choice>& choices);
};
