#include "ground/ui/framework/manager/Reading.h"

#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

bool IsReading(const std::function<bool(const OrvaneUIControl&)>& isNoMatter) {
    const auto isRead = [&](const Ref<OrvaneUIControl>& window) {
        return window && window->IsActive() && window->UIType != UIControlType::PORTRAIT_CHATTING_POPUP_UI &&
               !(isNoMatter && isNoMatter(*window));
    };
    const auto windows = OrvaneUIManager::Instance();
    return std::ranges::any_of(windows->ItemList(OrvaneUIManager::normal), isRead) ||
           std::ranges::any_of(windows->SystemUIItemList(), isRead);
}
