#pragma once
#include "engine/Routine.h"
#include "engine/SceneObject.h"
#include "game/hud/IBFUI.h"

class CommonButton;

/// Leads back into a wedding from which the player was lost.
class WeddingReenterButton : public Component, public IBFUI {
public:
    void Init(); // on entering the game
    void BeforeDestroy() override {}
    void NameFields(Fields& f) override;

private:
    Routine ShowWhileOpen();
    void RequestReenterWeddingHall();
    Ref<CommonButton> button;
    int serverKey = 0, marryID = 0;
};
