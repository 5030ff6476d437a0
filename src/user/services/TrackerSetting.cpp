/*
 * Ties the members of the tracker settings to the names they have in the data file, and hooks the
 * loading of that file into CustomConfig. Each NameFields hands pairs of name and member to a
 * Fields object; the outer ones pass on whole rows and lists, whose own NameFields name the parts.
 * Trim is a separate step that changes tokens already in memory.
 */
#include "user/services/TrackerSetting.h"

#include "engine/Fields.h"
#include "engine/Text.h"
#include "ground/core/config/CustomConfig.h"

// Each field has the same name in the file.
#define FIELD(name) f(#name, name)

// FIELD makes the name from the member itself, so renaming a member also changes the name expected
// in the file.
void AttributionService::AppSecret::NameFields(Fields& f) {
    FIELD(SecretId);
    FIELD(info1);
    FIELD(info2);
    FIELD(info3);
    FIELD(info4);
}
void AdjustSetting::EventToken::NameFields(Fields& f) {
    FIELD(EventType);
    FIELD(Token);
    FIELD(OneTimeEvent);
}
void AdjustSetting::QuestEventToken::NameFields(Fields& f) {
    FIELD(QuestID);
    FIELD(AcceptToken);
    FIELD(CompleteToken);
}
void AdjustSetting::TutorialEventToken::NameFields(Fields& f) {
    FIELD(Step);
    FIELD(Token);
    FIELD(CompleteToken);
}
void AdjustSetting::LevelUpEventToken::NameFields(Fields& f) {
    FIELD(Level);
    FIELD(Token);
}
void AdjustSetting::DeathDragonEventToken::NameFields(Fields& f) {
    FIELD(QuestId);
    FIELD(PopupClickToken);
    FIELD(EnterDungeonToken);
    FIELD(DefeatInvokeToken);
    FIELD(RewardToken);
    FIELD(TalkInvokeToken);
    FIELD(EnterWorldZoneToken);
}
void AdjustSetting::BattleTutorialEventToken::NameFields(Fields& f) {
    FIELD(EventType);
    FIELD(Token);
}
void AdjustSetting::MultiDungeonEventToken::NameFields(Fields& f) {
    FIELD(DungeonId);
    FIELD(StartToken);
    FIELD(CompleteToken);
}
void AdjustSetting::LocalDungeonEventToken::NameFields(Fields& f) {
    FIELD(FloorSeq);
    FIELD(StartToken);
    FIELD(CompleteToken);
}
void AdjustSetting::CashShopEventToken::NameFields(Fields& f) {
    FIELD(CashShopId);
    FIELD(Token);
}

void AdjustSetting::NameFields(Fields& f) {
    FIELD(AppToken);
    FIELD(Environment);
    FIELD(AppSecret);
    FIELD(EventTokens);
    FIELD(TutorialEventTokens);
    FIELD(BattleTutorialEventTokens);
    // Written out because the file's name is singular while the member's is plural; FIELD would
    // ask for a different name.
    f("QuestEventToken", QuestEventTokens);
    FIELD(QuestEventOneTimeTrack);
    FIELD(LevelUpEventTokens);
    FIELD(LevelupEventOneTimeTrack);
    // The names differ here too, so FIELD doesn't fit.
    f("DeathDragonEventToken", DeathDragonToken);
    FIELD(MultiDungeonEventTokens);
    FIELD(LocalDungeonEventTokens);
    FIELD(CashShopEventTokens);
}

void TrackerSetting::NameFields(Fields& f) {
    f("InAppTrackerType", InAppTracker);
    FIELD(Adjust);
}

// Works in place: the rows are taken by reference and the lambda gets pointers to their strings.
// With copies of the rows, the trimmed text would be lost.
void AdjustSetting::Trim() {
    const auto trim = [](std::initializer_list<std::string*> tokens) {
        for (std::string* token : tokens) *token = Text::Trim(*token);
    };
    for (EventToken& row : EventTokens) trim({&row.Token});
    for (QuestEventToken& row : QuestEventTokens) trim({&row.AcceptToken, &row.CompleteToken});
    for (TutorialEventToken& row : TutorialEventTokens) trim({&row.Token, &row.CompleteToken});
    for (LevelUpEventToken& row : LevelUpEventTokens) trim({&row.Token});
}

// The variable exists so that its initializer registers the callback during static initialization.
// The file itself is read later, when OnLoadDefault runs the callback.
static const bool loadsTrackerSetting = CustomConfig::OnLoadDefault.Add(
    [] { CustomConfig::SetTrackerSetting(CustomConfig::LoadFromResources<TrackerSetting>("TrackerSetting")); });
