#pragma once
#include "engine/Ref.h"

#include <functional>

class GSObject;
class PlayerCharacterInit;

enum class ReturnMapServiceResult : int { Success = 0, DeadState = 1, NoGold = 2, MapChanging = 3 };

/// Takes the own character back to the current map's town: for free once a waiting time has passed, else for gold.
class ReturnMapService {
public:
    explicit ReturnMapService(Ref<PlayerCharacterInit> character) : character(character) {}

    /// Checks, asks the player, and sends.
    ReturnMapServiceResult RequestReturnMap() const;
    bool IsFree() const;
    int GetRemainTime() const; // whole seconds until it is

    // The three steps on their own.
    ReturnMapServiceResult Check() const;
    void Ask(std::function<void()> onYes) const; // nothing on a map without a town
    void SendRequest() const;

private:
    int Price() const;
    void OnReturned(const GSObject& reply) const;

    Ref<PlayerCharacterInit> character;
};
