#pragma once
#include "engine/Component.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/widgets/lists/RowList.h"

#include <deque>

class CustomTextMesh;
class GiftSlots;
class GSObject;
class Kit2dUIToggleButtonGroup;

class PVPRewardItemTemplate;

/// What the places and the points of a season earn, under a tab each.
class PVPRewardUI : public Component {
public:
    enum class RewardType : int { Ranking = 0, RankPoint = 1 }; // the tabs
    struct PVPRewardData {
        RewardType type{};
        int rankStart = 0, rankEnd = 0; // the first and the last place, or points
        uint8_t rewardItemType = 0;     // an E_GIFT_TYPE
        int rewardID = 0, count = 0;
        static PVPRewardData Read(const GSObject& record);
    };
    /// One band with all that it earns.
    struct RewardData {
        RewardType type{};
        int rankStart = 0, rankEnd = 0;
        std::vector<GiftData> gifts;
    };

    Ref<SceneObject> covered;                                 // hidden while this shows
    void SetView(const std::vector<PVPRewardData>& dataList); // and shows itself
    void OnWake() override;
    void NameFields(Fields& f) override;

    /// Those of a type, each band once: the best places first, or the most points.
    static std::vector<RewardData> Merged(const std::vector<PVPRewardData>& dataList, RewardType type);

private:
    void ShowRewardList(RewardType type);
    void Show(bool on);
    void HideUI() { Show(false); }

    Ref<Kit2dUIToggleButtonGroup> tabToggle;
    Ref<SceneObject> emptyNotificationRoot;
    RowList<PVPRewardItemTemplate> list;
    std::vector<RewardData> rewards[2]; // by RewardType
};

/// A band in the list.
class PVPRewardItemTemplate : public Component {
public:
    void Init(const PVPRewardUI::RewardData& data);
    static std::string GetReqText(PVPRewardUI::RewardType type, int start, int end);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> requirements;
    std::vector<Ref<GiftSlots>> rewardIcons; // what a band earns beyond these isn't shown
    std::vector<Ref<CustomTextMesh>> rewardText;
};

/// Announces rewards that were taken: a banner slides by for each.
class PVPRewardPopupView : public Component {
public:
    void AddRewardInfo(const std::string& title, const std::string& point, std::vector<GiftData> gifts);
    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    struct RewardInfo {
        std::string title, point;
        std::vector<GiftData> gifts;
    };
    Routine SlideAll();
    void SetDisplay(const RewardInfo& entry);

    Ref<SceneObject> popupGo;
    Ref<CustomTextMesh> titleTMesh, subtitleTMesh;
    Ref<GiftSlots> rewardItemGo;
    Vector2 distance; // the banner's x where it starts and ends
    float duration = 1;
    std::deque<RewardInfo> rewardQueue;
    bool isRunCo = false;
};
