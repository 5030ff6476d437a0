#pragma once
#include "ground/ui/framework/windows/OrvaneUIBase.h"
#include "user/slots/CommonSlot.h"

class CustomTextMesh;
class Kit2dUIScrollableArea;
class Kit2dUIToggleButtonGroup;
class MyUILayout;
class OrvaneUIWidget;

/// A part of a window: slots under tabs, with two bars of widgets. Only its owner changes its tab and its content.
class SlotListUI : public OrvaneUIBase {
public:
    using Data = CommonSlot::Showable;
    std::function<void(Data)> onClickSlot;
    std::function<void(int)> onChangeTab; // hears of the current tab first, then of the chosen one
    std::function<void()> onEmptyList, onClickEmptyNotiButton, onClickCloseButton;

    void SetActiveCloseButton(bool value);
    void SetTabViews(const std::vector<std::string>& tabNames);
    void SetTab(int index);
    /// From the next fill on.
    void SetEmptyNotificationSetting(bool value, const std::string& notification, bool showButton,
                                     const std::string& buttonLabel);
    void SetShowingSlots(const std::vector<Data>& items, int minimumSlotCount, bool saveScrollPos = false);
    const std::vector<Ref<CommonSlot>>& SlotList() const { return slots; }

    // What isn't shown is passed over.
    void ChangeSelection(const Data& data, bool value);
    void SetNewIcon(const Data& data, bool value);
    void RefreshSlot(const Data& data);

    void AddWidget(int widgetPos, Ref<OrvaneUIWidget> widget); // 0 is the left bar
    void SetActiveWidget(int id, bool value);
    void RefreshWidgetLayout();

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnDestroy() override;

private:
    void Fill(const std::vector<Data>& items, int minimumSlotCount);
    void Show(CommonSlot& slot, const Data& data);
    Ref<CommonSlot> SlotOf(const Data& data) const;
    void TabChosen();

    float tabWidth = 0, tabSpace = 0;
    Ref<Kit2dUIToggleButtonGroup> tab;
    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<MyUILayout> leftWidgetContainer, rightWidgetContainer;
    Ref<CustomTextMesh> emptyNotificationText, emptyNotificationButtonLabel;
    Ref<Kit2dUIItem> emptyNotificationButton, closeButton;
    std::vector<Ref<OrvaneUIWidget>> widgetList;
    std::vector<Ref<CommonSlot>> slots;
    int curTabIndex = 0;
    bool showEmptyNoti = false, showEmptyNotiWithButton = false, settingTabs = false;
};
