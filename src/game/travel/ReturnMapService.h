#pragma once
#include "engine/Ref.h"

#include <functional>

class GSObject;
class PlayerCharacterInit;

enum class ReturnMapServiceResult : int { Success = 0, DeadState = 1, NoGold = 2, MapChanging = 3 };

/// Takes the hero back to the town of the current map: free after a waiting time, otherwise for gold.
class ReturnMapService {
public:
    explicit ReturnMapService(Ref<PlayerCharacterInit> character) : character(character) {}

    /// Checks the conditions, asks the player, and sends the request.
    ReturnMapServiceResult RequestReturnMap() const;
    bool IsFree() const;
    int GetRemainTime() const; // seconds until the return is free

    // RequestReturnMap does these three steps. They can also be called separately.
    ReturnMapServiceResult Check() const;
    void Ask(std::function<void()> onYes) const; // does nothing if the map has no town
    void SendRequest() const;

private:
    int Price() const;
    void OnReturned(const GSObject& reply) const;

    Ref<PlayerCharacterInit> character;
};
