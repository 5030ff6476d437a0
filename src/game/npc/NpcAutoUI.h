#pragma once
#include "game/npc/NpcAutoSlot.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class Kit2dUIScrollableArea;

/// Opened by the auto button in a town: lists the kinds of NPCs on the map, then the NPCs of one kind, and walks to the
/// selected one.
class NpcAutoUI : public OrvaneUIPopup {
public:
    using Slot = Ref<NpcAutoSlot>;
    std::vector<Slot> SlotList, DetailSlotList;

    // For the guide tutorial, which leads to one NPC: whenever the player selects a kind, the signal passes that NPC's
    // entry, or null.
    int FindNPCNum = 0;
    Signal<Slot> OnSetPetRoom;

    void ShowDetailPopup(Slot slot);
    void HideDetailPopup();

    void OnWake() override;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dUIScrollableArea> scrollArea, scrollAreaDetail;
    Slot mainTemplate, subTemplate;
    Ref<SceneObject> subPopup;
    Ref<CustomTextMesh> subTitleTMesh;
};
