#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

struct CollectDatas;

/// A point of the current map where something can be gathered. Its template is that of its kind.
class GatheringResource : public Component {
public:
    static constexpr float Width = 0.27f, FishingWidth = 11, Height = 0.7f; // half of where it can be reached

    void Init(int key, const CollectDatas& kind, bool isFishing);
    int EventNo = 0; // the server's number of it on this map
    const CollectDatas* Data = nullptr;
    bool IsFishing = false;
    Rect GatheringRect() const; // in the world
    int CurrentX() const;       // tiles; the row counts down below 0
    int CurrentY() const;
};
