/*
 * Fits components to a layout node whenever its rectangle is refreshed. Each listener receives the
 * node, derives a size, scale, position or length from it and writes that to its target, which is
 * often found on the listener's own object; without a target it does nothing. Some choose between
 * landscape and portrait values instead of using the size. RTGetTextMeshLength also works in the
 * other direction: a changed text sets the length of a node and refreshes it. Rectangles are in
 * world units, while sprites and progress bars take pixels, hence the factor PixelsPerUnit.
 */
#include "ground/ui/framework/layout/RectListeners.h"

#include "engine/BoxCollider.h"
#include "engine/Pixels.h"
#include "engine/draw/ClipRect.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "ground/ui/widgets/toolkit/Kit2dUITweenItem.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"

COMPONENT(RTBroadcast);
COMPONENT(RTGetTextMeshLength);
COMPONENT(RTPreSetAlignRectSquare);
COMPONENT(RTPreSetModeAlignLength);
COMPONENT(RTPreSetTextProperty);
COMPONENT(RTSetBoxColliderSize);
COMPONENT(RTSetDimmension);
COMPONENT(RTSetSpriteDimmension);
COMPONENT(RTSetLocalScale);
COMPONENT(RTSetOverlappingScale);
COMPONENT(RTSetPosition);
COMPONENT(RTSetProgressBar);
COMPONENT(RTSetScrollVisibleLength);
COMPONENT(RTSetTextMeshField);
COMPONENT(RTSetVisibleLength);

// The layout follows the screen mode that the camera has already applied.
static bool UseLandscapeView() { return !Kit2dCamera::OfUI() || !Kit2dCamera::OfUI()->ShowsPortrait(); }

/// Whether there is a target. If none was set, uses the component on the listener's own object.
template <class T>
static bool Has(Ref<T>& target, const Component& listener) {
    // What is found is stored in the listener's own field, so the search is repeated only while
    // there is nothing.
    if (!target) target = listener.Object().Get<T>();
    return static_cast<bool>(target);
}

// The padding is taken off on both sides, so the result can be negative: a size of 10 with a
// padding of 6 gives -2.
static Vector2 Inner(const IRectTransform& rt, Vector2 padding) { return rt.Size - padding * 2; }
static Vector2 TextPlace(const CustomTextMesh& text, Vector2 area) {
    // The cast relies on both enums listing their anchors in the same order.
    return AnchorOffset(static_cast<RectPos>(text.Textanchor()), area);
}

void RTBroadcast::NameFields(Fields& f) { f("listeners", listeners); }

// Passes on its own node, so listeners on other objects can follow it. Empty entries are skipped.
void RTBroadcast::OnRectTransformRefreshed(IRectTransform& rt) {
    for (const auto& each : listeners)
        if (each) each->OnRectTransformRefreshed(rt);
}

void RTGetTextMeshLength::NameFields(Fields& f) {
    f.Optional("textMesh", textMesh);
    InPixels(f, "minLength", minLength);
    InPixels(f, "padding", padding);
    f.Optional("alignRT", alignRT);
    f.Optional("alignRTParent", alignRTParent);
}

void RTGetTextMeshLength::OnRectTransformRefreshed(IRectTransform& rt) {
    if (Has(textMesh, *this)) MoveLocally(Object(), TextPlace(*textMesh, Inner(rt, padding)));
}

void RTGetTextMeshLength::OnTextChanged() {
    // The node to resize is the nearest one above the text, and the node above that decides
    // whether the text's height or width counts. Both are looked up once and then kept.
    if (!alignRT) alignRT = As<AlignRectTransform>(IRectTransform::Above(*this));
    if (alignRT && !alignRTParent) alignRTParent = IRectTransform::Above(*alignRT);
    if (!Has(textMesh, *this) || !alignRT || !alignRTParent) return;
    if (alignRT->lengthType == AlignRectLengthType::Dependent) return;
    const Vector2 size = Vector2{textMesh->GetTextMeshWidth(), textMesh->GetTextMeshHeight()} + padding * 2;
    // With a minimum of 20 and a padding of 5, a text 30 wide needs 40, while one 4 wide gets 20.
    const float length = std::max(minLength, alignRTParent->IsVertical() ? size.y : size.x);
    // The layout may rebuild the text, which calls this function again.
    if (refreshing && length == alignRT->length) return;
    alignRT->length = length;
    // A nested call puts back true, not false, so the outer call stays protected until its own
    // refresh is over.
    const bool outer = std::exchange(refreshing, true);
    alignRT->Refresh();
    refreshing = outer;
}

void RTPreSetAlignRectSquare::NameFields(Fields& f) { f.Optional("alignRectTransform", alignRectTransform); }

// Makes the other node as long as this one is wide across its direction. Only the length is
// written; it takes effect when that node is next laid out.
void RTPreSetAlignRectSquare::OnRectTransformRefreshed(IRectTransform& rt) {
    if (Has(alignRectTransform, *this)) alignRectTransform->length = rt.IsVertical() ? rt.Size.x : rt.Size.y;
}

void RTPreSetModeAlignLength::NameFields(Fields& f) {
    f.Optional("alignRectTransform", alignRectTransform);
    InPixels(f, "landLength", landLength);
    InPixels(f, "portLength", portLength);
}

// Like the square variant, this writes the length without refreshing the node.
void RTPreSetModeAlignLength::OnRectTransformRefreshed(IRectTransform&) {
    if (Has(alignRectTransform, *this)) alignRectTransform->length = UseLandscapeView() ? landLength : portLength;
}

void RTPreSetTextProperty::TextProperty::NameFields(Fields& f) {
    f("textAnchor", textAnchor);
    f("charSize", charSize);
    f("charTopColor", charTopColor);
    f("charBottomColor", charBottomColor);
    f("showOutline", showOutline);
    f("outlineWidth", outlineWidth);
    f("outlineColor", outlineColor);
}

void RTPreSetTextProperty::NameFields(Fields& f) {
    f.Optional("textMesh", textMesh);
    f("landscapeProperty", landscapeProperty);
    f("portraitProperty", portraitProperty);
}

void RTPreSetTextProperty::OnRectTransformRefreshed(IRectTransform&) {
    if (!Has(textMesh, *this)) return;
    // The whole look is written each time, so nothing of the other mode's look remains after the
    // screen turns.
    const TextProperty& look = UseLandscapeView() ? landscapeProperty : portraitProperty;
    textMesh->SetTextanchor(static_cast<TextAnchor>(look.textAnchor));
    textMesh->SetSize(look.charSize);
    textMesh->SetColor(look.charTopColor, look.charBottomColor);
    textMesh->SetEnableOutline(look.showOutline);
    textMesh->SetHighQualityOutline(true);
    textMesh->SetOutLineWidth(look.outlineWidth);
    textMesh->SetOutlineColor(look.outlineColor);
}

void RTSetBoxColliderSize::NameFields(Fields& f) {
    f.Optional("boxCollider", boxCollider);
    InPixels(f, "padding", padding);
}

void RTSetBoxColliderSize::OnRectTransformRefreshed(IRectTransform& rt) {
    if (!Has(boxCollider, *this)) return;
    // The depth is kept, since the rectangle has only two dimensions.
    boxCollider->size = {Inner(rt, padding).x, Inner(rt, padding).y, boxCollider->size.z};
    // A tween item on the collider's object is given the new size as its starting size, so the two
    // agree.
    if (const auto tween = boxCollider->Object().Get<Kit2dUITweenItem>()) tween->SetupStartingSize(boxCollider->size);
}

void RTSetDimmension::NameFields(Fields& f) {
    f.Optional("sprite", sprite);
    InPixels(f, "padding", padding);
    f("x", x);
    f("y", y);
}

void RTSetDimmension::OnRectTransformRefreshed(IRectTransform& rt) {
    if (!Has(sprite, *this)) return;
    const Vector2 wanted = Inner(rt, padding) * PixelsPerUnit, now = sprite->Dimensions();
    // An axis that is switched off keeps its present size. Padding larger than the area gives 0
    // instead of a negative size.
    sprite->SetDimensions({x ? std::max(0.f, wanted.x) : now.x, y ? std::max(0.f, wanted.y) : now.y});
}

// Guards the divisions by the picture's size in the listeners that scale sprites.
static bool HasPicture(const Kit2dSprite& sprite) {
    return sprite.CurrentSprite() && sprite.Dimensions().x > 0 && sprite.Dimensions().y > 0;
}

// Stretches the picture by its scale and leaves its dimensions alone: a picture 100 pixels wide in
// an area of 200 gets a scale of 2. An axis that is switched off keeps its scale.
void RTSetSpriteDimmension::OnRectTransformRefreshed(IRectTransform& rt) {
    if (!Has(sprite, *this) || !HasPicture(*sprite)) return;
    const Vector2 wanted = Inner(rt, padding) * PixelsPerUnit, own = sprite->Dimensions();
    const Vector3 now = sprite->Scale();
    sprite->SetScale({x ? wanted.x / own.x : now.x, y ? wanted.y / own.y : now.y, now.z});
}

void RTSetLocalScale::NameFields(Fields& f) {
    f.Optional("target", target);
    f("landLocalScale", landLocalScale);
    f("portLocalScale", portLocalScale);
}

void RTSetLocalScale::OnRectTransformRefreshed(IRectTransform&) {
    (target ? *target : Object()).SetLocalScale(UseLandscapeView() ? landLocalScale : portLocalScale);
}

void RTSetOverlappingScale::NameFields(Fields& f) {
    f.Optional("sprite", sprite);
    f("doFit", doFit);
    f("fitType", fitType);
    f("fitDir", fitDir);
}

void RTSetOverlappingScale::OnRectTransformRefreshed(IRectTransform& rt) {
    if (!Has(sprite, *this) || !HasPicture(*sprite)) return;
    const auto [a, b] = sprite->Dimensions() / PixelsPerUnit;
    const auto [w, h] = rt.Size;
    // The larger ratio covers the whole rectangle without distortion. A picture of 4 by 2 on a
    // rectangle of 6 by 6 has the ratios 1.5 and 3, so it becomes 12 by 6. Width and Height
    // replace one axis by its exact fit, which may distort the picture.
    const float cover = std::max(w / a, h / b);
    Vector2 scale{fitType == FitType::Width ? w / a : cover, fitType == FitType::Height ? h / b : cover};
    if (fitType == FitType::Native || fitType == FitType::NativePortrait) {
        constexpr Vector2 native = Kit2dCamera::Reference;
        // r is height divided by width of the reference screen, or the reverse for NativePortrait.
        const float r = fitType == FitType::Native ? native.y / native.x : native.x / native.y;
        const bool flatter = h < r * w;
        // The first case is for pictures flatter than the reference shape, which always fit the
        // height. On a rectangle taller than that shape, the horizontal scale stays as if the
        // height were w * r, so the picture is stretched upwards and not enlarged. With r 0.5, a
        // picture of 4 by 1 on 4 by 3 gets the scales 2 and 3. The second case does the same with
        // the axes swapped.
        scale = b / a < r ? Vector2{flatter ? cover : w * r / b, h / b} : Vector2{w / a, flatter ? h / (a * r) : cover};
    }
    sprite->SetScale({scale.x, scale.y, 1});
    // What sticks out of the rectangle is the room for moving the picture. It is 0 on an axis that
    // fits exactly, where the picture stays centred.
    const Vector2 excess{std::max(0.f, a * scale.x - w), std::max(0.f, b * scale.y - h)};
    if (doFit) MoveLocally(Object(), rt.Center + AnchorOffset(fitDir, excess));
}

void RTSetPosition::NameFields(Fields& f) {
    f("useNormalizedPos", useNormalizedPos);
    f("normalizedPos", normalizedPos);
    f("anchor", anchor);
    InPixels(f, "offset", offset);
}

// Applies the new place at once through Refresh; the offset is in world units here, though
// templates give it in pixels.
void RTSetPosition::SetSetting(Anchor newAnchor, float offsetX, float offsetY) {
    anchor = newAnchor;
    offset = {offsetX, offsetY};
    Refresh();
}

void RTSetPosition::OnRectTransformRefreshed(IRectTransform& rt) {
    // Fractions count from the lower left corner, so 0.5 is the centre: 0.75 on a width of 8 gives
    // 2 to the right of it. The offset is added in either mode.
    const Vector2 byFractions{(normalizedPos.x - 0.5f) * rt.Size.x, (normalizedPos.y - 0.5f) * rt.Size.y};
    MoveLocally(Object(), rt.Center + (useNormalizedPos ? byFractions : AnchorOffset(anchor, rt.Size)) + offset);
}

void RTSetProgressBar::NameFields(Fields& f) {
    f.Optional("progressBar", progressBar);
    f("onlyX", onlyX);
}

void RTSetProgressBar::OnRectTransformRefreshed(IRectTransform& rt) {
    if (!Has(progressBar, *this)) return;
    const Vector2 pixels = rt.Size * PixelsPerUnit;
    progressBar->SetFullDimension({pixels.x, onlyX ? progressBar->fullDimension.y : pixels.y});
    // Sets the unchanged value again after the new full size, so the bar is brought in line with
    // it.
    progressBar->SetValue(progressBar->Value());
}

void RTSetScrollVisibleLength::NameFields(Fields& f) {
    f.Optional("scroll", scroll);
    f.Optional("coll", coll);
    f.Optional("clip", clip);
    f("anchor", anchor);
    InPixels(f, "firstMaskOffset", firstMaskOffset);
    InPixels(f, "secondMaskOffset", secondMaskOffset);
}

void RTSetScrollVisibleLength::OnRectTransformRefreshed(IRectTransform& rt) {
    if (!Has(scroll, *this) || !Has(coll, *this) || !scroll->contentContainer) return;
    // Comes first because the matrices used below depend on where this object is.
    MoveLocally(Object(), rt.Center + AnchorOffset(anchor, rt.Size));
    // Converts a point of the node to the part's own coordinates by way of world space, as the
    // clip and the collider may be on other objects.
    const auto seenFrom = [&](const Component& part, Vector2 inNode) {
        return part.Object().Matrix().Inverse().Point(rt.Object().Matrix().Point({inNode.x, inNode.y})).XY();
    };
    const bool vertical = scroll->scrollAxes == Axes::YAxis;
    if (Has(clip, *this)) {
        // Each offset moves only its own edge. With 2 and 0 in a vertical list, the clip grows by
        // 2 and its centre goes up by 1, so the top edge moves out by 2 and the bottom edge stays.
        const float more = firstMaskOffset + secondMaskOffset, shift = (secondMaskOffset - firstMaskOffset) / 2;
        clip->center = seenFrom(*clip, rt.Center + (vertical ? Vector2{0, -shift} : Vector2{shift, 0}));
        clip->size = rt.Size + (vertical ? Vector2{0, more} : Vector2{more, 0});
    }
    // Where there is a reverse container, that one is put back to the origin and the content
    // container is left alone.
    MoveLocally(scroll->m_trReverseContainer ? *scroll->m_trReverseContainer : *scroll->contentContainer, {});
    scroll->SetVisibleAreaLength(vertical ? rt.Size.y : rt.Size.x); // also restores the scroll position
    const Vector2 center = seenFrom(*coll, rt.Center);
    coll->size = {rt.Size.x, rt.Size.y, coll->size.z};
    coll->center = {center.x, center.y, coll->center.z};
}

void RTSetTextMeshField::NameFields(Fields& f) {
    f.Optional("textMesh", textMesh);
    InPixels(f, "padding", padding);
}

void RTSetTextMeshField::OnRectTransformRefreshed(IRectTransform& rt) {
    if (!Has(textMesh, *this)) return;
    const Vector2 area = Inner(rt, padding);
    // Without automatic scaling, the text area is counted in multiples of the text size: 20 units
    // at size 4 give 5.
    textMesh->textArea = textMesh->OverflowOptions() == TextWrapMode::AutoScaling ? area * 10 : area / textMesh->Size();
    MoveLocally(Object(), TextPlace(*textMesh, area));
    // Has to come last, so that the text is rebuilt with the new area.
    textMesh->ForceRebuild();
}

void RTSetVisibleLength::NameFields(Fields& f) { f.Optional("scroll", scroll); }

void RTSetVisibleLength::OnRectTransformRefreshed(IRectTransform& rt) {
    if (!Has(scroll, *this)) return;
    // A scroll area that has a size of its own gets both dimensions; one whose size is zero gets
    // only the length along its axis.
    if (scroll->Size() != Vector2{}) scroll->SetSize(rt.Size);
    else scroll->SetVisibleAreaLength(scroll->scrollAxes == Axes::YAxis ? rt.Size.y : rt.Size.x);
}
