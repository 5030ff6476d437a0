#pragma once
#include "engine/Signal.h"
#include "ground/net/RequestGuard.h"

#include <functional>

struct ItemGameData;
struct MarryRing;
struct ResultCode;

MarryRing& OwnMarryRing();

/// Upgrades the couple's ring. The hero's ring is updated before a caller's callback is called.
class IMarryRingService {
public:
    using OnReply = std::function<void(bool isSuccess, const Record& reply, const ResultCode* code)>;
    Signal<> OnUpgraded;   // raised when the ring has become the next ring
    Signal<> OnRingSynced; // raised if a request was based on outdated data, and the server has sent the current ring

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

/// Sets the ring's item and experience, and the resulting level.
void SetMarryRing(MarryRing& ring, const ItemGameData* item, int exp);
