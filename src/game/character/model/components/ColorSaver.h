#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// The lightest and the darkest colour of what a dye replaces.
struct ColorSaverData {
    Color maxColor, minColor;
    static const ColorSaverData Null;
    bool operator==(const ColorSaverData&) const = default;
};
inline constexpr ColorSaverData ColorSaverData::Null{};

/// Tells the dye range of the renderer beside it.
class ColorSaver : public Component {
public:
    Color maxColor, minColor;
    ColorSaverData AsData() const { return {maxColor, minColor}; }
    /// Of the first one at or below the object; Null if there is none.
    static ColorSaverData Of(const Ref<SceneObject>& object, bool includeInactive = false);

    void NameFields(Fields& f) override;
};
