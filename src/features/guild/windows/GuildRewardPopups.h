#pragma once
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"

class CustomTextMesh;
class GiftSlots;

/// One of several rewards, and its condition.
struct GuildRewardStep {
    GiftData gift;
    std::string condition;
    bool isReceived = false;
};

class GuildAttendenceRewardSlot : public Component {
public:
    void Init(const GuildRewardStep& step);
    void NameFields(Fields& f) override;

private:
    Ref<GiftSlots> rewardIcon;
    Ref<CustomTextMesh> rewardTMesh, rewardNameTMesh;
    Ref<SceneObject> receiveMark;
};

class GuildRewardLadder : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    virtual std::vector<GuildRewardStep> Steps() const = 0;
    RowList<GuildAttendenceRewardSlot> list;
};

/// Rewards for the number of members who attend on a day.
class GuildAttendenceRewardPopup : public GuildRewardLadder {
    std::vector<GuildRewardStep> Steps() const override;
};

/// Rewards for the guild's donations on a day.
class GuildPointRewardPopup : public GuildRewardLadder {
    std::vector<GuildRewardStep> Steps() const override;
};
