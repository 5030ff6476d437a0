#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// The lightest and darkest colours that a dye replaces.
struct ColorSaverData {
    Color maxColor, minColor;
    static const ColorSaverData Null;
    bool operator==(const ColorSaverData&) const = default;
};
inline constexpr ColorSaverData ColorSaverData::Null{};

/// Stores the dye range for the renderer on the same object.
class ColorSaver : public Component {
public:
    Color maxColor, minColor;
    ColorSaverData AsData() const { return {maxColor, minColor}; }
    /// Returns the range of the first ColorSaver in the object and its children, or Null if there is none.
    static ColorSaverData Of(const Ref<SceneObject>& object, bool includeInactive = false);

    void NameFields(Fields& f) override;
};
