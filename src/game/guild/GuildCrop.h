#pragma once
#include "engine/Signal.h"
#include "game/guild/GuildCropInfoData.h"
#include "game/guild/GuildPauses.h"
#include "ground/core/PerHero.h"

#include <functional>

struct ResultCode;

/// What is known of the crop.
struct KnownCrop {
protected:
    std::optional<GuildCropInfoData> cropInfo;
    RequestPause requestCropRankingTime;
    int currentCropRankingPage = 1;
};

/// The crop of the player's guild. One of the GuildManager's parts; what members do for it is in CropCommands.h.
class GuildCrop : public OfHero<KnownCrop> {
public:
    const GuildCropInfoData* CropInfo() const { return cropInfo ? &*cropInfo : nullptr; } // null until it is known
    void SetCropInfo(std::optional<GuildCropInfoData> info);
    /// After a reply that tells of a part of the crop. Nothing while none is known.
    void ChangeCrop(const std::function<void(::CropInfo&)>& change);
    static void RequestCropInfo();                          // SetCropInfo gets the answer
    void RequestCropRaking(std::function<void()> callback); // its next page
    void HandleGuildCropFail(const ResultCode* code);
    Signal<const GuildCropInfoData*> OnRefreshCrop;
    Signal<> OnOthersCropWork; // somebody has worked on it: who shows it asks anew

protected:
    void Follow(const Mortal* owner); // what the server tells, until the owner ends
    void CountCropDown(int64_t seconds);

private:
    static void OnOthersWork(uint8_t kind);
};
