#pragma once
#include "game/hud/notices/NotificationBase.h"
#include "ground/data/tables/items/GiftData.h"

class CommonSlot;
class Kit2dUIItem;

/// A title over pages of gained things. A tap turns the page.
class Notification_Middle2 : public NotificationBase {
public:
    void Init() override;
    /// It shows with the next notification that takes it: this box's, or that of another.
    void PutItem(const GiftData& gift);
    void TakePut(Notification_Middle2& from); // on later pages of what shows
    void Forget();
    void ReleaseSlots(size_t count = SIZE_MAX); // the first so many
    void NameFields(Fields& f) override;

private:
    Routine alarmCoroutine() override;
    void SetDetailDisplay(NotificationInfo& info) override;
    void StopShowing() override { ReleaseSlots(); }
    void AddSlot(const GiftData& gift);
    size_t ShowPage();
    float TimeOf(const NotificationInfo& info) const;

    Ref<CustomTextMesh> title;
    Ref<Kit2dUIItem> button;
    std::vector<GiftData> put;
    std::vector<Ref<CommonSlot>> notiSlots; // those still to be shown, or showing
    bool skip = false;
    int size = 8, uprightSize = 6; // slots a page
    float spacing = 8.2f; // half the way from one to the next
};
