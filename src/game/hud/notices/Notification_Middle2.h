#pragma once
#include "game/hud/notices/NotificationBase.h"
#include "ground/data/tables/items/GiftData.h"

class CommonSlot;
class Kit2dUIItem;

/// A title over pages of rewards. A tap turns the page.
class Notification_Middle2 : public NotificationBase {
public:
    void Init() override;
    void PutItem(const GiftData& gift) { put.push_back(gift); }
    std::vector<GiftData> TakePut() { return std::exchange(put, {}); } // called by the notice that shows these rewards
    void Forget();
    void ReleaseSlots();
    void NameFields(Fields& f) override;

private:
    void SetDetailDisplay(NotificationInfo& info) override;
    bool ShowPage(int page) override;
    float PageSeconds() const override;
    void StopShowing() override { ReleaseSlots(); }

    Ref<CustomTextMesh> title;
    Ref<Kit2dUIItem> button;
    std::vector<GiftData> put;
    std::vector<Ref<CommonSlot>> notiSlots; // the rewards on the current page
    bool skip = false;
    int size = 8, uprightSize = 6; // slots per page
    float spacing = 8.2f;          // half the distance between two slots
};
