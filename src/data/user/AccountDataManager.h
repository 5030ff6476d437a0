#pragma once
#include "data/db/OrvaneDataMono.h"

/// The signed-in account.
class AccountDataManager : public OrvaneDataMono<AccountDataManager> {
public:
    bool isRequesting = false; // a change of the account is under way
    void ReadData(OrvaneDB&) override {}
};
