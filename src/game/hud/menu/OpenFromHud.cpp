#include "game/hud/menu/OpenFromHud.h"

#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/manager/UIScreen.h"

Ref<OrvaneUIControl> OpenFromHud(const UIControlType* type, int npcNo) { return OrvaneUIManager::OpenUIControl(type, npcNo); }

Ref<OrvaneUIControl> OpenFromHud(const UIScreen* screen) { return OpenFromHud(std::make_shared<UICreateData>(screen)); }

Ref<OrvaneUIControl> OpenFromHud(const OpenRequest& request, int npcNo) {
    return OrvaneUIManager::OpenUIControl(request, npcNo);
}
