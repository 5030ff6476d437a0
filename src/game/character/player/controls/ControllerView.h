#pragma once
#include "engine/Component.h"

#include <vector>

class AttackButtonView;
class JumpButtonView;
class SkillButtonView;
class VPadView;

/// The joystick and the buttons, in the layout for either portrait or landscape.
class ControllerView : public Component {
public:
    Ref<VPadView> VPad;
    Ref<AttackButtonView> AttackButton;
    Ref<JumpButtonView> JumpButton;
    std::vector<Ref<SkillButtonView>> SkillButtons; // the three pets' buttons, then the job's three
    Ref<SceneObject> JobSkillRoot, PetSkillRoot;

    void Init();
    void NameFields(Fields& f) override;
};
