#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dUIItem;
class UserItemData;

/// Asks the player how many of an owned item to use. The caller must close it.
///     const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_ITEM_SELECTION_UI);
///     request->Put("item", item);
///     request->Put("MaxCountManager", std::function([](int itemId) { return 20; })); // the most that can be used
///     request->Put("UILabel", caption);
///     request->Put("SUIEH", ItemSelectionUI::Handler([](auto item, int count) { ... })); // null and 0: closed
class ItemSelectionUI : public OrvaneUIPopup {
public:
    using Item = std::shared_ptr<UserItemData>;
    using Handler = std::function<void(Item, int)>;
    enum class Event : int { Minus, Plus, Close, Submit, Max };

    void ViewEventHandler(Event event);

    void SetScreen(const OpenRequest& data) override;
    void OnWake() override;
    void OnFrame() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void Press(Event event);
    void Release(Event event);

    Item selectedItem;
    int nowSelectedCount = 0, maxCount = 0;
    Handler uiEventHandler;

    Ref<CustomTextMesh> popupLabel, selectedCountText;
    Ref<SceneObject> slotContainer;
    Ref<Kit2dUIItem> closeButton, submitButton, minusButton, plusButton, maxButton;
    Ref<CommonSlot> slot;
    float tol = 0.5f, changePerSec = 20; // seconds until a held button repeats, and repeats per second
    std::optional<Event> pressedButtonEvent;
    float pressingTime = 0, fastInputTimer = 0;
};
