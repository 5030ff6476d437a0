#include "ground/ui/framework/helpers/ExpandDimensionToScreen.h"

#include "engine/BoxCollider.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(ExpandDimensionToScreen);
COMPONENT(ExpandDimensionToScreenScaleFactor);

void ExpandDimensionToScreenScaleFactor::NameFields(Fields& f) { f("heightScaleFactor", heightScaleFactor); }

float ExpandDimensionToScreenScaleFactor::HeightScaleFactor() const {
    return ScreenWrapper::UseLandscapeView() ? heightScaleFactor : 1;
}

void ExpandDimensionToScreen::NameFields(Fields& f) {
    f.Optional("sprite", sprite);
    f.Optional("boxCollider", boxCollider);
    f("nativeOnPortrait", nativeOnPortrait);
    f.Optional("ScaleFactor", ScaleFactor);
}

void ExpandDimensionToScreen::OnEnable() {
    if (!ScaleFactor) ScaleFactor = Object().Get<ExpandDimensionToScreenScaleFactor>();
    camera = OrvaneUIManager::Instance()->uiCamera;
    camera->OnScreenExtentsChange.Add(this,
                                      [this](Rect, Rect gameScreenExtent, Rect, Rect) { Cover(gameScreenExtent); });
    UpdateScreen();
}

void ExpandDimensionToScreen::OnDisable() {
    if (camera) camera->OnScreenExtentsChange.RemoveOwner(this);
}

void ExpandDimensionToScreen::OnLateFrame() {
    if (Object().WorldScale() != scale) UpdateScreen();
}

void ExpandDimensionToScreen::UpdateScreen() {
    if (camera) Cover(camera->GetScreenRect(nativeOnPortrait ? RectSize::NativeOnPortrait : RectSize::OrvaneScreen));
}

void ExpandDimensionToScreen::Cover(Rect screen) {
    const float k = GetHeightScale();
    scale = Object().WorldScale();
    if (As<Kit2dTiledSprite>(sprite))
        return sprite->SetDimensions(Vector2{screen.width, screen.height * k} * PixelsPerUnit);
    if (scale.x == 0 || scale.y == 0) return;
    const Vector2 wanted{screen.width / scale.x, screen.height / scale.y};
    if (const Vector2 own = sprite ? sprite->Dimensions() / PixelsPerUnit : Vector2{}; own.x > 0 && own.y > 0)
        sprite->SetScale({wanted.x / own.x, k * wanted.y / own.y, sprite->Scale().z});
    if (!boxCollider) return;
    if (!authoredSize) authoredSize = boxCollider->size;
    boxCollider->size = {std::max(authoredSize->x, wanted.x), std::max(authoredSize->y, wanted.y) * k, authoredSize->z};
}
