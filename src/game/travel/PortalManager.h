#pragma once
#include "engine/Signal.h"
#include "ground/core/Singleton.h"
#include "ground/data/tables/maps/MapEventTypes.h"

#include <map>

class FieldPortalUI;
struct EVENTPORTAL;
struct MAPDATA;
struct MAPEVENT;

/// The portals and teleporters of the current map, identified by the numbers of their map events.
class PortalManager : public SingletonGameObject<PortalManager> {
public:
    enum class ePortalType : int { Town = 0, FieldLock = 1, FieldOpen = 2, FieldQuest = 3 };
    using Events = std::vector<const MAPEVENT*>;

    Signal<> OnCreateCompleted; // raised by Init and Refresh
    Signal<> OnVisibleChanged;  // raised once for each portal that changes

    void Init(const MAPDATA* _mapData, Events portalList, const Events& teleportList);
    void Refresh(); // call after progress in the portal quests
    void Clear();

    static ePortalType GetPortalType(const MAPEVENT& mapEvent);
    const Events& PortalEventList() const { return portalEventList; }
    std::vector<Ref<FieldPortalUI>> g_PortalList() const;
    // These return null if the map has no portal with this number.
    const EVENTPORTAL* GetEventPortalData(int mapEvent_No) const;
    Ref<FieldPortalUI> GetFieldPortalUI(int mapEvent_No) const;

    bool GetVisible(int mapEvent_No) const;
    void SetVisible(bool value);
    void SetVisible(int mapEvent_No, bool value);
    void SetVisible(eMAPEVENTType targetType, bool value);

    bool GetIsPossibleToUse(const MAPEVENT& mapEvent, bool showMessage) const;
    /// If the portal is closed, shows which quest opens it, and stops auto play (PortalRefusal.cpp).
    static void ShowIsPossibleToUse(const MAPEVENT& mapEvent, bool isPossibleToUse);
    /// Takes the hero through the portal. In edit mode, closed portals work too. If _portalData is null, the
    /// destination is taken from mapEvent.
    void Process(const MAPEVENT& mapEvent, const EVENTPORTAL* _portalData, bool bEditMode);
    static void SendPortalMove(const MAPEVENT& mapEvent, const EVENTPORTAL* portalData);
    static void StopAutoMove(); // also stops following a party member

private:
    void Build(Events events);
    void Create(const MAPEVENT& mapEvent);

    const MAPDATA* mapData = nullptr;
    Events portalEventList;
    std::map<int, Ref<FieldPortalUI>> portalUIDic;
};
