#pragma once
#include "engine/Component.h"

#include <functional>

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
struct NpcDatas;

/// An entry in the window for walking to NPCs.
class NpcAutoSlot : public Component {
public:
    struct SlotData {
        int EventID = 0; // the NPC's number
        const NpcDatas* NPCDatas = nullptr;
    };
    using ClickSlotBtn = std::function<void(Ref<NpcAutoSlot>)>;

    void Init(SlotData data, int mapIndex, ClickSlotBtn click);
    virtual void BtnClickEvent();
    SlotData Data;
    Ref<Kit2dUIItem> button;

    void NameFields(Fields& f) override;

protected:
    virtual void SetDisplay() = 0;
    Ref<CustomTextMesh> btnTMesh;
    int mapIndex = 0;

private:
    ClickSlotBtn clickEvent;
};

/// An entry that represents all NPCs of the same kind.
class NpcAutoMainSlot : public NpcAutoSlot {
public:
    void NameFields(Fields& f) override;

private:
    void SetDisplay() override;
    Ref<Kit2dSprite> npcTypeIcon;
    Ref<CustomTextMesh> npcTypeTMesh, typeDesTMesh;
};

/// An entry for a single NPC. Its button starts the walk.
class NpcAutoSubSlot : public NpcAutoSlot {
public:
    void BtnClickEvent() override;
    void NameFields(Fields& f) override;

private:
    void SetDisplay() override;
    Ref<Kit2dSprite> npcIcon;
    Ref<CustomTextMesh> npcName;
};
