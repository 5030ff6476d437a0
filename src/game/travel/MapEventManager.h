#pragma once
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "ground/core/Singleton.h"
#include "ground/data/tables/maps/MapEventTypes.h"
#include "ground/data/tables/sets/MapEventRequirements.h"

#include <functional>

struct MAPDATA;
struct MAPEVENT;

// The lessons of the first hour say what answers.
bool IsPersonOfLesson(const MAPEVENT&);  // game/tutorial: who takes the quest of the step
bool IsRefusedByLesson(const MAPEVENT&); // game/tutorial: the player is told why

/// What stands on the current map for the player to meet. Its events run at the moments that they name, and on touch.
class MapEventManager : public SingletonGameObject<MapEventManager> {
public:
    Signal<> OnMapEventInitialized; // the map's portals and NPCs stand

    void Init(const MAPDATA* curMapData, std::vector<const MAPEVENT*> eventData);
    void ClearAll();

    /// Runs an event once for each kind of its WHEN requirements that includes this moment.
    void ProcessMapEventDicForBit(eMapEventRequireWhen evtRequireWhen);
    /// Runs all that this area of the world overlaps, once a second at most. Tells whether there was any.
    bool ProcessMapEventDic(Rect hitbox);
    void MeetPerson(int npcId); // this one alone, at once, also from behind others who stand there
    void runMapEvent(const MAPEVENT& mapEvent);
    /// With `notify` the player is told if his level, gender or class is what fails.
    static bool CheckRequireMapEvent(const MAPEVENT& mapEvent, bool notify = true);

    // The first of the map; null if there is none.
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
    std::vector<const MAPEVENT*> mapEventDataList; // of the last map until the next is loaded
    struct Visit final : Mortal {};
    std::unique_ptr<Visit> onThisMap; // owns the subscriptions from Init to ClearAll
    double touchGateOpens = 0;
};
