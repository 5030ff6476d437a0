#pragma once
#include "engine/Component.h"

class Kit2dUIItem;

/// The HUD button that opens the social motions. Only visible where they can be used.
class BFSocialMotionButton : public Component {
public:
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void CheckActive();
    Ref<Kit2dUIItem> uiItem;
};
