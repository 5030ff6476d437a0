/*
 * Lets a slot show a row of the furniture table: background and grade follow from furni_grade, and
 * the icon comes from the housing sprite collection.
 */
#pragma once
#include "ground/data/tables/housing/FurniData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/slots/CommonSlot.h"

/// A piece of furniture in a slot.
class BasicFurniture : public ISlotShowableData {
public:
    BasicFurniture(const FurniData& data, bool /*centerText*/, bool showGrade) : data(data), showGrade(showGrade) {}

    std::optional<std::string> GetBackgroundStyle() const override {
        return CommonSlot::GetBackgroundGradeString(data.furni_grade);
    }
    // Without showGrade only this style is empty; the background still follows the grade.
    std::string GetGradeStyle() const override { return showGrade ? CommonSlot::GetGradeString(data.furni_grade) : ""; }
    Icon<std::string> GetIconStyleByName() const override {
        return {OrvaneUIManager::Instance()->HousingCollectionData(), TextOf(data.icon)};
    }

private:
    // A reference, so the row must outlive this object.
    const FurniData& data;
    bool showGrade;
};
