#include "game/character/player/controls/ControllerView.h"

#include "engine/Fields.h"
#include "engine/SceneObject.h"
#include "engine/device/KeyFinger.h"
#include "engine/draw/Camera.h"
#include "game/character/player/controls/ButtonViews.h"
#include "game/character/player/controls/VPadView.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

COMPONENT(ControllerView);

void ControllerView::Init() {
    VPad->Init();
    AttackButton->Init();
    for (const auto& button : SkillButtons) button->Init();
    for (const auto& finger : Object().GetAllInChildren<KeyFinger>(true))
        finger->camera = Kit2dUIManager::GetUICameraForControl(Object());
}

void ControllerView::NameFields(Fields& f) {
    f("vPad", VPad);
    f("attackButton", AttackButton);
    f("jumpButton", JumpButton);
    f("skillButtons", SkillButtons);
    f("jobSkillRoot", JobSkillRoot);
    f("petSkillRoot", PetSkillRoot);
}
