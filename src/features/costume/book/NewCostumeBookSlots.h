#pragma once
#include "features/costume/book/CostumeBookPages.h"
#include "ground/ui/widgets/lists/WrapContent.h"
#include "user/slots/ISlotShowableData.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;

/// An entry of the side bar: a category, or a grade on the tab MY.
struct SideSlotData {
    int CategoryId;
    std::string Text;
    bool IsFocus, IsMyListSlot;
    int possessed, total; // number of costumes
    std::function<void(int categoryId)> ClickAction;
};

class NewCostumeBookSideSlot : public Component, public IWrapContentChild<SideSlotData> {
public:
    static constexpr int MAX_PROGRESS_BAR_COUNT = 10;
    void SetData(const SideSlotData& data) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void SetBtnSprite();

    SideSlotData bindData;
    Ref<Kit2dSprite> background, btnSprite;
    Ref<CustomTextMesh> mainTextMesh;
    Ref<Kit2dUIItem> btn;
    Ref<SceneObject> progressRoot;
    std::vector<Ref<Kit2dSprite>> progressBar;
};

/// A set of the costume book.
struct SlotData {
    SetSlotInfo set;
    std::function<void(const ItemGameData& piece)> OnClickItem;
    std::function<void(const SetSlotInfo& set)> OnClickEquipSet;
};

/// A row for a set. It shows only four of the set's costumes; the counts and the outfit include all of them.
class NewCostumeBookSlot : public Component, public IWrapContentChild<SlotData> {
public:
    void SetData(const SlotData& data) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    SlotData bindData;
    Ref<CustomTextMesh> mainTextMesh;
    Ref<Kit2dUIItem> equipSetBtn;
    std::vector<Ref<SceneObject>> costumeHolders, alarmIcons;
    std::vector<Ref<CommonSlot>> costumeSlots;
};

/// The slot of a costume in the costume book, with its icon and grade.
class NewCostumeBookShowableSlot : public ISlotShowableData {
public:
    explicit NewCostumeBookShowableSlot(const ItemGameData& item) : item(item) {}
    Icon<int> GetIconStyle() const override;
    std::string GetGradeStyle() const override;

private:
    const ItemGameData& item;
};
