#pragma once
#include "user/items/ItemConsumer.h"

// What a box holds is taken at once and then shown; the experience comes after the show, and the note of what was
// mailed.

/// Opened with a key: Use(key).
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
