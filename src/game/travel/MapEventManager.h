#pragma once
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "ground/core/Singleton.h"
#include "ground/data/tables/maps/MapEventTypes.h"
#include "ground/data/tables/sets/MapEventRequirements.h"

#include <functional>

struct MAPDATA;
struct MAPEVENT;

// The tutorial decides which events react.
bool IsPersonOfLesson(const MAPEVENT&);  // game/tutorial: the NPC of the current step's quest
bool IsRefusedByLesson(const MAPEVENT&); // game/tutorial: if true, also tells the player why

/// Runs the events of the current map, such as portals, NPCs and music: when their conditions say so, or when the hero
/// touches them.
class MapEventManager : public SingletonGameObject<MapEventManager> {
public:
    Signal<> OnMapEventInitialized; // the map's portals and NPCs have been created

    void Init(const MAPDATA* curMapData, std::vector<const MAPEVENT*> eventData);
    void ClearAll();

    /// Runs all events that have a condition for this moment, once for each such condition.
    void ProcessMapEventDicForBit(eMapEventRequireWhen evtRequireWhen);
    /// See PlacesOnMap.h. Does nothing within a second of the last call.
    bool ProcessMapEventDic(Rect hitbox);
    void MeetPerson(int npcId); // runs only this NPC's event, immediately, even if other NPCs are in the same place
    void runMapEvent(const MAPEVENT& mapEvent);
    /// Whether the hero meets the event's conditions. With `notify`, tells the player if the hero's level, gender or
    /// class is wrong.
    static bool CheckRequireMapEvent(const MAPEVENT& mapEvent, bool notify = true);

    // Returns the first matching event on the map, or null.
    const MAPEVENT* GetCurrMapEvent(const std::function<bool(const MAPEVENT&)>& pred) const;
    const MAPEVENT* GetCurrMapEvent(eMAPEVENTType type) const;

    void OnWake() override;

private:
    void onMapChangeCompleted();
    void exeMapEvent(const MAPEVENT& mapEvent);
    void visibleMapEvent(const MAPEVENT& mapEvent);
    void HideCompleteQuestDependentNPCs(int questID);
    void Listen();

    const MAPDATA* currentMapData = nullptr;
    // still has the events of the previous map until the next one is loaded
    std::vector<const MAPEVENT*> mapEventDataList;
    struct Visit final : Mortal {};
    std::unique_ptr<Visit> onThisMap; // owns the event handlers between Init and ClearAll
    double touchGateOpens = 0;
};
