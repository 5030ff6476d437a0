#include "ground/ui/framework/manager/UIScreen.h"

#include "ground/ui/framework/manager/UIControlType.h"

#define SCREEN(name, key, type) {key, #name, UIControlType::type},
DEFINE_ENUM_WITH(UIScreen, UI_SCREENS, SCREEN)
