#pragma once
#include "engine/Routine.h"
#include "ground/net/RequestGuard.h"

#include <vector>

class UserItemData;

/// Asks whether to wear new costumes at once, and puts them on one after another. Meanwhile the battle power's notice
/// holds its changes back.
class WearingBought : public Mortal {
public:
    using Items = std::vector<std::shared_ptr<UserItemData>>;
    /// `done` comes last, whatever the player or the server says; at once if none of them can be worn.
    void Offer(Items costumes, std::function<void()> done);

private:
    void Begin();
    Routine WearAll();
    RequestGuard guard;
    Items left;
    std::function<void()> onDone;
    std::shared_ptr<void> noticeLock;
};
