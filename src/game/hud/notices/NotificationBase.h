#pragma once
#include "engine/Component.h"
#include "game/hud/notices/NoticeTurn.h"
#include "user/badges/NotificationInfo.h"

#include <deque>
#include <optional>

class CustomTextMesh;

/// A box that shows queued notices one after another, and drops those that have expired. This class manages the queue,
/// the turns, quitting and the afterWork callbacks; derived classes only define how the box looks.
class NotificationBase : public Component {
public:
    virtual void Init() {}
    /// If the parent is hidden, the notice is dropped without calling its afterWork.
    void AddNotification(NotificationInfo info);
    /// Hides the box immediately. Calls afterWork for the current notice and all that were waiting.
    void QuitShowingCoroutine();
    bool FindAlarmWithID(int id) const; // searches only waiting notices

    void NameFields(Fields& f) override;

protected:
    /// Shows the notices one by one. Runs only while there are any, and ends by calling Finish.
    virtual Routine alarmCoroutine();
    virtual void OnAlarmBoxActivate() {}
    virtual void SetDetailDisplay(NotificationInfo& info) = 0;
    virtual bool ShowPage(int page) { return page == 0; } // false if there are no more pages
    virtual float PageSeconds() const { return curMainlyShowingAlarm->showTime; }
    virtual void Move(float share) {} // called in each frame; share is the elapsed part of the page's time
    virtual void StopShowing() {}     // called at the end of each notice, and on quitting

    NotificationInfo& TakeNext();
    /// Calls the current notice's afterWork. Returns false if afterWork has quit the box: the routine must then end
    /// immediately.
    [[nodiscard]] bool EndCurrent();
    /// Drops expired notices. Returns false if an afterWork has quit the box: the routine must then end immediately.
    [[nodiscard]] bool DropStale();
    virtual bool IsNextStale() const { return !alarmQue.front().worth.IsWorthTelling(); }
    /// Whether the current notice has been shown for long enough. `shown`: seconds for which it was visible.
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
