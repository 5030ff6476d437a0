#pragma once
#include <memory>

/// A lock that stays closed as long as a copy of its key exists. Capture the key in the callback that should open the
/// lock: if no reply ever comes, for example after a lost connection, the lock opens when the callback is destroyed.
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
