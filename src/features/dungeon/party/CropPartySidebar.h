#pragma once
#include "game/hud/IBFUI.h"
#include "game/party/PartyRow.h"

/// Those who harvest the guild's crop: twice as many as a party, so the side menu has no place for them.
class CropPartySidebar : public Component, public IBFUI {
public:
    void Init();
    void SetParty(const std::shared_ptr<Party>& party); // null: none
    void BeforeDestroy() override { SetParty(nullptr); }
    void NameFields(Fields& f) override;

private:
    void Repaint();

    Ref<PartyRow> slotTemplete;
    Ref<SceneObject> column;
    PartyRows slots;
    std::unique_ptr<Handlers> listening;
};
