#include "ground/ui/widgets/toolkit/MyUIBlenders.h"

#include "engine/EventWires.h"
#include "engine/Lerp.h"
#include "engine/Pixels.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(MyUIColorBlender);
COMPONENT(MyUIAnchorPosBlender);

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

void MyUIAnchorPosBlender::NameFields(Fields& f) {
    MyUIVector3Blender::NameFields(f);
    f("fromAnchor", fromAnchor);
    f("toAnchor", toAnchor);
    InPixels(f, "fromOffset", fromOffset);
    InPixels(f, "toOffset", toOffset);
}

void MyUIAnchorPosBlender::OnStart() {
    if (const auto camera = OrvaneUIManager::Instance()->uiCamera)
        camera->OnScreenExtentsChange.Add(this, [this](Rect, Rect, Rect, Rect) { UpdatePos(); });
    UpdatePos();
}

void MyUIAnchorPosBlender::UpdatePos() {
    const auto point = [](RectPos anchor, Vector2 offset) {
        const Vector2 at = BattleFieldUI::Instance()->GetAnchorPos(anchor) + offset;
        return Vector3{at.x, at.y, 0};
    };
    SetFrom(point(fromAnchor, fromOffset));
    SetTo(point(toAnchor, toOffset));
}
