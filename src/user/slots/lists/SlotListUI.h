#pragma once
#include "ground/ui/framework/windows/OrvaneUIBase.h"
#include "user/slots/CommonSlot.h"

class CustomTextMesh;
class Kit2dUIScrollableArea;
class Kit2dUIToggleButtonGroup;
class MyUILayout;
class OrvaneUIWidget;

/// A part of a window: slots with tabs above them, and two bars with widgets. Only its owner changes the tab and the
/// contents.
class SlotListUI : public OrvaneUIBase {
public:
    using Data = CommonSlot::Showable;
    std::function<void(Data)> onClickSlot;
    std::function<void(int)> onChangeTab; // called with the current tab, then with the new one
    std::function<void()> onEmptyList, onClickEmptyNotiButton, onClickCloseButton;

    void SetActiveCloseButton(bool value);
    void SetTabViews(const std::vector<std::string>& tabNames);
    void SetTab(int index);
    /// Applies from the next SetShowingSlots on.
    void SetEmptyNotificationSetting(bool value, const std::string& notification, bool showButton,
                                     const std::string& buttonLabel);
    void SetShowingSlots(const std::vector<Data>& items, int minimumSlotCount, bool saveScrollPos = false);
    const std::vector<Ref<CommonSlot>>& SlotList() const { return slots; }

    // Ignored if the data isn't shown.
    void ChangeSelection(const Data& data, bool value);
    void SetNewIcon(const Data& data, bool value);
    void RefreshSlot(const Data& data);

    // widgetPos: 0 is the left bar, all others are the right one
    void AddWidget(int widgetPos, Ref<OrvaneUIWidget> widget);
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
