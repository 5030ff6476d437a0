#include "game/hud/placement/MovePosToAnchor.h"

#include "engine/Pixels.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(MovePosToAnchor);

void MovePosToAnchor::NameFields(Fields& f) {
    f("anchor", anchor);
    f("saveZPos", saveZPos);
    InPixels(f, "offset", offset);
}

void MovePosToAnchor::OnStart() {
    if (const auto camera = OrvaneUIManager::Instance()->uiCamera)
        camera->OnScreenExtentsChange.Add(this, [this](Rect, Rect, Rect, Rect) { UpdatePos(); });
    UpdatePos();
}

void MovePosToAnchor::UpdatePos() {
    const Vector2 at = BattleFieldUI::Instance()->GetAnchorPos(anchor) + offset.XY();
    Object().SetPosition({at.x, at.y, saveZPos ? Object().Position().z : offset.z});
}
