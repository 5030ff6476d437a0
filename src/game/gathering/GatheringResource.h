#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

struct CollectDatas;

/// A point on the current map where something can be gathered. Each kind has its own template.
class GatheringResource : public Component {
public:
    static constexpr float Width = 0.27f, FishingWidth = 11, Height = 0.7f; // half the size of the reachable area

    void Init(int key, const CollectDatas& kind, bool isFishing);
    int EventNo = 0; // the server's number for it on this map
    const CollectDatas* Data = nullptr;
    bool IsFishing = false;
    Rect GatheringRect() const; // in world units
    int CurrentX() const;       // in tiles; the row is 0 at the top and decreases downwards
    int CurrentY() const;
};
