#pragma once
#include "features/pet/growth/PetGrowthUI.h"
#include "ground/data/tables/pets/PetGameData.h"

class CustomUIProgressBar;

/// A page where a pet gains experience from up to five others. The gauge moves to the expected level; the fraction is
/// the progress to the next level.
class PetFeedingUI : public PetGrowthUI {
public:
    float Shown() const { return shown; }

    void OnFixedStep() override;
    void NameFields(Fields& f) override;

protected:
    using PetGrowthUI::PetGrowthUI;
    virtual ContentLockFlag MaterialUse() const = 0;
    virtual int Gives(const UserPetData& material) const = 0;
    virtual float Reaches(int exp) const = 0; // level after gaining `exp`
    virtual int Level() const = 0;            // current level; the gauge can be full before the next level is reached
    virtual int LastLevel() const = 0;
    virtual void ShowReached(int level) = 0; // called while the gauge moves

    bool CheckMaterial(const UserPetData& pet) const override;
    void SelectMaterial(const Pet& pet) override;
    void ShowTarget() override;
    void ShowMaterials() override;

private:
    void Toggle(const Pet& pet);
    void ShowGauge(float value);
    float Unfed() const; // gauge value without materials, up to 1

    Ref<CustomUIProgressBar> gauge;
    float shown = 0, destiny = 0;
    int shownLevel = 0;
    bool isRunning = false;
};
