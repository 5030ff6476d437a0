#pragma once
#include "engine/SceneObject.h"

/// Shows or hides three copies of a pet next to the player.
class SamplePetManager : public Component {
public:
    static Ref<SamplePetManager> Instance(); // the last one created
    Ref<SceneObject> petBase;                // the template; must have an ACharacterMovement
    std::vector<Ref<SceneObject>> petList;

    void Init(); // looks for the models of the hero's pets in a bundle group that doesn't exist
    void Init(const Ref<SceneObject>& parent);
    void SetPetState(bool state);
    void ClearPets();

    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void LoadModels() { Init(); }
    void ShowPets() { SetPetState(true); }
    void HidePets() { SetPetState(false); }
};
