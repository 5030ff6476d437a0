#include "features/marriage/ui/LinkedBagList.h"

#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/ui/framework/layout/GrowsUpright.h"
#include "ground/ui/framework/layout/UprightPlace.h"
#include "ground/ui/framework/manager/UIControlType.h"

Ref<PopupInventoryListUI> LinkedBagList::Open(Ref<OrvaneUIControl> window, const std::vector<int>& items,
                                              PopupInventoryListUI::OnSelect onSelect, bool isPlain) {
    constexpr Vector3 toTheRight{21.5f, 0, 0};
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_INVENTORY_LIST);
    request->Put("showItems", items);
    request->Put("alreadySelectedUserItems", std::vector<int64_t>());
    request->Put("OnSelectItem", std::move(onSelect));
    if (isPlain) request->Put("VIEW_SETTING", PopupInventoryListUI::ViewSetting{false, false, false});
    const auto list = As<PopupInventoryListUI>(OrvaneUIManager::OpenUIControl(request));
    if (!list) return nullptr;
    list->Object().Find("Blind")->SetActive(false); // the window already has a dark background
    const auto panel = list->Object().Find("Panel");
    panel->SetLocalPosition(panel->LocalPosition() + toTheRight);
    const auto below = panel->Add<UprightPlace>(); // in portrait, the window and the list each have half of the screen
    below->at = {};
    below->up = -0.25f;
    panel->Get<GrowsUpright>()->share = 0.5f;
    list->OnClose.Add(window.Get(), [window] { window->CloseIfNotDestoried(); });
    return list;
}

void LinkedBagList::Close(Ref<OrvaneUIControl>& list) {
    const auto closed = std::exchange(list, nullptr);
    if (!closed || closed->isDestroyed()) return;
    closed->OnClose.Clear();
    closed->Close();
}

std::vector<int> LinkedBagList::IdsOfType(int itemType) {
    std::vector<int> ids;
    for (const ItemGameData* each : ItemDataManager::Instance()->GetItemByType(ItemBaseType{itemType}))
        ids.push_back(each->m_nId);
    return ids;
}
