#include "game/guild/GuildCrop.h"

#include "game/Window.h"
#include "game/guild/GuildManager.h"
#include "game/hud/PushBarOrder.h"
#include "ground/net/NonBlockingRequests.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/badges/InducingObject.h"
#include "user/badges/Notices.h"

void GuildCrop::Follow(const Mortal* owner) {
    Protocol::REQUEST_GUILD_CROPS_INFO->AddEvent(
        owner, [this](bool, const Record& reply, const ResultCode*) { SetCropInfo(GuildCropInfoData::Read(*reply)); });
    Protocol::REQUEST_GUILD_CROPS_CHANGE->AddEvent(owner, [](bool isSuccess, const Record& push, const ResultCode*) {
        if (isSuccess) OnOthersWork(push->GetByte("1"));
    });
    Protocol::REQUEST_GUILD_CROPS_RANK->AddEvent(owner, [this](bool isSuccess, const Record& reply, const ResultCode*) {
        if (!isSuccess || !cropInfo) return;
        cropInfo->RefreshRankingInfo(*reply);
        currentCropRankingPage++;
    });
}

void GuildCrop::SetCropInfo(std::optional<GuildCropInfoData> info) {
    cropInfo = std::move(info);
    OnRefreshCrop(CropInfo());
}

void GuildCrop::ChangeCrop(const std::function<void(::CropInfo&)>& change) {
    if (!cropInfo || !cropInfo->Info) return;
    change(*cropInfo->Info);
    OnRefreshCrop(CropInfo());
}

void GuildCrop::CountCropDown(int64_t seconds) {
    if (!cropInfo || !cropInfo->Info || cropInfo->Info->RemainSeconds <= 0) return;
    int64_t& left = cropInfo->Info->RemainSeconds;
    const int64_t before = std::exchange(left, std::max<int64_t>(left - seconds, 0));
    const bool isRipe = left == 0 && cropInfo->State() == CropState::Growing;
    // raised only when the displayed minutes change
    if (before / 60 != left / 60 || left == 0) OnRefreshCrop(CropInfo());
    // the crop can ripen at any moment, so don't block the player
    const NonBlockingRequests nonBlocking;
    if (isRipe) RequestCropInfo();
}

void GuildCrop::RequestCropInfo() { Protocol::REQUEST_GUILD_CROPS_INFO->Send(); }

void GuildCrop::OnOthersWork(uint8_t kind) {
    enum Kind : uint8_t { SEED_PLANTED = 10, DUNGEON_OPEN = 11 };
    static constexpr int plantedText = 263552;
    const NonBlockingRequests nonBlocking;
    if (kind == SEED_PLANTED) TellInField(plantedText);
    if (kind == DUNGEON_OPEN) GuildManager::PushNotice(E_PUSHBAR_ORDER_TYPE::GUILD_HARVEST);
    if (kind == SEED_PLANTED || kind == DUNGEON_OPEN) InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::GUILD);
    GuildManager::Instance()->OnOthersCropWork();
}

void GuildCrop::RequestCropRaking(std::function<void()> callback) {
    if (requestCropRankingTime.IsOn() || !cropInfo || !cropInfo->HasNextRankingPage) return;
    requestCropRankingTime.Start();
    Protocol::REQUEST_GUILD_CROPS_RANK->Send(Keys({{"1", currentCropRankingPage}}),
                                             [callback](bool isSuccess, const Record&, const ResultCode*) {
                                                 if (isSuccess && callback) callback();
                                             });
}

void GuildCrop::HandleGuildCropFail(const ResultCode* code) {
    static constexpr int changedText = 263369;
    if (code != ResultCode::GUILD_CROPS_INFO_CHANGE) return;
    OrvaneUIManager::YesPopup(changedText);
    RequestCropInfo();
}
