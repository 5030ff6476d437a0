#pragma once
#include <memory>

/// A lock that stays closed as long as somebody holds its key. Give the key to the callback that is to open it: if no
/// reply ever comes, as after a lost connection, the lock opens when the callback is destroyed.
///     command->Send(payload, Bound(this, [this, key = asking.Close()](...) { asking.Open(), Go(); }));
class AnswerLock {
public:
    std::shared_ptr<void> Close() {
        const auto key = std::make_shared<char>();
        held = key;
        return key;
    }
    void Open() { held.reset(); } // opens the lock early, so that the callback itself may send again
    bool IsOpen() const { return held.expired(); }

private:
    std::weak_ptr<void> held;
};
