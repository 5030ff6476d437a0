#pragma once
#include "engine/Component.h"

#include <memory>
#include <vector>

class MapNameUI;
class MapUI;
class PartyMember;

/// Shows the map's name or the minimap over the field, and keeps the minimap's marks up to date.
class MapUIController : public Component {
public:
    void Init(Ref<MapNameUI> namePlate); // call on the minimap's object

    // shows or hides this part of the HUD: the name or the minimap, whichever the player chose
    void SetActive(bool value);
    void SetActiveMapUI(bool value); // opens or closes the minimap, or says that this map has none
    bool IsMapUIOpen() const { return isValid && isMapToggled; }
    void CloseMiniMap();

    void OnLateFrame() override; // called after everything has moved

private:
    void Listen();
    void SetMap();
    void RefreshPortal();
    void RefreshNPC();
    void BindCharEvent();
    void OnPartyMember(const std::shared_ptr<PartyMember>& member, bool isThere);

    Ref<MapUI> mapUI;
    Ref<MapNameUI> mapNameUI;
    std::vector<std::shared_ptr<PartyMember>> partyMemberList; // the other members of the hero's field party
    std::unique_ptr<Handlers> listeningToQuests;
    bool isValid = false, isMapToggled = false, isShown = false;
    // the marks are updated at the end of the frame, as NPCs may be notified of a quest after this class
    bool areNpcMarksOld = false;
};
