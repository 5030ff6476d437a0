#pragma once
#include "engine/DateTime.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
class GiftSlots;
class Kit2dSprite;
class Kit2dUIScrollableArea;
struct DailyRewardEventData;
struct GiftData;

/// A day in the list of a LoginGiftUI.
class LoginGiftSlot : public Component {
public:
    void SetData(int day, const GiftData& gift, bool isReceived);
    void NameFields(Fields& f) override;

private:
    Ref<GiftSlots> reward;
    Ref<CustomTextMesh> dayText, rewardName;
    Ref<SceneObject> receivedMask;
};

/// Base class for windows with an event's login gifts, one per day; the last one is shown separately. Gifts with a tick
/// have already been sent by mail. Used by DailyBonusUI and AllocationUI.
class LoginGiftUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

    static std::string ParseDateLimitString(DateTime start, DateTime end); // for example "2019.3.5 ~ 2019.3.19"
    static std::string TimeLeft(TimeSpan left);

protected:
    virtual void Request() = 0; // must request the event's data, and then call Render
    virtual std::string EndText() const;
    /// If there are no gifts, closes the window in the next frame, since the caller may still subscribe to OnClose.
    void Render(const std::shared_ptr<DailyRewardEventData>& event, int receivedDays);
    bool isOver = false;

private:
    void SetRewardList(const std::vector<GiftData>& gifts, int receivedDays);
    void UpdateTimerText();

    DateTime endTime;
    int64_t shownSecond = -1;
    bool isCounting = false;

    Ref<SceneObject> Panel;
    Ref<CustomTextMesh> dateLimitText, timeLimitText, finalRewardDayText, finalRewardItemText;
    Ref<Kit2dUIScrollableArea> scroll;
    Ref<LoginGiftSlot> slotTemplate;
    Ref<Kit2dSprite> finalRewardItemSprite;
    Ref<SceneObject> finalRewardCompleteMask;
};
