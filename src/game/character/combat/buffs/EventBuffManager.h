#pragma once
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

class GSObject;
struct BuffGameData;

enum class EventBuffType : int { EXP = 21027, ELLY = 21028, ITEM = 21029, PET = 21030 }; // the buffs' ids

/// Shows the bonuses that an event gives to all, as buffs and in words. The server applies them.
class EventBuffManager : public SingletonGameObject<EventBuffManager> {
public:
    /// Takes what the server tells of the event. Its buffs are granted, or renewed, when the next map has come.
    void Init(const GSObject& told);

    int64_t startTime = 0, endTime = 0; // milliseconds since 1970 UTC

private:
    void EventBuffSystemMessage();

    int buffLeftTime = 0;                                    // milliseconds
    PerHero<std::vector<const BuffGameData*>> eventBuffList; // still to be granted
};
