#pragma once
#include "engine/Ref.h"
#include "engine/Vector.h"

#include <vector>

class MeshRenderer;

/// Finds the renderers that a camera may see. Those that tell of their changes come to rest once they have been still
/// for a while, and then cost nothing as long as they are far from the view: a map's tiles, mostly.
class VisibleRenderers {
public:
    /// Those that rest in the area, which is in the world, and all that are awake.
    const std::vector<MeshRenderer*>& Near(const Rect& area);

    // The renderers that are alive and enabled.
    static void Add(MeshRenderer* renderer);
    static void Remove(MeshRenderer* renderer);
    /// Keeps the pictures of all of them.
    static void KeepPictures();
    /// Its mesh or its place is another.
    static void Changed(MeshRenderer* renderer);

    static Rect AreaOf(const MeshRenderer& renderer);
    static bool Touch(const Rect& a, const Rect& b) {
        return a.x <= b.Right() && b.x <= a.Right() && a.y <= b.Top() && b.y <= a.Top();
    }

private:
    static void Settle();
    std::vector<MeshRenderer*> found;
    std::vector<std::pair<Ref<MeshRenderer>, Rect>> restingNear; // what rested in `searched` after that settling
    Rect searched;
    int settling = -1;
};
