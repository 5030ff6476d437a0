#pragma once
#include "engine/Component.h"
#include "ground/ui/framework/layout/RectPos.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

/*
The rect layout tree calculates the sizes of nested panels, starting with the outermost one. A node stacks its
AlignRectTransform children, and places its FixedRectTransform children at insets. Then listeners on its child objects
(RectListeners.h) adapt sprites, texts and touch areas to the node. The layout isn't updated automatically: after
changing a node, call Refresh. Lengths are in world units, but in pixels in templates.
*/

NAMED_ENUM(AlignDirection, int, FromLeft, FromRight, FromTop, FromBottom)
NAMED_ENUM(AlignRectLengthType, int, Fixed, Flexible, Dependent)

class IRectTransform : public Component {
public:
    AlignDirection alignDirection = AlignDirection::FromLeft;
    float space = 0;
    bool refreshInactiveChildren = false;
    Vector2 Size, Center; // set by the layout; only a root can have its centre away from the origin
    /// Whether the node was hidden during the last layout, so that it needs one when it is shown.
    bool passedOver = false;

    bool IsVertical() const { return alignDirection >= AlignDirection::FromTop; }
    void SetSpace(float gap) { space = gap; }
    /// Lays out the part of the tree that is affected by a change of this node.
    virtual void Refresh() = 0;
    /// Lays out this node and everything below it.
    virtual void UpdateRect();
    void UpdateRect(const IRectTransform* parent);
    /// The node on the parent of the component's object; null if there is none.
    static Ref<IRectTransform> Above(const Component& component);

    void NameFields(Fields& f) override;
    void OnEnable() override;

protected:
    virtual void TakeSize(const IRectTransform* /*parent*/) {}

private:
    void TellListeners(bool preProcessing);
    void ShareFreeSpace(const std::vector<Ref<class AlignRectTransform>>& stacked, float free);
    void Stack(const std::vector<Ref<class AlignRectTransform>>& stacked);
};

/// A node that its parent stacks with others. It has a fixed length, a share of the free space, or the length of its
/// content.
class AlignRectTransform : public IRectTransform {
public:
    AlignRectLengthType lengthType = AlignRectLengthType::Fixed;
    float length = 0, weight = 1, minLength = 0;

    void SetLength(float newLength) { length = newLength; }
    void SetProperty(AlignRectLengthType type, float newLength, float newWeight, float newMinLength);
    void Refresh() override;
    void NameFields(Fields& f) override;

protected:
    void TakeSize(const IRectTransform* parent) override;
};

/// A node placed inside its parent, either by fractions of the parent's size or by insets.
class FixedRectTransform : public IRectTransform {
public:
    bool useNormalizedRect = false;
    Rect normalizedRect{0, 0, 1, 1};
    struct Insets {
        float left = 0, lower = 0, right = 0, upper = 0;
        void NameFields(Fields& f);
    } padding;

    void SetPadding(float left, float right, float lower, float upper); // also updates the layout
    void Refresh() override;
    void PlaceIn(const IRectTransform& parent);
    void NameFields(Fields& f) override;
};

/// The root of a tree. It has its own size or follows a rectangle of the screen.
class RootRectTransform : public IRectTransform {
public:
    RectPos rectPos = RectPos::Center; // the root's position relative to the origin
    RectSize rectSize = RectSize::Custom;
    float width = 10, height = 10;

    void SetDimmension(float newWidth, float newHeight); // also updates the layout
    void UpdateScreen(Rect, Rect, Rect, Rect) { Refresh(); }
    void Refresh() override;
    using IRectTransform::UpdateRect;
    void UpdateRect() override { UpdateRect(nullptr); }

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnStart() override { Refresh(); }
    void OnDisable() override;

protected:
    void TakeSize(const IRectTransform* parent) override;

private:
    Ref<Kit2dCamera> camera;
};

/// For a child object of a node: OnRectTransformRefreshed is called whenever the node is laid out.
class IRectTransformEventListener : public Component {
public:
    /// Whether the listener is called before the node's children are sized.
    virtual bool PreProcessing() const { return false; }
    virtual void OnRectTransformRefreshed(IRectTransform& rt) = 0;
    virtual void Refresh(); // adapts to the node again without a new layout
    /// Whether the listener was hidden during the last layout, so that it must adapt when it is shown.
    bool passedOver = false;
    void OnEnable() override;
};

/// For a child object of a node: gets the node's size in OnInit, and changes of it in OnSizeChanged, at most once per
/// frame.
class IRectTransformedView : public Component {
public:
    Vector2 CurSize;
    void OnStart() override;
    void OnLateFrame() override;

protected:
    virtual void OnInit(Vector2 size) = 0;
    virtual void OnSizeChanged(Vector2 size) = 0;
    Ref<IRectTransform> rectTransform;
};

/// Moves an object relative to its parent, but keeps its z.
void MoveLocally(SceneObject& object, Vector2 to);
