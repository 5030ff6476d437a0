/*
 * Sends the crop commands to the server and applies successful replies to the player's items and
 * the guild's crop. All commands go through AskForCrop, which shares one guard and passes error
 * codes to the guild manager. Plant, Feed and SpeedUp apply what the reply contains, while GiveUp
 * and DeclareHarvest ignore its contents and request the crop's data again. Feed and SpeedUp then
 * count the donation, show a message and call `then` last, so the caller sees the new state.
 */
#include "features/guild/crop/CropCommands.h"

#include "engine/PerRun.h"
#include "game/Window.h"
#include "game/guild/GuildManager.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/net/Protocol.h"
#include "user/items/UserItemData.h"

static void AskForCrop(const Protocol* command, const Record& payload, std::function<void(const Record&)> onSuccess) {
    // Being static in this one function, the guard is shared by all five commands, not kept per
    // command.
    static PerRun<RequestGuard> guard;
    guard->Ask(command, payload, std::move(onSuccess), [](const RequestGuard::Answer& answer) {
        // A failure without a code is passed over here, as there is nothing for the handler to
        // tell apart.
        if (!answer && answer.code) Guilds()->HandleGuildCropFail(answer.code);
    });
}

static void Tell(int textId, std::initializer_list<std::pair<const char*, std::string>> values) {
    auto text = TextLocalizerExtensions::GetReplacer(cText::GetText(textId));
    for (const auto& [place, value] : values) text.AddValue(place, value);
    OrvaneUIManager::YesPopup(text.Replace());
}

// Returns an empty string if there is no crop or its ID has no row.
static std::string CropName() {
    const GuildCropInfoData* crop = Guilds()->CropInfo();
    const GuildCropsData* row = crop && crop->Info ? Guilds()->GetCropData(crop->Info->CropID) : nullptr;
    return row ? cText::GetText(row->NameID) : "";
}

void CropCommands::Plant(const Item& seed) {
    AskForCrop(Protocol::REQUEST_GUILD_CROPS_SEED, Keys({{"1", seed->m_nNo}}), [](const Record& reply) {
        const auto planted = SeedGuildCropInfo::FromGSObject(*reply);
        OwnData().CharItemInfo.RefreshUserItemData(*planted.ItemData);
        const GuildCropInfoData* held = Guilds()->CropInfo();
        // Without a crop entry there is nothing to change in place, so the whole data is
        // requested.
        if (!held || !held->Info) return GuildManager::RequestCropInfo();
        Guilds()->ChangeCrop([&](CropInfo& crop) {
            // Replaces the whole record but carries over TotalExp, which is read before the
            // assignment takes place. EndTime goes into RemainSeconds unchanged, as a number of
            // seconds left.
            crop = {.State = planted.CropState, .SeasonNo = planted.SeasonNo, .CropID = planted.CropID,
                    .TotalExp = crop.TotalExp, .Exp = planted.Exp, .RemainSeconds = planted.EndTime};
        });
    });
}

// The item is captured by shared pointer, so it stays alive until the reply even if it has left
// the bag. `then` must hold a function, since calling an empty one throws.
void CropCommands::Feed(const Item& fruit, int count, Work then) {
    static constexpr int grownText = 263363;
    AskForCrop(Protocol::REQUEST_GUILD_CROPS_GROWTH_UP, Keys({{"1", fruit->m_nNo}, {"2", count}}),
               [fruit, then](const Record& reply) {
                   const auto grown = ResponseGuildCropGrowthUp::FromGSObject(*reply);
                   OwnData().CharItemInfo.RefreshUserItemData(*grown.ItemData);
                   Guilds()->ChangeCrop([&](CropInfo& crop) {
                       crop.Exp = grown.CropExp;
                       crop.TotalExp = grown.CropTotalExp;
                   });
                   // Uses the item's own Increase, read after the bag update, rather than the
                   // count requested. The sign is dropped: a change of -3 with an m_nMaxValue of
                   // 10 counts as 30.
                   Guilds()->CountDonation(fruit->m_Data->m_nMaxValue * std::abs(fruit->Increase));
                   Tell(grownText, {{ReplacingValueType::MONSTER_NAME, CropName()},
                                    {ReplacingValueType::EXP,
                                     Format("{0}", fruit->m_Data->m_nMinValue * std::abs(fruit->Increase))}});
                   then();
               });
}

void CropCommands::SpeedUp(const Item& accelerant, Work then) {
    static constexpr int soonerText = 263364, hour = 60, day = 24 * hour;
    AskForCrop(Protocol::REQUEST_GUILD_CROPS_SPEED_UP, Keys({{"1", accelerant->m_nNo}}),
               [accelerant, then](const Record& reply) {
                   const auto faster = ResponseGuildCropSpeedUp::FromGSObject(*reply);
                   OwnData().CharItemInfo.RefreshUserItemData(*faster.ItemData);
                   Guilds()->ChangeCrop([&](CropInfo& crop) { crop.RemainSeconds = faster.EndTime; });
                   Guilds()->SetGuildCoin(faster.Coin);
                   Guilds()->CountDonation(accelerant->m_Data->m_nMaxValue);
                   // The guild is looked up again because the reply arrives later, when there may
                   // be none.
                   if (GuildData* guild = Guilds()->MyGuild()) guild->useable_accrue_donate = faster.Point;
                   const int minutes = accelerant->m_Data->m_nMinValue;
                   Tell(soonerText, {{ReplacingValueType::MONSTER_NAME, accelerant->m_Data->m_strName},
                                     {ReplacingValueType::TIME, TimeWords::Lasting(TimeSpan(0, minutes, 0))},
                                     {ReplacingValueType::DAY, Format("{0}", minutes / day)},
                                     {ReplacingValueType::HOUR, Format("{0}", minutes % day / hour)},
                                     {ReplacingValueType::MINUTE, Format("{0}", minutes % hour)}});
                   then();
               });
}

// The crop is left as it is until the requested data arrives.
static void AskAnew(const Record&) { GuildManager::RequestCropInfo(); }
void CropCommands::GiveUp() { AskForCrop(Protocol::REQUEST_GUILD_CROPS_GIVE_UP, Keys({}), AskAnew); }
void CropCommands::DeclareHarvest() { AskForCrop(Protocol::REQUEST_GUILD_CROPS_HARVEST, Keys({}), AskAnew); }
