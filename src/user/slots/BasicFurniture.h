#pragma once
#include "ground/data/tables/housing/FurniData.h"
#include "user/slots/ISlotShowableData.h"

class FurnitureInvenData;

std::string FurnitureLayerName(const FurniData& data); // empty if it is unknown
std::string DecoPointsText(const FurniData& data);

/// Furniture in a slot: either a kind, or an owned piece, which can also show where it is.
class BasicFurniture : public ISlotShowableData {
public:
    BasicFurniture(const FurniData& data, bool /*centerText*/, bool showGrade)
        : furniData(&data), showGrade(showGrade) {}
    BasicFurniture(std::shared_ptr<FurnitureInvenData> piece, bool centerText, bool showGrade);

    const FurniData* furniData;
    std::shared_ptr<FurnitureInvenData> invenData; // null if it only shows a kind

    std::string GetGradeStyle() const override;
    Icon<int> GetIconStyle() const override;
    TextStyle GetCenterTextStyle() const override;
    TextStyle GetLowerLeftTextStyle() const override;
    bool ShowDeco_Mask() const override;

private:
    bool isActiveCenterText = false, showGrade;
};
