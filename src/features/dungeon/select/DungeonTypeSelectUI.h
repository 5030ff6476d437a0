#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// A card for one kind of dungeon.
class DungeonTypeSelectSlotUIView : public Component {
public:
    int kind = 0; // index of the card, which determines the window that it opens
    bool isOpen = true;
    Ref<SceneObject> btnShow;
    void NameFields(Fields& f) override;

private:
    void Enter();
};

/// The kinds of dungeons, one card each. Stays open behind the windows that it opens.
class DungeonTypeSelectUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    const std::vector<Ref<DungeonTypeSelectSlotUIView>>& SlotUIList() const { return slotUIList; } // meant for guides
    void NameFields(Fields& f) override;

private:
    std::vector<Ref<DungeonTypeSelectSlotUIView>> slotUIList;
};
