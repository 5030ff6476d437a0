#pragma once
#include "game/guild/GuildData.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CommonButton;
class CustomInputText;
class CustomTextMesh;
class CustomUIProgressBar;
class GuildChangeEmblem;
class GuildSummary;
class GuildTab;
class Kit2dUIToggleButtonGroup;

enum class E_GUILD_PARTICIPANT_TYPE : int {
    INFO = 0, MEMBER = 1, QUEST = 2, SKILL = 3, BOARD = 4, GUILD_HOUSE = 5, CROP = 6,
};

/// The window of the player's guild: the guild's name and emblem, and tabs for its activities.
class GuildParticipantUI : public OrvaneUIWindow {
public:
    bool IsShowingCrop() const { return !isDestroyed() && currType == E_GUILD_PARTICIPANT_TYPE::CROP; }

    void SetScreen(const OpenRequest& data) override;
    void Close() override; // if the emblem editor is open, closes only the editor
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void PaintFirst();
    void RefreshMainUI();
    void SetExp(const GuildData& guild);
    void OnChangeViewType();
    void ShowTab(bool on);
    void PopChangeEmblemUI();

    void SaveIntroduction();
    void OpenRequests();
    void Search();
    void Leave();
    void TakeOver();
    void EditEmblem() { PopChangeEmblemUI(); }

    // Actions of the crop tab.
    void PlantCrop();
    void GrowingCrop();
    void GiveupGrowingCrop();
    void DeclearHarvestCrop();
    void HarvestCrop();
    void ShowTotalCultureStatus();

    E_GUILD_PARTICIPANT_TYPE currType = E_GUILD_PARTICIPANT_TYPE::INFO;
    eGuildPosition shownPosition{}; // determines the available actions
    bool isPopChangeEmblemUI = false;
    Ref<Kit2dUIToggleButtonGroup> tabs;
    std::vector<Ref<GuildTab>> panels; // indexed by E_GUILD_PARTICIPANT_TYPE
    Ref<SceneObject> contents, header, questNone, emblemView;
    Ref<GuildChangeEmblem> emblemEditor;

    Ref<GuildSummary> summary;
    Ref<CustomTextMesh> expText, pointText, introduction;
    Ref<CustomUIProgressBar> expBar;
    Ref<CustomInputText> introductionInput; // for the master, replaces the text of the guild's introduction
    Ref<SceneObject> introductionEditor, emblemButton, takeOverButton, alertIcon;
    Ref<SceneObject> boardMark, questMark; // marks on the tabs, for unread posts and for a reward
    Ref<CommonButton> requestsButton, leaveButton;
};
