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

/// Things that are drawn, and cleared away, layer by layer. What has gone meanwhile is passed over.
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

/// A mark on a time line that runs to the right.
class TimeLineFrame : public Component, public ICTDrawable {
public:
    int index = 0;
    float width = 0; // of a step, in pixels
    float scale = 1; // of the mark, across

    void Init(int index, float width, float scale);
    void Draw() override;
    void Clear() override { Destroy(Ref(&Object())); }
};
