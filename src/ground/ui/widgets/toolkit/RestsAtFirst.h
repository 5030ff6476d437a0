#pragma once
#include "engine/Component.h"

/// For areas around a window that close it when touched: ignores touches for the first half second. Otherwise a player
/// who taps quickly would close the window by tapping again where the button was that opened it.
class RestsAtFirst : public Component {
public:
    void OnEnable() override;
    void OnFrame() override;

private:
    float left = 0; // in seconds
};
