#pragma once
#include "engine/SceneObject.h"

class Kit2dClippedSprite;
class SpriteCollection;
struct MAPDATA;

/// A small picture of one part of a map. Its position is its upper left corner.
class MapUITemplate : public Component {
public:
    static constexpr float Reduction = 16; // map pixels per pixel of the picture

    /// The size of one part at this scale.
    static Vector2 PieceSize(const MAPDATA& map, float scale);
    /// Fills `holder` with copies of this picture, one for each part, side by side or stacked. Returns the total size.
    Vector2 LayOut(SceneObject& holder, const std::shared_ptr<SpriteCollection>& collection, const MAPDATA& map,
                   float scale);

    Ref<Kit2dClippedSprite> mapSprite;
    void NameFields(Fields& f) override;

private:
    void Init(int mapCount, const std::shared_ptr<SpriteCollection>& collection, const MAPDATA& map, float scale);
};
