#pragma once
#include "engine/Signal.h"
#include "game/guild/GuildCropInfoData.h"
#include "game/guild/GuildPauses.h"
#include "ground/core/PerHero.h"

#include <functional>

struct ResultCode;

/// The client's data about the crop.
struct KnownCrop {
protected:
    std::optional<GuildCropInfoData> cropInfo;
    RequestPause requestCropRankingTime;
    int currentCropRankingPage = 1;
};

/// The crop of the hero's guild. Part of the GuildManager; the members' actions are in CropCommands.h.
class GuildCrop : public OfHero<KnownCrop> {
public:
    const GuildCropInfoData* CropInfo() const { return cropInfo ? &*cropInfo : nullptr; } // null until it is loaded
    void SetCropInfo(std::optional<GuildCropInfoData> info);
    /// Call after a reply with a part of the crop's data. Does nothing if the crop isn't loaded.
    void ChangeCrop(const std::function<void(::CropInfo&)>& change);
    static void RequestCropInfo();                          // the reply goes to SetCropInfo
    void RequestCropRaking(std::function<void()> callback); // loads the next page of the ranking
    void HandleGuildCropFail(const ResultCode* code);
    Signal<const GuildCropInfoData*> OnRefreshCrop;
    Signal<> OnOthersCropWork; // another member worked on the crop: windows should request its data again

protected:
    void Follow(const Mortal* owner); // handles the server's pushes until `owner` is destroyed
    void CountCropDown(int64_t seconds);

private:
    static void OnOthersWork(uint8_t kind);
};
