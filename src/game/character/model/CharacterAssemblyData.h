#pragma once
#include "engine/SceneObject.h"
#include "engine/models/ModelRenderer.h"
#include "game/character/model/FaceType.h"
#include "game/character/model/components/ColorSaver.h"

class Animation;
class AnimationHit;
class MaterialUnloader;

/// References to all parts of a character's model in the field, so that each can be changed separately.
struct CharacterAssemblyData {
    Ref<SceneObject> characterModel;
    Ref<MaterialUnloader> materialUnloader;
    Ref<Animation> characterAnimation;
    Ref<AnimationHit> characterAnimationEvent;
    Ref<SkinnedMeshRenderer> characterSkinnedMeshRenderer; // draws upper and lower body, hair and normal capes

    Materials characterMaterials; // all materials owned by the model; the lists below are subsets
    Materials upperBodyMaterials, lowerBodyMaterials, hairMaterials, helmetMaterials, capeMaterials, weaponMaterials;
    ColorSaverData upperBodyColorSaverData, lowerBodyColorSaverData, hairColorSaverData, helmetColorSaver,
        capeColorSaverData, weaponColorSaverData;

    Ref<SceneObject> head, helmet, primaryWeapon, secondaryWeapon;
    Ref<SceneObject> cape; // only set for a wing or a back effect
    Ref<ModelRenderer> headRenderer, helmetRenderer, primaryWeaponRenderer, secondaryWeaponRenderer;

    std::shared_ptr<Material> headMaterial;
    std::shared_ptr<Texture> face;
    FaceTextures facialExpressions;

    // Temporary items that replace the weapons in the hands.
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

    /// Gives the renderer its own copies of its materials, and adds them to the lists of the part and the model.
    void TakeMaterials(const Ref<ModelRenderer>& renderer, Materials& part) {
        if (!renderer) return;
        for (const auto& each : renderer->OwnMaterials()) {
            part.push_back(each);
            characterMaterials.push_back(each);
        }
    }
};
