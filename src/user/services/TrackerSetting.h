#pragma once
#include "engine/DataAsset.h"
#include "ground/core/config/CustomConfig.h"
#include "user/services/AttributionService.h"
#include "user/services/TrackedEvents.h"

#include <vector>

/// The tracking service's tokens for our events. Nothing is sent if a token is empty. If two rows are for the same
/// thing, the first one counts.
struct AdjustSetting {
    struct EventToken {
        InAppEventType EventType{};
        std::string Token;
        bool OneTimeEvent = false;
        void NameFields(Fields& f);
    };
    struct QuestEventToken {
        int QuestID = 0;
        std::string AcceptToken, CompleteToken;
        void NameFields(Fields& f);
    };
    struct TutorialEventToken {
        eTutorialStep Step{};
        std::string Token, CompleteToken;
        void NameFields(Fields& f);
    };
    struct LevelUpEventToken {
        int Level = 0;
        std::string Token;
        void NameFields(Fields& f);
    };
    /// For the quest that belongs to a certain party dungeon.
    struct DeathDragonEventToken {
        int QuestId = 0;
        std::string PopupClickToken, EnterDungeonToken, DefeatInvokeToken, RewardToken, TalkInvokeToken,
            EnterWorldZoneToken;
        void NameFields(Fields& f);
    };
    struct BattleTutorialEventToken {
        BattleTutorialEvenType EventType{};
        std::string Token;
        void NameFields(Fields& f);
    };
    struct MultiDungeonEventToken {
        int DungeonId = 0;
        std::string StartToken, CompleteToken;
        void NameFields(Fields& f);
    };
    struct LocalDungeonEventToken {
        int16_t FloorSeq = 0;
        std::string StartToken, CompleteToken;
        void NameFields(Fields& f);
    };
    struct CashShopEventToken {
        int CashShopId = 0;
        std::string Token;
        void NameFields(Fields& f);
    };

    std::string AppToken;
    AttributionService::Environment Environment{}; // only for live builds; all others use the sandbox
    AttributionService::AppSecret AppSecret;
    std::vector<EventToken> EventTokens;
    std::vector<QuestEventToken> QuestEventTokens;
    bool QuestEventOneTimeTrack = false;
    std::vector<TutorialEventToken> TutorialEventTokens;
    std::vector<LevelUpEventToken> LevelUpEventTokens;
    DeathDragonEventToken DeathDragonToken;
    bool LevelupEventOneTimeTrack = false;
    std::vector<BattleTutorialEventToken> BattleTutorialEventTokens;
    std::vector<MultiDungeonEventToken> MultiDungeonEventTokens;
    std::vector<LocalDungeonEventToken> LocalDungeonEventTokens;
    std::vector<CashShopEventToken> CashShopEventTokens;
    void NameFields(Fields& f);
    /// Removes blanks around the tokens for events, quests, tutorial steps and levels.
    void Trim();
};

/// The tracking service of this edition.
class TrackerSetting : public DataAsset {
public:
    InAppTrackerType InAppTracker{};
    AdjustSetting Adjust;
    void NameFields(Fields& f) override;
};

CONFIG_SETTING(TrackerSetting, TrackerSetting);
