#pragma once
#include "user/slots/ISlotShowableData.h"

class UserItemData;

/// An owned item in a slot. The item's m_Data must not be null.
class UserItemSlot : public ISlotShowableData {
public:
    struct ViewSetting {
        bool showEquipable = false; // shows why the hero can't wear the item
        bool showSpecComparison = false, showEquiped = false, showMegaphoneCooltime = false;
    };
    explicit UserItemSlot(std::shared_ptr<UserItemData> itemData);
    UserItemSlot(std::shared_ptr<UserItemData> itemData, ViewSetting viewSetting)
        : viewSetting(viewSetting), ItemData(std::move(itemData)) {}

    ViewSetting viewSetting;
    std::shared_ptr<UserItemData> ItemData;

    bool Equals(const ISlotShowableData& other) const override {
        return typeid(*this) == typeid(other) && ItemData == static_cast<const UserItemSlot&>(other).ItemData;
    }
    int GetHashCode() const;

    E_OUTLINE_OPTION GetFXOutlineStyle() const override;
    bool NeedEffect() const override;
    std::optional<std::string> GetBackgroundStyle() const override;
    std::string GetGradeStyle() const override;
    Icon<int> GetIconStyle() const override;
    TextStyle GetCenterTextStyle() const override;
    TextStyle GetLowerLeftTextStyle() const override;
    TextStyle GetLowerRightTextStyle() const override;
    TimerStyle GetTimerStyle() const override;
    bool IsShowLowerRightBackPanel() const override;
    bool IsShowEnchantable() const override;
    bool ShowDeco_New() const override;
    void SetShowDeco_New(bool isNew) override;
    bool ShowDeco_Lock() const override;
    bool ShowDeco_Equiped() const override;
    int ShowDeco_Arrow() const override;
    /// Above 0 if it is better than the item the hero wears in the same place, below 0 if it is worse.
    static int AgainstWorn(const UserItemData& item);
};
