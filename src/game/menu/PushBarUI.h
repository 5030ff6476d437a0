#pragma once
#include "game/hud/notices/NoticeTurn.h"
#include "game/hud/placement/BFUIPlacement.h"
#include "game/menu/pushbar/PushBarLanes.h"

class ClipRect;
class DCharQuest;
class GSObject;
class PushBarBroadcastingTemplate;
class PushBarGameNotiTemplate;
class UserCharacterData;
struct ResultCode;

/// Slides short notices, each in its turn, and the megaphones' messages over the field.
class PushBarUI : public InSlot<&BFUIPlacement::PlacementReference::pushBarUI> {
public:
    void AddOrder(const OrderType_PushBar& order) { lanes.AddOrder(order); }
    void RemoveOrderOfType(E_PUSHBAR_ORDER_TYPE kind); // those that wait
    void SkipNotification() { lanes.SkipNotification(); }
    void AddBroadcast(PushBarUIBroadSlotData message) { lanes.broadcastingDeque.push_back(std::move(message)); }

    void Init();
    void BeforePlacementDestroy() override;
    void NameFields(Fields& f) override;
    void OnFrame() override;
    void OnDisable() override { turn.reset(); } // others don't wait for what can't show

private:
    void OnBroadcastReceived(bool isSuccess, const std::shared_ptr<GSObject>& payload, const ResultCode*);
    void OnPartyInviteRequestCancel();
    void RegisterCallback();
    void PushQuestCompleteNotification(const std::shared_ptr<DCharQuest>& quest);
    void OnClickBtn();
    void OnClickAccept();
    void FillSlots();
    void MoveSlots();

    PushBarLanes lanes;
    std::optional<NoticeTurn> turn; // of the notice that shows or comes next
    Ref<PushBarGameNotiTemplate> gameNotiSlot;
    Ref<PushBarBroadcastingTemplate> broadcastingSlotTemplate;
    std::vector<Ref<PushBarBroadcastingTemplate>> broadcastingSlotList;
    Ref<ClipRect> mask, upperMask; // the edges of the bar; the same, from where a broadcast leaves upwards
    float slotInterval = 0;
    Vector2 step; // from one slot to the next
    Ref<UserCharacterData> character;
    int shownFor = 0; // the character whose notices these are
};
