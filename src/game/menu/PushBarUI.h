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

/// Slides short notices and megaphone messages over the field, one after another.
class PushBarUI : public InSlot<&BFUIPlacement::PlacementReference::pushBarUI> {
public:
    void AddOrder(const OrderType_PushBar& order) { lanes.AddOrder(order); }
    void RemoveOrderOfType(E_PUSHBAR_ORDER_TYPE kind); // removes only notices that are still waiting
    void SkipNotification() { lanes.SkipNotification(); }
    void AddBroadcast(PushBarUIBroadSlotData message) { lanes.broadcastingDeque.push_back(std::move(message)); }

    void Init();
    void BeforePlacementDestroy() override;
    void NameFields(Fields& f) override;
    void OnFrame() override;
    void OnDisable() override { turn.reset(); } // while hidden, the bar doesn't hold back other notices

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
    std::optional<NoticeTurn> turn; // the turn of the current or next notice
    Ref<PushBarGameNotiTemplate> gameNotiSlot;
    Ref<PushBarBroadcastingTemplate> broadcastingSlotTemplate;
    std::vector<Ref<PushBarBroadcastingTemplate>> broadcastingSlotList;
    Ref<ClipRect> mask, upperMask; // the bar's edges; upperMask is for broadcasts that leave at the top
    float slotInterval = 0;
    Vector2 step; // distance between two slots
    Ref<UserCharacterData> character;
    int shownFor = 0; // cid of the hero whose notices these are
};
