#pragma once
#include "engine/Routine.h"
#include "ground/net/RequestGuard.h"

#include <vector>

class UserItemData;

/// Asks whether to put on new costumes immediately, and then puts them on one after another. Meanwhile, notifications
/// about the battle power are delayed.
class WearingBought : public Mortal {
public:
    using Items = std::vector<std::shared_ptr<UserItemData>>;
    /// `done` is called at the end in every case; immediately if none of the costumes can be worn.
    void Offer(Items costumes, std::function<void()> done);

private:
    void Begin();
    Routine WearAll();
    RequestGuard guard;
    Items left;
    std::function<void()> onDone;
    std::shared_ptr<void> noticeLock;
};
