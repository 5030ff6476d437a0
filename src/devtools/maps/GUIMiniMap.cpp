/*
 * Shows a camera's render texture as a mini map in a corner of the screen. OnStart first settles
 * the texture, then derives GUIRect from its size, and only then shows the picture and adds the
 * optional button, since both of these are placed by GUIRect.
 */
#include "devtools/bench/ScreenPicture.h"
#include "devtools/maps/MiniMapGenerator.h"
#include "engine/Fields.h"
#include "engine/draw/Screen.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/Debugs.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(GUIMiniMap);

static constexpr float Margin = 10;

void GUIMiniMap::NameFields(Fields& f) {
    f("renderMaterial", renderMaterial);
    f("renderTexture", renderTexture);
    f("scale", scale);
    f("adaptToScreenSize", adaptToScreenSize);
    f("screenToMapRatio", screenToMapRatio);
    f("GUICamera", GUICamera);
    f("drawBox", drawBox);
}

void GUIMiniMap::OnStart() {
    const auto screenWidth = static_cast<float>(Screen::Width()), screenHeight = static_cast<float>(Screen::Height());
    // Without this, the texture and the material must already be set in the scene, as both are
    // used below.
    if (adaptToScreenSize) {
        // With a screen of 1920 x 1080 and a ratio of 5, the texture has 384 x 216 pixels.
        renderTexture = std::make_shared<RenderTexture>(static_cast<int>(screenWidth / screenToMapRatio),
                                                        static_cast<int>(screenHeight / screenToMapRatio));
        GUICamera->target = renderTexture;
        GUICamera->Draw();
        renderMaterial = std::make_shared<Material>("Sprite"); // this shader draws both sides
        renderMaterial->SetColor("_Color", {0, 0, 0});
    }
    const float width = static_cast<float>(renderTexture->Width()) * scale;
    // In the same example with scale 1, x is 1920 - 384 - 10 = 1526 and y is 10.
    GUIRect = {screenWidth - width - Margin, Margin, width, static_cast<float>(renderTexture->Height()) * scale};
    ShowPicture();
    if (!drawBox) return;
    // The button's area is given in fractions of the screen, not in pixels.
    const Rect part{GUIRect.x / screenWidth, GUIRect.y / screenHeight, GUIRect.width / screenWidth,
                    GUIRect.height / screenHeight};
    buttons.Add(part, "", [] { Debugs::Log("pressed"); })->m_spriteButton->SetAlpha(0);
}

void GUIMiniMap::ShowPicture() {
    renderMaterial->SetMainTexture(renderTexture);
    // Converts from a distance below the top edge to one above the bottom edge: 1080 - 10 - 216 =
    // 854.
    const float bottom = static_cast<float>(Screen::Height()) - GUIRect.y - GUIRect.height;
    ShowOnScreen("GUIMiniMap", {GUIRect.x, bottom, GUIRect.width, GUIRect.height}, renderMaterial);
}
