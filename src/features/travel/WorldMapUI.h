#pragma once
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CommonButton;
class Kit2dSprite;
class MarkHolder;
class StyleButton_Title;
class WorldMapDetailUI;
struct WorldMapGroup;

/// The world map, one chapter at a time: a button for each group of maps, and marks for the player and party members.
class WorldMapUI : public OrvaneUIWindow {
public:
    void PrevChapter() { ShowChapter(m_nCurrChapter - 1); }
    void NextChapter() { ShowChapter(m_nCurrChapter + 1); }
    /// Relative to the middle of the picture; the group must have a leader.
    Vector2 GetButtonPosition(const WorldMapGroup& group) const;

    void SetScreen(const OpenRequest&) override;
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void ShowChapter(int index); // wraps around
    void PaintMarks();
    const WorldMapGroup* ShownGroupOf(int mapIndex) const;
    std::vector<int> SelectedMaps() const;
    void OnClickTitleBtn(int nIndex, Ref<SceneObject> button);
    void UpdatePartyButton(); // can only be tapped if party members are in the selected place
    void OnClickMapInfo();
    void OnClickPartyInfo();

    Ref<Kit2dSprite> m_spriteBackGround_Window, m_spriteBackGround_Map, m_spriteSelectPanelBackGround;
    Ref<SceneObject> m_ButtonList, m_trRadioButtonContainer, m_SelectPanel, detailTemplate;
    Ref<StyleButton_Title> m_btnTemplate;
    Ref<CommonButton> m_btnRadioBtnTemplate, m_btnPartyInfo;
    std::vector<Ref<SceneObject>> chapterControls; // shown only if there are several chapters
    Ref<MarkHolder> m_markPlayer, m_markPartyMemberList;

    Ref<WorldMapDetailUI> detail; // created on first use
    std::vector<Ref<CommonButton>> m_RadioBtnList;
    int m_nCurrChapter = 0, m_nSelectedWorldMapGroupNumber = 0;
};
