#include "game/hud/menu/OpenFromHud.h"

#include "app/patch/bundles/BundlePatchManager.h"
#include "engine/Pending.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/manager/UIScreen.h"

static bool IsBuilt(const UIControlType* type) {
    const auto bundles = BundlePatchManager::Instance();
    return bundles->ResourcesLoad<SceneObject>(AssetBundleSubName::PublicUi::BundleNames(), type->Value, true) ||
           PENDING("windows behind the display's buttons", false);
}

Ref<OrvaneUIControl> OpenFromHud(const UIControlType* type, int npcNo) {
    return IsBuilt(type) ? OrvaneUIManager::OpenUIControl(type, npcNo) : nullptr;
}

Ref<OrvaneUIControl> OpenFromHud(const UIScreen* screen) { return OpenFromHud(std::make_shared<UICreateData>(screen)); }

Ref<OrvaneUIControl> OpenFromHud(const OpenRequest& request, int npcNo) {
    return IsBuilt(request->screen->uiType) ? OrvaneUIManager::OpenUIControl(request, npcNo) : nullptr;
}
