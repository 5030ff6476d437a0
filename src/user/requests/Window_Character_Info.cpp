#include "user/requests/Window_Character_Info.h"

#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIScreen.h"

Window_Character_Info::Window_Character_Info(int tabIdx, bool useCameraEffect)
    : ScreenRequest(UIScreen::WINDOW_CHARACTER_INFO), tabIdx(tabIdx), useCameraEffect(useCameraEffect) {}

Ref<OrvaneUIControl> Window_Character_Info::Open(int tabIdx, bool useCameraEffect) {
    return OrvaneUIManager::OpenUIControl(std::make_shared<Window_Character_Info>(tabIdx, useCameraEffect));
}
