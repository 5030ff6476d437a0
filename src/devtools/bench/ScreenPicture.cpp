/*
 * Builds a textured rectangle from a part given in pixels and hangs it on a new node in the centre
 * of the screen.
 */
#include "devtools/bench/ScreenPicture.h"

#include "devtools/bench/Piece.h"
#include "engine/draw/Screen.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

Ref<MeshRenderer> ShowOnScreen(const std::string& name, Rect part, std::shared_ptr<Material> material) {
    const Rect screen = OrvaneUIManager::Instance()->uiCamera->ScreenExtents();
    const float unit = screen.width / static_cast<float>(Screen::Width()); // world units per pixel
    // Moves the origin from the lower left corner to the centre: if 1000 pixels span 10 units,
    // unit is 0.01 and part.x = 200 gives left = -5 + 2 = -3. The same unit serves for y, so
    // pixels count as square.
    const float left = screen.width / -2 + part.x * unit, bottom = screen.height / -2 + part.y * unit;
    const float right = left + part.width * unit, top = bottom + part.height * unit;

    const auto picture = MakeScreenNode(name)->Add<MeshRenderer>();
    picture->mesh = std::make_shared<Mesh>(name);
    const Vector3 corners[] = {{left, bottom}, {right, bottom}, {right, top}, {left, top}};
    picture->mesh->SetVertices(corners);
    picture->mesh->SetTextureCoordinates(std::array{Vector2{0, 0}, Vector2{1, 0}, Vector2{1, 1}, Vector2{0, 1}});
    picture->mesh->SetTriangles(std::array{0, 1, 2, 0, 2, 3});
    picture->SetSharedMaterial(std::move(material));
    return picture;
}
