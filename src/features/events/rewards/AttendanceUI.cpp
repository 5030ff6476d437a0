/*
 * Fills the attendance board and marks the days received so far. AccountDataManager keeps the id
 * of today's reward; ShowToday looks up its row and, if there is none, asks the server for the
 * group and day, then stores the id it finds. Both paths end in InitBoard, where a null row leaves
 * the board unfilled and has OnFrame close the window.
 */
#include "features/events/rewards/AttendanceUI.h"

#include "features/events/rewards/RewardSlot.h"
#include "game/Window.h"
#include "game/hud/NotificationUI.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/events/ETCDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "user/badges/InducingObject.h"

COMPONENT(AttendanceUI);

void AttendanceUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    days.NameFields(f, "board", "rewardSlotTemplate");
    f("shortBoardTexts", shortBoardTexts);
    f("eventTexts", eventTexts);
}

void AttendanceUI::OnWake() {
    // Watches the stored id, so that the board can follow a new day while the window exists.
    Follow(this, [] { return AccountDataManager::Instance()->AttendanceRewardID; }, &AttendanceUI::ShowToday);
}

void AttendanceUI::Init(const OpenRequest& data, bool) {
    OrvaneUIPopup::Init(data, true);
    ShowToday();
}

void AttendanceUI::ShowToday() {
    const LoginBonusData* today =
        ETCDataManager::Instance()->GetLoginBonusDataByID(AccountDataManager::Instance()->AttendanceRewardID);
    if (today) InitBoard(today);
    else GetLoginBonusData();
}

void AttendanceUI::GetLoginBonusData() {
    guard.Ask(Protocol::RESULT_LOGIN_BONUS_INFO, Keys({}), {}, [this](const RequestGuard::Answer& answer) {
        if (!answer) return InitBoard(nullptr);
        const RecordReader read("attendance", *answer.reply);
        // The reply names a reward group and a day, not a row. For group 5 and day 3, the row with
        // day 3 is looked up in the list of group 5, and its id is what gets stored.
        const int group = read.Get<int>("1"), days = read.Get<int>("2");
        const auto& rows = ETCDataManager::Instance()->GetLoginBonusList(group);
        const auto today = std::ranges::find_if(rows, [=](const LoginBonusData& row) { return row.day == days; });
        if (today == rows.end()) return InitBoard(nullptr);
        AccountDataManager::Instance()->AttendanceRewardID = (*today).id;
        InitBoard(&*today);
    });
}

void AttendanceUI::InitBoard(const LoginBonusData* today) {
    // Set on every call, so a row that arrives before the next frame cancels a pending close.
    isEmpty = !today;
    if (!today) return;
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
    Show(eAttendanceType::DAY_28, *today);
}

/// If there is nothing to show, closes only in the next frame, since the caller may still subscribe to OnClose.
void AttendanceUI::OnFrame() {
    if (std::exchange(isEmpty, false)) Close();
}

/// Scrolls to the row with that day.
static void ScrollToDay(Kit2dUIScrollableArea& board, int day, int days) {
    const auto grid = board.contentContainer->Get<Grid>();
    grid->Arrange(); // calculates the list's length
    const int line = (day - 1) / grid->columns, last = (days - 1) / grid->columns;
    // A board with a single line has nothing to scroll, and would divide by zero here.
    if (last > 0) board.SetValue(static_cast<float>(line) / static_cast<float>(last));
}

void AttendanceUI::Show(eAttendanceType type, const LoginBonusData& today) {
    days.Show(ETCDataManager::Instance()->GetLoginBonusList(today.group_id), today.day);
    // The rows must exist first, since both their number and the grid's length are needed for
    // scrolling.
    ScrollToDay(*days.scrollArea, today.day, static_cast<int>(days.rows.size()));

    const DateTime now = ServerTime();
    const std::string month = Format("{0}-{1:D2}", now.Year(), now.Month());
    // Each label takes the text at its own index, so eventTexts may hold at most four labels.
    constexpr int texts[] = {262884, 261010, 261011, 262885};
    for (size_t i = 0; i < eventTexts.size(); i++) eventTexts[i]->SetText(FilledText(texts[i], {{"{month}", month}}));
    shortBoardTexts->SetActive(type != eAttendanceType::DAY_28);
    if (const auto notices = NotificationUI::OfField()) notices->AttendanceNotification();
}

void AttendanceUI::Close() {
    OrvaneUIPopup::Close();
    // The back button and the empty board also close through here, so the flag is set for them
    // too.
    AccountDataManager::Instance()->isCheckAttendanceReward = true;
}

bool AttendanceUI::OnClickBackBtn() {
    // The item description opened from a RewardSlot is a separate object and would otherwise stay
    // on screen after the board closes.
    DescribedUI::Instance()->Hide();
    Close();
    return true;
}
