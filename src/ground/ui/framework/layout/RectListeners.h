#pragma once
#include "ground/ui/framework/layout/RectTransforms.h"

class BoxCollider;
class ClipRect;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIScrollableArea;
class MyUIProgressBar;

/*
Listeners that adapt something to a node of the rect layout tree. They are on a child object of the node. If the
template sets no target, they use the component on their own object; if there is none, they do nothing. Padding is
applied on both sides.

    "Back": {"Kit2dSlicedSprite": {"sprite": "panel"}, "RTSetDimmension": {}}
*/

#define RECT_LISTENER                                           \
    void OnRectTransformRefreshed(IRectTransform& rt) override; \
    void NameFields(Fields& f) override;

/// A listener that is called before the node's children are sized.
struct RTPreListener : IRectTransformEventListener {
    bool PreProcessing() const override { return true; }
};

/// Passes the layout on to listeners on any other objects.
struct RTBroadcast : IRectTransformEventListener {
    std::vector<Ref<IRectTransformEventListener>> listeners;
    RECT_LISTENER
};

/// Adapts the length of the node above to the length of a text.
struct RTGetTextMeshLength : IRectTransformEventListener {
    Ref<CustomTextMesh> textMesh;
    float minLength = 0;
    Vector2 padding;
    Ref<AlignRectTransform> alignRT;
    Ref<IRectTransform> alignRTParent;
    void OnTextChanged();
    void Refresh() override { OnTextChanged(); }
    RECT_LISTENER

private:
    bool refreshing = false;
};

/// Sets a child's length to the node's width, so that the child is square.
struct RTPreSetAlignRectSquare : RTPreListener {
    Ref<AlignRectTransform> alignRectTransform;
    RECT_LISTENER
};

struct RTPreSetModeAlignLength : RTPreListener {
    Ref<AlignRectTransform> alignRectTransform;
    float landLength = 0, portLength = 0;
    RECT_LISTENER
};

struct RTPreSetTextProperty : RTPreListener {
    struct TextProperty {
        RectPos textAnchor = RectPos::Center;
        float charSize = 1;
        Color charTopColor, charBottomColor;
        bool showOutline = false;
        float outlineWidth = 2.25f;
        Color outlineColor{0, 0, 0, 1};
        void NameFields(Fields& f);
    };
    Ref<CustomTextMesh> textMesh;
    TextProperty landscapeProperty, portraitProperty;
    RECT_LISTENER
};

struct RTSetBoxColliderSize : IRectTransformEventListener {
    Ref<BoxCollider> boxCollider;
    Vector2 padding;
    void SetPadding(float x, float y) { padding = {x, y}; }
    RECT_LISTENER
};

/// Sets a sprite to the node's size.
struct RTSetDimmension : IRectTransformEventListener {
    Ref<Kit2dSprite> sprite;
    Vector2 padding;
    bool x = true, y = true;
    RECT_LISTENER
};

/// Scales a sprite until it has the node's size.
struct RTSetSpriteDimmension : RTSetDimmension {
    void OnRectTransformRefreshed(IRectTransform& rt) override;
};

struct RTSetLocalScale : IRectTransformEventListener {
    Ref<SceneObject> target;
    Vector3 landLocalScale{1, 1, 1}, portLocalScale{1, 1, 1};
    RECT_LISTENER
};

/// Scales a picture so that it covers the node.
struct RTSetOverlappingScale : IRectTransformEventListener {
    NAMED_MEMBER_ENUM(FitType, int, Free, Height, Width, Native, NativePortrait)
    Ref<Kit2dSprite> sprite;
    bool doFit = false; // if true, the part that doesn't fit is on the side of fitDir
    FitType fitType = FitType::Free;
    RectPos fitDir = RectPos::Center;
    void SetData(FitType type) { fitType = type; }
    RECT_LISTENER
};

/// Keeps its object at a certain point of the node.
struct RTSetPosition : IRectTransformEventListener {
    using Anchor = RectPos;
    bool useNormalizedPos = false;
    Vector2 normalizedPos{0.5f, 0.5f};
    Anchor anchor = Anchor::Center;
    Vector2 offset;
    void SetSetting(Anchor newAnchor, float offsetX, float offsetY);
    Anchor CurAnchor() const { return anchor; }
    RECT_LISTENER
};

struct RTSetProgressBar : IRectTransformEventListener {
    Ref<MyUIProgressBar> progressBar;
    bool onlyX = false;
    RECT_LISTENER
};

/// Fits a scroll area's visible part, touch area and clipping to the node, and moves the area to the node's anchor.
struct RTSetScrollVisibleLength : IRectTransformEventListener {
    Ref<Kit2dUIScrollableArea> scroll;
    Ref<BoxCollider> coll;
    Ref<ClipRect> clip;
    RectPos anchor = RectPos::TopCenter;
    float firstMaskOffset = 0, secondMaskOffset = 0; // how far content is still visible beyond the two ends
    RECT_LISTENER
};

/// Uses the node as the area of a text, and places the text at its anchor there.
struct RTSetTextMeshField : IRectTransformEventListener {
    Ref<CustomTextMesh> textMesh;
    Vector2 padding;
    RECT_LISTENER
};

/// Sets a scroll area to the node's size, or only its visible length if the area has no size of its own.
struct RTSetVisibleLength : IRectTransformEventListener {
    Ref<Kit2dUIScrollableArea> scroll;
    RECT_LISTENER
};

#undef RECT_LISTENER
