#pragma once
#include "engine/SceneObject.h"
#include "engine/Signal.h"
#include "features/growth/characteristics/PackedLevels.h"
#include "ground/data/tables/jobs/CharacteristicData.h"

#include <functional>

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;
class Kit2dUIScrollableArea;

/// A skill on a page, with the lines that lead to it.
class CharacteristicSlot : public Component {
public:
    static constexpr int MaxLevel = 5;
    using Apply = std::function<void(uint8_t levels)>;

    Ref<Kit2dSlicedSprite> background, UsedPointBG, SlotIcon;
    Ref<Kit2dSprite> stateIcon;
    Ref<CustomTextMesh> UsedPoint, SkillName, NeedLevel;
    Ref<SceneObject> LockCover, highLightIcon, checkIcon;

    const CharacteristicData* Data = nullptr; // row of the current level, or of the first one
    uint8_t Pos = 0, Lv = 0;                  // Lv 0: not learned
    std::function<void(Ref<CharacteristicSlot>, Apply)> OnClicked;
    Signal<> OnAfterLvUp;
    std::function<bool()> OnCheckRemainPoint;
    std::array<Ref<CharacteristicSlot>, 2> needSkillSlot; // the skills that must be learned first
    std::vector<Ref<SceneObject>> connectionLine;

    void Init(Ref<CharacteristicSlot> first, Ref<CharacteristicSlot> second);
    void Init(); // shows the skill without its state
    void ShowPopup();
    void LevelUp(uint8_t levels);
    void CheckFulfillCondition();
    void RefreshLine(bool isLearned);
    void NameFields(Fields& f) override;

private:
    bool AreNeedsLearned() const;
    void ShowIcon();
    void Clear();
    void ShowLevel(int level);
    void SetLevelData();
    void SetNotLearnedSkill(bool learnedNeedSkill);
};

/// One page of a job's skills in a grid. The window that contains it passes in the levels and rows, shows the popup
/// that raises a skill's level, and reads the new levels back.
///     page->ShowPopup = [](auto slot, auto apply) { apply(1); };
///     page->Init(levels, rows);
class CharacteristicPage : public Component {
public:
    using Rows = std::vector<const CharacteristicData*>;
    static constexpr int Columns = 5, RowsOfGrid = 5, NoNeed = 100;

    Ref<CustomTextMesh> Title;                // may be null
    std::vector<Ref<SceneObject>> VBars;      // 8 per column, top to bottom: two between neighbouring rows
    std::vector<Ref<SceneObject>> HBars;      // 4 per row, between columns; each row's bars are below it
    std::vector<Ref<SceneObject>> EmptySlots; // indexed by cell
    Ref<CharacteristicSlot> slotTemplate;
    Ref<Kit2dUIScrollableArea> scrollArea;

    std::vector<Ref<CharacteristicSlot>> slotDataList;
    uint8_t currPageUsedPoint = 0, pageNum = 0;
    Rows pageData;

    std::function<void()> OnPressLvUp; // called after each level-up
    std::function<void(Ref<CharacteristicSlot>, CharacteristicSlot::Apply)> ShowPopup;
    std::function<bool()> OnCheckRemainPoint;

    void Init(int64_t posData, Rows pageData); // pageData: all rows of the page
    void Refresh(int64_t posData);
    int64_t GetNewData() const;
    int64_t PosData() const { return posData; }
    static uint8_t GetSkillLevel(int64_t data, int pos) { return static_cast<uint8_t>(PackedLevels{data}.At(pos)); }
    void ClickedSlot(Ref<CharacteristicSlot> slot, const CharacteristicSlot::Apply& apply);
    void RefreshSlotLine();
    void NameFields(Fields& f) override;

private:
    void CreateSlots();
    const CharacteristicData* RowOf(int pos, int level) const;
    Ref<CharacteristicSlot> SlotAt(int pos) const;
    void AddLines(CharacteristicSlot& slot) const;

    int64_t posData = 0;
};
