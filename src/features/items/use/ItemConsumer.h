#pragma once
#include "engine/Pending.h"
#include "engine/Ref.h"

class GSObject;
class UserItemData;
struct ResultCode;

/// What using an item does. Each owned item has one, chosen by its type (ItemConsumers.h).
class ItemConsumer : public Mortal {
public:
    virtual ~ItemConsumer() = default;
    virtual void Init(Ref<UserItemData> item) { baseItem = item; }
    virtual void Use() { PENDING("using items"); }

    virtual bool CanUse() { return true; }
    virtual void SendRequest() { SendUseItem(); }
    virtual void OnReceieve(bool isSuccess, const std::shared_ptr<GSObject>& reply, const ResultCode* code) {}
    Ref<UserItemData> baseItem;

protected:
    void SendUseItem();
};
