#include "user/slots/BasicFurniture.h"

#include "engine/Format.h"
#include "ground/data/tables/housing/FurniData.h"
#include "ground/data/tables/housing/HousingLayers.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/house/FurnitureInvenData.h"
#include "user/slots/CommonSlot.h"

using UsingType = FurnitureInvenData::UsingType;

std::string DecoPointsText(const FurniData& data) {
    constexpr int pointsText = 262903;
    return FilledText(pointsText, {{ReplacingValueType::VALUE, data.furni_point}});
}

std::string FurnitureLayerName(const FurniData& data) {
    switch (eFurnitureLayer{data.furni_layer}) {
    case eFurnitureLayer::Rug: return cText::GetText(262185);
    case eFurnitureLayer::Wall: return cText::GetText(262186);
    case eFurnitureLayer::Curtain: return cText::GetText(262183);
    case eFurnitureLayer::Floor: return cText::GetText(262184);
    case eFurnitureLayer::Ceiling: return cText::GetText(262182);
    }
    return "";
}

BasicFurniture::BasicFurniture(std::shared_ptr<FurnitureInvenData> piece, bool centerText, bool showGrade)
    : furniData(piece->furniData), invenData(std::move(piece)), isActiveCenterText(centerText), showGrade(showGrade) {}

std::string BasicFurniture::GetGradeStyle() const {
    return showGrade ? CommonSlot::GetGradeString(furniData->furni_grade) : "";
}

ISlotShowableData::Icon<int> BasicFurniture::GetIconStyle() const {
    return {OrvaneUIManager::Instance()->HousingCollectionData(), furniData->icon};
}

ISlotShowableData::TextStyle BasicFurniture::GetCenterTextStyle() const {
    static constexpr struct {
        UsingType type;
        int text;
        Color top, lower;
    } states[] = {
        {UsingType::Placed, 261837, {0.525f, 1, 0.294f, 1}, {0.525f, 1, 0.294f, 1}},
        {UsingType::PlacedUpgrading, 261839, {0.968f, 0.572f, 0.909f, 1}, {0.874f, 0.117f, 0.933f, 1}},
        {UsingType::Placing, 261838, {0.643f, 0.643f, 0.643f, 1}, {0.643f, 0.643f, 0.643f, 1}},
    };
    if (isActiveCenterText)
        for (const auto& state : states)
            if (state.type == invenData->usingType) return {cText::GetText(state.text), state.top, state.lower};
    return {};
}

ISlotShowableData::TextStyle BasicFurniture::GetLowerLeftTextStyle() const {
    constexpr Color gold{1, 0.9f, 0.1f, 1};
    return {Format("LV.{0}", furniData->furni_level), gold, gold};
}

bool BasicFurniture::ShowDeco_Mask() const { return isActiveCenterText && invenData->usingType != UsingType::None; }
