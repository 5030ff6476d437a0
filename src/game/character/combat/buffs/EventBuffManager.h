#pragma once
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

class GSObject;
struct BuffGameData;

enum class EventBuffType : int { EXP = 21027, ELLY = 21028, ITEM = 21029, PET = 21030 }; // buff ids

/// Shows the bonuses that an event gives to all players, as buffs and as text. The server applies them.
class EventBuffManager : public SingletonGameObject<EventBuffManager> {
public:
    /// Reads the server's message about the event. Its buffs are added or renewed after the next map change.
    void Init(const GSObject& told);

    int64_t startTime = 0, endTime = 0; // milliseconds since 1970 UTC

private:
    void EventBuffSystemMessage();

    int buffLeftTime = 0;                                    // milliseconds
    PerHero<std::vector<const BuffGameData*>> eventBuffList; // buffs that the hero will get after the next map change
};
