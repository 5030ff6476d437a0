#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// An upright screen is as many pixels wide as a lying one, so all shows at half its size. There this enlarges its
/// object, as far as the lying layout has room for it. Whoever else scales the object needn't know of that.
class GrowsUpright : public Component {
public:
    float most = 1.7f; // as the HUD does

    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    float scale = 1;
    Vector3 shown{1, 1, 1}; // with what the object's own scale adds
};
