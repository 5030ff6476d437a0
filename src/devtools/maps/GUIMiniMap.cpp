#include "devtools/bench/Piece.h"
#include "devtools/maps/MiniMapGenerator.h"
#include "engine/Fields.h"
#include "engine/draw/MeshRenderer.h"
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
    if (adaptToScreenSize) {
        renderTexture = std::make_shared<RenderTexture>(static_cast<int>(screenWidth / screenToMapRatio),
                                                        static_cast<int>(screenHeight / screenToMapRatio));
        GUICamera->target = renderTexture;
        GUICamera->Draw();
        renderMaterial = std::make_shared<Material>("Sprite"); // it shows from both sides
        renderMaterial->SetColor("_Color", {0, 0, 0});
    }
    const float width = static_cast<float>(renderTexture->Width()) * scale;
    GUIRect = {screenWidth - width - Margin, Margin, width, static_cast<float>(renderTexture->Height()) * scale};
    ShowPicture();
    if (!drawBox) return;
    const Rect part{GUIRect.x / screenWidth, GUIRect.y / screenHeight, GUIRect.width / screenWidth,
                    GUIRect.height / screenHeight};
    buttons.Add(part, "", [] { Debugs::Log("pressed"); })->m_spriteButton->SetAlpha(0);
}

void GUIMiniMap::ShowPicture() {
    const Rect screen = OrvaneUIManager::Instance()->uiCamera->ScreenExtents();
    const float unit = screen.width / static_cast<float>(Screen::Width()); // to a pixel
    const float left = screen.width / -2 + GUIRect.x * unit, top = screen.height / 2 - GUIRect.y * unit;
    const float right = left + GUIRect.width * unit, bottom = top - GUIRect.height * unit;

    renderMaterial->SetMainTexture(renderTexture);
    const auto picture = MakeScreenNode("GUIMiniMap")->Add<MeshRenderer>();
    picture->mesh = std::make_shared<Mesh>("GUIMiniMap");
    const Vector3 corners[] = {{left, bottom}, {right, bottom}, {right, top}, {left, top}};
    picture->mesh->SetVertices(corners);
    picture->mesh->SetTextureCoordinates(std::array{Vector2{0, 0}, Vector2{1, 0}, Vector2{1, 1}, Vector2{0, 1}});
    picture->mesh->SetTriangles(std::array{0, 1, 2, 0, 2, 3});
    picture->SetSharedMaterial(renderMaterial);
}
