#include "features/housing/editing/NodeMover.h"

#include "engine/Clock.h"
#include "engine/draw/Screen.h"
#include "features/housing/placement/IFurnitureShower.h"
#include "ground/data/tables/constants/HousingValues.h"

using Constants::HousingValues::CellHeight, Constants::HousingValues::CellWidth;

static constexpr float EdgePixels = 70, ScrollInterval = 0.05f;

void NodeMover::Start(FObject& node, std::function<void(FObject&)> onMovingPerformed) {
    movingObject = &node;
    onMoved = std::move(onMovingPerformed);
    touchToNodeOffset = node.Object().Position() - node.shower->uiItem->TouchPos();
    poolingRequestTime = 0;
}

void NodeMover::Update() {
    if (!movingObject) return;
    const Kit2dUIItem& touched = *movingObject->shower->uiItem;
    const float x = touched.Touch().position.x, right = static_cast<float>(Screen::Width()) - x;
    if (x < EdgePixels || right < EdgePixels) {
        poolingRequestTime += Clock::DeltaTime();
        if (poolingRequestTime < ScrollInterval) return;
        poolingRequestTime = 0;
        scroll(x < EdgePixels ? -1 : 1);
    } else {
        poolingRequestTime = 0;
    }
    const Vector3 place = touched.TouchPos() + touchToNodeOffset - movingObject->Object().Parent()->Position();
    const XY cell{static_cast<int>(std::floor(place.x / CellWidth)),
                  static_cast<int>(std::floor(-place.y / CellHeight))};
    if (movingObject->MoveTo(cell) && onMoved) onMoved(*movingObject);
}
