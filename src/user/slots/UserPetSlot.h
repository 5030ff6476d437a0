#pragma once
#include "user/slots/ISlotShowableData.h"

class UserPetData;

/// An owned pet in a slot, without marks and effects. Its m_PetData() must not be null.
class UserPetProfileSlot : public ISlotShowableData {
public:
    UserPetProfileSlot(std::shared_ptr<UserPetData> petData, bool showLV) : petData(petData), showLV(showLV) {}

    std::optional<std::string> GetBackgroundStyle() const override;
    std::string GetGradeStyle() const override;
    Icon<int> GetIconStyle() const override;
    TextStyle GetLowerLeftTextStyle() const override;
    TextStyle GetLowerRightTextStyle() const override; // level of its skill

protected:
    std::shared_ptr<UserPetData> petData;
    bool showLV;
};

/// An owned pet in a slot, with marks and effects.
class UserPetSlot : public UserPetProfileSlot {
public:
    explicit UserPetSlot(std::shared_ptr<UserPetData> petData) : UserPetProfileSlot(std::move(petData), true) {}
    const std::shared_ptr<UserPetData>& PetData() const { return petData; }

    E_OUTLINE_OPTION GetFXOutlineStyle() const override;
    bool NeedEffect() const override;
    TextStyle GetCenterTextStyle() const override;
    bool ShowDeco_Lock() const override;
    bool ShowDeco_Equiped() const override;
};

class IconGradeLevelPet : public ISlotShowableData {};
