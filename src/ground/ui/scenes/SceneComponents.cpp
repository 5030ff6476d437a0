/*
 * Gives scene objects small behaviours that are driven by engine callbacks and by fields set in
 * templates. The components don't depend on each other. The two for render queues remember the
 * original values, one to add an offset to it, the other to restore it.
 */
#include "ground/ui/scenes/SceneComponents.h"

#include "engine/BoxCollider.h"
#include "engine/Fields.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Texture.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/util/CustomUtils.h"
#include "ground/data/tables/maps/cMap.h"

COMPONENT(FollowObject);
COMPONENT(RectArea);
COMPONENT(RenderQueue);
COMPONENT(SetRenderQueue);
COMPONENT(CreateColliderFromTexture);
COMPONENT(DestoryEventDispatcher);
COMPONENT(destroySelf);
COMPONENT(BaseTimeStamp);
COMPONENT(ClipObject);
COMPONENT(CloseModel);

void FollowObject::NameFields(Fields& f) {
    f("followTarget", followTarget);
    f("offset", offset);
}
// If the target is missing, the object stays where it was last put.
void FollowObject::OnFixedStep() {
    if (followTarget) Object().SetPosition(followTarget->Position() + offset);
}

void RectArea::NameFields(Fields& f) { f("area", area); }
bool RectArea::OverlapsThis(Rect rect) const { return cMap::RectCollision(area, rect); }

static std::shared_ptr<Material> MaterialOf(Ref<MeshRenderer> renderer) {
    return renderer ? renderer->OwnMaterial() : nullptr;
}

void RenderQueue::NameFields(Fields& f) { f("renderQueue", renderQueue); }
void RenderQueue::OnWake() {
    if (const auto material = MaterialOf(Object().Get<MeshRenderer>())) defaultRenderQueue = material->RenderQueue();
}
// The sum starts from the queue stored on waking, so it doesn't grow from frame to frame: 3000
// with an offset of 5 stays 3005. A queue changed elsewhere is set back on the next frame.
void RenderQueue::OnFrame() {
    const int queue = defaultRenderQueue + renderQueue;
    const auto material = MaterialOf(Object().Get<MeshRenderer>());
    if (material && material->RenderQueue() != queue) material->SetRenderQueue(queue);
}

void SetRenderQueue::NameFields(Fields& f) {
    f("m_queues", m_queues);
    f("setRenderQueue", setRenderQueue);
    f("setForChildren", setForChildren);
    f("resetToOriginal", resetToOriginal);
}
// The two flags work like buttons: each is cleared as it is read and acts once. If both are set,
// the original queues win, since Reset runs last.
void SetRenderQueue::OnFixedStep() {
    if (std::exchange(setRenderQueue, false)) Apply();
    if (std::exchange(resetToOriginal, false)) Reset();
}
void SetRenderQueue::Apply() {
    // Without this, a second Apply would record the queues assigned by the first one as the
    // originals.
    Reset();
    list.clear();
    const auto renderers =
        setForChildren ? Object().GetAllInChildren<MeshRenderer>(true) : Object().GetAll<MeshRenderer>();
    for (const auto& renderer : renderers) {
        const auto material = MaterialOf(renderer);
        if (!material) continue;
        // The list's size is also the index of the next queue, so a renderer without material uses
        // up none. With queues {10, 20} and three renderers, the second lacking a material, the
        // first gets 10 and the third 20.
        if (list.size() == m_queues.size()) return;
        const int queue = m_queues[list.size()];
        list.emplace_back(material->RenderQueue(), material);
        material->SetRenderQueue(queue);
    }
}
// Materials that no longer exist are skipped. The list is kept, so a repeated call writes the same
// values.
void SetRenderQueue::Reset() {
    for (const auto& [queue, changed] : list)
        if (const auto material = changed.lock()) material->SetRenderQueue(queue);
}

void CreateColliderFromTexture::NameFields(Fields& f) {
    f("trimAlpha", trimAlpha);
    f("spriteComponent", spriteComponent);
    f("boxCollider", boxCollider);
    f("currentTexture", CurrentTexture);
    f("cutTexture", CutTexture);
    f("trimmedTexture", TrimmedTexture);
    f("flipped", flipped);
}
void CreateColliderFromTexture::OnDisable() { PlatformLog::Info("Disabled!"); }
// Only gives up this component's references; a texture that is also held elsewhere lives on.
void CreateColliderFromTexture::OnDestroy() { CurrentTexture = CutTexture = TrimmedTexture = nullptr; }

// The function is taken out of the field before it runs, so it can't be run twice.
void DestoryEventDispatcher::OnDestroy() { CustomUtils::Execute(std::exchange(onDestory, nullptr)); }

void destroySelf::NameFields(Fields& f) { f("deadTime", deadTime); }
void destroySelf::OnWake() { Destroy(&Object(), deadTime); }
