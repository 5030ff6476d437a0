#pragma once
#include "engine/Fields.h"
#include "engine/Vector.h"

/// The interface is laid out in pixels of an 854 x 480 screen; so many of them make a world unit.
inline constexpr float PixelsPerUnit = 7.5f;

/// By the number of floats, less one.
extern const FieldType pixelFieldTypes[4];

/// Names a length that is kept in world units and written in templates in pixels. A Vector3's z stays as it is.
///     void ClipRect::NameFields(Fields& f) { InPixels(f, "size", size); }
template <class T>
requires std::is_same_v<T, float> || std::is_same_v<T, Vector2> || std::is_same_v<T, Vector3> || std::is_same_v<T, Rect>
void InPixels(Fields& f, const char* name, T& units) {
    f.Visit(name, &units, pixelFieldTypes[sizeof(T) / sizeof(float) - 1]);
}
