#pragma once
#include "engine/Component.h"
#include "engine/SceneObject.h"
#include "ground/core/NamedEnum.h"

/// What a template of furniture says of itself. Looks are told apart by number: "FurniPref_4".
class HousingFurniPrefData : public Component {
public:
    /// A mask cuts a hole into walls and floors; high ones are drawn before those who walk past.
    NAMED_MEMBER_ENUM(ResourceType, int, Mask, NormalPrioritySprite, HighPrioritySprite)
    struct ResourceData {
        Ref<SceneObject> resourceObj;
        ResourceType resourceType = ResourceType::NormalPrioritySprite;
        void NameFields(Fields& f);
    };
    std::string furnitureName;
    int ATRID = 0;                           // its first FurnitureATR
    std::vector<ResourceData> resourceDatas; // the nearest first

    void NameFields(Fields& f) override;
};
