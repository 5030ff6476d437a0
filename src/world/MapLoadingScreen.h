#pragma once
#include "engine/Component.h"

/// The page that hides the screen while a map or a scene is loaded.
class MapLoadingScreen : public Component {
public:
    void Init();
    void Show(bool isShow);
};
