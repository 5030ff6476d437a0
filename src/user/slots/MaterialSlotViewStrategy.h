/*
 * Adapts a recipe's material to the slot interface by forwarding outline, frame, badge, icon and
 * lower texts to the wrapped data. The mask is its own state, and getters that are not overridden
 * keep the base behaviour instead of asking the wrapped data.
 */
#pragma once
#include "ground/data/tables/items/MakeData.h"
#include "user/slots/ISlotShowableData.h"

#include <any>

class UserItemData;

/// A recipe's material in a slot. It looks like its item, but without marks. A group has its own icon.
class MaterialSlotViewStrategy : public ISlotShowableData {
public:
    MaterialSlotViewStrategy(MakeData::MaterialInfo materialInfo, std::any userCustomValue);
    MaterialSlotViewStrategy(MakeData::MaterialInfo materialInfo, std::shared_ptr<UserItemData> userItem,
                             std::any userCustomValue);

    std::any UserCustomValue; // for any data of the window
    MakeData::MaterialInfo MaterialInfo;
    int ItemID() const { return MaterialInfo.itemID; }
    const std::vector<int>& ItemIDs() const { return MaterialInfo.itemIDs; }
    // Only stores the flag; a slot sees it when it next asks ShowDeco_Mask().
    void SetMaskActive(bool value) { showMask = value; }

    E_OUTLINE_OPTION GetFXOutlineStyle() const override { return Inner().GetFXOutlineStyle(); }
    std::optional<std::string> GetBackgroundStyle() const override { return Inner().GetBackgroundStyle(); }
    std::string GetGradeStyle() const override { return Inner().GetGradeStyle(); }
    Icon<int> GetIconStyle() const override;
    TextStyle GetLowerLeftTextStyle() const override { return Inner().GetLowerLeftTextStyle(); }
    TextStyle GetLowerRightTextStyle() const override { return Inner().GetLowerRightTextStyle(); }
    bool ShowDeco_Mask() const override { return showMask; }

private:
    const ISlotShowableData& Inner() const;
    bool showMask = false;
    // Null for a group built without an owned item, or when no item data was found. Go through
    // Inner() instead of dereferencing it.
    std::shared_ptr<ISlotShowableData> slotShowableData;
};
