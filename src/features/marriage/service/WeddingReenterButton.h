#pragma once
#include "engine/Routine.h"
#include "engine/SceneObject.h"
#include "game/hud/IBFUI.h"

class CommonButton;

/// Lets the player return to a wedding after a lost connection.
class WeddingReenterButton : public Component, public IBFUI {
public:
    void Init(); // call when the game starts
    void BeforeDestroy() override {}
    void NameFields(Fields& f) override;

private:
    Routine ShowWhileOpen();
    void RequestReenterWeddingHall();
    Ref<CommonButton> button;
    int serverKey = 0, marryID = 0;
};
