#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

class PlayerCharacterInit;

/// The server fills a character's fever gauge (`fv` of its health) and starts the fever, during which the gauge
/// empties.
class PlayerFever : public Component {
public:
    Signal<> OnStartFever, OnEndFever;
    Signal<> OnChangeFvGauge; // raised when the displayed value changes

    void SetupEvents(const Ref<PlayerCharacterInit>& root) { playerInit = root; }
    void TurnOnFeverMode(bool on);
    void SetFeverGauge(int value); // ignored during a fever
    bool IsFeverMode() const { return isFeverMode; }

    /// The displayed value, which rises smoothly to the real one.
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
