#pragma once
#include "features/pvp/ranking/RankingContentWindow.h"
#include "ground/core/util/PagedList.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CustomTextMesh;
class Kit2dUIItem;
class RankMark;

/// An account in the ranking of costume books, with the name of its main hero.
struct CostumeRankingData {
    int uid = 0, mainCid = 0;
    int rank = 0; // 0: not ranked
    int score = 0;
    std::string name;
    bool isPlayer = false; // true for the player's own row
    static CostumeRankingData Read(const GSObject& record);
};

class CostumeRankingSlot : public Component, public IWrapContentChild<CostumeRankingData> {
public:
    void SetData(const CostumeRankingData& data) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    CostumeRankingData bindData;
    Ref<RankMark> rankMark;
    Ref<CustomTextMesh> characterNameText, costumeRankText, costumeRankScoreText;
    Ref<Kit2dUIItem> btn;
};

/// The ranking of costume books, a tab of the ranking window. Pulling the list past its end loads the next page.
class CostumeRankingUI : public RankingContentWindow {
public:
    void Init() override;
    void Activate() override; // requests the first page again if it hasn't loaded yet
    void DeActivate() override {}
    void NameFields(Fields& f) override;

private:
    void LoadMore();

    Ref<CostumeRankingSlot> mySlot;
    Ref<WrapContent> scroll;
    IWrapContentHelper<CostumeRankingSlot, CostumeRankingData> helper;
    PagedList<CostumeRankingData, &CostumeRankingData::uid> ranked;
    RequestGuard guard;
};
