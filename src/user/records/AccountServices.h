#pragma once
#include "ground/data/db/Table.h"
#include "ground/data/tables/events/CostumeBookRewardData.h"
#include "ground/net/wire/GSPromise.h"
#include "user/records/CostumeData.h"

#include <map>

struct DCharSimpleInfo;

// The interfaces through which other features use the account.

class IAccountService {
public:
    using Characters = std::vector<std::shared_ptr<DCharSimpleInfo>>;
    virtual Characters& OwnCharterList() = 0; // in the server's order

protected:
    ~IAccountService() = default;
};

/// The costume book is requested from the server until it has been received once. After that, the promises are resolved
/// immediately.
class ICostumeBookRepository {
public:
    using Costumes = std::map<int, CostumeData>; // by CostumeBookService::AppearKey
    using CostumeBookRewards = Table<&CostumeBookRewardData::Level>;

    virtual GSPromise<Costumes> GetRegisteredCostumeList() = 0;
    virtual int GetBeautyScore() const = 0; // the hero's score
    virtual int GetBeautyScoreLevel() const = 0;
    /// If the book hasn't been received yet, this only requests it.
    virtual void UpdateCostumeColor(int appearKey, int16_t color) = 0;
    virtual const CostumeBookRewards& GetCostumeBookRewardDB() const = 0; // sorted by level
    virtual GSPromise<bool> IsRegistered(int16_t appearId, uint8_t itemType) = 0;

protected:
    ~ICostumeBookRepository() = default;
};
