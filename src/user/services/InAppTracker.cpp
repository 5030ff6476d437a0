/*
 * Turns the player's progress into events for AttributionService. Init copies the Adjust settings
 * into `tokens`, which the reporting functions share: they find the token for a type, level,
 * quest, floor or product there and pass it to Send. Send drops an event without a token, and
 * otherwise applies the Repeat rule, for which Preferences holds a count under the token itself.
 * SetCharacterQuestInfo connects a hero's quest events to QuestAccept and QuestComplete, so that
 * accepted and completed quests are reported without further calls.
 */
#include "user/services/InAppTracker.h"

#include "engine/device/Preferences.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/net/QAMode.h"
#include "user/character/quests/CharacterQuestInfo.h"
#include "user/character/quests/DCharQuest.h"
#include "user/services/AppStore.h"
#include "user/services/IapPrice.h"
#include "user/services/TrackerSetting.h"

namespace {

PerRun<AdjustSetting> tokens; // empty before Init

/// How often an event is sent, and whether the device remembers it.
enum class Repeat { Always, Counted, Once };

// The memory belongs to the token, not to the kind of event. If two rows share a token and are
// sent with Once, only the first of them goes out. A count saved by Counted also blocks a later
// Once with the same token.
void Send(const AttributionService::Event& event, Repeat repeat) {
    if (event.token.empty() || (repeat == Repeat::Once && Preferences::Has(event.token))) return;
    // Tracked before it is saved: if the game is killed in between, a Once event may be sent
    // again, but it isn't lost.
    AttributionService::Instance().Track(event);
    // Always leaves no trace in Preferences, so such an event can't block a later Once.
    if (repeat == Repeat::Always) return;
    // For Counted the number grows with each send, for example from 2 to 3. Once only needs the
    // entry to exist.
    Preferences::SetInt(event.token, Preferences::GetInt(event.token) + 1);
    Preferences::Save();
}
void Send(const std::string& token, Repeat repeat) { Send({.token = token}, repeat); }

/// The token in the row with this key; empty if there is none.
template <class Row, class Key>
std::string In(const std::vector<Row>& rows, Key Row::*key, std::type_identity_t<Key> wanted, std::string Row::*token) {
    // If several rows have the same key, the first one wins. A missing row gives an empty token,
    // which Send ignores, so callers needn't check for it.
    const auto row = std::ranges::find(rows, wanted, key);
    return row == rows.end() ? "" : (*row).*token;
}

void SendPlain(InAppEventType type, AttributionService::Event event) {
    const auto row = std::ranges::find(tokens->EventTokens, type, &AdjustSetting::EventToken::EventType);
    if (row == tokens->EventTokens.end()) return;
    // Callers fill in only the extra data, such as revenue or callbackId; the token always comes
    // from the row.
    event.token = row->Token;
    // A row that isn't a one-time event is still counted on the device, unlike the level, quest
    // and dungeon events.
    Send(event, row->OneTimeEvent ? Repeat::Once : Repeat::Counted);
}

void SendOfDragon(std::string AdjustSetting::DeathDragonEventToken::*token, int questId = 0) {
    const auto& dragon = tokens->DeathDragonToken;
    // 0 means that the caller has no quest id to compare, as with the popup click and the talk.
    // Any other id must be the one in the settings.
    if (questId == 0 || questId == dragon.QuestId) Send(dragon.*token, Repeat::Once);
}

} // namespace

void InAppTracker::Init(const Ref<TrackerSetting>& setting) {
    // Without the Adjust settings `tokens` isn't filled, and the service isn't started.
    if (!setting || setting->InAppTracker != InAppTrackerType::Adjust) return;
    *tokens = setting->Adjust;
    // This changes only the run's own copy, not the setting that was passed in. It must come
    // before Begin, which reads the token and secret from the copy.
    tokens->Trim();
    const bool isQA = Project::IsQAMode();
    // QA mode overrides the environment from the settings with the sandbox, so that test events
    // stay apart from real ones, and turns on the detailed log.
    AttributionService::Instance().Begin({
        .appToken = tokens->AppToken,
        .environment = isQA ? AttributionService::Environment::Sandbox : tokens->Environment,
        .secret = tokens->AppSecret,
        .sendInBackground = true,
        .verboseLog = isQA,
    });
}

void InAppTracker::Report(InAppEventType type) { SendPlain(type, {}); }
void InAppTracker::SignUp(const std::string& platform) { SendPlain(InAppEventType::SignUp, {.callbackId = platform}); }

void InAppTracker::PurchaseGooglePlay(const CashShopData& shopData, const IapPriceRepository& priceRepo,
                                      const GooglePurchase& purchase) {
    // The product's own event goes out even if there is no price. The Purchase event below needs
    // one for its revenue and currency, and is skipped without it.
    BuyCashShop(shopData.id);
    const auto price = priceRepo.GetPrice(shopData.id);
    if (price)
        SendPlain(InAppEventType::Purchase, {.revenue = price->price,
                                             .currency = price->currencyCode,
                                             .transactionId = purchase.token,
                                             .callbackId = shopData.google_product_id});
}

void InAppTracker::BattleTutorial(BattleTutorialEvenType eventType) {
    using Row = AdjustSetting::BattleTutorialEventToken;
    Send(In(tokens->BattleTutorialEventTokens, &Row::EventType, eventType, &Row::Token), Repeat::Once);
}

static void SendStep(eTutorialStep step, std::string AdjustSetting::TutorialEventToken::*token) {
    // Start and completion of a step are two columns of the same row, so each is sent once on its
    // own if their tokens differ.
    Send(In(tokens->TutorialEventTokens, &AdjustSetting::TutorialEventToken::Step, step, token), Repeat::Once);
}
void InAppTracker::Tutorial(eTutorialStep step) { SendStep(step, &AdjustSetting::TutorialEventToken::Token); }
void InAppTracker::TutorialComplete(eTutorialStep step) {
    SendStep(step, &AdjustSetting::TutorialEventToken::CompleteToken);
}

void InAppTracker::LevelUp(int level) {
    using Row = AdjustSetting::LevelUpEventToken;
    // With one-time tracking, a level that is reached again, for example by a second hero, isn't
    // reported again on this device.
    Send(In(tokens->LevelUpEventTokens, &Row::Level, level, &Row::Token),
         tokens->LevelupEventOneTimeTrack ? Repeat::Once : Repeat::Always);
}

static void SendQuest(int questId, std::string AdjustSetting::QuestEventToken::*token) {
    // The flag covers both accepting and completing. Without it, a quest that is taken repeatedly
    // is reported each time.
    Send(In(tokens->QuestEventTokens, &AdjustSetting::QuestEventToken::QuestID, questId, token),
         tokens->QuestEventOneTimeTrack ? Repeat::Once : Repeat::Always);
}
void InAppTracker::QuestAccept(int questId) { SendQuest(questId, &AdjustSetting::QuestEventToken::AcceptToken); }
void InAppTracker::QuestComplete(int questId) { SendQuest(questId, &AdjustSetting::QuestEventToken::CompleteToken); }

void InAppTracker::SetCharacterQuestInfo(CharacterQuestInfo& charQuest) {
    static const struct : Mortal {} listener; // subscribes only once per list, however often the hero joins
    const auto hear = [](auto& event, void (*report)(int questId)) {
        // The listener is static, so its address stays the same between calls and finds the
        // earlier subscription. Without this removal, a second call with the same list would
        // report each quest twice.
        event.RemoveOwner(&listener);
        event.Add(&listener, [report](const std::shared_ptr<DCharQuest>& quest) { report(quest->Data->quest_id); });
    };
    hear(charQuest.OnAcceptQuest, QuestAccept);
    hear(charQuest.OnCompleteQuest, QuestComplete);
}

using Dragon = AdjustSetting::DeathDragonEventToken;
void InAppTracker::QuestDeathDragonPopupClick() { SendOfDragon(&Dragon::PopupClickToken); }
void InAppTracker::QuestDeathDragonTalkInvoke() { SendOfDragon(&Dragon::TalkInvokeToken); }
void InAppTracker::QuestDeathDragonEnterDungeon(int questId) { SendOfDragon(&Dragon::EnterDungeonToken, questId); }
void InAppTracker::QuestDeathDragonDefeatInvoke(int questId) { SendOfDragon(&Dragon::DefeatInvokeToken, questId); }
void InAppTracker::QuestDeathDragonReward(int questId) { SendOfDragon(&Dragon::RewardToken, questId); }
void InAppTracker::QuestDeathDragonEnterWorldZone(int questId) { SendOfDragon(&Dragon::EnterWorldZoneToken, questId); }

static void SendParty(int dungeonId, std::string AdjustSetting::MultiDungeonEventToken::*token) {
    using Row = AdjustSetting::MultiDungeonEventToken;
    // Each run counts, so starting the same dungeon three times sends three events.
    Send(In(tokens->MultiDungeonEventTokens, &Row::DungeonId, dungeonId, token), Repeat::Always);
}
void InAppTracker::MultiDungeonStart(int id) { SendParty(id, &AdjustSetting::MultiDungeonEventToken::StartToken); }
void InAppTracker::MultiDungeonComplete(int id) {
    SendParty(id, &AdjustSetting::MultiDungeonEventToken::CompleteToken);
}

static void SendFloor(int16_t floorSeq, std::string AdjustSetting::LocalDungeonEventToken::*token) {
    using Row = AdjustSetting::LocalDungeonEventToken;
    Send(In(tokens->LocalDungeonEventTokens, &Row::FloorSeq, floorSeq, token), Repeat::Always);
}
void InAppTracker::LocalDungeonStart(int16_t floor) {
    SendFloor(floor, &AdjustSetting::LocalDungeonEventToken::StartToken);
}
void InAppTracker::LocalDungeonComplete(int16_t floor) {
    SendFloor(floor, &AdjustSetting::LocalDungeonEventToken::CompleteToken);
}

void InAppTracker::BuyCashShop(int cashShopDataId) {
    using Row = AdjustSetting::CashShopEventToken;
    // PurchaseGooglePlay already calls this; calling both for one purchase would send the event
    // twice.
    Send(In(tokens->CashShopEventTokens, &Row::CashShopId, cashShopDataId, &Row::Token), Repeat::Always);
}
