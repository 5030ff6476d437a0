#pragma once
#include "engine/Component.h"
#include "game/hud/IBFUI.h"

class CommonButton;
class PrefabAnimation;

/// Shows the countdown of the player's duel on the HUD, and then a button to give up.
class PVPDuelUI : public Component, public IBFUI {
public:
    void Init();
    void BeforeDestroy() override;
    void NameFields(Fields& f) override;

private:
    void OnDuelReadyToStart();
    void ShowStop(bool on);

    Ref<PrefabAnimation> DuelNotice;
    Ref<CommonButton> btnDuelStop;
};
