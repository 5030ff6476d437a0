#pragma once
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "ground/ui/widgets/lists/RowList.h"

class DungeonSelectUIView3;
class DungeonSlotTemplate2;
class Kit2dUIToggleButtonGroup;
struct DungeonData;

struct Game_Popup_DungeonSelect : ScreenRequest {
    Game_Popup_DungeonSelect() : ScreenRequest(UIScreen::GAME_POPUP_DUNGEON_SELECT) {}
};

/// Lets the player choose and enter a party dungeon and its difficulty.
class DungeonSelectUI : public OrvaneUIWindow {
public:
    void SetScreen(const OpenRequest& data) override;
    void ShowDungeonTab(const DungeonData& dungeon); // selects the dungeon in the list
    void Repaint();
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    enum eLevel : int { EASY, NORMAL, DIFF, EVENT }; // in the order of the tabs
    static bool HasDungeonQuest();
    void onChangeTabGroup();
    bool SetTabLevel(int level); // returns false if there is no dungeon of this level
    void Select(Ref<DungeonSlotTemplate2> row);
    void ShowDungeon(); // shows the selected dungeon

    void OnClickFastJoin();
    void OnClickCreateRoom();
    void OnClickRewards();
    void OnClickReset();

    RowList<DungeonSlotTemplate2> list;
    const DungeonData* showingData = nullptr;
    int prevLevel = EASY;
    Ref<DungeonSelectUIView3> uiView;
    Ref<Kit2dUIToggleButtonGroup> tabGroup;
};
