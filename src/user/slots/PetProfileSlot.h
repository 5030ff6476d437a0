#pragma once
#include "user/slots/ISlotShowableData.h"

struct PetGameData;

/// A kind of pet in a slot, for the market and draws.
class PetProfileSlot : public ISlotShowableData {
public:
    PetProfileSlot(const PetGameData& petData, bool showGrade) : petData(petData), showGrade(showGrade) {}

    std::optional<std::string> GetBackgroundStyle() const override;
    std::string GetGradeStyle() const override;
    Icon<int> GetIconStyle() const override;

private:
    const PetGameData& petData;
    bool showGrade;
};
