#pragma once
#include "engine/Component.h"
#include "features/detail/CommonDetailViewSetting.h"
#include "user/account/CostumeBookService.h"

#include <cstdint>
#include <functional>
#include <memory>

class FurnitureInvenData;
class UserItemData;
class UserPetData;
struct ItemGameData;

/// How the panel previews a look from the costume book.
struct CostumePreviewSetting {
    enum class PreviewType : int { Player, Other };
    PreviewType ViewType = PreviewType::Player;
    const ItemGameData* EquipItem = nullptr;
    int16_t Color = 0;                      // the look's dye; only set if the player owns the look
    E_COSTUME_CHANGE_ORDER CurActionType{}; // set by the preview
    /// Called after the server's reply, even if the reply is an error.
    std::function<void(E_COSTUME_CHANGE_ORDER order, int16_t appearId, uint8_t itemType)> OnClick;
    // called after OnClick; if the whole panel is closed, the window gets a CommonDetailEvent instead
    std::function<void()> OnClose;
};

/// What the panel shows. Exactly one member is set.
struct DetailSubject {
    std::shared_ptr<UserItemData> charItem;
    std::shared_ptr<UserPetData> userPet;
    std::shared_ptr<FurnitureInvenData> furniture;
    CostumePreviewSetting look;
};

/// A page of the panel, behind a tab. The code is in the feature that the page is about, and CommonDetail.json names
/// it. It sends requests to the window that shows the panel through CommonDetail::Tell.
class DetailPage : public Component {
public:
    virtual void Show(const DetailSubject& subject, const CommonDetailViewSetting& setting) = 0;
    virtual void Refresh() {} // called after the shown item has changed
    virtual void Release() {} // called when the panel is hidden: returns slots to their pool
};
