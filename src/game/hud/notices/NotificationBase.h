#pragma once
#include "engine/Component.h"
#include "game/hud/notices/NoticeTurn.h"
#include "user/badges/NotificationInfo.h"

#include <deque>
#include <optional>

class CustomTextMesh;

/// A box that shows what it is handed, one after another. It owns the queue, the quitting and the after-work; a kind of
/// box is its routine.
class NotificationBase : public Component {
public:
    virtual void Init() {}
    /// Below a hidden parent it is dropped, without its after-work.
    void AddNotification(NotificationInfo info);
    /// Hides it at once. The after-work of all that it showed and held is run.
    void QuitShowingCoroutine();
    bool FindAlarmWithID(int id) const; // among those that wait
    void OnLeftMap();                   // ends what told of the place; other news are still due

    void NameFields(Fields& f) override;

protected:
    /// Shows each for its time. It runs only while there is something to show, and ends with Finish.
    virtual Routine alarmCoroutine();
    virtual void OnAlarmBoxActivate() {}
    virtual void SetDetailDisplay(NotificationInfo& info) = 0;
    virtual void StopShowing() {} // the last step of quitting

    NotificationInfo& TakeNext();
    /// Runs the current one's after-work. False if that has quit the box: the routine must end at once.
    [[nodiscard]] bool EndCurrent();
    void Finish() { showingCoroutine.reset(); }
    /// Shows the box if its turn has come, and tells how much time that adds.
    float ShowInTurn(const NoticeTurn& turn);

    Ref<SceneObject> alarmBoxGO;
    Ref<CustomTextMesh> alarmTMesh;
    std::deque<NotificationInfo> alarmQue;
    std::optional<NotificationInfo> curMainlyShowingAlarm;
    NoticeTurn::Kind kind = NoticeTurn::News;

private:
    std::optional<Routine> showingCoroutine;
    int quits = 0;
};
