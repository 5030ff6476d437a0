/*
 * Converts values on their way from an event to its target: a progress becomes a point, a point is
 * shifted and limited, and a number becomes text. Each component works at once when its action is
 * called, and nothing here runs per frame.
 */
#include "ground/ui/framework/layout/MyUIVector3Blender.h"

#include "engine/EventWires.h"
#include "engine/Format.h"
#include "engine/Lerp.h"
#include "engine/Numbers.h"
#include "engine/Pixels.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(MyUIVector3Blender);
COMPONENT(MyUIVector3Bounder);
COMPONENT(MyUITextFormater);

void MyUIVector3Blender::NameFields(Fields& f) {
    InPixels(f, "from", from);
    InPixels(f, "to", to);
    f("lerpModel", lerpModel);
    ValueEvent(f, "vector3BlendingEvent", vector3BlendingEvent);
    ValueAction(f, "Blend", this, &MyUIVector3Blender::Blend);
}

// The result is stored before the event fires, so listeners can already read it through
// CurBlendingResult. From x 0 to x 10 without keys, 0.25 gives x 2.5.
void MyUIVector3Blender::Blend(float f) {
    curBlendingResult = Lerp(from, to, lerpModel.keys.empty() ? f : lerpModel.Evaluate(f));
    vector3BlendingEvent(curBlendingResult);
}

void MyUIVector3Bounder::NameFields(Fields& f) {
    f("useXBounding", useXBounding);
    InPixels(f, "minX", minX);
    InPixels(f, "maxX", maxX);
    f("useYBounding", useYBounding);
    InPixels(f, "minY", minY);
    InPixels(f, "maxY", maxY);
    InPixels(f, "aditionalOffset", aditionalOffset);
    ValueEvent(f, "resurtEvent", resurtEvent);
    ValueAction(f, "Evaluate", this, &MyUIVector3Bounder::Evaluate);
}

void MyUIVector3Bounder::Evaluate(Vector3 vector) {
    // The lower limit is tested first, so crossed limits still give a defined result, unlike
    // std::clamp: with limits 2 and 1, 0 becomes 2 and 5 becomes 1.
    const auto within = [](float value, float low, float high) { return value < low ? low : std::min(value, high); };
    // The offset comes before the limits, so it cannot push the point past them.
    Vector3 result = vector + aditionalOffset;
    if (useXBounding) result.x = within(result.x, minX, maxX);
    if (useYBounding) result.y = within(result.y, minY, maxY);
    resurtEvent(result);
}

void MyUITextFormater::NameFields(Fields& f) {
    f("FormatString", FormatString);
    f("textMeshes", textMeshes);
    ValueAction(f, "SetText", this, &MyUITextFormater::SetText);
}

void MyUITextFormater::SetText(float value) {
    // Formatted once for all texts; 2.1 is shown as 3.
    const std::string text = Format(FormatString, RoundUpToInt(value));
    for (const auto& each : textMeshes)
        if (each) each->SetText(text);
}
