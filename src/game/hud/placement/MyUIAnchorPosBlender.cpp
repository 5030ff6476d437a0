#include "game/hud/placement/MyUIAnchorPosBlender.h"

#include "engine/Pixels.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(MyUIAnchorPosBlender);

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
