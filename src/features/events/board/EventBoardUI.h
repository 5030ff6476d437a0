#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "user/requests/IShop.h"

class CustomTextMesh;
class EventBoardWindow;
class Kit2dUIItem;
class Kit2dUIScrollableArea;
struct EventData;

/// An event in the board's list.
class EventBoardListSlot : public Component {
public:
    std::shared_ptr<EventData> Data;
    std::function<void(Ref<EventBoardListSlot>)> click;

    void Init(std::shared_ptr<EventData> data);
    void OnClickEvent();
    void SetChosen(bool on);
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> title;
    Ref<SceneObject> newIcon, upBg, downBg;
    Ref<Kit2dUIItem> uiItem;
};

/// The event board: a list of the server's events, and the page of the selected one. Pages are created when first
/// selected; the table `pages` in the .cpp defines the template for each kind.
class EventBoardUI : public OrvaneUIPopup, public IShop {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void Close() override;
    /// Selects an event by its number (not a real ShopTabType), immediately or when the list has loaded.
    void ChangeShop(ShopTabType eventSeq) override;
    void NameFields(Fields& f) override;

private:
    void InitEventSlot();
    void SlotClickEvent(Ref<EventBoardListSlot> slot);
    Ref<EventBoardWindow> GetSlotWindow(const std::shared_ptr<EventData>& data);
    void SetCurEventDays(const EventData& data);
    void ShowDays(const std::string& text);
    void ReservedChangeShop();

    std::vector<Ref<EventBoardListSlot>> eventSlotList;
    std::vector<Ref<EventBoardWindow>> eventWindowList;
    Ref<EventBoardListSlot> curSlot;
    Ref<EventBoardWindow> curWindow;
    int reservedChangeShopId = -1;

    Ref<CustomTextMesh> days, noEvent;
    Ref<EventBoardListSlot> slotTemplate;
    Ref<Kit2dUIScrollableArea> scroll;
    Ref<SceneObject> windowsRoot;
};
