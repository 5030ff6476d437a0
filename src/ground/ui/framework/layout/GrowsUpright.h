#pragma once
#include "engine/Component.h"

/// An upright screen is as many pixels wide as a lying one, so all shows at half its size. There this enlarges its
/// object, as far as the lying layout has room for it.
class GrowsUpright : public Component {
public:
    float most = 1.7f; // as the HUD does

    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    float scale = 1;
};
