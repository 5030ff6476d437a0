#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// A row of the item details: a plate with one or two icons and their labels.
class IconLabelPair : public Component {
public:
    Ref<Kit2dSlicedSprite> backgroundPanel;
    Ref<Kit2dSprite> icon1, icon2;
    Ref<CustomTextMesh> label1, label2;
    float Height() const; // in world units
    void NameFields(Fields& f) override;
};

/// Gives an icon a number.
class IconFinder : public Component {
public:
    int num = 0;
    void NameFields(Fields& f) override;
};
