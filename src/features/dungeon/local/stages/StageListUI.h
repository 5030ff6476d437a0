#pragma once
#include "ground/data/tables/dungeons/LocalDungeonDatas.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CustomTextMesh;
class DayDungeonSlotUIView;
class DungeonSuggestInfoTemplate;
class GiftSlots;
class Kit2dSprite;
class Kit2dUIToggleButtonGroup;
class PlayerLocalGameData;

/// What the windows of the day dungeon and of the experience and elly dungeons share: tabs, the stages of the one that
/// is on, and beside them the selected stage with the way in.
class StageListUI : public OrvaneUIWindow {
public:
    void OnWake() override;
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

protected:
    using Stages = std::vector<const InfiniteTowerData*>;

    virtual PlayerLocalGameData& Own() const = 0;
    virtual void OnTab(int index) = 0;
    virtual void OnNewDay();
    virtual bool IsQualified(const InfiniteTowerData& stage) const = 0;
    virtual std::string LockText(int index) const = 0;
    virtual std::string TitleOf(int index) const { return stages[index].dungeonName; }
    virtual std::string PictureOf(const InfiniteTowerData& stage) const { return std::to_string(stage.map_index); }
    virtual void ShowButtons() = 0; // for the selected stage and what is left
    virtual void EnterTheDungeon() = 0;

    void ShowStages(const Stages& shown, int selected); // below 0: the last one that is open
    void Refresh(); // the entries left, and the buttons
    const InfiniteTowerData* Selected() const {
        return selectSlotIndex < 0 ? nullptr : stages[selectSlotIndex].stageData;
    }
    void Enter(eLocalGameType type); // the selected stage
    void OnClickCloseBtn();

    std::vector<LocalDungeonDatas> stages;
    int selectSlotIndex = -1;
    Ref<Kit2dUIToggleButtonGroup> Tabs;
    Ref<SceneObject> StartButton, CanntButton;

private:
    void Select(int index);
    const InfiniteTowerData* chosen = nullptr; // by the player: stays so where a level or a new day shows them anew
    std::vector<Ref<DayDungeonSlotUIView>> slots;
    Ref<DayDungeonSlotUIView> slotPrefeb;
    Ref<SceneObject> slotViews;
    Ref<Kit2dSprite> background;
    Ref<SceneObject> detail; // hidden while no stage is selected
    Ref<CustomTextMesh> SelectTitleText, SelectLevelText, PlayCountText;
    Ref<DungeonSuggestInfoTemplate> dungeonSuggest;
    Ref<GiftSlots> gifts;
};
