#pragma once
#include "engine/Component.h"
#include "ground/ui/framework/layout/RectPos.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

/*
The rect layout tree sizes nested panels from the outside in. A node stacks its align children and insets its fixed
ones; listeners on its child objects (RectListeners.h) then fit sprites, texts and touch areas to it. It is laid out on
demand: change a node, then Refresh it. Lengths are world units, and pixels in templates.
*/

NAMED_ENUM(AlignDirection, int, FromLeft, FromRight, FromTop, FromBottom)
NAMED_ENUM(AlignRectLengthType, int, Fixed, Flexible, Dependent)

class IRectTransform : public Component {
public:
    AlignDirection alignDirection = AlignDirection::FromLeft;
    float space = 0;
    bool refreshInactiveChildren = false;
    Vector2 Size, Center;    // written by the layout; the centre is off the origin only in a root
    bool passedOver = false; // by the layout, as it was hidden: it is laid out when it shows

    bool IsVertical() const { return alignDirection >= AlignDirection::FromTop; }
    void SetSpace(float gap) { space = gap; }
    /// Lays out the part of the tree that a change of this node concerns.
    virtual void Refresh() = 0;
    /// Lays out this node and all below it.
    virtual void UpdateRect();
    void UpdateRect(const IRectTransform* parent);
    /// The node on the object above this one; absent if there is none.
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

/// Stacked by its parent: with its own length, a share of what is left, or the length of its content.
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

/// Inside its parent, by fractions of it or by insets.
class FixedRectTransform : public IRectTransform {
public:
    bool useNormalizedRect = false;
    Rect normalizedRect{0, 0, 1, 1};
    struct Insets {
        float left = 0, lower = 0, right = 0, upper = 0;
        void NameFields(Fields& f);
    } padding;

    void SetPadding(float left, float right, float lower, float upper); // and refreshes
    void Refresh() override;
    void PlaceIn(const IRectTransform& parent);
    void NameFields(Fields& f) override;
};

/// The top of a tree: of its own size, or following a rectangle of the screen.
class RootRectTransform : public IRectTransform {
public:
    RectPos rectPos = RectPos::Center; // where it lies, seen from the origin
    RectSize rectSize = RectSize::Custom;
    float width = 10, height = 10;

    void SetDimmension(float newWidth, float newHeight); // and refreshes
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

/// On a child object of a node: hears of each of its layouts.
class IRectTransformEventListener : public Component {
public:
    virtual bool PreProcessing() const { return false; } // before the node's children are sized, not after
    virtual void OnRectTransformRefreshed(IRectTransform& rt) = 0;
    virtual void Refresh();  // fits itself again, without a layout
    bool passedOver = false; // as it was hidden: it fits itself when it shows
    void OnEnable() override;
};

/// On a child object of a node: hears of its size at the start, and of changes once a frame.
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

/// Moves an object within its parent and keeps its z.
void MoveLocally(SceneObject& object, Vector2 to);
