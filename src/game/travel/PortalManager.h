#pragma once
#include "engine/Signal.h"
#include "ground/core/Singleton.h"
#include "ground/data/tables/maps/MapEventTypes.h"

#include <map>

class FieldPortalUI;
struct EVENTPORTAL;
struct MAPDATA;
struct MAPEVENT;

/// The portals and teleports of the current map, by the numbers of their map events.
class PortalManager : public SingletonGameObject<PortalManager> {
public:
    enum class ePortalType : int { Town = 0, FieldLock = 1, FieldOpen = 2, FieldQuest = 3 };
    using Events = std::vector<const MAPEVENT*>;

    Signal<> OnCreateCompleted; // after Init and Refresh
    Signal<> OnVisibleChanged;  // once for each portal that was set

    void Init(const MAPDATA* _mapData, Events portalList, const Events& teleportList);
    void Refresh(); // after progress in the portal quests
    void Clear();

    static ePortalType GetPortalType(const MAPEVENT& mapEvent);
    const Events& PortalEventList() const { return portalEventList; }
    std::vector<Ref<FieldPortalUI>> g_PortalList() const;
    // Null or absent for a number that isn't one of the map's portals.
    const EVENTPORTAL* GetEventPortalData(int mapEvent_No) const;
    Ref<FieldPortalUI> GetFieldPortalUI(int mapEvent_No) const;

    bool GetVisible(int mapEvent_No) const;
    void SetVisible(bool value);
    void SetVisible(int mapEvent_No, bool value);
    void SetVisible(eMAPEVENTType targetType, bool value);

    bool GetIsPossibleToUse(const MAPEVENT& mapEvent, bool showMessage) const;
    /// Of a closed one: tells which quest opens it, and stops auto play (PortalRefusal.cpp).
    static void ShowIsPossibleToUse(const MAPEVENT& mapEvent, bool isPossibleToUse);
    /// Takes the portal; in edit mode also a closed one. Without data it leads where its event says.
    void Process(const MAPEVENT& mapEvent, const EVENTPORTAL* _portalData, bool bEditMode);
    static void SendPortalMove(const MAPEVENT& mapEvent, const EVENTPORTAL* portalData);
    static void StopAutoMove(); // also of who follows a party member

private:
    void Build(Events events);
    void Create(const MAPEVENT& mapEvent);

    const MAPDATA* mapData = nullptr;
    Events portalEventList;
    std::map<int, Ref<FieldPortalUI>> portalUIDic;
};
