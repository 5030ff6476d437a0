#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/Vector.h"

class CustomTextMesh;

// Converters that templates put between an event and its target.

/// Converts a progress from 0 to 1 to a point between two points.
class MyUIVector3Blender : public Component {
public:
    Vector3 from, to;
    AnimationCurve lerpModel; // linear if it has no keys
    Signal<Vector3> vector3BlendingEvent;

    void Blend(float f);
    void SetFrom(Vector3 value) { from = value; }
    void SetTo(Vector3 value) { to = value; }
    Vector3 CurBlendingResult() const { return curBlendingResult; }
    void NameFields(Fields& f) override;

private:
    Vector3 curBlendingResult;
};

/// Moves a point by an offset and keeps it within limits.
class MyUIVector3Bounder : public Component {
public:
    bool useXBounding = false, useYBounding = false;
    float minX = 0, maxX = 0, minY = 0, maxY = 0;
    Vector3 aditionalOffset;
    Signal<Vector3> resurtEvent;

    void Evaluate(Vector3 vector);
    Bounds bounds() const { return Bounds::Between({minX, minY, 0}, {maxX, maxY, 0}); }
    void NameFields(Fields& f) override;
};

/// Shows a number, rounded up, in texts.
class MyUITextFormater : public Component {
public:
    std::string FormatString = "{0}";
    std::vector<Ref<CustomTextMesh>> textMeshes;

    void SetText(float value);
    void NameFields(Fields& f) override;
};
