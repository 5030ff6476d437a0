#include "features/housing/placement/HousingFurniPrefData.h"

#include "engine/Fields.h"

COMPONENT(HousingFurniPrefData);

void HousingFurniPrefData::ResourceData::NameFields(Fields& f) {
    f("resourceObj", resourceObj);
    f("resourceType", resourceType);
}

void HousingFurniPrefData::NameFields(Fields& f) {
    f("furnitureName", furnitureName);
    f("ATRID", ATRID);
    f("resourceDatas", resourceDatas);
}
