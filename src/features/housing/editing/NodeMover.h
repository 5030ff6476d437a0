#pragma once
#include "features/housing/placement/FObject.h"

/// Lets a finger drag something over a floor of the house. At the screen's edges the view moves on, a tile at a time.
class NodeMover {
public:
    /// `scroll` moves the view a tile to the left (-1) or the right (1).
    explicit NodeMover(std::function<void(int side)> scroll) : scroll(std::move(scroll)) {}

    void Start(FObject& node, std::function<void(FObject&)> onMovingPerformed); // called for each new cell
    void Update();                                                              // each frame
    void Finish() { movingObject = nullptr; }
    Ref<FObject> movingObject; // absent while nothing is dragged

private:
    std::function<void(int)> scroll;
    std::function<void(FObject&)> onMoved;
    Vector3 touchToNodeOffset;
    float poolingRequestTime = 0; // since the finger came to the edge, or the view last moved
};
