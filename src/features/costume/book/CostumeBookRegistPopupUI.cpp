/*
 * Finds out how often a costume has been registered, asks the player to confirm, then registers it
 * and announces the result. The popup starts with its panel hidden while a first request tells
 * whether the look is in the book at all; only if it is does a second request fetch the count for
 * this very item. Show then reveals the panel, while a failed request or a reached limit closes
 * the popup instead. After the registration, the account's new score and level are compared with
 * those from before the request.
 */
#include "features/costume/book/CostumeBookRegistPopupUI.h"

#include "features/costume/book/CostumeDetailViews.h"
#include "game/Window.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/notices/NotificationBase.h"
#include "game/hud/notices/WindowAnswers.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/constants/OptionValues.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/SimpleTextListPopupUI.h"
#include "user/items/UserItemData.h"
#include "user/requests/CostumeWindows.h"

COMPONENT(CostumeBookRegistPopupUI);

static constexpr int AskText = 269823, CountOfText = 269824, CountText = 269825, EnoughText = 269826,
                     InBookText = 263960, ScoreText = 263961, LevelText = 263934, BonusText = 263935, BookText = 263936;
static constexpr int NoLimit = -1;

void CostumeBookRegistPopupUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("popupText", popupText);
    f("decoPointText", decoPointText);
    f("countText", countText);
    f("warningText", warningText);
    f("yesButton", yesButton);
}

void CostumeBookRegistPopupUI::OnWake() { yesButton->OnClick.Add(this, &CostumeBookRegistPopupUI::OnClickYes); }

void CostumeBookRegistPopupUI::SetScreen(const OpenRequest& data) {
    userItem = RequestAs<Window_CostumeBook_Regist>(data).ItemToRegist;
    // Hides just the panel, so that no outdated numbers can be seen; Show turns it on again once
    // the count is known.
    m_trPanel->SetActive(false);
    CoroutineManager::Instance()->AddCoroutine(this, RequestCostumeBookList());
}

Routine CostumeBookRegistPopupUI::RequestCostumeBookList() {
    const auto looks = AccountDataManager::Instance()->GetRegisteredCostumeList();
    co_yield looks;
    const int key = CostumeBookService::AppearKey(userItem->m_Data->m_nItemAppear, userItem->m_Data->m_nItemType);
    // The failure test comes first, since the response is read only after success. A look that
    // isn't in the book needs no second request, because its count must be 0.
    if (!looks.IsSuccess()) Close();
    else if (looks.Response().contains(key)) RequestCount();
    else Show(true, 0);
}

void CostumeBookRegistPopupUI::RequestCount() {
    const ItemGameData& item = *userItem->m_Data;
    costumeBookService.RequestBookDetailWithCount(item.m_nItemAppear, item.m_nItemType, [this](const auto& answer) {
        if (!answer) return Close();
        // Fetched again, because the callback captures only `this` and can run after the outer
        // reference has gone out of scope.
        const ItemGameData& item = *userItem->m_Data;
        // Stays 0 if the look was registered only through other items: the reply has one entry per
        // item, and the look alone doesn't tell which item it came from.
        int count = 0;
        for (const Record& entry : RecordReader("a look of the costume book", *answer.reply).Objects("2"))
            if (entry->GetInt("1") == item.m_nId) count = entry->GetInt("2");
        // With a limit of 3, the counts 0 to 2 show the popup, while 3 leads to the notice and
        // closes it. An item without a limit gets through whatever its count.
        if (item.BookMaxRegCount == NoLimit || count < item.BookMaxRegCount) return Show(false, count);
        // Without a field HUD the notice is skipped, but the popup still closes.
        if (const auto notices = NotificationUI::OfField())
            notices->notification_Upper->AddNotification({NotificationType::BASIC, 0, 0, cText::GetText(EnoughText)});
        Close();
    });
}

void CostumeBookRegistPopupUI::Show(bool isFirstRegistering, int regCount) {
    const ItemGameData& item = *userItem->m_Data;
    m_trPanel->SetActive(true);
    // The warning is for repeated registrations; the first one of a look appears without it.
    warningText->SetActive(!isFirstRegistering);
    popupText->SetText(FilledText(
        AskText, {{ReplacingValueType::LEVEL, static_cast<int>(item.m_nItemGrade)}, {"{item_name}", item.m_strName}}));
    countText->SetText(FilledText(item.BookMaxRegCount == NoLimit ? CountText : CountOfText,
                                  {{ReplacingValueType::COUNT, regCount}, {"{max_count}", item.BookMaxRegCount}}));
    decoPointText->SetText(CostumeScoreRange(item));
}

static void OpenOwnBook() {
    Window_NewCostumeBook::Open(AccountDataManager::Instance()->UserID, OwnData().CID, OwnData().Name());
}

/// Shows the bonuses of the new level; returns null if there are none.
static Ref<OrvaneUIControl> ShowNewLevel(int level) {
    const auto* row = AccountDataManager::Instance()->GetCostumeBookRewardDB().Find(level);
    if (!row) return nullptr;
    SimpleTextListPopupUI::ViewSetting setting{cText::GetText(LevelText),
                                               cText::GetText(BonusText),
                                               cText::GetText(BookText),
                                               cText::GetText(ButtonTexts::Ok),
                                               {}};
    // Each bonus becomes one line of the list: its name, a space and its formatted value.
    for (const auto& buff : row->Buffs())
        setting.Contents.push_back(Constants::GetOptionNameByOptionType(buff.OptionType()) + " " +
                                   Constants::GetOptionValueText(buff.OptionType(), buff.Value));
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_TEXT_LIST);
    request->Put(SimpleTextListPopupUI::VIEW_SETTING, setting);
    request->Put(SimpleTextListPopupUI::UI_EVENT_HANDLER,
                 SimpleTextListPopupUI::Handler([](SimpleTextListPopupUI::Event event, const std::any&) {
                     if (event == SimpleTextListPopupUI::Event::OnClickLeftButton) OpenOwnBook();
                 }));
    return OrvaneUIManager::OpenUIControl(request);
}

void CostumeBookRegistPopupUI::OnClickYes() {
    const auto account = AccountDataManager::Instance();
    // Score and level are captured by value when the request is sent, as the account holds the new
    // ones by the time of the answer. A score of 1200 before and 1215 after gives a gain of 15.
    const auto registered = [this, score = account->GetBeautyScore(),
                             level = account->GetBeautyScoreLevel()](const auto& answer) {
        const auto account = AccountDataManager::Instance();
        // Both texts are completed here and kept in the closure, so the message needs nothing from
        // this popup and can appear long after it has closed.
        const auto say = [title = FilledText(InBookText, {{"{item_name}", userItem->GetName()}}),
                          line = FilledText(ScoreText, {{"{score}", account->GetBeautyScore() - score}})] {
            WindowAnswers::Say(title, line, 2.5f);
        };
        Close();
        const int reached = account->GetBeautyScoreLevel();
        // An unchanged level, or one without a row in the reward table, leaves this null; the
        // message then appears at once.
        const auto news = reached != level ? ShowNewLevel(reached) : nullptr;
        if (!answer) return;
        // shows the message later, since it would cover the new level's bonuses
        if (news) news->OnClose.Add(nullptr, say);
        else say();
    };
    costumeBookService.RequestRegist(userItem->m_nNo, registered);
}
