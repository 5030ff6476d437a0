#pragma once
#include "engine/Component.h"
#include "game/hud/notices/NoticeTurn.h"
#include "user/badges/NotificationInfo.h"

#include <deque>
#include <optional>

class CustomTextMesh;

/// A box that shows what it is handed, one after another, as long as that is worth telling. It owns the queue, the
/// turns, the quitting and the after-work; a kind of box is how it looks.
class NotificationBase : public Component {
public:
    virtual void Init() {}
    /// Below a hidden parent it is dropped, without its after-work.
    void AddNotification(NotificationInfo info);
    /// Hides it at once. The after-work of all that it showed and held is run.
    void QuitShowingCoroutine();
    bool FindAlarmWithID(int id) const; // among those that wait

    void NameFields(Fields& f) override;

protected:
    /// Shows each for its time. It runs only while there is something to show, and ends with Finish.
    virtual Routine alarmCoroutine();
    virtual void OnAlarmBoxActivate() {}
    virtual void SetDetailDisplay(NotificationInfo& info) = 0;
    virtual bool ShowPage(int page) { return page == 0; } // false once there is no more to show
    virtual float PageSeconds() const { return curMainlyShowingAlarm->showTime; }
    virtual void Move(float share) {} // of the page's time, in each frame
    virtual void StopShowing() {}     // the last step of each, and of quitting

    NotificationInfo& TakeNext();
    /// Runs the current one's after-work. False if that has quit the box: the routine must end at once.
    [[nodiscard]] bool EndCurrent();
    /// Ends those that are no longer worth telling. False as above.
    [[nodiscard]] bool DropStale();
    virtual bool IsNextStale() const { return !alarmQue.front().worth.IsWorthTelling(); }
    /// Whether the current one needs no more time, having shown for so many seconds of its own.
    bool IsTold(float shown, float seconds, bool isHidden) const;
    void Finish() { showingCoroutine.reset(); }

    Ref<SceneObject> alarmBoxGO;
    Ref<CustomTextMesh> alarmTMesh;
    std::deque<NotificationInfo> alarmQue;
    std::optional<NotificationInfo> curMainlyShowingAlarm;
    NoticeTurn::Kind kind = NoticeTurn::News;

private:
    bool HasNextsTurnCome(std::optional<NoticeTurn>& turn) const;
    float ShowInTurn(const NoticeTurn& turn);
    std::optional<Routine> showingCoroutine;
    int quits = 0;
};
