#include "engine/models/ModelQueue.h"

#include "engine/Clock.h"
#include "engine/PerRun.h"
#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "engine/draw/Camera.h"
#include "engine/draw/FigurePicture.h"
#include "engine/draw/MixedCall.h"
#include "engine/draw/ShaderDetail.h"
#include "engine/draw/Texture.h"
#include "engine/models/ModelRenderer.h"

#include <GLES3/gl3.h>

static PerRun<std::vector<ModelRenderer*>> renderers;
static PerRun<std::unordered_multiset<int>> figureIds;
static PerRun<Ref<SceneObject>> drawnAlways;

void ModelQueue::Add(ModelRenderer* renderer) { renderers->push_back(renderer); }
void ModelQueue::Remove(ModelRenderer* renderer) { std::erase(*renderers, renderer); }

void ModelQueue::AddFigure(const SceneObject& object) { figureIds->insert(object.InstanceId()); }
void ModelQueue::RemoveFigure(const SceneObject& object) {
    if (const auto found = figureIds->find(object.InstanceId()); found != figureIds->end()) figureIds->erase(found);
}

void ModelQueue::KeepPictures() {
    for (const ModelRenderer* each : *renderers)
        for (const auto& material : each->materials)
            if (material && material->MainTexture()) material->MainTexture()->Keep();
}

/// The object whose models are drawn as one figure with this part: the topmost one, from the part upwards, that was
/// passed to AddFigure. Without one it is the part itself.
static const SceneObject* FigureOf(const SceneObject& part) {
    const SceneObject* figure = &part;
    for (Ref<SceneObject> at = const_cast<SceneObject*>(&part); at; at = at->Parent())
        if (figureIds->contains(at->InstanceId())) figure = at.Get();
    return figure;
}

void ModelQueue::Collect(int layerMask, const Matrix4& view, const Matrix4& projection, const Rect& pixels,
                         const Rect& uncovered) {
    entries.clear();
    groups.clear();
    next = drawnTo = shownAgain = 0;
    isApart = false;
    shownBefore.clear();
    if (std::exchange(shownInFrame, Clock::FrameCount()) == Clock::FrameCount() - 1) shownBefore.swap(shownNow);
    shownNow.clear();
    viewProjection = projection * view;
    viewport = pixels;
    shown = uncovered;
    for (ModelRenderer* each : *renderers) {
        const SceneObject& object = each->Object();
        if (!(layerMask >> object.layer & 1) || !each->mesh || each->materials.empty() || !each->materials[0]) continue;
        // The bounds are those of the rest pose. Limbs may reach farther, so this allows for twice the size.
        const Bounds seen = TransformBounds(viewProjection, each->Bounds());
        if (std::fabs(seen.center.x) > 1 + 2 * seen.extents.x || std::fabs(seen.center.y) > 1 + 2 * seen.extents.y)
            continue;
        each->drawnInFrame = Clock::FrameCount();
        if (!HasArea(shown)) continue;
        // all parts of a figure get the figure's depth, so that no other figure comes between them
        const SceneObject* figure = FigureOf(object);
        const float depth = std::clamp(view.Point(figure->Position()).z * 100000, -2e9f, 2e9f);
        const int64_t rank = each->sortingOrder * (int64_t{1} << 32) + each->materials[0]->RenderQueue();
        entries.push_back({{rank, static_cast<int>(std::lround(depth))}, each->InstanceId(), each,
                           each->mesh.get(), each->IsOpaque(), figure});
    }
    std::sort(entries.begin(), entries.end());
    PartFigures();
}

void ModelQueue::PartFigures() {
    struct Figure {
        float place, nearest, farthest;
    };
    std::unordered_map<const SceneObject*, Figure> figures;
    std::vector<Figure*> ofEntry;
    for (const Entry& each : entries) {
        const Bounds seen = TransformBounds(viewProjection, each.what->Bounds());
        const float reach = 2 * seen.extents.z, nearest = seen.center.z - reach, farthest = seen.center.z + reach;
        const auto [found, isNew] = figures.try_emplace(each.figure);
        Figure& figure = found->second;
        if (isNew) figure = {static_cast<float>(figures.size()), nearest, farthest};
        figure.nearest = std::min(figure.nearest, nearest);
        figure.farthest = std::max(figure.farthest, farthest);
        ofEntry.push_back(&figure);
    }
    // the share of each figure's depths that stays free behind it, for its rim (outline)
    constexpr float forRims = 0.3f;
    // for each figure; the whole depth range goes from -1 to 1
    const float share = 2 / static_cast<float>(figures.size() + 1);
    roomForRims = forRims * share;
    depths.resize(figures.size() + 1); // the first figure's number is 1
    for (size_t i = 0; i < entries.size(); i++) {
        const Figure& figure = *ofEntry[i];
        const float stretch = (share - roomForRims) / std::max(figure.farthest - figure.nearest, 1e-6f);
        entries[i].numberOfFigure = static_cast<int>(figure.place);
        depths[static_cast<size_t>(figure.place)] = {stretch, 1 - (figure.place + 1) * share - figure.nearest * stretch};
    }
}

/// The value that the stencil must have where the material shows; negative if the material shows everywhere.
static int StencilOf(const Material& material) {
    constexpr std::string_view forMasks = "Orvane/Stencil/"; // the folder of the shaders that use a mask
    return material.shader && material.shader->Name().starts_with(forMasks) ? material.GetInt("_Stencil") : -1;
}

void ModelQueue::PartAt(Turn turn) {
    size_t from = groups.empty() ? 0 : groups.back().to, end = from;
    while (end < entries.size() && entries[end].turn < turn) end++;
    const std::span own = std::span(entries).subspan(from, end - from);
    std::stable_sort(own.begin(), own.end(),
                     [](const Entry& a, const Entry& b) { return a.numberOfFigure < b.numberOfFigure; });
    for (size_t to = from; from < end; from = to) {
        const auto stencil = [&](size_t entry) { return StencilOf(*entries[entry].what->materials[0]); };
        while (to < end && entries[to].numberOfFigure == entries[from].numberOfFigure && stencil(to) == stencil(from))
            to++;
        groups.push_back({from, to, stencil(from)});
    }
}

bool ModelQueue::NeedsStencil() const {
    return std::ranges::any_of(groups, [](const Group& each) { return each.stencil >= 0; });
}

bool ModelQueue::DrawAhead() {
    isApart = !groups.empty() && FigurePicture::IsWanted();
    if (isApart) DrawApart();
    return isApart;
}

void ModelQueue::DrawBefore(Turn turn) {
    if (!HasBefore(turn)) return;
    if (next == 0 && !isApart) {
        isApart = FigurePicture::IsWanted();
        // only models use the depth buffer, and each camera starts with an empty one
        if (!isApart) glClear(GL_DEPTH_BUFFER_BIT);
    }
    while (HasBefore(turn)) {
        if (isApart) {
            if (next == drawnTo) DrawApart();
            const Group& group = groups[next++];
            if (HasArea(group.seen)) FigurePicture::Cover(group.seen, group.drawn, group.stencil);
        } else {
            const Group& first = groups[next];
            while (HasBefore(turn) && groups[next].stencil == first.stencil) next++;
            const size_t to = groups[next - 1].to;
            for (size_t i = first.from; i < to; i++) entries[i].what->shift = {};
            DrawEntries(first.from, to);
        }
    }
}

Rect ModelQueue::PixelsOf(const Group& group) const {
    Vector2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
    for (size_t i = group.from; i < group.to; i++) {
        const Rect seen = entries[i].what->SeenArea(viewProjection);
        if (!HasArea(seen)) continue;
        low = {std::min(low.x, seen.x), std::min(low.y, seen.y)};
        high = {std::max(high.x, seen.Right()), std::max(high.y, seen.Top())};
    }
    if (low.x > high.x) return {};
    const Vector2 from = PixelIn(viewport, low), to = PixelIn(viewport, high);
    return RectBetween({std::floor(from.x) - 1, std::floor(from.y) - 1}, {std::ceil(to.x) + 1, std::ceil(to.y) + 1});
}

void ModelQueue::DrawAlways(SceneObject& object) { *drawnAlways = &object; }

static bool IsDrawnAlways(const SceneObject& figure) {
    for (Ref<SceneObject> at = const_cast<SceneObject*>(&figure); at; at = at->Parent())
        if (at == *drawnAlways) return true;
    return false;
}

ModelQueue::Shown ModelQueue::ShownOf(const Group& group) const {
    const Entry& first = entries[group.from];
    return {first.id, group.to - group.from,
            {viewProjection[0][0] * viewport.width, viewProjection[1][1] * viewport.height},
            PixelIn(viewport, viewProjection.Point(first.figure->Position()).XY())};
}

bool ModelQueue::ShowAgain(Group& group) {
    constexpr size_t many = 8;
    // software rendering draws fewer figures per frame, unless a test imitates a GPU
    const bool isSparing = !MixedCall::IsMixing();
    if (!isSparing || groups.size() < many || 2 * shownAgain >= groups.size()) return false;
    const Shown now = ShownOf(group);
    const auto before = std::ranges::find(shownBefore, now.id, &Shown::id);
    if (before == shownBefore.end() || before->count != now.count || before->scale != now.scale) return false;
    if (!FigurePicture::Keeps(before->drawn.use) || IsDrawnAlways(*entries[group.from].figure)) return false;
    // in steps of half a pixel, as other distances would blur the figure
    const auto halves = [](float pixels) { return std::round(pixels * 2) / 2; };
    const Vector2 moved{halves(now.place.x - before->place.x), halves(now.place.y - before->place.y)};
    const Rect& pixels = before->pixels;
    group.seen = Overlap(shown, RectBetween({std::floor(pixels.x + moved.x), std::floor(pixels.y + moved.y)},
                                            {std::ceil(pixels.Right() + moved.x), std::ceil(pixels.Top() + moved.y)}));
    group.drawn = {before->drawn.use, before->drawn.shift - moved, before->drawn.steepness};
    shownAgain++;
    return true;
}

/// The value for FigurePicture::Drawn::steepness: 0 if the figure gets no inner lines, for example because it is small.
float ModelQueue::SteepnessOf(const Group& group) const {
    const Entry& first = entries[group.from];
    const bool isPlain = *ShaderDetail::Maximum < ShaderDetail::WithRims;
    if (isPlain || Camera::IsInPerspective(viewProjection) || first.what->IsSmall(viewProjection)) return 0;
    const auto length = [&](int row) {
        return Vector3{viewProjection[row][0], viewProjection[row][1], viewProjection[row][2]}.Length();
    };
    const float depthPerUnit = length(2) * depths[static_cast<size_t>(first.numberOfFigure)].x / 2;
    return length(0) * viewport.width / 2 / depthPerUnit;
}

void ModelQueue::DrawApart() {
    Rect row{viewport.x, viewport.y, 0, 0}; // figures are placed side by side, in rows
    float top = 0;
    const size_t first = drawnTo, firstShown = shownNow.size();
    for (; drawnTo < groups.size(); drawnTo++) {
        Group& group = groups[drawnTo];
        const std::span own = std::span(entries).subspan(group.from, group.to - group.from);
        const bool isThere = ShowAgain(group);
        const Rect pixels = isThere ? Rect{} : PixelsOf(group);
        if (!isThere) group.seen = Overlap(pixels, shown);
        if (isThere || !HasArea(group.seen)) {
            for (Entry& each : own) each.what = nullptr;
            continue;
        }
        group.drawn.steepness = SteepnessOf(group);
        if (row.Right() + pixels.width > viewport.Right()) row = {viewport.x, row.Top(), 0, 0};
        const bool hasRoom = pixels.width <= viewport.width && row.y + pixels.height <= viewport.Top();
        if (!hasRoom && top > 0) break;
        if (hasRoom) {
            group.drawn.shift = {row.Right() - pixels.x, row.y - pixels.y};
            row = Union(row, {row.Right(), row.y, pixels.width, pixels.height});
            shownNow.push_back(ShownOf(group));
            shownNow.back().pixels = pixels;
            shownNow.back().drawn = group.drawn;
        } else { // a figure larger than the screen gets the whole picture
            row = viewport;
        }
        top = std::max(top, row.Top());
        const Vector2& shift = group.drawn.shift;
        for (Entry& each : own) each.what->shift = {2 * shift.x / viewport.width, 2 * shift.y / viewport.height};
    }
    if (top == 0) return;
    const int use = FigurePicture::Begin(static_cast<int>(top), viewport);
    DrawEntries(groups[first].from, groups[drawnTo - 1].to);
    FigurePicture::End();
    for (Group& each : std::span(groups).subspan(first, drawnTo - first))
        if (!each.drawn.use) each.drawn.use = use;
    for (Shown& each : std::span(shownNow).subspan(firstShown)) each.drawn.use = use;
}

void ModelQueue::DrawEntries(size_t from, size_t to) {
    // set only now, as another camera may have changed `depths`
    for (const Entry& each : std::span(entries).subspan(from, to - from))
        if (each.what) each.what->depths = depths[static_cast<size_t>(each.numberOfFigure)];
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    std::vector<ModelRenderer*> copies;
    for (size_t i = from; i < to; i++) {
        const Entry& entry = entries[i];
        ModelRenderer* const first = entry.what;
        if (!first) continue; // already drawn in one call with an earlier entry
        copies = {first};
        // Opaque models can be drawn in any order, so copies of the same mesh share a call.
        const size_t most = entry.opaque ? std::min(MostCopies, ModelMesh::MaxBones / first->BoneCount()) : 1;
        for (size_t j = i + 1; j < to && copies.size() < most && entries[j].opaque; j++) {
            ModelRenderer*& other = entries[j].what;
            if (entries[j].mesh == entry.mesh && other && first->LooksLike(*other))
                copies.push_back(std::exchange(other, nullptr));
        }
        first->Draw(copies, viewProjection, roomForRims);
    }
    glDisable(GL_CULL_FACE);
    glDisable(GL_DEPTH_TEST);
}
