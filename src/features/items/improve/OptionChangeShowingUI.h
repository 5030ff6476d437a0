/*
 * Declares the request for the comparison popup and the popup itself. SetScreen copies the
 * callbacks and the item out of the request, so that the buttons can use them later.
 */
#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

#include <functional>

class CustomTextMesh;
class Kit2dSprite;
class UserItemData;
class UserPetData;

/// Opens GAME_POPUP_SHOWOPTIONCHANGE. Both callbacks are optional; the first receives the item.
struct Game_Popup_ItemOptionChange : UICreateData {
    Game_Popup_ItemOptionChange(std::shared_ptr<UserPetData> petData, std::shared_ptr<UserItemData> itemData2,
                                std::function<void(std::shared_ptr<UserItemData>)> onOk, std::function<void()> onClose)
        : petData(petData), itemData2(itemData2), onOk(std::move(onOk)), onClose(std::move(onClose)) {}
    // Neither pointer may be null, because SetScreen dereferences both. A pet without a weapon is
    // passed as a pet whose m_nItemId is 0.
    std::shared_ptr<UserPetData> petData;
    std::shared_ptr<UserItemData> itemData2;
    std::function<void(std::shared_ptr<UserItemData>)> onOk;
    std::function<void()> onClose;
};

/// Compares a pet's weapon with another one before the player swaps them.
class OptionChangeShowingUI : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void Show(const UserPetData& pet, const UserItemData& after);
    void OkEventHandler();
    void CloseEventHandler();

    std::function<void(std::shared_ptr<UserItemData>)> okEventHandler;
    std::function<void()> closeEventHandler;
    std::shared_ptr<UserItemData> targetItem;
    // `before` and the texts ending in 1 belong to the pet's present weapon. Those ending in 2
    // belong to the new one, which alone has arrows.
    Ref<SceneObject> before;
    Ref<CustomTextMesh> attackText1, optionText1, attackText2, optionText2;
    Ref<Kit2dSprite> attackTextIcon2, optionTextIcon2;
};
