/*
 * Drops a model's material references, both from the list of the part concerned and from
 * characterMaterials, which must hold the same instances.
 */
#include "game/character/model/components/MaterialUnloader.h"

#include "ground/core/Debugs.h"

using AssemblyData = CharacterAssemblyData;
// The order must match PartsType, whose value is the index: Cape = 2 selects capeMaterials.
static constexpr Materials AssemblyData::*partLists[] = {
    &AssemblyData::upperBodyMaterials, &AssemblyData::lowerBodyMaterials, &AssemblyData::capeMaterials,
    &AssemblyData::helmetMaterials,    &AssemblyData::hairMaterials,      &AssemblyData::weaponMaterials};

COMPONENT(MaterialUnloader);

void MaterialUnloader::DestroyAllMaterialOfType(PartsType type) {
    const auto index = static_cast<size_t>(type);
    if (index < std::size(partLists)) DestroyMaterials(*assemData.*partLists[index]);
}

void MaterialUnloader::DestroyMaterials(Materials& materials) {
    // The exchange empties the part's list first, so a second call finds nothing to remove.
    for (const auto& each : std::exchange(materials, {}))
        if (!std::erase(assemData->characterMaterials, each))
            Debugs::LogError("characterMaterials 와 실제 메터리얼 인스턴스의 동기화가 맞지 않습니다.");
}

void MaterialUnloader::OnDestroy() {
    // Without a call to Init there is nothing to drop.
    if (!assemData) return;
    for (const auto list : partLists) (*assemData.*list).clear();
    assemData->characterMaterials.clear();
    assemData->headMaterial = nullptr;
}
