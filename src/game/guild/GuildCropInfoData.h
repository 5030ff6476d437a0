#pragma once
#include "game/guild/GuildMember.h"

#include <memory>
#include <optional>
#include <vector>

class GSObject;
class UserItemData;

enum class CropState : uint8_t { Break = 0, Growing = 1, Harvest = 2 };

/// The crop that a guild grows.
struct CropInfo {
    CropState State{}; // as the server told it
    int SeasonNo = 0, CropID = 0;
    int TotalExp = 0, Exp = 0; // the second decides its level
    int64_t RemainSeconds = 0; // until it is ripe, or until the harvest ends; GuildManager counts them down

    /// What windows go by: a harvest that has run out is over.
    CropState GuildCropState() const;
    static CropInfo Read(const GSObject& record);
};

/// What the player has given to the crop.
struct UserContribute {
    int Exp = 0, TotalExp = 0;
    bool HasBroughtIn = false; // and has had his reward
};

/// Who has given how much, in his guild or among all players.
struct GuildCropRankingInfo {
    int CID = 0;
    std::string Name;
    uint8_t Job = 0, Gender = 0;
    int16_t Level = 0;
    int CropsExp = 0, CropsTotalExp = 0;

    GuildMember ToGuildMember() const;
    static GuildCropRankingInfo Read(const GSObject& record);
};

/// All that the player's guild knows of its crop: GuildManager::CropInfo.
struct GuildCropInfoData {
    std::optional<CropInfo> Info; // none: nothing stands
    std::optional<UserContribute> Contribute;
    std::vector<GuildCropRankingInfo> Ranking; // in its order, as far as it is loaded
    int RankingSize = 0;
    bool HasNextRankingPage = false;

    CropState State() const { return Info ? Info->GuildCropState() : CropState::Break; }
    void RefreshRankingInfo(const GSObject& page); // adds it to the end
    static GuildCropInfoData Read(const GSObject& reply);
};

// Replies to what a player does for the crop, each with what is left of the item that he used.

struct SeedGuildCropInfo {
    std::shared_ptr<UserItemData> ItemData;
    int CropID = 0, SeasonNo = 0, Exp = 0;
    ::CropState CropState{};
    int64_t EndTime = 0; // the new RemainSeconds
    static SeedGuildCropInfo FromGSObject(const GSObject& reply);
};

struct ResponseGuildCropGrowthUp {
    std::shared_ptr<UserItemData> ItemData;
    int CropExp = 0, CropTotalExp = 0;
    static ResponseGuildCropGrowthUp FromGSObject(const GSObject& reply);
};

struct ResponseGuildCropSpeedUp {
    std::shared_ptr<UserItemData> ItemData;
    int Point = 0, Coin = 0; // the guild's points to spend, and the player's guild coins
    int64_t EndTime = 0;
    static ResponseGuildCropSpeedUp FromGSObject(const GSObject& reply);
};
