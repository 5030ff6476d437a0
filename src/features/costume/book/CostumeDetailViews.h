#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"
#include "features/items/use/panel/CommonDetailEvent.h"

class UserItemData;
struct ItemGameData;

// The costume views of the item detail panel.

class Item_Detail_Costume_Info : public Component {
public:
    void Init(std::shared_ptr<UserItemData> item) { PENDING("the details of costumes"); }
};

class Item_Detail_Costume_Set : public Component {
public:
    void Init(std::shared_ptr<UserItemData> item) { PENDING("the details of costume sets"); }
    void Release() {}
};

/// A look of the costume book on a model of the playing character, in place of the panel's details.
class CostumePreviewUI : public Component {
public:
    enum class PreviewType : int { Player, Other };
    struct ViewSetting {
        PreviewType ViewType = PreviewType::Player;
        const ItemGameData* EquipItem = nullptr;
        int16_t Color = 0;
        E_COSTUME_CHANGE_ORDER CurActionType{};
        std::function<void(E_COSTUME_CHANGE_ORDER order, int16_t appearId, uint8_t itemType)> OnClick;
        std::function<void()> OnClose;
    };
    void Init() {}
    void Show(const ViewSetting& viewSetting) { PENDING("the costume preview"); }
};
