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

/// The season's rewards for ranks and for points, with one tab for each.
class PVPRewardUI : public Component {
public:
    enum class RewardType : int { Ranking = 0, RankPoint = 1 }; // in the order of the tabs
    struct PVPRewardData {
        RewardType type{};
        int rankStart = 0, rankEnd = 0; // first and last rank or number of points
        uint8_t rewardItemType = 0;     // an E_GIFT_TYPE
        int rewardID = 0, count = 0;
        static PVPRewardData Read(const GSObject& record);
    };
    /// A range of ranks or points, with all of its rewards.
    struct RewardData {
        RewardType type{};
        int rankStart = 0, rankEnd = 0;
        std::vector<GiftData> gifts;
    };

    Ref<SceneObject> covered;                                 // hidden while this panel is visible
    void SetView(const std::vector<PVPRewardData>& dataList); // also shows this panel
    void OnWake() override;
    void NameFields(Fields& f) override;

    /// The ranges of a type, without duplicates: best ranks or most points first.
    static std::vector<RewardData> Merged(const std::vector<PVPRewardData>& dataList, RewardType type);

private:
    void ShowRewardList(RewardType type);
    void Show(bool on);
    void HideUI() { Show(false); }

    Ref<Kit2dUIToggleButtonGroup> tabToggle;
    Ref<SceneObject> emptyNotificationRoot;
    RowList<PVPRewardItemTemplate> list;
    std::vector<RewardData> rewards[2]; // indexed by RewardType
};

/// A row of the list: one range.
class PVPRewardItemTemplate : public Component {
public:
    void Init(const PVPRewardUI::RewardData& data);
    static std::string GetReqText(PVPRewardUI::RewardType type, int start, int end);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> requirements;
    std::vector<Ref<GiftSlots>> rewardIcons; // any further rewards aren't shown
    std::vector<Ref<CustomTextMesh>> rewardText;
};

/// Announces received rewards: a banner slides across the screen for each.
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
    Vector2 distance; // x where the banner starts and ends
    float duration = 1;
    std::deque<RewardInfo> rewardQueue;
    bool isRunCo = false;
};
