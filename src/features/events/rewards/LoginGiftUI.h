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

/// The gifts of an event for signing in, a day after the other, with the last one apart. The server has mailed what is
/// ticked. Two events show so: DailyBonusUI and AllocationUI.
class LoginGiftUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

    static std::string ParseDateLimitString(DateTime start, DateTime end); // "2019.3.5 ~ 2019.3.19"
    static std::string TimeLeft(TimeSpan left);

protected:
    virtual void Request() = 0; // ends in a Render
    virtual std::string EndText() const;
    /// Null closes the window, a frame later: whoever opened it may wait for its end.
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
