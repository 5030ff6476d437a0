/*
 * Sends the costume book's requests through one guard and applies the replies. A request passes
 * the guard its keys, a step that writes the reply into the account and the hero, or none if there
 * is nothing to write, and the window's callback. A look is identified by the hash from AppearKey
 * in the account and on the device alike, so registering, dyeing and alarms must build their keys
 * there. Alarms don't involve the server: they are a comma-separated list in Preferences, read
 * anew for each question or change.
 */
#include "user/account/CostumeBookService.h"

#include "engine/Text.h"
#include "engine/device/Preferences.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/Notices.h"
#include "user/character/CostumePart.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/goods/IOrvaneGoods.h"
#include "user/items/UserItemData.h"

#include <charconv>
#include <set>

static constexpr int RegisteredText = 263950, RewardText = 263922;

// Rules.

int CostumeBookService::AppearKey(int16_t appearId, uint8_t itemType) {
    // Hashes the digits of both numbers as one text: look 12 of type 3 is "123", which gives (49 *
    // 31 + 50) * 31 + 51 = 48690. The arithmetic is unsigned because a signed overflow would be
    // undefined. The result may be negative. Alarms saved on devices depend on this formula, so a
    // change to it would lose them.
    uint32_t hash = 0; // the overflow is intended
    for (const char c : std::to_string(appearId) + std::to_string(itemType)) hash = hash * 31 + static_cast<uint8_t>(c);
    return static_cast<int>(hash);
}

int CostumeBookService::CalculateBeautyLevel(int score) {
    // Goes through the whole table, so the rows may be in any order. With level 1 from 100 points
    // and level 2 from 300, a score of 250 gives 1.
    int level = 0;
    for (const auto& row : AccountDataManager::Instance()->GetCostumeBookRewardDB().Rows())
        if (row.Score <= score) level = std::max<int>(level, row.Level);
    return level;
}

int CostumeBookService::GetApplicatedEffectType(int rank) {
    if (rank < 1 || rank > 100) return 0;
    // Ranks 1, 2 and 3 give 5, 4 and 3, ranks 4 to 10 give 2, and the rest up to 100 give 1.
    return rank <= 3 ? 6 - rank : rank <= 10 ? 2 : 1;
}

// Requests.

bool CostumeBookService::RequestBookList(OnAnswer onAnswer) {
    // There is no step for the reply here: it goes to the caller as it is, and the account's own
    // list stays unchanged.
    return guard.Ask(Protocol::REQUEST_COSTUME_BOOK_LIST, Keys({}), {}, std::move(onAnswer));
}

bool CostumeBookService::RequestAnotherBookList(int uid, OnAnswer onAnswer) {
    return guard.Ask(Protocol::REQUEST_COSTUME_BOOK_LIST_ANOTHER, Keys({{"1", uid}}), {}, std::move(onAnswer));
}

bool CostumeBookService::RequestBookDetail(int16_t costumeAppearId, uint8_t costumeType, OnAnswer onAnswer) {
    return guard.Ask(Protocol::REQUEST_COSTUME_BOOK_DETAIL, Keys({{"3", costumeType}, {"4", costumeAppearId}}), {},
                     std::move(onAnswer));
}

bool CostumeBookService::RequestBookDetailWithCount(int16_t costumeAppearId, uint8_t costumeType, OnAnswer onAnswer) {
    return guard.Ask(Protocol::REQUEST_COSTUME_BOOK_DETAIL,
                     Keys({{"3", costumeType}, {"4", costumeAppearId}, {"d", 1}}), {}, std::move(onAnswer));
}

void CostumeBookService::TakeRewards(const Record& reply, const char* key) {
    for (const Record& record : RecordReader("costume reward", *reply).Objects(key)) {
        // The goods enter the account first, and the object that comes back is then marked as new
        // and announced. This happens once for each record.
        AccountDataManager::Instance()->GainGoods(record)->SetNewIcon(true)->ReplaceGainedItem()->PutNotificationItem();
        ShowGains(cText::GetText(RewardText), IOrvaneGoods::NotificationSeconds);
    }
}

bool CostumeBookService::RequestCostumeReward(OnAnswer onAnswer) {
    return guard.Ask(Protocol::REQUEST_COSTUME_REWARD, Keys({}), [](const Record& reply) { TakeRewards(reply, "1"); },
                     std::move(onAnswer));
}

static void TakeRegistration(const GSObject& reply, int64_t serial) {
    const RecordReader read("costume registration", reply);
    const int score = read.Get<int>("3");
    const int16_t color = read.Get<int16_t>("4");
    const auto account = AccountDataManager::Instance();
    account->GainBeautyScore(score);
    auto& items = OwnData().CharItemInfo;
    // The look's type and appearance come from the item, and only its color from the reply, so
    // this has to run before the item is removed below. If the item is gone or has no data, no
    // look is registered, but the score above still counts.
    if (const auto item = items.GetUserItemByTempKey(serial); item && item->m_Data) {
        const CostumeData look{item->m_Data->m_nItemType, item->m_Data->m_nItemAppear, color};
        account->RegistCostume(CostumeBookService::AppearKey(look.appearId, look.itemType), look);
    }
    items.RemoveUserItemData(serial);
}

bool CostumeBookService::RequestRegist(int64_t targetKey, OnAnswer onAnswer) {
    const auto take = [=](const Record& reply) {
        TakeRegistration(*reply, targetKey);
        TellInField(RegisteredText);
        // The rewards come last, after the score and the look are in the account. They are under
        // "5" here, but under "1" in the reply to RequestCostumeReward.
        TakeRewards(reply, "5");
    };
    return guard.Ask(Protocol::REQUEST_COSTUME_BOOK_REG, Keys({{"1", targetKey}}), take, std::move(onAnswer));
}

bool CostumeBookService::RequestChangeCostume(int16_t costumeAppearId, uint8_t costumeType, E_COSTUME_CHANGE_ORDER orderType,
                                   OnAnswer onAnswer) {
    struct Change {
        int16_t before = 0, after = 0;
        ItemBaseType part{};
    };
    // Shared by the two lambdas below: `take` fills it when the reply arrives, and `tell` reads it
    // afterwards. If they captured a plain Change, each would have its own copy, and `tell` would
    // see only zeros.
    const auto change = std::make_shared<Change>();
    const auto take = [=](const Record& reply) {
        const RecordReader read("costume change", *reply);
        const auto slot = ITEM_POS{read.Get<uint8_t>("2")};
        AppearanceValue look = AppearanceValue::Of(read.Get<int>("3"));
        // Taking a costume off means code 0, whatever code the reply contains. Both the hero and
        // the event then get 0.
        if (orderType == E_COSTUME_CHANGE_ORDER::UnEquip) look.code = 0;
        change->after = look.code;
        const CostumePart* part = CostumePart::Of(slot);
        if (!part) return;
        change->part = part->type;
        // Must be read before Choose overwrites it, or the event would report the new look twice.
        change->before = part->Chosen(OwnData()).code;
        part->Choose(OwnData(), look);
    };
    const auto tell = [this, change, onAnswer](const RequestGuard::Answer& answer) {
        // Only a successful change raises the event, and it does so before the window's callback,
        // which may be empty. Going from look 120 to look 135 reports 120 and 135.
        if (answer) OnChangeCostume(change->before, change->after, change->part);
        if (onAnswer) onAnswer(answer);
    };
    return guard.Ask(Protocol::REQUEST_COSTUME_CHANGE, Keys({{"3", costumeType}, {"4", costumeAppearId}}), take, tell);
}

bool CostumeBookService::RequestDyeCostume(int16_t costumeAppearId, uint8_t costumeType, int64_t dyeKey, OnAnswer onAnswer) {
    const auto take = [=](const Record& reply) {
        // The reply packs code and color into one number. Only the color is used: the look is the
        // one that was requested.
        const int16_t color = ExtractColor(RecordReader("costume dye", *reply).Get<int>("3"));
        auto& items = OwnData().CharItemInfo;
        // Uses up one dye of the stack, if the hero still has it.
        if (const auto dye = items.GetUserItemByTempKey(dyeKey)) items.RemoveUserItemData(dye, 1);
        AccountDataManager::Instance()->UpdateCostumeColor(AppearKey(costumeAppearId, costumeType), color);
        // The hero may be wearing another look than the one that was dyed.
        const CostumePart* part = CostumePart::Of(ItemBaseType{costumeType});
        if (part && part->Chosen(OwnData()).code == costumeAppearId) part->Choose(OwnData(), {costumeAppearId, color});
    };
    return guard.Ask(Protocol::REQUEST_COSTUME_DYE, Keys({{"2", dyeKey}, {"3", costumeType}, {"4", costumeAppearId}}),
                     take, std::move(onAnswer));
}

// Alarms.

static constexpr char AlarmKey[] = "CostumeBook_Alarm";

static std::set<int> Alarms() {
    std::set<int> keys;
    for (const std::string& text : Text::Split(Preferences::GetText(AlarmKey), ",")) {
        int key = 0;
        // Accepts an entry only if all of it is a number that fits an int, so "12,7a,,-5" gives 12
        // and -5. Negative numbers must pass, since AppearKey can return them.
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), key);
        if (error == std::errc() && end == text.data() + text.size()) keys.insert(key);
    }
    return keys;
}

bool CostumeBookService::IsListeningAlarmFromCostume(int16_t appearID, ItemBaseType itemType) {
    return Alarms().contains(AppearKey(appearID, static_cast<uint8_t>(itemType)));
}

void CostumeBookService::SetListeningCostumeAlarm(int16_t appearID, ItemBaseType itemType, bool value) {
    // Starts from the saved list, so that the alarms for other looks are kept. Adding a key twice
    // or erasing a missing one leaves the list as it was, but still saves it and raises the event.
    std::set<int> keys = Alarms();
    const int key = AppearKey(appearID, static_cast<uint8_t>(itemType));
    if (value) keys.insert(key);
    else keys.erase(key);
    std::string text;
    // The set is sorted, so the keys 48690 and -7 are written as "-7,48690".
    for (const int each : keys) text += (text.empty() ? "" : ",") + std::to_string(each);
    Preferences::SetText(AlarmKey, text);
    Preferences::Save();
    // Comes after the text is stored, so that a listener that calls IsListeningAlarmFromCostume
    // gets the new value.
    OnChangeAlarm(appearID, itemType, value);
}
