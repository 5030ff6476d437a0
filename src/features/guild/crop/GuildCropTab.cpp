#include "features/guild/crop/GuildCropTab.h"

#include "game/Window.h"
#include "game/guild/GuildManager.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/util/ShareOf.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/lists/PulledPastEnd.h"

COMPONENT(CropStatusUI);
COMPONENT(GuildCropTab);

// Status.

void CropStatusUI::NameFields(Fields& f) {
    f("levelText", levelText);
    f("nameText", nameText);
    f("expCountText", expCountText);
    f("remainTimeText", remainTimeText);
    f("expProgressBar", expProgressBar);
    f("cropSprite", cropSprite);
}

static std::string ExperienceText(int percent, int count, int maxCount) {
    static constexpr int experienceText = 263579;
    return FilledText(experienceText, {{ReplacingValueType::PERCENT, percent},
                                       {ReplacingValueType::COUNT, count},
                                       {ReplacingValueType::MAX_COUNT, maxCount}});
}

void CropStatusUI::SetStatus(const CropInfo* crop) {
    static constexpr int levelOfText = 263368, timeText = 263501, fullText = 263580;
    const GuildCropsData* row = crop ? Guilds()->GetCropData(crop->CropID) : nullptr;
    const GuildCropsExpData* level = row ? Guilds()->CropLevelOf(row->CropID, crop->Exp) : nullptr;
    const GuildCropsExpData* next = level ? Guilds()->NextCropLevel(*level) : nullptr;
    const int grown = level ? crop->Exp - level->NeedExp : 0, needed = next ? next->NeedExp - level->NeedExp : 0;
    const float share = ShareOf(grown, needed, level ? 1 : 0);
    expProgressBar->SetValue(share);
    expCountText->SetText(
        level && !next
            ? cText::GetText(fullText)
            : ExperienceText(needed > 0 ? static_cast<int>(int64_t{grown} * 100 / needed) : 0, grown, needed));
    nameText->SetText(level ? cText::GetText(row->NameID) : "");
    levelText->SetText(FilledText(levelOfText, {{ReplacingValueType::LEVEL, level ? level->CorpsLevel : 0}}));
    cropSprite->Object().SetActive(level != nullptr);
    if (level) cropSprite->SetSprite(std::to_string(level->CropSpriteID));

    const int seconds = level ? static_cast<int>(crop->RemainSeconds) : 0;
    const int minutes = std::max(seconds / 60, seconds > 0 ? 1 : 0); // shows at least one minute until the crop is ripe
    remainTimeText->SetText(TimeWords::Filled(timeText, TimeSpan(0, minutes, 0)));
}

// Tab.

void GuildCropTab::NameFields(Fields& f) {
    f("cropStatus", cropStatus);
    f("breakGroup", breakGroup);
    f("growingGroup", growingGroup);
    f("harvestGroup", harvestGroup);
    f("plantButton", plantButton);
    f("growingButton", growingButton);
    f("giveupGrowingButton", giveupGrowingButton);
    f("declearHarvestButton", declearHarvestButton);
    ranking.NameFields(f);
}

void GuildCropTab::OnWake() {
    Guilds()->OnRefreshCrop.Add(this, &GuildCropTab::SetData);
    OnPulledPastEnd(ranking.scrollArea, this,
                    [this] { Guilds()->RequestCropRaking(Bound(this, [this] { SetRanking(); })); });
}

void GuildCropTab::Init() {
    SetData(Guilds()->CropInfo());
    GuildManager::RequestCropInfo();
}

void GuildCropTab::SetData(const GuildCropInfoData* data) {
    const CropState state = data ? data->State() : CropState::Break;
    const bool isAdmin = Guilds()->IsAdmin(), isRipe = data && data->Info && data->Info->RemainSeconds <= 0;
    breakGroup->SetActive(state == CropState::Break);
    growingGroup->SetActive(state == CropState::Growing);
    harvestGroup->SetActive(state == CropState::Harvest);
    plantButton->SetActive(isAdmin);
    growingButton->SetActive(!isRipe);
    giveupGrowingButton->SetActive(isAdmin);
    declearHarvestButton->SetActive(isAdmin && isRipe);
    cropStatus->Object().SetActive(state != CropState::Break);
    cropStatus->SetStatus(data && data->Info ? &*data->Info : nullptr);
    SetRanking();
}

void GuildCropTab::SetRanking() {
    const GuildCropInfoData* data = Guilds()->CropInfo();
    ranking.Show(RankedMember::Of(data ? data->Ranking : std::vector<GuildCropRankingInfo>()));
}
