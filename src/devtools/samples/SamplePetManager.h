#pragma once
#include "engine/SceneObject.h"

/// Puts three copies of a pet beside the player, or hides them.
class SamplePetManager : public Component {
public:
    static Ref<SamplePetManager> Instance(); // the latest
    Ref<SceneObject> petBase;                // the template, which can move
    std::vector<Ref<SceneObject>> petList;

    void Init(); // looks for the models of the own pets, in a group of bundles that there isn't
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
