#pragma once
#include "ground/data/tables/events/AchieveDatas.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"

class AchievementSlot;
class DCharAchieve;
class Kit2dUIToggleButtonGroup;

/// The account's achievements: a tab for each period, and one for permanent ones.
class AchievementUI : public OrvaneUIPopup {
public:
    using Achieve = std::shared_ptr<DCharAchieve>;

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

    /// Sorted: achievements with a claimable reward first, claimed ones last.
    static std::vector<Achieve> GetDisplayAchievementData(eAchieveCategoryType category);

private:
    void ChangeAchvGroup();
    void GenerateSlots();
    void CheckShowNewIcon();
    void RewardAchv(const Achieve& achieve);

    eAchieveCategoryType currAchvType = eAchieveCategoryType::None;
    RowList<AchievementSlot> list;
    Ref<Kit2dUIToggleButtonGroup> toggleGroup;
    std::vector<Ref<SceneObject>> newIconGO;
};
