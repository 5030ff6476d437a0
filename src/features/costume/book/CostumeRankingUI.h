#pragma once
#include "features/pvp/ranking/RankingContentWindow.h"
#include "ground/core/util/PagedList.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CustomTextMesh;
class Kit2dUIItem;
class RankMark;

/// An account in the ranking of costume books, under the name of its main character.
struct CostumeRankingData {
    int uid = 0, mainCid = 0;
    int rank = 0; // 0: none
    int score = 0;
    std::string name;
    bool isPlayer = false; // in the own row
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

/// The ranking of costume books, in the ranking window. It asks for the next page when the list is pulled past its end.
class CostumeRankingUI : public RankingContentWindow {
public:
    void Init() override;
    void Activate() override; // a first page that was refused is asked for again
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
