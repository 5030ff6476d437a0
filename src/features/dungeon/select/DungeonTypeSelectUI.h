#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// A kind of dungeon to choose.
class DungeonTypeSelectSlotUIView : public Component {
public:
    int kind = 0; // its place, which says what it opens
    bool isOpen = true;
    Ref<SceneObject> btnShow;
    void NameFields(Fields& f) override;

private:
    void Enter();
};

/// The kinds of dungeons, a card each. It stays open behind what they open.
class DungeonTypeSelectUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    const std::vector<Ref<DungeonTypeSelectSlotUIView>>& SlotUIList() const { return slotUIList; } // for the guide
    void NameFields(Fields& f) override;

private:
    std::vector<Ref<DungeonTypeSelectSlotUIView>> slotUIList;
};
