#pragma once
#include "game/gauges/OwnCharacterWidget.h"

class CustomTextMesh;
class MyUIProgressBar;

/// The hero's progress to the next level. Hidden at the highest level.
class BFEXPBarUI : public OwnCharacterWidget<&BFUIPlacement::PlacementReference::expBar> {
public:
    void UpdateXP();
    void NameFields(Fields& f) override;

private:
    void Bind() override;

    Ref<MyUIProgressBar> expBar;
    Ref<CustomTextMesh> expBarValueText;
};
