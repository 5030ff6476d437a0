#pragma once
#include "engine/Component.h"

class Kit2dUIItem;

/// The button over the field that opens the social motions. It shows where they can be played.
class BFSocialMotionButton : public Component {
public:
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void CheckActive();
    Ref<Kit2dUIItem> uiItem;
};
