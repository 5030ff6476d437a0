#pragma once
#include "engine/Component.h"
#include "engine/SceneObject.h"
#include "ground/core/NamedEnum.h"

/// Data of a furniture template. Different looks are numbered: "FurniPref_4".
class HousingFurniPrefData : public Component {
public:
    /// A mask cuts a hole in walls and floors; high priority sprites are drawn in front of the characters.
    NAMED_MEMBER_ENUM(ResourceType, int, Mask, NormalPrioritySprite, HighPrioritySprite)
    struct ResourceData {
        Ref<SceneObject> resourceObj;
        ResourceType resourceType = ResourceType::NormalPrioritySprite;
        void NameFields(Fields& f);
    };
    std::string furnitureName;
    int ATRID = 0;                           // id of the furniture's first FurnitureATR
    std::vector<ResourceData> resourceDatas; // nearest first

    void NameFields(Fields& f) override;
};
