#pragma once
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"

class CustomTextMesh;
class GiftSlots;

/// A step of a ladder of rewards, and what it takes.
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

/// By how many have attended on a day.
class GuildAttendenceRewardPopup : public GuildRewardLadder {
    std::vector<GuildRewardStep> Steps() const override;
};

/// By what the guild has donated on a day.
class GuildPointRewardPopup : public GuildRewardLadder {
    std::vector<GuildRewardStep> Steps() const override;
};
