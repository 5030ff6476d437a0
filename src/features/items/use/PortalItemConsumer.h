#pragma once
#include "user/items/ItemConsumer.h"

struct ItemGameData;
struct PortalListData;

/// An item that takes the hero to a particular place.
class PortalItemConsumer : public ItemConsumer {
public:
    explicit PortalItemConsumer(const ItemGameData* data) : data(data) {}
    const ItemGameData* data;

    bool CanUse() override; // if not, tells the player why
    void SendRequest() override;
    void OnReceieve(bool isSuccess, const std::shared_ptr<GSObject>&, const ResultCode*) override;

private:
    const PortalListData* Destination() const;
};
