#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;
class SlotListUI;
class UserItemData;

struct GamePopup_OptionChangerUI : ScreenRequest {
    explicit GamePopup_OptionChangerUI(std::shared_ptr<UserItemData> optionChanger);
    std::shared_ptr<UserItemData> optionChanger;
};

/// An option or socket that can be changed.
class OptionChangerComponent : public Component {
public:
    Ref<CustomTextMesh> textOption;
    Ref<CommonButton> btnChanger;
    void NameFields(Fields& f) override;
};

/// Changes an item's options or sockets with one of four items: the player selects the item to change, sees what will
/// happen, and confirms.
class OptionChangerUI : public OrvaneUIPopup {
public:
    using Item = std::shared_ptr<UserItemData>;
    void SetScreen(const OpenRequest& data) override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    struct Kind;
    static const Kind& KindOf(const UserItemData& optionChanger);
    void OnClickSlot(const Item& item);
    void ShowAll();
    void ShowRows();
    void Ask(int index);
    void ShowResult();

    const Kind* kind = nullptr;
    Item optionChanger, selectedItem, baseItem; // baseItem: a copy of the selected item before the change
    int chosen = 0;
    std::string chosenOption;

    Ref<SlotListUI> listUI;
    Ref<SceneObject> randomView, selectView;
    Ref<CustomTextMesh> title, mainText, textInfo, textOption, textMain;
    Ref<CommonButton> btnYes;
    std::vector<Ref<OptionChangerComponent>> rows;
};
