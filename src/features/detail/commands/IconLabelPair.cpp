/*
 * Binds the widgets of an icon row and gives its height in world units, which the detail view
 * needs to stack it.
 */
#include "features/detail/commands/IconLabelPair.h"

#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(IconLabelPair);
COMPONENT(IconFinder);

float IconLabelPair::Height() const { return backgroundPanel->Dimensions().y / PixelsPerUnit; }

void IconLabelPair::NameFields(Fields& f) {
    f("backgroundPanel", backgroundPanel);
    f("icon1", icon1);
    f("label1", label1);
    // The second icon and label are optional, because the same class also serves rows with a
    // single pair.
    f.Optional("icon2", icon2);
    f.Optional("label2", label2);
}

void IconFinder::NameFields(Fields& f) { f("num", num); }
