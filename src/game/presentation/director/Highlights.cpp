#include "game/presentation/director/Highlights.h"

#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "engine/models/ModelRenderer.h"
#include "game/presentation/director/ScreenFilter.h"
#include "ground/core/util/CommonUtilLayout.h"

static constexpr int LiftedOrder = 10;

bool BD_Highlight::Remember(const SceneObject& object, int level) {
    const auto [entry, isNew] = levels.try_emplace(object.InstanceId(), level);
    return isNew || std::exchange(entry->second, level) != level;
}

void BD_Highlight::Clear() {
    for (; !undo.empty(); undo.pop_back()) undo.back()();
    levels.clear();
    ResetValue();
}

void BD_Highlight3D::Play(eOrvaneCameraType type, Ref<SceneObject> model, int queue, const Action& action) {
    if (!model) return;
    FilterOf(type)->Object().SetActive(true);
    if (!Remember(*model, queue)) return;
    const auto lift = [&](const std::shared_ptr<Material>& material) {
        if (!material) return;
        undo.push_back([material, origin = material->RenderQueue()] { material->SetRenderQueue(origin); });
        material->SetRenderQueue(queue);
    };
    for (const auto& each : model->GetAllInChildren<MeshRenderer>(true)) lift(each->OwnMaterial());
    for (const auto& each : model->GetAllInChildren<ModelRenderer>(true))
        std::ranges::for_each(each->OwnMaterials(), lift);
    if (action) action();
}

void BD_Highlight2D::Init() {
    Make(uiSprite, eOrvaneCameraType::UI, uiDefaultZAxis);
    Make(bfSprite, eOrvaneCameraType::UI, -50);
    Make(edgeSprite, eOrvaneCameraType::UI, uiDefaultZAxis);
}

void BD_Highlight2D::Play(UITYPE uiType, Ref<SceneObject> ui, const Action& action) {
    if (!ui || !Remember(*ui, LiftedOrder)) return;
    const auto lift = [&](const auto& renderer) {
        const int origin = std::exchange(renderer->sortingOrder, LiftedOrder);
        undo.push_back(Bound(renderer.Get(), [=] { renderer->sortingOrder = origin; }));
    };
    std::ranges::for_each(ui->GetAllInChildren<MeshRenderer>(true), lift);
    std::ranges::for_each(ui->GetAllInChildren<ModelRenderer>(true), lift);
    (uiType == UITYPE::ui ? uiSprite : bfSprite)->Object().SetActive(true);
    if (action) action();
}

void BD_Highlight2D::Play(UITYPE, Ref<SceneObject> ui, float, const Action& action) {
    if (!ui) return;
    const Bounds box = CommonUtil::GetBounds(ui);
    edgeSprite->Object().SetActive(true);
    edgeSprite->SetHole(RectOf({ui->Position() + box.center, box.extents}));
    if (action) action();
}
