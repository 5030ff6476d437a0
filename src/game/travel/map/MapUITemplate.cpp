#include "game/travel/map/MapUITemplate.h"

#include "engine/Format.h"
#include "engine/Pixels.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/maps/MAPDATA.h"

COMPONENT(MapUITemplate);

void MapUITemplate::NameFields(Fields& f) { f("mapSprite", mapSprite); }

Vector2 MapUITemplate::PieceSize(const MAPDATA& map, float scale) {
    return Vector2(map.Map_Width_Size, map.Map_Height_Size) / Reduction / PixelsPerUnit * scale;
}

Vector2 MapUITemplate::LayOut(SceneObject& holder, const std::shared_ptr<SpriteCollection>& collection,
                              const MAPDATA& map, float scale) {
    while (holder.ChildCount() > 0) DestroyNow(holder.Child(0));
    const Vector2 piece = PieceSize(map, scale);
    const Vector2 step = map.Map_Link == 1 ? Vector2{piece.x, 0} : Vector2{0, piece.y};
    for (int n = 0; n < map.Map_Count; n++) {
        const auto copy = Instantiate(Ref(this), &holder);
        copy->Object().name = Format("Map {0}", n);
        copy->Object().SetLocalPosition({step.x * n, -step.y * n, 0.3f});
        copy->Object().SetActive(true);
        copy->Init(n, collection, map, scale);
    }
    return piece + step * (map.Map_Count - 1.f);
}

void MapUITemplate::Init(int mapCount, const std::shared_ptr<SpriteCollection>& collection, const MAPDATA& map,
                         float scale) {
    const std::string name = Format("{0}-{1}-{2}", map.Stage, map.Group, mapCount);
    const SpriteDefinition* page = collection ? collection->Find(name) : nullptr;
    if (!page) return;
    mapSprite->SetSprite(collection, name);
    mapSprite->SetScale({scale, scale, 1});
    // Shows only the map's part of the picture: the picture may be larger, with the map in its upper left corner.
    mapSprite->SetClipBottomLeft({0, std::max(0.f, 1 - map.Map_Height_Size / Reduction / page->size.y)});
    mapSprite->SetClipTopRight({std::min(1.f, map.Map_Width_Size / Reduction / page->size.x), 1});
}
