#include "ground/core/util/CustomUtilsScene.h"

#include "engine/BoxCollider.h"
#include "engine/Layers.h"
#include "engine/Template.h"
#include "engine/draw/DebugLines.h"
#include "engine/draw/Font.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/models/Animation.h"
#include "engine/models/ModelRenderer.h"
#include "ground/core/Debugs.h"

namespace CustomUtils {

Ref<SceneObject> FindChildByName(const Ref<SceneObject>& root, std::string_view childName) {
    for (SceneObject* each : root->Tree(true))
        if (each->name == childName) return each;
    return nullptr;
}

Ref<BoxCollider> FindColliderAtChild(const Ref<SceneObject>& root) { return root->GetInChildren<BoxCollider>(true); }

Ref<SceneObject> ResetTransform(Ref<SceneObject> target, Vector3 position, const Quaternion& rotation, Vector3 scale) {
    if (!target) return nullptr;
    target->SetLocalPosition(position);
    target->SetLocalRotation(rotation);
    target->SetLocalScale(scale);
    return target;
}

Ref<SceneObject> CreateChildObject(Ref<SceneObject> original, Ref<SceneObject> parent, Vector3 position,
                                   const Quaternion& rotation, Vector3 scale) {
    return ResetTransform(Instantiate(original, parent), position, rotation, scale);
}

Ref<SceneObject> SetChildTransform(Ref<SceneObject> child, Ref<SceneObject> parent, Vector3 position,
                                   const Quaternion& rotation, Vector3 scale) {
    if (child) child->SetParent(parent, false);
    return ResetTransform(child, position, rotation, scale);
}

Ref<SceneObject> CreateChildObjectAtName(Ref<SceneObject> original, Ref<SceneObject> root,
                                         std::string_view findTransformName, Vector3 position,
                                         const Quaternion& rotation, Vector3 scale) {
    if (!original) return nullptr;
    const auto node = FindChildByName(root, findTransformName);
    return CreateChildObject(original, node ? node : root, position, rotation, scale);
}

Ref<SceneObject> SetChildTransform(Ref<SceneObject> child, Ref<SceneObject> root, std::string_view findTransformName,
                                   Vector3 position, const Quaternion& rotation, Vector3 scale) {
    if (!child) return nullptr;
    return SetChildTransform(child, FindChildByName(root, findTransformName), position, rotation, scale);
}

void SetLayerRecursively(std::string_view layerName, const Ref<SceneObject>& root) {
    SetLayerRecursively(Layers::ByName(layerName), root);
}

void SetLayerRecursively(int layer, const Ref<SceneObject>& root) {
    if (layer >= 0) root->SetLayerOfTree(layer);
}

Materials OwnMaterialsBelow(const Ref<SceneObject>& root, bool includeInactive) {
    Materials all;
    for (const SceneObject* each : root->Tree(includeInactive)) {
        for (const auto& flat : each->GetAll<MeshRenderer>()) all.push_back(flat->OwnMaterial());
        for (const auto& solid : each->GetAll<ModelRenderer>())
            std::ranges::copy(solid->OwnMaterials(), std::back_inserter(all));
    }
    std::erase(all, nullptr);
    return all;
}

void SetShader(const Ref<SceneObject>& root, const Shader* shader,
               const std::function<void(Material&)>& setMaterialValues, bool forceAction) {
    for (const auto& material : OwnMaterialsBelow(root, true)) {
        const std::string name = material->shader ? material->shader->Name() : "";
        material->shader = shader ? shader : Shader::Find(name);
        if (!material->shader) {
            Debugs::LogError("Cannot find ", name);
            material->shader = Shader::Find("Orvane/BasicOutline");
        }
        if (setMaterialValues && (shader || forceAction)) setMaterialValues(*material);
    }
}

void ChangeOutlineThickness(const Ref<SceneObject>& characterModel, float thickness) {
    for (const auto& material : OwnMaterialsBelow(characterModel, false)) material->SetFloat("_Outline", thickness);
}

void ChangeOutlineColor(const Ref<SceneObject>& characterModel, Color color) {
    for (const auto& material : OwnMaterialsBelow(characterModel, false)) material->SetColor("_OutlineColor", color);
}

int GetGlyphWidth(const Font& font, char32_t character, int size) {
    const Glyph* glyph = font.Find(character, size);
    return glyph ? glyph->advance : -1;
}

void Play(const Ref<Animation>& animation, std::string_view clipName, bool isReverse) {
    const auto state = animation ? animation->State(clipName) : nullptr;
    if (!state) return;
    state->time = isReverse ? state->Length() : 0;
    state->speed = isReverse ? -1 : 1;
    animation->Play(clipName);
}

void DrawRect(Rect rect, Color color, float duration) {
    constexpr float depth = -10;
    const float left = rect.x, right = rect.x + rect.width, bottom = rect.y, top = rect.y + rect.height;
    const Vector3 corners[] = {{left, bottom, depth}, {left, top, depth}, {right, top, depth}, {right, bottom, depth}};
    for (size_t i = 0; i < 4; i++) DebugLines::Draw(corners[i], corners[(i + 1) % 4], color, duration);
}

} // namespace CustomUtils
