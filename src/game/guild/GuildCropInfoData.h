#pragma once
#include "game/guild/GuildMember.h"

#include <memory>
#include <optional>
#include <vector>

class GSObject;
class UserItemData;

enum class CropState : uint8_t { Break = 0, Growing = 1, Harvest = 2 };

/// The crop that a guild is growing.
struct CropInfo {
    CropState State{}; // as sent by the server
    int SeasonNo = 0, CropID = 0;
    int TotalExp = 0, Exp = 0; // Exp decides the crop's level
    // seconds until the crop is ripe, or until the harvest ends; GuildManager counts them down
    int64_t RemainSeconds = 0;

    /// The state to show in windows: an expired harvest counts as a break.
    CropState GuildCropState() const;
    static CropInfo Read(const GSObject& record);
};

/// The player's contribution to the crop.
struct UserContribute {
    int Exp = 0, TotalExp = 0;
    bool HasBroughtIn = false; // the player has claimed the harvest reward
};

/// One player's contribution, in the ranking of the guild or of all players.
struct GuildCropRankingInfo {
    int CID = 0;
    std::string Name;
    uint8_t Job = 0, Gender = 0;
    int16_t Level = 0;
    int CropsExp = 0, CropsTotalExp = 0;

    GuildMember ToGuildMember() const;
    static GuildCropRankingInfo Read(const GSObject& record);
};

/// All data about the guild's crop: see GuildManager::CropInfo.
struct GuildCropInfoData {
    std::optional<CropInfo> Info; // null if nothing is growing
    std::optional<UserContribute> Contribute;
    std::vector<GuildCropRankingInfo> Ranking; // sorted; contains only the loaded pages
    int RankingSize = 0;
    bool HasNextRankingPage = false;

    CropState State() const { return Info ? Info->GuildCropState() : CropState::Break; }
    void RefreshRankingInfo(const GSObject& page); // appends a page
    static GuildCropInfoData Read(const GSObject& reply);
};

// Replies to the player's work on the crop. ItemData is the remaining amount of the item that was used.

struct SeedGuildCropInfo {
    std::shared_ptr<UserItemData> ItemData;
    int CropID = 0, SeasonNo = 0, Exp = 0;
    ::CropState CropState{};
    int64_t EndTime = 0; // the crop's new RemainSeconds
    static SeedGuildCropInfo FromGSObject(const GSObject& reply);
};

struct ResponseGuildCropGrowthUp {
    std::shared_ptr<UserItemData> ItemData;
    int CropExp = 0, CropTotalExp = 0;
    static ResponseGuildCropGrowthUp FromGSObject(const GSObject& reply);
};

struct ResponseGuildCropSpeedUp {
    std::shared_ptr<UserItemData> ItemData;
    int Point = 0, Coin = 0; // the guild's available points, and the player's guild coins
    int64_t EndTime = 0;
    static ResponseGuildCropSpeedUp FromGSObject(const GSObject& reply);
};
