#include "ground/ui/widgets/toolkit/MyUIColorBlender.h"

#include "engine/EventWires.h"
#include "engine/Lerp.h"

COMPONENT(MyUIColorBlender);

void MyUIColorBlender::NameFields(Fields& f) {
    f("from", from);
    f("to", to);
    f("lerpModel", lerpModel);
    ValueEvent(f, "colorBlendingEvent", colorBlendingEvent);
    ValueAction<float>(f, "Blend", this, &MyUIColorBlender::Blend);
}

void MyUIColorBlender::Blend(float f) {
    curBlendingResult = Lerp(from, to, lerpModel.keys.empty() ? f : lerpModel.Evaluate(f));
    colorBlendingEvent(curBlendingResult);
}
