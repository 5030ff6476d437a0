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

/// How the panel previews a look of the costume book.
struct CostumePreviewSetting {
    enum class PreviewType : int { Player, Other };
    PreviewType ViewType = PreviewType::Player;
    const ItemGameData* EquipItem = nullptr;
    int16_t Color = 0;                      // for the player's own
    E_COSTUME_CHANGE_ORDER CurActionType{}; // decided by the preview
    /// After the server's answer, whatever it was.
    std::function<void(E_COSTUME_CHANGE_ORDER order, int16_t appearId, uint8_t itemType)> OnClick;
    std::function<void()> OnClose; // after that; the panel itself tells when it is closed
};

/// What the panel shows: one of these.
struct DetailSubject {
    std::shared_ptr<UserItemData> charItem;
    std::shared_ptr<UserPetData> userPet;
    std::shared_ptr<FurnitureInvenData> furniture;
    CostumePreviewSetting look;
};

/// A page of the panel, behind a tab. It stands with the feature that it tells of, and CommonDetail.json names it.
/// What it asks of the window that shows the panel goes through CommonDetail::Tell.
class DetailPage : public Component {
public:
    virtual void Show(const DetailSubject& subject, const CommonDetailViewSetting& setting) = 0;
    virtual void Refresh() {} // after a change of what it shows
    virtual void Release() {} // the panel hides: slots go back to their pool
};
