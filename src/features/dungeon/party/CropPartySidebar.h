#pragma once
#include "game/hud/IBFUI.h"
#include "game/party/PartyRow.h"

/// Lists the members of a guild harvest. There can be twice as many as in a party, too many for the normal sidebar.
class CropPartySidebar : public Component, public IBFUI {
public:
    void Init();
    void SetParty(const std::shared_ptr<Party>& party); // null hides the list
    void BeforeDestroy() override { SetParty(nullptr); }
    void NameFields(Fields& f) override;

private:
    void Repaint();

    Ref<PartyRow> slotTemplete;
    Ref<SceneObject> column;
    PartyRows slots;
    std::unique_ptr<Handlers> listening;
};
