#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/Vector.h"

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;

/// A line of an OrvaneUIDropDownMenu.
class OrvaneUIDropDownItem : public Component {
public:
    Ref<Kit2dUIItem> uiItem; // by default the touch item on this object
    Ref<SceneObject> selectGO;
    Ref<CustomTextMesh> tMesh;
    Color selectColor, nonSelectColor;

    void Init(int newIndex, bool selected, std::function<void(Ref<OrvaneUIDropDownItem>)> onSelect);
    int Index() const { return index; }
    bool IsSelect() const { return isSelect; }
    void SetIsSelect(bool selected);
    void SetDisplay();

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    int index = 0;
    bool isSelect = false;
    std::function<void(Ref<OrvaneUIDropDownItem>)> OnSelect;
};

/// A drop-down menu whose items are fixed in its template. If the template doesn't list them, all items below its
/// object are used.
class OrvaneUIDropDownMenu : public Component {
public:
    Ref<Kit2dUIItem> dropDownButton;
    Ref<Kit2dSprite> dropDownArrow; // upside down while the menu is open
    Ref<CustomTextMesh> currSelectTMesh;
    std::vector<Ref<OrvaneUIDropDownItem>> dropDownItemArr;
    Ref<SceneObject> dropDownObjects; // shown while the menu is open
    int startIndex = 0;

    Signal<int> OnChangeSelectIndex;

    void Initialize();
    void ExpandMenu();
    void CollapsMenu() { ShowList(false); }
    void OnClickExpandButton() { isExpand ? CollapsMenu() : ExpandMenu(); }
    void SelectIndex(int index); // ignores an index that is too large
    void OnSelectItem(Ref<OrvaneUIDropDownItem> item) { SelectIndex(item->Index()); }
    int GetSelectIndex() const { return selectIndex; }
    /// The text in the current language, even if it hasn't been shown yet.
    static std::string GetTextFromCustomTextMesh(CustomTextMesh& textMesh);

    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void ShowList(bool on);
    void ShowSelected();
    int selectIndex = 0;
    bool isExpand = false;
};
