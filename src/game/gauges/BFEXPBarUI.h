#pragma once
#include "game/gauges/OwnCharacterWidget.h"

class CustomTextMesh;
class MyUIProgressBar;

/// How far the own character is through its level. It is gone at the highest.
class BFEXPBarUI : public OwnCharacterWidget<&BFUIPlacement::PlacementReference::expBar> {
public:
    void UpdateXP();
    void NameFields(Fields& f) override;

private:
    void Bind() override;

    Ref<MyUIProgressBar> expBar;
    Ref<CustomTextMesh> expBarValueText;
};
