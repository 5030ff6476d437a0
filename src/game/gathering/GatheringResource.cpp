#include "game/gathering/GatheringResource.h"

#include "engine/Layers.h"
#include "engine/SceneObject.h"
#include "ground/data/grid/MapGrid.h"
#include "ground/data/tables/events/CollectDatas.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(GatheringResource);

void GatheringResource::Init(int key, const CollectDatas& kind, bool isFishing) {
    EventNo = key;
    Data = &kind;
    IsFishing = isFishing;
    Object().name += " (" + std::to_string(key) + ")";
    if (const auto label = Object().GetInChildren<CustomTextMesh>()) {
        label->SetText(kind.name);
        label->Object().layer = Layers::ByName("NOT_IN_CLOSE_UPS");
    }
}

Rect GatheringResource::GatheringRect() const {
    const Vector3 at = Object().Position();
    const float width = IsFishing ? FishingWidth : Width;
    return {at.x - width, at.y - Height, width * 2, Height * 2};
}

int GatheringResource::CurrentX() const { return static_cast<int>(Object().Position().x / MapGrid::tileWidth); }
int GatheringResource::CurrentY() const { return static_cast<int>(Object().Position().y / MapGrid::tileHeight); }
