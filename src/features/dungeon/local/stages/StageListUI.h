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

/// Base class for the windows of the day, experience and elly dungeons: tabs, the open tab's stages, and next to them
/// the selected stage with its start button.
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
    virtual void ShowButtons() = 0; // depends on the selected stage and the entries left
    virtual void EnterTheDungeon() = 0;

    void ShowStages(const Stages& shown, int selected); // selected: negative for the last unlocked stage
    void Refresh();                                     // updates the number of entries and the buttons
    const InfiniteTowerData* Selected() const {
        return selectSlotIndex < 0 ? nullptr : stages[selectSlotIndex].stageData;
    }
    void Enter(eLocalGameType type); // enters the selected stage
    void OnClickCloseBtn();

    std::vector<LocalDungeonDatas> stages;
    int selectSlotIndex = -1;
    Ref<Kit2dUIToggleButtonGroup> Tabs;
    Ref<SceneObject> StartButton, CanntButton;

private:
    void Select(int index);
    const InfiniteTowerData* chosen = nullptr; // the player's selection, kept when the list is shown again
    std::vector<Ref<DayDungeonSlotUIView>> slots;
    Ref<DayDungeonSlotUIView> slotPrefeb;
    Ref<SceneObject> slotViews;
    Ref<Kit2dSprite> background;
    Ref<SceneObject> detail; // hidden while no stage is selected
    Ref<CustomTextMesh> SelectTitleText, SelectLevelText, PlayCountText;
    Ref<DungeonSuggestInfoTemplate> dungeonSuggest;
    Ref<GiftSlots> gifts;
};
