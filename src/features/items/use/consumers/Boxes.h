#pragma once
#include "user/items/ItemConsumer.h"

// The contents of a box are added to the account immediately, and then shown. Gained experience and a note about mailed
// goods follow after the animation.

/// A chest that is opened with a key: Use(key).
class ChestBoxConsumer : public ItemConsumer {
public:
    bool ExeptionProcess() override;
    void OnExeption() override;
    void SendRequest() override;
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};

class RandomBoxConsumer : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};

class PackageBoxConsumer : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};
