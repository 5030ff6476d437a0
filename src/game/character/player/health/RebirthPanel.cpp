#include "game/character/player/health/RebirthPanel.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/ReBirthPopup.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/popups/MessagePopups.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Balance.h"
#include "user/character/OwnData.h"

void RebirthPanel::NameFields(Fields& f) { f("remainTime", remainTime); }

std::vector<std::shared_ptr<UserItemData>> RebirthPanel::RevivalItems() {
    const auto own = FindOwnData();
    return own ? own->CharItemInfo.GetUserItemListByType(ItemType::REVIVE_ITEM) : CharacterItemInfo::Items();
}

void RebirthPanel::Init(Ref<ReBirthPopup> root) {
    if (!std::exchange(_root, root)) root->OnClose.Add(this, &RebirthPanel::CloseQuestion);
    _remainTime = Show();
    isCountStarted = true;
    ShowWait();
}

void RebirthPanel::ShowWait() {
    remainTime->SetText(WaitNow());
    const auto question = As<MessagePopup>(rebirthReqPopup); // this confirmation popup covers the panel's own text
    if (question && question->emphasisText) question->emphasisText->SetText(WaitNow());
}

float RebirthPanel::FrameTime() const { return Clock::DeltaTime(); }

void RebirthPanel::OnFrame() {
    if (!isCountStarted) return;
    _remainTime -= FrameTime();
    if (_remainTime > 0) return ShowWait();
    if (isOnceRebirthReqSent) return; // wait: an item is being used, which may still fail
    isCountStarted = false;
    OnTimeUp();
}

void RebirthPanel::CloseQuestion() {
    if (const auto question = std::exchange(rebirthReqPopup, nullptr)) question->CloseIfNotDestoried();
}

std::string RebirthPanel::WithSeconds(int textId, int seconds) {
    return FilledText(textId, {{ReplacingValueType::SECOND, seconds}});
}

void RebirthPanel::Tell(int textId) { rebirthReqPopup = OrvaneUIManager::YesPopup(cText::GetText(textId)); }

void RebirthPanel::Confirm(int textId, Action yes) {
    rebirthReqPopup = OrvaneUIManager::OpenUIControl(
        UIControlType::COMMON_POPUP_YESorNO_NORMAL,
        std::make_shared<CommonPopup_YesOrNo_Normal>(cText::GetText(textId), WaitNow(), Bound(this, std::move(yes))));
}

void RebirthPanel::Confirm(int textId, int price, const PayType* payType, Action yes) {
    rebirthReqPopup = OrvaneUIManager::OpenUIControl(
        UIControlType::COMMON_POPUP_YESorNO_SHOW_PRICE,
        std::make_shared<CommonPopup_YesOrNo_Show_Price>(cText::GetText(textId), WaitNow(), Bound(this, std::move(yes)),
                                                         std::to_string(price), payType));
}

bool RebirthPanel::CanPay(int dia) { return IsBuyable(PayType::DIA, dia, true); }

void RebirthPanel::ConfirmDia(int textId, int price, Action yes) {
    if (CanPay(price)) Confirm(textId, price, PayType::DIA, std::move(yes));
}

bool RebirthPanel::Request(const Protocol* command, std::shared_ptr<GSObject> payload, int dia,
                           std::function<void(const GSObject&)> onSuccess, Action onRefusal) {
    if (isOnceRebirthReqSent) return false;
    const auto account = AccountDataManager::Instance();
    const int free = std::clamp(account->FreeDia(), 0, std::max(dia, 0)), paid = std::max(dia, 0) - free;
    const auto answered = [=, scene = _root->deathScene](bool isSuccess, const auto& reply, const ResultCode*) {
        if (isSuccess) return onSuccess ? onSuccess(*reply) : void();
        if (onRefusal) onRefusal();
        account->SetFreeDia(account->FreeDia() + free);
        account->SetPaidDia(account->PaidDia() + paid);
        const auto own = OwnCharacter();
        if (own && own->characterState->isDying && GameSceneManager::Instance()->CurScene() == scene)
            ReBirthPopup::Open(scene);
    };
    if (!command->Send(payload, answered)) {
        if (onRefusal) onRefusal();
        return false;
    }
    isOnceRebirthReqSent = true;
    DeductPrice(PayType::DIA, dia);
    _root->Close();
    return true;
}
