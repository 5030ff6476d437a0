#pragma once
#include "engine/SceneObject.h"

#include <map>

class Kit2dSprite;
class SpriteCollection;
class StageMapCamera;
enum class eBGSpriteType : int;
struct HouseBGData;
struct StageBGI;

/// Makes the pictures of one stage, behind and before its tiles, a row after the other.
class StagePictures {
public:
    struct Layout {
        Ref<SceneObject> background, foreground;
        Ref<StageMapCamera> camera;
        Vector2 mapSize, view; // in world units
        Vector2 basePosition;  // the camera's place for which the rows are laid out
        bool resized = false;  // textures may have another size than their rows say
    };
    explicit StagePictures(Layout layout);

    /// The sprites of a row; none if its picture isn't there.
    std::vector<Ref<Kit2dSprite>> Add(const StageBGI& row);
    /// A layer behind a house, wide enough for the widest; absent if its picture isn't there.
    Ref<Kit2dSprite> Add(const HouseBGData& row);
    /// Whether the row repeats without gaps.
    static bool CanTile(const StageBGI& row);

private:
    using Picture = std::shared_ptr<SpriteCollection>;
    Picture Load(const StageBGI& row);
    Picture Load(const std::string& name, eBGSpriteType kind);
    Ref<Kit2dSprite> CreateBGObject(const Picture& picture, const StageBGI& row, Ref<SceneObject> parent);
    Ref<Kit2dSprite> CreateBGTiledObject(const Picture& picture, const StageBGI& row, Ref<SceneObject> parent);
    std::vector<Ref<Kit2dSprite>> CreateCopies(const Picture& picture, const StageBGI& row, Ref<SceneObject> parent);
    Ref<SceneObject> Place(const std::string& name, const StageBGI& row, Ref<SceneObject> parent) const;
    Vector2 Resize(const Picture& picture, const StageBGI& row) const;
    Vector2 Parallax(const StageBGI& row) const;
    Vector2 Drift(const StageBGI& row) const;

    Layout layout;
    Vector2 travel, speedMultiplier;
    float depth = 0;
    std::map<std::string, Picture> bgCollectionData;
};
