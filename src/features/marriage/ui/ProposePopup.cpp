/*
 * Handles both sides of a marriage proposal. On the proposer's side, a linked bag list hands a
 * ring to the window; the button then checks ring and message, asks for confirmation and sends the
 * request through WeddingManager, closing the window only if that call returns true. On the other
 * side, the request carries the message, the ring's name, a callback for each answer and a time
 * limit, and either button or the end of the countdown closes the window.
 */
#include "features/marriage/ui/ProposePopup.h"

#include "engine/Text.h"
#include "features/looks/FittingModel.h"
#include "features/marriage/MarriageTexts.h"
#include "features/marriage/service/WeddingManager.h"
#include "features/marriage/ui/LinkedBagList.h"
#include "game/Window.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/texts/CommonUtilWords.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "user/character/OwnData.h"
#include "user/items/UserItemData.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(ProposePopup);
COMPONENT(ProposeRequestPopupUI);

static constexpr int MostLetters = 30;
static constexpr int NoRingText = 950098, NoWordsText = 950099, SureToProposeText = 263837, TooLongText = 950107,
                     OfferedRingText = 263870, SecondsLeftText = 263871;
static constexpr float FigureSize = 22;

// Proposing.

void ProposePopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("proposeButton", proposeButton);
    f("proposeInputText", proposeInputText);
    f("ringSlotHolder", ringSlotHolder);
    f("figure", figure);
}

void ProposePopup::SetScreen(const OpenRequest& data) {
    OrvaneUIPopup::SetScreen(data);
    targetUser = RequestAs<CreateData>(data).GetValue<std::shared_ptr<UserCharacterData>>("targetUser");
    // Keeps the ring in step with the temporary slot set below, should SetScreen run again.
    ring = nullptr;
    SlotIn(ringSlot, ringSlotHolder).Init_TempSlot();
    proposeButton->Init(this, &ProposePopup::Propose);
    figure->Show(*targetUser, FigureSize);
    // The weapon can be hidden only if Show has already produced a figure.
    if (figure->Figure()) figure->Figure()->ShowWeapon(false);
    if (const auto own = OwnCharacter()) own->playerAI->StopAuto();
}

/// Opens the list in OnStart, so that it is in front of this window.
void ProposePopup::OnStart() {
    // Offers items of type MARRY_RING only; a pick comes back through TakeRing.
    itemListPopup = LinkedBagList::Open(this, LinkedBagList::IdsOfType(static_cast<int>(ItemBaseType::MARRY_RING)),
                                        Bound(this, [this](std::shared_ptr<UserItemData> item) { TakeRing(item); }));
}

// A null item clears the choice, so the slot and the ring that Propose sends stay in agreement.
void ProposePopup::TakeRing(std::shared_ptr<UserItemData> item) {
    ring = std::move(item);
    if (ring) ringSlot->Init(ring);
    else ringSlot->Init_TempSlot();
}

void ProposePopup::Propose() {
    const std::string message = proposeInputText->Text();
    // The first reason that applies wins, and 0 means that nothing stands in the way. The lock
    // test checks the pointer first, so a missing ring falls through to NoRingText, and a lock
    // state without a value counts as unlocked. A length of 30 passes, 31 gives TooLongText.
    const int refusal = ring && ring->isLocked().value_or(false)                             ? MarriageTexts::LockedItem
                        : !ring                                                              ? NoRingText
                        : message.empty()                                                    ? NoWordsText
                        : CommonUtil::ProhibitedWordExist(message, {ProhibitWordType::Chat}) ? RefusalTexts::BadWord
                        : Text::Length(message) > MostLetters                                ? TooLongText
                                                                                             : 0;
    if (refusal) {
        OrvaneUIManager::YesPopup(refusal);
        return;
    }
    // The lambda holds a copy of the message that was checked, so typing while the question is
    // open can't change what is sent.
    const auto question = OrvaneUIManager::YesNoPopup(
        cText::GetText(SureToProposeText), Bound(this, [this, message] {
            // The other player may only be busy for a moment, so keep the ring and the message.
            if (WeddingManager::Instance()->RequestPropose(ring, targetUser, message)) Close();
        }));
    // Ties the question to this window, so that it isn't left open after the window has closed.
    if (question) OnClose.Add(question.Get(), &OrvaneUIControl::CloseIfNotDestoried);
}

void ProposePopup::Close() {
    OrvaneUIPopup::Close();
    LinkedBagList::Close(itemListPopup);
}

void ProposePopup::OnDestroy() {
    ReleaseSlot(ringSlot);
    OrvaneUIPopup::OnDestroy();
}

// Answering.

void ProposeRequestPopupUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("acceptButton", acceptButton);
    f("rejectButton", rejectButton);
    f("messageText", messageText);
    f("ringText", ringText);
    f("remainTimeText", remainTimeText);
}

void ProposeRequestPopupUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIPopup::Init(data, bInitLocalPos);
    const auto& request = RequestAs<CreateData>(data);
    messageText->SetText(request.Get<std::string>("PROPOSE_MESSAGE"));
    ringText->SetText(FilledText(OfferedRingText, {{"{item_name}", request.Get<std::string>("RING_NAME")}}));
    // The callback runs before the window closes, and a request without one still gets a button
    // that closes it.
    const auto answer = [this](const Ref<CommonButton>& button, std::function<void()> callback) {
        button->Init(this, [this, callback] {
            if (callback) callback();
            Close();
        });
    };
    answer(acceptButton, request.Get<std::function<void()>>("ON_ACCEPT"));
    answer(rejectButton, request.Get<std::function<void()>>("ON_REJECT"));
    // When the time runs out, the window closes without calling either callback. A limit of 30
    // shows 30 first, then 29 a second later.
    limitTimer.Start(
        this, request.Get<int>("LIMIT_TIME"),
        [this](int left) {
            remainTimeText->SetText(FilledText(SecondsLeftText, {{ReplacingValueType::SECOND, left}}));
        },
        [this] { Close(); });
}
