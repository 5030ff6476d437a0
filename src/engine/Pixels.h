#pragma once
#include "engine/Fields.h"
#include "engine/Vector.h"

/// The user interface is laid out in pixels of an 854 x 480 screen. This many pixels make one world unit.
inline constexpr float PixelsPerUnit = 7.5f;

/// The types of fields with 1 to 4 floats in pixels.
extern const FieldType pixelFieldTypes[4];

/// Adds a length field that is stored in world units but written in pixels in templates. A Vector3's z isn't converted.
///     void ClipRect::NameFields(Fields& f) { InPixels(f, "size", size); }
template <class T>
requires std::is_same_v<T, float> || std::is_same_v<T, Vector2> || std::is_same_v<T, Vector3> || std::is_same_v<T, Rect>
void InPixels(Fields& f, const char* name, T& units) {
    f.Visit(name, &units, pixelFieldTypes[sizeof(T) / sizeof(float) - 1]);
}
