#include "game/menu/PushBarUI.h"

#include "engine/Clock.h"
#include "engine/Pixels.h"
#include "engine/Template.h"
#include "engine/draw/ClipRect.h"
#include "engine/net/GSObject.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/chat/ChattingUI.h"
#include "game/hub/FieldEvents.h"
#include "game/hud/BattleFieldUI.h"
#include "game/menu/pushbar/PushBarSlots.h"
#include "game/party/PartyManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/badges/InducingObject.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(PushBarUI);

static constexpr int LuxuryMegaphone = 1;

void PushBarUI::Init() {
    PartyManager::Instance()->g_OnPartyInviteRequestCancel.Add(this, &PushBarUI::OnPartyInviteRequestCancel);
    InField().OnCurrCharDataLoaded.Add(this, &PushBarUI::RegisterCallback);
    Protocol::REQUEST_MEGA_PHONE->AddEvent(this, &PushBarUI::OnBroadcastReceived);
    RegisterCallback();

    gameNotiSlot->bgButton->OnClick.Add(this, &PushBarUI::OnClickBtn);
    gameNotiSlot->buttonView_NoButton->OnClick.Add(this, [this] {
        if (lanes.IsAnswerable()) SkipNotification();
    });
    gameNotiSlot->buttonView_YesButton->OnClick.Add(this, &PushBarUI::OnClickAccept);
    for (int i = 0; i <= PushBarLanes::Places; i++)
        broadcastingSlotList.push_back(Instantiate(broadcastingSlotTemplate, &upperMask->Object()));
    step = gameNotiSlot->bgSprite->Dimensions() / PixelsPerUnit + Vector2{slotInterval, slotInterval};
    FillSlots();
}

void PushBarUI::BeforePlacementDestroy() {
    PartyManager::Instance()->g_OnPartyInviteRequestCancel.RemoveOwner(this);
    InField().OnCurrCharDataLoaded.RemoveOwner(this);
    Protocol::REQUEST_MEGA_PHONE->RemoveEvent(this, &PushBarUI::OnBroadcastReceived);
    if (character) character->CharQuestInfo.OnCompleteQuest.RemoveOwner(this);
}

// Incoming notices.

void AddPushBarOrder(const OrderType_PushBar& order) {
    const auto hud = BattleFieldUI::Instance(); // null at shutdown
    if (hud && hud->m_pushBarUI) hud->m_pushBarUI->AddOrder(order);
}

void PushBarUI::RegisterCallback() {
    const Ref<UserCharacterData> own = FindOwnData().get();
    if (character) character->CharQuestInfo.OnCompleteQuest.RemoveOwner(this);
    if (const int cid = own ? own->CID : 0; std::exchange(shownFor, cid) != cid) {
        lanes.gameNotiDeque.clear(); // the notices belonged to another hero
        lanes.notice.reset();
        gameNotiSlot->Object().SetActive(false);
    }
    character = own;
    if (own) own->CharQuestInfo.OnCompleteQuest.Add(this, &PushBarUI::PushQuestCompleteNotification);
}

void PushBarUI::PushQuestCompleteNotification(const std::shared_ptr<DCharQuest>& quest) {
    AddOrder({E_PUSHBAR_ORDER_TYPE::QUEST, {quest->Data->quest_id}});
}

void PushBarUI::RemoveOrderOfType(E_PUSHBAR_ORDER_TYPE kind) {
    std::erase_if(lanes.gameNotiDeque, [&](const auto& each) { return each.OrderType == kind; });
}

void PushBarUI::OnPartyInviteRequestCancel() {
    // drop invitations from players who are already in the hero's party
    std::erase_if(lanes.gameNotiDeque, [](const auto& each) {
        return each.InviteInfo && PartyManager::Instance()->FindClientPartyMember(each.InviteInfo->m_nCid);
    });
    lanes.EndQuestions();
}

void PushBarUI::OnBroadcastReceived(bool isSuccess, const std::shared_ptr<GSObject>& payload, const ResultCode*) {
    if (!isSuccess) return;
    const int cid = payload->GetInt("1"), uid = payload->ContainsKey("7") ? payload->GetInt("7") : 0;
    const std::string &name = payload->GetString("2"), &message = payload->GetString("5");
    const int kind = payload->GetByte("6");
    const auto chat = BattleFieldUI::Instance()->m_ChattingUI;
    if (kind == LuxuryMegaphone && !(chat && chat->IsBlackUser(name, cid)))
        AddBroadcast({ChatText::ShownName(name), ChatText::Shown(message, ChatText::LongestCall),
                      JobBaseType{payload->GetByte("3")}, GenderType{payload->GetByte("4")}});
    if (!chat) return;
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::CHAT);
    const ChatLine line = ChatData::Said(cid, name, message, E_CHAT_TYPE::MEGAPHONE, "", uid);
    line->isLuxuryMegaphone = kind != 0;
    chat->AddChatDic(line);
}

// Taps.

void PushBarUI::OnClickBtn() {
    const auto* shown = lanes.Showing();
    if (!shown || (shown->OrderType == E_PUSHBAR_ORDER_TYPE::PARTY && !lanes.IsAnswerable())) return;
    if (Lessons::isPlayingTutorial()) return;
    if (CurScene() == GameScene::MultiDungeon || CurScene() == GameScene::PVP) return;
    SkipNotification();
    PushBarUINotiSlotData(*lanes.Showing()).Open(); // copied, because Open() may add and remove notices
}

void PushBarUI::OnClickAccept() {
    if (!lanes.IsAnswerable()) return;
    SkipNotification();
    if (const auto invitation = std::exchange(lanes.Showing()->InviteInfo, nullptr))
        PartyManager::Instance()->Request_AcceptParty(invitation);
}

// Showing.

void PushBarUI::OnFrame() {
    if (GameSettingsManager::Instance()->IsDuringMapProcess() || CurScene() == GameScene::Lobby) return turn.reset();
    const auto kind = lanes.HasQuestion() ? NoticeTurn::Question : NoticeTurn::News;
    if (lanes.HasNotices() && !(turn && turn->kind == kind)) turn.emplace(kind);
    const bool isNoticesTurn = turn && turn->HasCome(), hadNotice = lanes.notice.has_value();
    if (lanes.Update(Clock::DeltaTime(), isNoticesTurn)) FillSlots();
    else if (lanes.IsSliding()) MoveSlots();
    gameNotiSlot->Object().SetActive(lanes.notice && isNoticesTurn);
    if (!lanes.HasNotices() || (hadNotice && !lanes.notice)) turn.reset();
}

void PushBarUI::FillSlots() {
    gameNotiSlot->Object().SetActive(lanes.notice.has_value());
    if (lanes.notice) gameNotiSlot->SetView(lanes.notice->data);
    for (size_t i = 0; i < broadcastingSlotList.size(); i++) {
        broadcastingSlotList[i]->Object().SetActive(i < lanes.broadcasts.size());
        if (i < lanes.broadcasts.size()) broadcastingSlotList[i]->Init(lanes.broadcasts[i].data);
    }

    const auto clipFrom = [this](ClipRect& clip, float place) {
        const float places = PushBarLanes::Places - place;
        clip.size = {step.x, step.y * places};
        clip.center = {0, -step.y * (place + (places - 1) / 2)};
    };
    const bool oneLeaves = !lanes.broadcasts.empty() && lanes.broadcasts.front().leaving;
    clipFrom(*mask, 0);
    clipFrom(*upperMask, oneLeaves ? lanes.broadcasts.front().slide.from.y : 0);
    MoveSlots();
}

void PushBarUI::MoveSlots() {
    const auto move = [this](Component& slot, const PushBarLanes::Slide& slide) {
        const Vector2 place = lanes.PlaceOf(slide);
        MoveLocally(slot.Object(), {place.x * step.x, -place.y * step.y});
    };
    if (lanes.notice) move(*gameNotiSlot, lanes.notice->slide);
    for (size_t i = 0; i < lanes.broadcasts.size(); i++) move(*broadcastingSlotList[i], lanes.broadcasts[i].slide);
}

void PushBarUI::NameFields(Fields& f) {
    f("gameNotiSlot", gameNotiSlot);
    f("broadcastingSlotTemplate", broadcastingSlotTemplate);
    f("mask", mask);
    f("upperMask", upperMask);
    f("movingAnimationTime", lanes.movingAnimationTime);
    f("broadcastingSlotLife", lanes.broadcastingSlotLife);
    InPixels(f, "slotInterval", slotInterval);
}
