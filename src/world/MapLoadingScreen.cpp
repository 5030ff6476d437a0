/*
 * Shows or hides the loading page by switching its scene object on or off.
 */
#include "world/MapLoadingScreen.h"

#include "engine/Pending.h"
#include "engine/SceneObject.h"

COMPONENT(MapLoadingScreen);

void MapLoadingScreen::Init() { PENDING("version text of the loading page"); }
void MapLoadingScreen::Show(bool isShow) { PENDING("contents of the loading page", Object().SetActive(isShow)); }
