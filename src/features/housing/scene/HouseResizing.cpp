/*
 * Explains why a floor can't be widened or narrowed, sets the price of a change and carries the
 * change out. A request goes to the server first; when it is accepted, the price is deducted, the
 * player is told, and the shown house is altered through GameScene_House. The checks and the width
 * price read the shown house, so one must be present when they are called. Floors are counted from
 * 0 here and from 1 in the request.
 */
#include "features/housing/scene/HouseResizing.h"

#include "features/housing/scene/GameScene_House.h"
#include "features/housing/scene/HouseCommands.h"
#include "game/Window.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/notices/WindowAnswers.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/net/Protocol.h"
#include "user/account/Balance.h"

// Meant for Widen and Narrow; any other value is checked as if it were Narrow. The floor must
// exist, since the checks look its width up with at(), which throws otherwise.
int HouseResizing::Refusal(Change widenOrNarrow, int floor) {
    const GameScene_House& house = *GameScene_House::Shown();
    using enum ExpansionCheckResult;
    switch (widenOrNarrow == Change::Widen ? house.IsExpandable(floor) : house.IsContractable(floor)) {
    case Accepted: return 0;
    case LimitedWidth: return 240096;
    case TooLong: return 240102;
    case TooShort: return 240097;
    case ShorterThanUpstairs: return 240100;
    case LongerThanDownstairs: return 240101;
    case FurniturePetPlaced: return 240098;
    case PlayerInPlace: return 240099;
    }
    return 0;
}

// A floor costs ten times the base value at any grade, while a width change costs more as the
// house's grade rises. With a base of 100 and a step of 50, a change at grade 3 costs 100 + 50 * 2
// = 200, and a floor costs 1000.
int HouseResizing::Price(Change change) {
    const int least = BasisType::HOUSE_EXTEND_DEFAULT_VALUE->GetInt();
    if (change == Change::AddFloor) return least * 10;
    return least +
           BasisType::HOUSE_EXTEND_STEP_VALUE->GetInt() * (GameScene_House::Shown()->houseData().houseGrade - 1);
}

static void Announce(int title, int text) { WindowAnswers::Say(cText::GetText(title), cText::GetText(text), 5); }

void HouseResizing::AnnounceUpgrade() {
    constexpr int upgradedText = 240023, holdsMoreText = 240024;
    // Without the field's notification UI the message is dropped.
    if (const auto notices = NotificationUI::OfField())
        notices->AddNotification(
            {NotificationType::NONE, 0, 5, cText::GetText(upgradedText), cText::GetText(holdsMoreText)});
}

static void AnnounceChange(HouseResizing::Change change, int floor) {
    constexpr int widerText = 240013, moreRoomText = 240015, narrowerText = 240014, cosyText = 240016;
    constexpr int floorAddedText = 240049; // the next ids explain how to get to the new floor
    switch (change) {
    case HouseResizing::Change::Widen: return Announce(widerText, moreRoomText);
    case HouseResizing::Change::Narrow: return Announce(narrowerText, cosyText);
    // floor is the index of the new floor. The second floor has index 1 and so gets text 240050.
    case HouseResizing::Change::AddFloor: return Announce(floorAddedText, floorAddedText + floor);
    }
}

void HouseCommands::OnReuqestHouseExtend(RequestGuard& guard, HouseResizing::Change change, int floor,
                                         ToWindow toWindow) {
    using enum HouseResizing::Change;
    // The caller's floor is ignored for a new floor. Its index equals the present count: with
    // floors 0 and 1, the new one is 2.
    if (change == AddFloor) floor = GameScene_House::Shown()->FloorCount();
    // The price is worked out now and kept for the reply, because the grade it depends on may have
    // changed by then.
    const auto changed = [change, floor, price = HouseResizing::Price(change)](const Record&) {
        DeductPrice(PayType::ELLY, price);
        AnnounceChange(change, floor);
        // Looked up again since the player may have left the house before the reply. The price and
        // the message apply even then.
        const auto house = GameScene_House::Shown();
        if (!house) return;
        if (change == AddFloor) house->ExpandFloor();
        else change == Widen ? house->ExpandFloorWidth(floor) : house->ContractFloorWidth(floor);
    };
    guard.Ask(Protocol::REQUEST_HOUSE_EXTEND,
              Keys({{"1", static_cast<uint8_t>(change)}, {"2", static_cast<uint8_t>(floor + 1)}}), changed,
              std::move(toWindow));
}
