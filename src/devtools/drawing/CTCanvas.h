#pragma once
#include "engine/SceneObject.h"

#include <array>

class ICTDrawable {
public:
    virtual void Draw() = 0;
    virtual void Clear() = 0;

protected:
    ~ICTDrawable() = default;
};

/// Draws and clears things layer by layer. Things that have been destroyed are ignored.
class CTCanvas {
public:
    enum class LayerType : int { BackGround, Object, MAX };
    using Drawable = Ref<ICTDrawable>;
    struct CTLayer {
        std::vector<Drawable> drawableList;
    };
    std::array<CTLayer, static_cast<size_t>(LayerType::MAX)> layerList;

    virtual ~CTCanvas() = default;
    virtual void Draw();
    virtual void Clear(LayerType layerType);
    virtual void Add(Drawable drawable, LayerType layerType);
};

/// A mark on a timeline, which goes from left to right.
class TimeLineFrame : public Component, public ICTDrawable {
public:
    int index = 0;
    float width = 0; // distance between marks, in pixels
    float scale = 1; // width of the mark

    void Init(int index, float width, float scale);
    void Draw() override;
    void Clear() override { Destroy(Ref(&Object())); }
};
