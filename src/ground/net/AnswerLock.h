#pragma once
#include <memory>

/// Closed for as long as somebody keeps its key. Give the key to the callback that is to open it: if no answer ever
/// comes, as after a lost connection, the lock opens with the end of the callback.
///     command->Send(payload, Bound(this, [this, key = asking.Close()](...) { asking.Open(), Go(); }));
class AnswerLock {
public:
    std::shared_ptr<void> Close() {
        const auto key = std::make_shared<char>();
        held = key;
        return key;
    }
    void Open() { held.reset(); } // so that the callback itself may ask again
    bool IsOpen() const { return held.expired(); }

private:
    std::weak_ptr<void> held;
};
