#pragma once
#include "engine/Ref.h"
#include "engine/Vector.h"

#include <vector>

class MeshRenderer;

/// Finds the renderers that a camera may see. A renderer that reports its changes "rests" if nothing has changed for a
/// while. Then it isn't checked in each frame as long as it is far from the view. Most resting renderers are a map's
/// tiles.
class VisibleRenderers {
public:
    /// The resting renderers in this area of the world, and all that aren't resting.
    const std::vector<MeshRenderer*>& Near(const Rect& area);

    // For MeshRenderer, when it is enabled or disabled.
    static void Add(MeshRenderer* renderer);
    static void Remove(MeshRenderer* renderer);
    /// Calls Texture::Keep() for all textures that the renderers show.
    static void KeepPictures();
    /// Call this when the renderer's mesh or place has changed.
    static void Changed(MeshRenderer* renderer);

    static Rect AreaOf(const MeshRenderer& renderer);
    static bool Touch(const Rect& a, const Rect& b) {
        return a.x <= b.Right() && b.x <= a.Right() && a.y <= b.Top() && b.y <= a.Top();
    }

private:
    static void Settle();
    std::vector<MeshRenderer*> found;
    // the resting renderers in the area `searched`; found again when others have come to rest
    std::vector<std::pair<Ref<MeshRenderer>, Rect>> restingNear;
    Rect searched;
    int settling = -1;
};
