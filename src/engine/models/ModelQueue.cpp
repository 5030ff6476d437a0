#include "engine/models/ModelQueue.h"

#include "engine/Clock.h"
#include "engine/PerRun.h"
#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "engine/draw/FigurePicture.h"
#include "engine/draw/Texture.h"
#include "engine/models/ModelRenderer.h"

#include <GLES3/gl3.h>

static PerRun<std::vector<ModelRenderer*>> renderers;
static PerRun<std::unordered_multiset<int>> figureIds;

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

/// The topmost object above a renderer that holds a figure together, or its own.
static const SceneObject* FigureOf(const SceneObject& part) {
    const SceneObject* figure = &part;
    for (Ref<SceneObject> at = const_cast<SceneObject*>(&part); at; at = at->Parent())
        if (figureIds->contains(at->InstanceId())) figure = at.Get();
    return figure;
}

void ModelQueue::Collect(int layerMask, const Matrix4& view, const Matrix4& projection, const Rect& pixels) {
    entries.clear();
    groups.clear();
    next = drawnTo = 0;
    viewProjection = projection * view;
    shown = pixels;
    for (ModelRenderer* each : *renderers) {
        const SceneObject& object = each->Object();
        if (!(layerMask >> object.layer & 1) || !each->mesh || each->materials.empty() || !each->materials[0]) continue;
        // Bounds are those of the rest pose: limbs reach further.
        const Bounds seen = TransformBounds(viewProjection, each->Bounds());
        if (std::fabs(seen.center.x) > 1 + 2 * seen.extents.x || std::fabs(seen.center.y) > 1 + 2 * seen.extents.y)
            continue;
        each->drawnInFrame = Clock::FrameCount();
        if (!HasArea(shown)) continue;
        const SceneObject* figure = FigureOf(object); // with its limbs, but not with what lies between them and others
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
    const float share = 2 / static_cast<float>(figures.size()); // of the depths from -1 to 1
    for (size_t i = 0; i < entries.size(); i++) {
        const Figure& figure = *ofEntry[i];
        const float stretch = share / std::max(figure.farthest - figure.nearest, 1e-6f);
        entries[i].what->depths = {stretch, 1 - figure.place * share - figure.nearest * stretch};
    }
}

/// The value that the stencil must have where it shows; below 0 if it needs none.
static int StencilOf(const Material& material) {
    constexpr std::string_view forMasks = "Orvane/Stencil/"; // the folder of their shaders
    return material.shader && material.shader->Name().starts_with(forMasks) ? material.GetInt("_Stencil") : -1;
}

void ModelQueue::PartAt(Turn turn) {
    size_t from = groups.empty() ? 0 : groups.back().to;
    for (size_t to = from; to < entries.size() && entries[to].turn < turn;) {
        const int stencil = StencilOf(*entries[from].what->materials[0]);
        while (to < entries.size() && entries[to].turn < turn && StencilOf(*entries[to].what->materials[0]) == stencil) to++;
        groups.push_back({from, to, stencil, {}});
        from = to;
    }
}

void ModelQueue::DrawBefore(Turn turn) {
    if (!HasBefore(turn)) return;
    if (next == 0) {
        isApart = FigurePicture::IsWanted();
        if (!isApart) glClear(GL_DEPTH_BUFFER_BIT); // only models use it, and each camera's are a world of their own
    }
    for (; HasBefore(turn); next++) {
        const Group& group = groups[next];
        if (!isApart) {
            DrawEntries(group.from, group.to);
            continue;
        }
        if (next == drawnTo) DrawApart();
        for (const Rect& part : group.pixels) FigurePicture::Cover(part, group.stencil);
    }
}

/// Adds one, joined with those that it would lie over.
static void AddApart(std::vector<Rect>& parts, Rect added) {
    const auto isOver = [&](const Rect& part) { return HasArea(Overlap(part, added)); };
    for (auto met = parts.begin(); (met = std::ranges::find_if(parts, isOver)) != parts.end(); parts.erase(met))
        added = Union(added, *met);
    if (HasArea(added)) parts.push_back(added);
}

Rect ModelQueue::PixelsOf(const ModelRenderer& model) const {
    GLint viewport[4];
    glGetIntegerv(GL_VIEWPORT, viewport);
    const Rect seen = model.SeenArea(viewProjection);
    const auto pixel = [&](float at, int axis) {
        return static_cast<float>(viewport[axis]) + (at + 1) / 2 * static_cast<float>(viewport[2 + axis]);
    };
    return Overlap(shown, RectBetween({std::floor(pixel(seen.x, 0)) - 1, std::floor(pixel(seen.y, 1)) - 1},
                                      {std::ceil(pixel(seen.Right(), 0)) + 1, std::ceil(pixel(seen.Top(), 1)) + 1}));
}

void ModelQueue::DrawApart() {
    std::vector<Rect> parts;
    for (; drawnTo < groups.size(); drawnTo++) {
        Group& group = groups[drawnTo];
        for (size_t i = group.from; i < group.to; i++) AddApart(group.pixels, PixelsOf(*entries[i].what));
        const auto isTaken = [&](const Rect& pixels) {
            return std::ranges::any_of(parts, [&](const Rect& part) { return HasArea(Overlap(part, pixels)); });
        };
        if (std::ranges::any_of(group.pixels, isTaken)) break;
        parts.insert(parts.end(), group.pixels.begin(), group.pixels.end());
    }
    FigurePicture::Begin(parts);
    DrawEntries(groups[next].from, groups[drawnTo - 1].to);
    FigurePicture::End();
}

void ModelQueue::DrawEntries(size_t from, size_t to) {
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    std::vector<ModelRenderer*> copies;
    for (size_t i = from; i < to; i++) {
        const Entry& entry = entries[i];
        ModelRenderer* const first = entry.what;
        if (!first) continue; // it went with an earlier one
        copies = {first};
        // Among opaque ones the order doesn't show.
        const size_t most = entry.opaque ? std::min(MostCopies, ModelMesh::MaxBones / first->BoneCount()) : 1;
        for (size_t j = i + 1; j < to && copies.size() < most && entries[j].opaque; j++) {
            ModelRenderer*& other = entries[j].what;
            if (entries[j].mesh == entry.mesh && other && first->LooksLike(*other))
                copies.push_back(std::exchange(other, nullptr));
        }
        first->Draw(copies, viewProjection);
    }
    glDisable(GL_CULL_FACE);
    glDisable(GL_DEPTH_TEST);
}
