#pragma once
#include "engine/SceneObject.h"

class Kit2dClippedSprite;
class SpriteCollection;
struct MAPDATA;

/// The small picture of one of a map's linked parts. It hangs from its upper left corner.
class MapUITemplate : public Component {
public:
    static constexpr float Reduction = 16; // map pixels to one of the picture's

    /// The size that one part shows in at a scale.
    static Vector2 PieceSize(const MAPDATA& map, float scale);
    /// Fills the holder with copies of this one, side by side or stacked, and gives the size of the whole.
    Vector2 LayOut(SceneObject& holder, const std::shared_ptr<SpriteCollection>& collection, const MAPDATA& map,
                   float scale);

    Ref<Kit2dClippedSprite> mapSprite;
    void NameFields(Fields& f) override;

private:
    void Init(int mapCount, const std::shared_ptr<SpriteCollection>& collection, const MAPDATA& map, float scale);
};
