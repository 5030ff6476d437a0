#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
class GiftSlots;
class Kit2dUIScrollableArea;
struct GiftData;

/// The rewards at the end of the season, by rank.
class InfiniteTowerRewardPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void ShowRewards(const Record& reply);
    RequestGuard asking;
    Ref<Kit2dUIScrollableArea> rewardContainer;
    Ref<class InfiniteTowerRewardItem> rewardItem;
};

class InfiniteTowerRewardItem : public Component {
public:
    void SetData(int startRank, int endRank, const std::vector<GiftData>& gifts);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> rankText;
    Ref<GiftSlots> gifts;
};
