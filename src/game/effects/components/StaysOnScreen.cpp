#include "game/effects/components/StaysOnScreen.h"

#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/util/CommonUtilLayout.h"

COMPONENT(StaysOnScreen);

void StaysOnScreen::OnLateFrame() {
    const float width = Object().Get<Kit2dSprite>()->GetBounds().Size().x * Object().WorldScale().x;
    const float inwards = std::clamp(CommonUtil::WayOntoScreen(Object(), width), -width / 2, width / 2);
    Object().SetPosition(Object().Position() + Vector3{inwards, 0, 0});
}
