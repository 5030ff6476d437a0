#pragma once
#include "features/housing/placement/FObject.h"

/// Lets the player drag things on a floor of the house. At the edges of the screen, the view scrolls tile by tile.
class NodeMover {
public:
    /// `scroll` must move the view one tile to the left (-1) or right (1).
    explicit NodeMover(std::function<void(int side)> scroll) : scroll(std::move(scroll)) {}

    void Start(FObject& node, std::function<void(FObject&)> onMovingPerformed); // reports each new cell
    void Update();                                                              // call once per frame
    void Finish() { movingObject = nullptr; }
    Ref<FObject> movingObject; // null while nothing is dragged

private:
    std::function<void(int)> scroll;
    std::function<void(FObject&)> onMoved;
    Vector3 touchToNodeOffset;
    float poolingRequestTime = 0; // seconds since reaching the edge or last scrolling
};
