#pragma once
#include "user/items/ItemConsumer.h"

/// What works on another item, the `targetItem`: that one stays, and tells by OnOptionChange that it has changed.
class ChangerConsumer : public ItemConsumer {
public:
    void SendRequest() override;
    void OnComplete(bool isSuccess) override;
    void Consume(int16_t count) override;

protected:
    virtual std::optional<int> Choice() const { return {}; } // as the server numbers it
};

/// Makes a worn-out item fit for grinding again.
class GrindingResetItemConsumer : public ChangerConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply&, const ResultCode*) override;
};

// The options of an item: all, or the chosen one, rolled anew.

class OptionChangerConsumer : public ChangerConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};
class SpecificOptionChangerConsumer : public OptionChangerConsumer {
protected:
    std::optional<int> Choice() const override { return option; } // from 0
};

// The sockets of an item: all, or the chosen one, emptied.

class PuzzleTotalInitItemConsumer : public ChangerConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply&, const ResultCode*) override;
};
class PuzzleOptionInitItemConsumer : public ChangerConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply&, const ResultCode*) override;

protected:
    std::optional<int> Choice() const override { return option + 1; }
};
