#pragma once
#include "engine/SceneObject.h"
#include "engine/models/ModelRenderer.h"
#include "game/character/model/FaceType.h"
#include "game/character/model/components/ColorSaver.h"

class Animation;
class AnimationHit;
class MaterialUnloader;

/// Names every piece of a built field model, so that one piece can be changed alone.
struct CharacterAssemblyData {
    Ref<SceneObject> characterModel;
    Ref<MaterialUnloader> materialUnloader;
    Ref<Animation> characterAnimation;
    Ref<AnimationHit> characterAnimationEvent;
    Ref<SkinnedMeshRenderer> characterSkinnedMeshRenderer; // upper and lower body, hair and an ordinary cape

    Materials characterMaterials; // all that are the model's own; the lists below are parts of it
    Materials upperBodyMaterials, lowerBodyMaterials, hairMaterials, helmetMaterials, capeMaterials, weaponMaterials;
    ColorSaverData upperBodyColorSaverData, lowerBodyColorSaverData, hairColorSaverData, helmetColorSaver,
        capeColorSaverData, weaponColorSaverData;

    Ref<SceneObject> head, helmet, primaryWeapon, secondaryWeapon;
    Ref<SceneObject> cape; // a wing or a back effect
    Ref<ModelRenderer> headRenderer, helmetRenderer, primaryWeaponRenderer, secondaryWeaponRenderer;

    std::shared_ptr<Material> headMaterial;
    std::shared_ptr<Texture> face;
    FaceTextures facialExpressions;

    // What the hands hold for a moment in place of the weapons.
    Ref<SceneObject> fakePrimaryWeapon, fakeSecondaryWeapon, fakeSupportObject;
    Ref<ModelRenderer> fakePrimaryWeaponRenderer, fakeSecondaryWeaponRenderer;

    Ref<SceneObject> GetCurrentPrimaryWeapon() const { return fakePrimaryWeapon ? fakePrimaryWeapon : primaryWeapon; }
    Ref<SceneObject> GetCurrentSecondaryWeapon() const {
        return fakeSecondaryWeapon || fakePrimaryWeapon ? fakeSecondaryWeapon : secondaryWeapon;
    }
    Ref<ModelRenderer> GetCurrentPrimaryWeaponRenderer() const {
        return fakePrimaryWeaponRenderer ? fakePrimaryWeaponRenderer : primaryWeaponRenderer;
    }
    Ref<ModelRenderer> GetCurrentSecondaryWeaponRenderer() const {
        return fakeSecondaryWeaponRenderer ? fakeSecondaryWeaponRenderer : secondaryWeaponRenderer;
    }

    /// Makes the renderer's materials its own, and lists them for the part and for the model.
    void TakeMaterials(const Ref<ModelRenderer>& renderer, Materials& part) {
        if (!renderer) return;
        for (const auto& each : renderer->OwnMaterials()) {
            part.push_back(each);
            characterMaterials.push_back(each);
        }
    }
};
