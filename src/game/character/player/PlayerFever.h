#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

class PlayerCharacterInit;

/// The server fills a character's gauge (`fv` of its health) and starts the fever, during which the gauge drains.
class PlayerFever : public Component {
public:
    Signal<> OnStartFever, OnEndFever;
    Signal<> OnChangeFvGauge; // the shown one

    void SetupEvents(const Ref<PlayerCharacterInit>& root) { playerInit = root; }
    void TurnOnFeverMode(bool on);
    void SetFeverGauge(int value); // not during a fever
    bool IsFeverMode() const { return isFeverMode; }

    /// What the gauge shows: it rises smoothly to the true value.
    int DisPlayFvGauge() const { return static_cast<int>(displayedFeverGauge); }
    void SetDisPlayFvGauge(int value) { Show(static_cast<float>(value)); }

    void OnEnable() override;
    void OnFrame() override;

private:
    void Show(float value);

    Ref<PlayerCharacterInit> playerInit;
    bool isFeverMode = false;
    double feverStartTime = 0;
    int feverTime = 0; // whole seconds
    float displayedFeverGauge = 0;
};
