/*
 * Places an overlay picture on the screen, or within a camera's area, once at the start. If tile
 * map settings are used, the overlay is first cut out of the raw mini map; after that its size is
 * chosen and the final rectangle is computed and shown.
 */
#include "devtools/maps/RelativeGUIPosition.h"

#include "devtools/bench/ScreenPicture.h"
#include "engine/Fields.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"

COMPONENT(RelativeGUIPosition);

void RelativeGUIPosition::NameFields(Fields& f) {
    f.Optional("targetCamera", targetCamera);
    f("relativeX", relativeX);
    f("relativeY", relativeY);
    f("relativeSizeX", relativeSizeX);
    f("relativeSizeY", relativeSizeY);
    f("useTextureSize", useTextureSize);
    f("useTileMapSettings", useTileMapSettings);
    f.Optional("mapData", mapData);
}

void RelativeGUIPosition::OnStart() {
    const Rect screen = targetCamera
                            ? targetCamera->PixelRect()
                            : Rect{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    // Must come before the size is chosen, since it replaces the overlay. The part is two pixels
    // wide for each cell and one pixel high.
    if (useTileMapSettings && mapData && rawMiniMap) ShowMapPart(2 * mapData->width, mapData->height);
    Vector2 size{relativeSizeX * screen.width, relativeSizeY * screen.height};
    // The overlay's own size wins over the relative size, which remains in use if there is no
    // overlay.
    if ((useTextureSize || useTileMapSettings) && overlay)
        size = {static_cast<float>(overlay->Width()), static_cast<float>(overlay->Height())};
    pixelInset = {relativeX * screen.width, relativeY * screen.height, size.x, size.y};
    if (overlay) ShowOnScreen("RelativeGUIPosition", pixelInset, std::make_shared<Material>("Sprite", overlay));
}

void RelativeGUIPosition::ShowMapPart(int width, int height) {
    const Picture raw = rawMiniMap->Pixels();
    Picture part(width, height);
    // With a height of 100, from is 155, and raw rows 155 to 254 become rows 0 to 99.
    const int from = 255 - height;
    // A height above 255 makes from negative; 300 gives -45, so copying starts at row 45 of the
    // part.
    for (int y = std::max(0, -from); y < height && from + y < raw.height; y++)
        for (int x = 0; x < std::min(width, raw.width); x++) part.At(x, y) = raw.At(x, from + y);
    overlay = std::make_shared<Texture>(std::move(part));
}
