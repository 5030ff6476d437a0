#include "ground/ui/framework/layout/RectTransforms.h"

#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/SceneObject.h"

COMPONENT(AlignRectTransform);
COMPONENT(FixedRectTransform);
COMPONENT(RootRectTransform);

using enum AlignRectLengthType;

void MoveLocally(SceneObject& object, Vector2 to) { object.SetLocalPosition({to.x, to.y, object.LocalPosition().z}); }

static float Along(const IRectTransform& stack, Vector2 size) { return stack.IsVertical() ? size.y : size.x; }
static Vector2 SizeIn(const IRectTransform& stack, float length) {
    return stack.IsVertical() ? Vector2{stack.Size.x, length} : Vector2{length, stack.Size.y};
}

static void PassOver(const SceneObject& hidden) {
    if (const auto node = hidden.Get<IRectTransform>()) node->passedOver = true;
    for (const auto& each : hidden.GetAll<IRectTransformEventListener>()) each->passedOver = true;
}

static std::vector<Ref<SceneObject>> ChildrenOf(const IRectTransform& node) {
    std::vector<Ref<SceneObject>> children;
    for (int i = 0; i < node.Object().ChildCount(); i++)
        if (const auto child = node.Object().Child(i); child->ActiveSelf() || node.refreshInactiveChildren)
            children.push_back(child);
        else PassOver(*child);
    return children;
}

void IRectTransform::OnEnable() {
    if (std::exchange(passedOver, false)) Refresh();
}

void IRectTransformEventListener::OnEnable() {
    if (std::exchange(passedOver, false)) Refresh();
}

void IRectTransform::NameFields(Fields& f) {
    f("alignDirection", alignDirection);
    InPixels(f, "space", space);
    f("refreshInactiveChildren", refreshInactiveChildren);
}

Ref<IRectTransform> IRectTransform::Above(const Component& component) {
    const Ref<SceneObject> parent = component.Object().Parent();
    return parent ? parent->Get<IRectTransform>() : nullptr;
}

void IRectTransform::UpdateRect() {
    if (const auto parent = Above(*this)) UpdateRect(parent.Get());
}

void IRectTransform::UpdateRect(const IRectTransform* parent) {
    Center = {};
    TakeSize(parent);
    TellListeners(true);

    std::vector<Ref<FixedRectTransform>> inset;
    std::vector<Ref<AlignRectTransform>> stacked;
    float content = 0, flexibleMinimum = 0;
    for (const auto& child : ChildrenOf(*this)) {
        const Ref<IRectTransform> node = child ? child->Get<IRectTransform>() : nullptr;
        if (!node || !node->Enabled()) continue;
        const auto align = As<AlignRectTransform>(node);
        if (align) stacked.push_back(align);
        if (const auto fixed = As<FixedRectTransform>(node)) inset.push_back(fixed);
        else if (align && align->lengthType == Flexible) flexibleMinimum += align->minLength;
        else {
            node->UpdateRect(this);
            if (align) content += align->length;
        }
    }
    content += space * static_cast<float>(std::ssize(stacked) - 1);

    if (auto* self = dynamic_cast<AlignRectTransform*>(this); self && self->lengthType == Dependent) {
        self->length = std::max(self->minLength, content);
        if (parent) Size = SizeIn(*parent, self->length);
    }
    for (const auto& each : inset) each->PlaceIn(*this);
    ShareFreeSpace(stacked, std::max(0.f, Along(*this, Size) - content - flexibleMinimum));
    Stack(stacked);
    TellListeners(false);
}

// Free space is shared by weight. A node whose share would be less than its minimum gets its minimum instead.
void IRectTransform::ShareFreeSpace(const std::vector<Ref<AlignRectTransform>>& stacked, float free) {
    std::vector<Ref<AlignRectTransform>> flexible;
    for (const auto& each : stacked)
        if (each->lengthType == Flexible) flexible.push_back(each);
    const auto threshold = [](auto& each) { return each->weight > 0 ? each->minLength / each->weight : INFINITY; };
    std::ranges::stable_sort(flexible, {}, threshold);

    float shared = free, weights = 0, perWeight = 0;
    for (const auto& each : flexible) {
        if (each->weight <= 0 || (weights > 0 && perWeight < threshold(each))) break;
        shared += each->minLength;
        weights += each->weight;
        perWeight = shared / weights;
    }
    for (const auto& each : flexible) {
        each->Size = SizeIn(*this, std::max(each->minLength, perWeight * each->weight));
        each->UpdateRect(this);
    }
}

void IRectTransform::Stack(const std::vector<Ref<AlignRectTransform>>& stacked) {
    constexpr Vector2 directions[] = {{1, 0}, {-1, 0}, {0, -1}, {0, 1}};
    const Vector2 direction = directions[static_cast<size_t>(alignDirection) % 4];
    float edge = -Along(*this, Size) / 2;
    for (const auto& each : stacked) {
        const float extent = Along(*this, each->Size);
        MoveLocally(each->Object(), Center + direction * (edge + extent / 2));
        edge += extent + space;
    }
}

void IRectTransform::TellListeners(bool preProcessing) {
    for (const auto& child : ChildrenOf(*this))
        if (child)
            for (const auto& each : child->GetAll<IRectTransformEventListener>())
                if (each && each->Enabled() && each->PreProcessing() == preProcessing)
                    each->OnRectTransformRefreshed(*this);
}

void AlignRectTransform::NameFields(Fields& f) {
    IRectTransform::NameFields(f);
    f("lengthType", lengthType);
    InPixels(f, "length", length);
    f("weight", weight);
    InPixels(f, "minLength", minLength);
}

void AlignRectTransform::SetProperty(AlignRectLengthType type, float newLength, float newWeight, float newMinLength) {
    lengthType = type;
    length = newLength;
    weight = newWeight;
    minLength = newMinLength;
}

void AlignRectTransform::TakeSize(const IRectTransform* parent) {
    if (parent && lengthType != Flexible) Size = SizeIn(*parent, lengthType == Fixed ? length : 0);
}

void AlignRectTransform::Refresh() {
    const Ref<IRectTransform> parent = Above(*this);
    if (const auto align = As<AlignRectTransform>(parent); align && align->lengthType == Dependent) align->Refresh();
    else if (parent) parent->UpdateRect();
}

void FixedRectTransform::Insets::NameFields(Fields& f) {
    InPixels(f, "left", left);
    InPixels(f, "lower", lower);
    InPixels(f, "right", right);
    InPixels(f, "upper", upper);
}

void FixedRectTransform::NameFields(Fields& f) {
    IRectTransform::NameFields(f);
    f("useNormalizedRect", useNormalizedRect);
    f("normalizedRect", normalizedRect);
    f("padding", padding);
}

void FixedRectTransform::SetPadding(float left, float right, float lower, float upper) {
    padding = {left, lower, right, upper};
    Refresh();
}

void FixedRectTransform::Refresh() {
    if (const auto parent = Above(*this)) parent->UpdateRect();
}

void FixedRectTransform::PlaceIn(const IRectTransform& parent) {
    const Rect all = RectAround(parent.Center, parent.Size), &part = normalizedRect;
    const Rect own = useNormalizedRect ? Rect{all.x + part.x * all.width, all.y + part.y * all.height,
                                              part.width * all.width, part.height * all.height}
                                       : RectBetween({all.x + padding.left, all.y + padding.lower},
                                                     {all.Right() - padding.right, all.Top() - padding.upper});
    MoveLocally(Object(), CenterOf(own));
    Size = {std::fabs(own.width), std::fabs(own.height)};
    UpdateRect(&parent);
}

void RootRectTransform::NameFields(Fields& f) {
    IRectTransform::NameFields(f);
    f("rectPos", rectPos);
    f("rectSize", rectSize);
    InPixels(f, "width", width);
    InPixels(f, "height", height);
}

void RootRectTransform::OnEnable() {
    camera = Kit2dCamera::OfUI();
    if (camera) camera->OnScreenExtentsChange.Add(this, &RootRectTransform::UpdateScreen);
    Refresh();
}

void RootRectTransform::OnDisable() {
    if (camera) camera->OnScreenExtentsChange.RemoveOwner(this);
}

void RootRectTransform::SetDimmension(float newWidth, float newHeight) {
    width = newWidth;
    height = newHeight;
    Refresh();
}

void RootRectTransform::Refresh() {
    if (const auto screen = rectSize != RectSize::Custom ? Kit2dCamera::OfUI() : nullptr) {
        width = screen->GetScreenRect(rectSize).width;
        height = screen->GetScreenRect(rectSize).height;
    }
    UpdateRect();
}

void RootRectTransform::TakeSize(const IRectTransform*) {
    Size = {width, height};
    Center = AnchorOffset(rectPos, Size);
}

void IRectTransformEventListener::Refresh() {
    if (const auto node = IRectTransform::Above(*this)) OnRectTransformRefreshed(*node);
}

void IRectTransformedView::OnStart() {
    rectTransform = IRectTransform::Above(*this);
    if (rectTransform) {
        CurSize = rectTransform->Size;
        OnInit(CurSize);
    }
}

void IRectTransformedView::OnLateFrame() {
    if (!rectTransform || rectTransform->Size == CurSize) return;
    CurSize = rectTransform->Size;
    OnSizeChanged(CurSize);
}
