#pragma once
#include "engine/Ref.h"
#include "engine/Vector.h"

#include <vector>

class MeshRenderer;

/// Finds the renderers that a camera may see. Those that report their changes come to rest when nothing has changed for
/// a while. Then they cost nothing while they are far from the view. Most are a map's tiles.
class VisibleRenderers {
public:
    /// The resting ones in this area of the world, and all that aren't resting.
    const std::vector<MeshRenderer*>& Near(const Rect& area);

    // The renderers that are alive and enabled.
    static void Add(MeshRenderer* renderer);
    static void Remove(MeshRenderer* renderer);
    /// Calls Texture::Keep() for all that they show.
    static void KeepPictures();
    /// Call this when its mesh or its place has changed.
    static void Changed(MeshRenderer* renderer);

    static Rect AreaOf(const MeshRenderer& renderer);
    static bool Touch(const Rect& a, const Rect& b) {
        return a.x <= b.Right() && b.x <= a.Right() && a.y <= b.Top() && b.y <= a.Top();
    }

private:
    static void Settle();
    std::vector<MeshRenderer*> found;
    std::vector<std::pair<Ref<MeshRenderer>, Rect>> restingNear; // the resting ones in `searched`, as of `settling`
    Rect searched;
    int settling = -1;
};
