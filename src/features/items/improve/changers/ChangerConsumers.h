#pragma once
#include "user/items/ItemConsumer.h"

/// Base class for items that change another item, the `targetItem`, which then raises OnOptionChange.
class ChangerConsumer : public ItemConsumer {
public:
    void SendRequest() override;
    void OnComplete(bool isSuccess) override;
    void Consume(int16_t count) override;

protected:
    virtual std::optional<int> Choice() const { return {}; } // the server's number of the chosen option or socket
};

/// Undoes all grinding of a worn-out item, so that the player can start grinding it again.
class GrindingResetItemConsumer : public ChangerConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply&, const ResultCode*) override;
};

// Re-roll an item's options: all, or only the chosen one.

class OptionChangerConsumer : public ChangerConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};
class SpecificOptionChangerConsumer : public OptionChangerConsumer {
protected:
    std::optional<int> Choice() const override { return option; } // the first option is 0
};

// Empty an item's sockets: all, or only the chosen one.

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
