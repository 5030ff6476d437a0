#pragma once
#include "game/hud/notices/NotificationBase.h"

class CommonSlot;
class Kit2dUIItem;
struct GiftData;

/// A title over pages of gained things. A tap turns the page.
class Notification_Middle2 : public NotificationBase {
public:
    void Init() override;
    /// It shows with the next notification, or on a later page of the one that shows.
    void PutItem(const GiftData& gift);
    void ReleaseSlots(size_t count = SIZE_MAX); // the first so many
    void NameFields(Fields& f) override;

private:
    Routine alarmCoroutine() override;
    void SetDetailDisplay(NotificationInfo& info) override;
    void StopShowing() override { ReleaseSlots(); }
    size_t ShowPage();

    Ref<CustomTextMesh> title;
    Ref<Kit2dUIItem> button;
    std::vector<Ref<CommonSlot>> notiSlots; // those still to be shown, or showing
    bool skip = false;
    int size = 8;         // slots a page
    float spacing = 8.2f; // half the way from one to the next
};
