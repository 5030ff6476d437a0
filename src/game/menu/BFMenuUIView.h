#pragma once
#include "game/menu/BFMenuUIData.h"

#include <map>

class BFMenuButton;
class Grid;
class Row;

/// The buttons of the field's menu. An entry's is a copy of the plain one, unless the template has one of its name.
class BFMenuUIView : public Component {
public:
    Signal<MenuItemType> OnClickMenuItem;
    Signal<int, int> OnClickContainer; // its place among the container buttons, and its index in the settings

    void Init(const BFMenuUIData& menu);
    void ShowContainer(int instanceID, const BFMenuUIData::MenuItemContainer& info);
    void HideContainer();
    Ref<Kit2dUIItem> ContainerButton(int containerID) const; // absent if no row has it

    void NameFields(Fields& f) override;

private:
    struct Container {
        Ref<BFMenuButton> button;
        int containerID;
    };
    void MakeEntry(MenuItemType type);
    Ref<BFMenuButton> MakeContainer(const BFMenuUIData::MenuItemContainer& info, int containerID);
    void Fill(Grid& entries, const std::vector<BFMenuUIData::MenuItemInfo>& slots, const BFMenuUIData& menu);
    void Spread(Grid& entries); // over the screen as it is now

    Ref<Grid> upperMenuLayout, lowerMenuLayout; // a line each; upright, as many as they need
    Ref<SceneObject> spare;                     // keeps the buttons that stand nowhere
    Ref<Row> containerItemLayout;
    Ref<BFMenuButton> entryButton, containerButton;
    std::map<MenuItemType, Ref<BFMenuButton>> typeToObjDic;
    std::vector<Container> containerInstanceList;
    float containerOffset = 0;
    bool fillsLines = false;
};
