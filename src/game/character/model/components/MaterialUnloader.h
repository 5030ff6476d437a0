#pragma once
#include "game/character/model/CharacterAssemblyData.h"

/// Releases the materials owned by a model in the field: those of one part when it is replaced, and all when the model
/// is destroyed.
class MaterialUnloader : public Component {
public:
    enum class PartsType : int { Upper = 0, Lower = 1, Cape = 2, Helmet = 3, Hair = 4, Weapon = 5 };

    void Init(std::shared_ptr<CharacterAssemblyData> data) { assemData = std::move(data); }
    void DestroyAllMaterialOfType(PartsType type);
    void DestroyMaterials(Materials& materials);

    void OnDestroy() override;

private:
    std::shared_ptr<CharacterAssemblyData> assemData;
};
