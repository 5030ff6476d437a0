#pragma once
#include "engine/Component.h"

#include <memory>
#include <vector>

class MapNameUI;
class MapUI;
class PartyMember;

/// Shows the map's name or the minimap over the field, and keeps the minimap's marks true.
class MapUIController : public Component {
public:
    void Init(Ref<MapNameUI> namePlate); // on the minimap's object

    void SetActive(bool value);      // whichever of the two is chosen
    void SetActiveMapUI(bool value); // opens the minimap, or says that this map has none
    bool IsMapUIOpen() const { return isValid && isMapToggled; }
    void CloseMiniMap();

    void OnLateFrame() override; // after all have moved

private:
    void Listen();
    void SetMap();
    void RefreshPortal();
    void RefreshNPC();
    void BindCharEvent();
    void OnPartyMember(const std::shared_ptr<PartyMember>& member, bool isThere);

    Ref<MapUI> mapUI;
    Ref<MapNameUI> mapNameUI;
    std::vector<std::shared_ptr<PartyMember>> partyMemberList; // the others of the own field party
    std::unique_ptr<Handlers> listeningToQuests;
    bool isValid = false, isMapToggled = false, isShown = false;
    bool areNpcMarksOld = false; // they wait for the frame's end: the NPCs hear of a quest too, and maybe later
};
