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

/// The board of the server's events: a list, and the page of the chosen one. Pages are made when they are first chosen;
/// a row of `pages` in the .cpp says which template serves a kind.
class EventBoardUI : public OrvaneUIPopup, public IShop {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void Close() override;
    /// Chooses the event of that number, which stands in for a tab, at once or when the list has come.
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
