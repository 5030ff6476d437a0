/*
 * Brings chosen objects in front of a dark filter and can undo this. The first highlight of an
 * object stores functions in undo that restore its old render queue or sorting order; Clear runs
 * them, forgets the objects and hides the filters. The variant with a hole leaves the object
 * unchanged, so it stores nothing.
 */
#include "game/director/Highlights.h"

#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "engine/models/ModelRenderer.h"
#include "game/director/ScreenFilter.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/ui/util/CommonUtilLayout.h"

static constexpr int LiftedOrder = 10;

void BD_Highlight::Clear() {
    // The last change is undone first. If a child with order 3 is highlighted and then its parent,
    // undo holds 3 and then 10 for the same renderer; running backwards sets 10 and then 3, the
    // true original.
    for (; !undo.empty(); undo.pop_back()) undo.back()();
    lifted.clear();
    ResetValue();
}

void BD_Highlight3D::Play(eOrvaneCameraType type, Ref<SceneObject> model, int queue, const Action& action) {
    if (!model) return;
    FilterOf(type)->Object().SetActive(true);
    const bool isNew = IsNew(*model);
    bool changes = isNew;
    for (const auto& material : CustomUtils::OwnMaterialsBelow(model, true)) {
        const int origin = material->RenderQueue();
        changes |= origin != queue;
        // On a repeated call the material already has the highlight's queue, so storing origin
        // again would make Clear restore the wrong value.
        if (isNew) undo.push_back([material, origin] { material->SetRenderQueue(origin); });
        material->SetRenderQueue(queue);
    }
    if (changes && action) action();
}

void BD_Highlight2D::Init() {
    Make(uiSprite, eOrvaneCameraType::UI, uiDefaultZAxis);
    Make(bfSprite, eOrvaneCameraType::UI, -50);
    Make(edgeSprite, eOrvaneCameraType::UI, uiDefaultZAxis);
}

void BD_Highlight2D::Play(UITYPE uiType, Ref<SceneObject> ui, const Action& action) {
    if (!ui) return;
    const bool isNew = IsNew(*ui);
    bool changes = isNew;
    const auto lift = [&](const auto& renderer) {
        const int origin = std::exchange(renderer->sortingOrder, LiftedOrder);
        changes |= origin != LiftedOrder;
        if (isNew) undo.push_back(Bound(renderer.Get(), [=] { renderer->sortingOrder = origin; }));
    };
    std::ranges::for_each(ui->GetAllInChildren<MeshRenderer>(true), lift);
    std::ranges::for_each(ui->GetAllInChildren<ModelRenderer>(true), lift);
    if (!changes) return;
    (uiType == UITYPE::ui ? uiSprite : bfSprite)->Object().SetActive(true);
    if (action) action();
}

void BD_Highlight2D::Play(UITYPE, Ref<SceneObject> ui, float, const Action& action) {
    if (!ui) return;
    const Bounds box = CommonUtil::GetBounds(ui);
    edgeSprite->Object().SetActive(true);
    // The centre of the box is relative to the object, so the object's position is added.
    edgeSprite->SetHole(RectOf({ui->Position() + box.center, box.extents}));
    if (action) action();
}
