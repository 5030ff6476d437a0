#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class CustomTextMesh;
class Kit2dSprite;
class UserItemData;
struct ItemGameData;
struct OptionGameData;

/// Asks before an item or a socket piece takes the place of another. `preItem` and `option` may be absent.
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

/// What the change does: the options now and then, and the battle power.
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
