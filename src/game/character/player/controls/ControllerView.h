#pragma once
#include "engine/Component.h"

#include <vector>

class AttackButtonView;
class JumpButtonView;
class SkillButtonView;
class VPadView;

/// Pad and buttons, laid out for one way of holding the phone.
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
