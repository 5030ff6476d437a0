/*
 * Declares the quest tab and its slots: the tab decides the state of each slot and hands it a
 * quest, and the slot paints itself and handles its own reward button.
 */
#pragma once
#include "features/guild/windows/GuildTab.h"

class CommonButton;
class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dSlicedSprite;
struct GuildQuestData;

class GuildQuestSlot : public Component {
public:
    enum State { Waiting, Current, Cleared };
    void Init(const GuildQuestData& quest, State state);
    void NameFields(Fields& f) override;

private:
    void OnPressRecieveRewardButton();
    Ref<Kit2dSlicedSprite> background;
    Ref<CustomTextMesh> QuestIdxName, QuestName, rcvPoint, rcvGp, progressCount;
    Ref<CustomUIProgressBar> progressBar;
    Ref<SceneObject> completeGO;
    Ref<CommonButton> rcvBtn;
    // Set by Init and read when the button is pressed.
    bool canCollect = false;
};

/// Today's three quests, which must be done in order.
class GuildQuest : public GuildTab {
public:
    void Init() override;
    void NameFields(Fields& f) override;

private:
    // Called by Init and by the OnRefreshQuest event.
    void RefreshData();
    std::vector<Ref<GuildQuestSlot>> m_slotArr;
    Ref<SceneObject> m_alertIcon; // on the window's tab
};
