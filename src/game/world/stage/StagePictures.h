#pragma once
#include "engine/SceneObject.h"

#include <map>

class Kit2dSprite;
class SpriteCollection;
class StageMapCamera;
enum class eBGSpriteType : int;
struct HouseBGData;
struct StageBGI;

/// Creates the pictures of a stage behind and in front of its tiles, row by row.
class StagePictures {
public:
    struct Layout {
        Ref<SceneObject> background, foreground;
        Ref<StageMapCamera> camera;
        Vector2 mapSize, view; // in world units
        Vector2 basePosition;  // the camera position for which the rows were designed
        bool resized = false;  // if true, a texture's size may differ from the size in its row
    };
    explicit StagePictures(Layout layout);

    /// Creates the sprites of a row. Empty if the picture is missing.
    std::vector<Ref<Kit2dSprite>> Add(const StageBGI& row);
    /// Creates a layer behind a house, wide enough for the widest house. Null if the picture is missing.
    Ref<Kit2dSprite> Add(const HouseBGData& row);
    /// Whether the row's picture repeats without gaps.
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
