#pragma once
#include "engine/Component.h"

#include <vector>

class AttackButtonView;
class JumpButtonView;
class SkillButtonView;
class VPadView;

/// The pad and the buttons, in the layout for either portrait or landscape.
class ControllerView : public Component {
public:
    Ref<VPadView> VPad;
    Ref<AttackButtonView> AttackButton;
    Ref<JumpButtonView> JumpButton;
    std::vector<Ref<SkillButtonView>> SkillButtons; // three for the pets, then three for the job
    Ref<SceneObject> JobSkillRoot, PetSkillRoot;

    void Init();
    void NameFields(Fields& f) override;
};
