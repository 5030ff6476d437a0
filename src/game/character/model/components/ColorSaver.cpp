/*
 * Finds the stored dye range on an object or its children and returns it as a plain value, with
 * Null standing for none.
 */
#include "game/character/model/components/ColorSaver.h"

#include "engine/Fields.h"

COMPONENT(ColorSaver);

void ColorSaver::NameFields(Fields& f) {
    f("maxColor", maxColor);
    f("minColor", minColor);
}

ColorSaverData ColorSaver::Of(const Ref<SceneObject>& object, bool includeInactive) {
    const auto saver = object->GetInChildren<ColorSaver>(includeInactive);
    return saver ? saver->AsData() : ColorSaverData::Null;
}
