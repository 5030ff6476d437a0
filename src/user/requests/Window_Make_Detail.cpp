#include "user/requests/Window_Make_Detail.h"

#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

Window_Make_Detail::Window_Make_Detail(const ItemGameData* item)
    : ScreenRequest(UIScreen::WINDOW_MAKE_DETAIL), m_Data(item) {}

Ref<OrvaneUIPopup> Window_Make_Detail::Open(const ItemGameData* item) {
    if (!item || MakeDataManager::Instance()->GetMakeDataListToCraft(item->m_nId).empty()) return nullptr;
    return As<OrvaneUIPopup>(OrvaneUIManager::OpenUIControl(std::make_shared<Window_Make_Detail>(item)));
}
