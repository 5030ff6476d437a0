#pragma once
#include "features/pet/growth/PetGrowthUI.h"
#include "ground/data/tables/pets/PetGameData.h"

class CustomUIProgressBar;

/// A page where a pet gains experience from up to five others. Its gauge runs to the level that they will take it to:
/// whole levels, and the progress beyond as the fraction.
class PetFeedingUI : public PetGrowthUI {
public:
    float Shown() const { return shown; }

    void OnFixedStep() override;
    void NameFields(Fields& f) override;

protected:
    using PetGrowthUI::PetGrowthUI;
    virtual ContentLockFlag MaterialUse() const = 0;
    virtual int Gives(const UserPetData& material) const = 0;
    virtual float Reaches(int exp) const = 0; // with so much more
    virtual int Level() const = 0;            // now: its gauge may be full without the next one
    virtual int LastLevel() const = 0;
    virtual void ShowReached(int level) = 0; // while the gauge runs

    bool CheckMaterial(const UserPetData& pet) const override;
    void SelectMaterial(const Pet& pet) override;
    void ShowTarget() override;
    void ShowMaterials() override;

private:
    void Toggle(const Pet& pet);
    void ShowGauge(float value);
    float Unfed() const; // what the gauge shows without materials: full, perhaps

    Ref<CustomUIProgressBar> gauge;
    float shown = 0, destiny = 0;
    int shownLevel = 0;
    bool isRunning = false;
};
