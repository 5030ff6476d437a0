#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class CustomTextMesh;
class Kit2dSprite;
class UserItemData;
struct ItemGameData;
struct OptionGameData;

/// Asks the player before an item or a socket piece replaces another. `preItem` and `option` may be null.
struct CommonPopup_ItemEnchant : UICreateData {
    enum class itemType : int { weapen, puzzle };
    CommonPopup_ItemEnchant(std::shared_ptr<UserItemData> item, const ItemGameData* preItem, itemType type,
                            std::function<void()> OnClick, const OptionGameData* option = nullptr)
        : item(std::move(item)), preItem(preItem), OnClick(std::move(OnClick)), type(type), option(option) {}
    std::shared_ptr<UserItemData> item;
    const ItemGameData* preItem;
    std::function<void()> OnClick;
    itemType type;
    const OptionGameData* option;
};

/// Shows the effect of the change: the options before and after, and the battle power.
class CommonPopupItemEnchant : public OrvaneUIControl {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    using Request = CommonPopup_ItemEnchant;
    std::string OptionNow() const;
    std::string OptionsThen() const;
    int PowerChange() const;
    void OnClickOK();

    std::shared_ptr<Request> request;
    Ref<CustomTextMesh> titleTMesh, warningTMesh, nowOptionTMesh, changeOptionTMesh, battleTMesh;
    Ref<SceneObject> battleLine;
    Ref<Kit2dSprite> arrowSprite;
};
