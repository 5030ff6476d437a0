#include "features/items/use/mail/MailGains.h"
#include "features/items/use/mail/MailUI.h"
#include "game/effects/EffectManager.h"
#include "game/friends/FriendManager.h"
#include "game/hub/EnterHouse.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/notices/WindowAnswers.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/CommonUtilField.h"
#include "ground/data/tables/constants/EffectNames.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/house/AccountHouseInfo.h"
#include "user/house/HousingTexts.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/requests/Window_Pet_Inventory.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

using enum E_GIFT_TYPE;

static void TakeGoods(const std::vector<Record>& goods) {
    for (const Record& each : goods) AccountDataManager::GainGoods(each);
}

static void Announce(const std::vector<Record>& goods, std::function<void()> afterWork = {}) {
    const auto notices = NotificationUI::OfField();
    if (!notices || goods.empty()) return afterWork ? afterWork() : void();
    for (const MailItemData& gain : ConvertToMailItemData(goods)) {
        if (gain.dCharItem) notices->PutItem(gain.dCharItem);
        else if (gain.userPetData) notices->PutItem(gain.userPetData);
        else notices->PutItem(gain.giftData);
    }
    WindowAnswers::ShowItems(cText::GetText(PurchaseTexts::ReceivedByMail), 3, std::move(afterWork));
}

static void TellOfPoints(int points) {
    WindowAnswers::ShowItems(GiftData(BUDDY_POINT, 0, points), cText::GetText(PurchaseTexts::ReceivedByMail), 3);
}

bool MailUI::HasRoomFor(const GiftData& letter) const {
    const UserCharacterData& own = OwnData();
    switch (letter.Kind()) {
    case ITEM:
    case COSTUME: return own.CharItemInfo.IsAvailTakeItem(letter.gift, letter.item_count);
    case ITEM_TICKET: return own.EmptyInventorySlotCount() >= 1;
    case PET:
    case PETS:
    case PET_TICKET: return own.EmptyPetInvenSlotCount() >= 1;
    default: return true;
    }
}

void MailUI::OnPressedReceiveButton(const GiftData& letter) {
    if (letter.Kind() == FURNI_ITEM) return ReceiveFurniture(letter);
    if (!HasRoomFor(letter)) return ShowWhatStays();
    switch (currentView) {
    case MAIL_GIFT_LIST_VIEW: return SendReceiveGiftReq(letter);
    case MAIL_FRIENDSHIP_LIST_VIEW: return SendReceiveBuddyPointReq(letter);
    case MAIL_TICKET_LIST_VIEW: return SendReceivTicketReq(letter);
    }
}

void MailUI::ReceiveFurniture(const GiftData& letter) {
    const auto house = AccountDataManager::Instance()->AccountHouse;
    if (!house->HasHouse()) return OrvaneUIManager::YesPopup(HousingTexts::NobodysHouse);
    house->GetHousingInven(Bound(this, [=, this](FurnitureInven&) {
        if (house->RemainInvenCount() < 1) ShowWhatStays();
        else SendReceiveGiftReq(letter);
    }));
}

void MailUI::SendReceiveGiftReq(const GiftData& letter) {
    const auto stayed = [](const GSObject& reply) { return reply.ContainsKey("3") || reply.ContainsKey("4"); };
    const auto taken = [stayed](const Record& reply) {
        if (!stayed(*reply)) TakeGoods(RecordReader("a letter", *reply).Objects("2"));
    };
    const auto answered = [this, stayed, serial = letter.seq](const Answer& answer) {
        // the gift was already received on another device
        if (answer.code == ResultCode::NOT_EXISTS) removeGiftData(serial);
        if (!answer) return;
        if (stayed(*answer.reply)) return ShowWhatStays();
        Announce(RecordReader("a letter", *answer.reply).Objects("2"));
        removeGiftData(serial);
    };
    guard.Ask(Protocol::REQUEST_MAIL_GET_GIFT, Keys({{"1", letter.seq}}), taken, answered);
}

void MailUI::SendReceiveBuddyPointReq(const GiftData& letter) {
    const auto taken = [](const Record& reply) {
        if (!reply->ContainsKey("1") || !reply->ContainsKey("2")) return;
        const auto friends = FriendManager::Instance();
        const int total = reply->GetInt("2"), before = friends->FriendPoint();
        friends->SetFriendPoint(total);
        TellOfPoints(total - before);
    };
    const auto answered = [this, serial = letter.seq](const Answer& answer) {
        const bool isTaken = answer && answer.reply->ContainsKey("1");
        if (isTaken || answer.code == ResultCode::NOT_EXISTS) removeGiftData(serial);
    };
    guard.Ask(Protocol::REQUEST_MAIL_GET_BUDDY, Keys({{"1", std::vector<int64_t>{letter.seq}}}), taken, answered);
}

void MailUI::SendReceivTicketReq(const GiftData& letter) {
    const auto taken = [](const Record& reply) {
        for (const Record& each : RecordReader("a ticket", *reply).Objects("1"))
            AccountDataManager::GainGoods(each)->CreateGachaEffect();
    };
    const auto answered = [this, serial = letter.seq](const Answer& answer) {
        const bool isFull =
            answer.code == ResultCode::NOT_ENOUGH_INVENTORY || answer.code == ResultCode::NOT_ENOUGH_PET_INVENTORY;
        if (answer || answer.code == ResultCode::NOT_EXISTS) removeGiftData(serial);
        else if (isFull) ShowWhatStays();
    };
    guard.Ask(Protocol::REQUEST_MAIL_GET_TICKET, Keys({{"1", std::vector<int64_t>{letter.seq}}}), taken, answered);
}

void MailUI::OnClickReceiveAll() {
    if (letters.all.empty()) return;
    if (currentView == MAIL_GIFT_LIST_VIEW) SendReceiveAllGiftReq();
    if (currentView == MAIL_FRIENDSHIP_LIST_VIEW) SendReceiveAllBuddyPointReq();
}

void MailUI::SendReceiveAllGiftReq() {
    const auto taken = [](const Record& reply) { TakeGoods(RecordReader("letters", *reply).Objects("2")); };
    const auto answered = [this](const Answer& answer) {
        if (!answer) return;
        const RecordReader read("letters", *answer.reply);
        if (read.Get<std::vector<int64_t>>("1").empty()) return ShowWhatStays();
        EffectManager::Instance()->CreateUIEffect(Constants::UI_FX_POPUP_MAIL, effectPlace, false);
        Refresh(); // letters without room may be on a later page
        Announce(read.Objects("2"), Bound(this, [this] { ShowRest(); }));
        SetNewIcon(MAIL_GIFT_LIST_VIEW, false);
    };
    guard.Ask(Protocol::REQUEST_MAIL_GET_ALL, Keys({}), taken, answered);
}

void MailUI::SendReceiveAllBuddyPointReq() {
    const auto taken = [](const Record& reply) {
        if (!reply->ContainsKey("1")) return;
        const auto friends = FriendManager::Instance();
        friends->SetFriendPoint(friends->FriendPoint() + reply->GetInt("2"));
        TellOfPoints(reply->GetInt("2"));
    };
    const auto answered = [this](const Answer& answer) {
        if (!answer || !answer.reply->ContainsKey("1")) return;
        SetNewIcon(MAIL_FRIENDSHIP_LIST_VIEW, false);
        Refresh();
    };
    guard.Ask(Protocol::REQUEST_MAIL_GET_BUDDY_ALL, Keys({}), taken, answered);
}

// No room.

void MailUI::ShowRest() {
    if (currentView != MAIL_GIFT_LIST_VIEW) return;
    showsRest = IsRefreshing();
    if (!showsRest) ShowWhatStays();
}

void MailUI::ShowWhatStays() {
    if (letters.all.empty()) return;
    dropInvenPopUp->SetActive(true);
    RefillSlotGrid(*dropScroll, dropSlotList, static_cast<int>(letters.all.size()), {}, [&](int index) {
        const auto slot = TakeCommonSlot();
        slot->Init(std::optional(letters.all[index]));
        return slot;
    });
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_FAIL);
}

void MailUI::OnClickAccept() {
    ReleaseSlots(dropSlotList);
    dropInvenPopUp->SetActive(false);
}

void MailUI::OnClickItemInven() {
    Window_Item_Inventory::Open(true, 0);
    Close();
}

void MailUI::OnClickPetInven() {
    Window_Pet_Inventory::Open(0);
    Close();
}

void MailUI::OnClickGoToMyRoom() {
    if (!CommonUtil::IsField() && GameSceneManager::Instance()->CurScene() != GameScene::House)
        return OrvaneUIManager::YesPopup(HousingTexts::NotFromHere);
    if (!TutorialManager::Instance()->GetOpenContents(eGuideTutorial::Housing, true)) return;
    HouseCommands::EnterHouse(AccountDataManager::Instance()->UserID, OwnData().CID, "");
    Close();
}
