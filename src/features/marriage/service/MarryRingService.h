#pragma once
#include "engine/Signal.h"
#include "ground/net/RequestGuard.h"

#include <functional>

struct ItemGameData;
struct MarryRing;
struct ResultCode;

MarryRing& OwnMarryRing();

/// Upgrading the couple's ring. The character's ring is up to date when a caller hears of the answer.
class IMarryRingService {
public:
    using OnReply = std::function<void(bool isSuccess, const Record& reply, const ResultCode* code)>;
    Signal<> OnUpgraded;   // it is the next ring now
    Signal<> OnRingSynced; // a request for an outdated ring brought the server's

    virtual void RequestUpgrade(int ringID, OnReply onReply) = 0;
    virtual void RequestRegistMaterial(int ringID, int64_t matKey, int16_t count, OnReply onReply) = 0;

protected:
    ~IMarryRingService() = default;
};

class MarryRingService : public IMarryRingService, public Mortal {
public:
    void RequestUpgrade(int ringID, OnReply onReply) override;
    void RequestRegistMaterial(int ringID, int64_t matKey, int16_t count, OnReply onReply) override;

private:
    void Ask(const Protocol* command, const Record& payload, OnReply take, OnReply onReply);
    RequestGuard guard;
};

/// The ring with that much experience, and the level that goes with it.
void SetMarryRing(MarryRing& ring, const ItemGameData* item, int exp);
