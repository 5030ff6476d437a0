#pragma once
#include "engine/Component.h"
#include "game/hud/IBFUI.h"

class CommonButton;
class PrefabAnimation;

/// Over the field: counts the own duel down, and then offers to give it up.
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
