#pragma once
#include "features/guild/ranking/MemberRankingSlot.h"
#include "features/guild/windows/GuildTab.h"
#include "ground/ui/widgets/lists/RowList.h"

class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dSprite;
struct CropInfo;
struct GuildCropInfoData;

/// The crop's current status.
class CropStatusUI : public Component {
public:
    void SetStatus(const CropInfo* crop); // null if unknown
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> levelText, nameText, expCountText, remainTimeText;
    Ref<CustomUIProgressBar> expProgressBar;
    Ref<Kit2dSprite> cropSprite;
};

/// The crop, and a ranking of the members who feed it. Its buttons call actions of the window: PlantCrop, GrowingCrop,
/// GiveupGrowingCrop, DeclearHarvestCrop, HarvestCrop and ShowTotalCultureStatus.
class GuildCropTab : public GuildTab {
public:
    void Init() override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void SetData(const GuildCropInfoData* data);
    void SetRanking();
    Ref<CropStatusUI> cropStatus;
    Ref<SceneObject> breakGroup, growingGroup, harvestGroup; // one for each state
    Ref<SceneObject> plantButton, growingButton, giveupGrowingButton, declearHarvestButton;
    RowList<MemberRankingSlot> ranking;
};
