#include "game/character/model/components/ChangeColor.h"

#include "engine/SceneObject.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/models/ModelRenderer.h"
#include "ground/core/time/YieldInstructionCache.h"

COMPONENT(ChangeColor);

static constexpr int StepsPerTint = 128;
static constexpr float Low = 0.25f, High = 0.75f, Ramp = -1;
static constexpr Color Tints[] = {{Ramp, Low, Low},  {Low, Ramp, Low},   {Low, Low, Ramp},   {High, Ramp, Low},
                                  {High, Low, Ramp}, {Ramp, High, Low},  {Low, High, Ramp},  {Ramp, Low, High},
                                  {Low, Ramp, High}, {Ramp, High, High}, {High, Ramp, High}, {High, High, Ramp}};

static std::shared_ptr<Material> MaterialOf(const Ref<SceneObject>& object) {
    if (!object) return nullptr;
    if (const auto model = object->Get<ModelRenderer>()) return model->OwnMaterial();
    const auto flat = object->Get<MeshRenderer>();
    return flat ? flat->OwnMaterial() : nullptr;
}

Routine ChangeColor::ChangeColorRoutine() {
    changeTargetMaterial = MaterialOf(Object().Child(0));
    counter = 0;
    while (changeTargetMaterial) {
        currentColor = Tints[counter / StepsPerTint];
        for (float* channel : {&currentColor.r, &currentColor.g, &currentColor.b})
            if (*channel == Ramp) *channel = static_cast<float>(counter % StepsPerTint + 64) / 255;
        changeTargetMaterial->SetColor("_Color", currentColor);
        counter = (counter + 1) % (StepsPerTint * static_cast<int>(std::size(Tints)));
        co_yield YieldInstructionCache::WaitForSeconds(0.05f);
    }
}
