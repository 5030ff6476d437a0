#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonSlot;
class Kit2dUIScrollableArea;
class Kit2dUIToggleButtonGroup;

/// Opens the list of possible rewards of a party dungeon.
struct Game_Popup_DungeonReward : ScreenRequest {
    explicit Game_Popup_DungeonReward(int dungeonID)
        : ScreenRequest(UIScreen::GAME_POPUP_DUNGEON_REWARD), dungeonID(dungeonID) {}
    int dungeonID;
};

/// The possible drops of a party dungeon: items, and pets on the second tab.
class DungeonRewardPopupUI : public OrvaneUIPopup {
public:
    void OnWake() override;
    void SetScreen(const OpenRequest& data) override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    struct DropData {
        uint8_t itemType; // an E_GIFT_TYPE
        int itemID;
    };
    void SetTabs(int selectIndex);
    std::vector<DropData> dropDataList;
    std::vector<Ref<CommonSlot>> slots;
    std::unique_ptr<RequestGuard> asking; // request for the dungeon shown
    Ref<Kit2dUIToggleButtonGroup> Tabs;
    Ref<Kit2dUIScrollableArea> ItemScrollArea;
};
