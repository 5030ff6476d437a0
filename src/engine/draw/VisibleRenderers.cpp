/*
 * Sorts renderers into two lists that all VisibleRenderers objects share: awake ones, which are
 * always returned, and resting ones, which are returned only near the view. A renderer's `resting`
 * flag and `place` tell its list and index, so it moves between lists without a search. Near first
 * lets Settle put quiet renderers to rest, then filters its own cache of resting ones. Changed
 * wakes a renderer again.
 */
#include "engine/draw/VisibleRenderers.h"

#include "engine/Clock.h"
#include "engine/PerRun.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Texture.h"

namespace {

constexpr int framesToRest = 30;
// added on each side of the view, as a share of its size: the camera can move that far before the next search
constexpr float margin = 0.15f;

struct PlacedRenderer {
    MeshRenderer* renderer;
    Rect area; // only set while the renderer rests
};
struct AllRenderers {
    std::vector<PlacedRenderer> awake, resting;
    // `settlings` grows when renderers have come to rest, which tells each VisibleRenderers that
    // its cache lacks some.
    int settlings = 0, settledInFrame = 0;
};
PerRun<AllRenderers> all;

} // namespace

void VisibleRenderers::Add(MeshRenderer* renderer) {
    renderer->resting = false;
    renderer->changed = true;
    renderer->place = all->awake.size();
    all->awake.push_back({renderer});
}

void VisibleRenderers::Remove(MeshRenderer* renderer) {
    std::vector<PlacedRenderer>& list = std::exchange(renderer->resting, false) ? all->resting : all->awake;
    // The last entry fills the gap, so its renderer has to learn its new index. Order in the lists
    // therefore means nothing.
    list[renderer->place] = list.back();
    list.back().renderer->place = renderer->place;
    list.pop_back();
}

void VisibleRenderers::Changed(MeshRenderer* renderer) {
    renderer->changed = true;
    if (!renderer->resting) return;
    Remove(renderer);
    Add(renderer);
}

void VisibleRenderers::KeepPictures() {
    const Material* last = nullptr; // neighbours often share a material
    // Only repeats in a row are skipped, so a material can still come up more than once.
    for (const auto* list : {&all->awake, &all->resting})
        for (const PlacedRenderer& each : *list)
            if (const Material* material = each.renderer->material.get();
                material && std::exchange(last, material) != material)
                for (const char* name : {"_MainTex", "_AlphaMap"})
                    if (const auto picture = material->GetTexture(name)) picture->Keep();
}

Rect VisibleRenderers::AreaOf(const MeshRenderer& renderer) {
    const Bounds box = renderer.Bounds();
    return {box.center.x - box.extents.x, box.center.y - box.extents.y, 2 * box.extents.x, 2 * box.extents.y};
}

void VisibleRenderers::Settle() {
    if (Clock::FrameCount() - all->settledInFrame < framesToRest) return;
    all->settledInFrame = Clock::FrameCount();
    const size_t before = all->resting.size();
    // Backwards, because Remove fills the gap with the last entry, which this loop has already
    // handled.
    for (size_t i = all->awake.size(); i-- > 0;) {
        MeshRenderer* each = all->awake[i].renderer;
        if (!each->tellsOfChanges) continue;
        // this also updates the object's matrix; otherwise later moves wouldn't be reported
        const Rect area = AreaOf(*each);
        // A change since the last pass only costs the flag here. The renderer rests in a later
        // pass if it stays unchanged until then; new ones start with the flag set.
        if (std::exchange(each->changed, false)) continue;
        // Remove picks the list by `resting`, so the flag may only change afterwards.
        Remove(each);
        each->resting = true;
        each->place = all->resting.size();
        all->resting.push_back({each, area});
    }
    if (all->resting.size() != before) all->settlings++;
}

const std::vector<MeshRenderer*>& VisibleRenderers::Near(const Rect& area) {
    Settle();
    const bool inside = area.x >= searched.x && area.y >= searched.y && area.Right() <= searched.Right() &&
                        area.Top() <= searched.Top();
    // The exchange comes first so that `settling` is updated whatever the other conditions say. A
    // view 10 wide searches 13; once it is narrower than 6.5, a new search keeps the cache small.
    if (std::exchange(settling, all->settlings) != all->settlings || !inside || area.width < searched.width / 2) {
        searched = {area.x - area.width * margin, area.y - area.height * margin, area.width * (1 + 2 * margin),
                    area.height * (1 + 2 * margin)};
        restingNear.clear();
        for (const PlacedRenderer& each : all->resting)
            if (Touch(each.area, searched)) restingNear.emplace_back(each.renderer, each.area);
    }
    found.clear();
    for (const PlacedRenderer& each : all->awake) found.push_back(each.renderer);
    // A cached renderer may have been destroyed or woken since the search. A woken one is already
    // in `found` from the awake list.
    for (const auto& [renderer, place] : restingNear)
        if (Touch(place, area) && renderer && renderer->resting) found.push_back(renderer.Get());
    return found;
}
