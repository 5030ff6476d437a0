#pragma once
#include "game/npc/NpcAutoSlot.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class Kit2dUIScrollableArea;

/// What the auto button opens in a town: the kinds of NPC on the map, then those of one kind, then the walk to one.
class NpcAutoUI : public OrvaneUIPopup {
public:
    using Slot = Ref<NpcAutoSlot>;
    std::vector<Slot> SlotList, DetailSlotList;

    // For the guide, which leads to one NPC: it hears of that one's entry, or of none, whenever a kind is chosen.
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
