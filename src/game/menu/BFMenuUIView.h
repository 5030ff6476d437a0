#pragma once
#include "game/menu/BFMenuUIData.h"

#include <map>

class BFMenuButton;
class Grid;
class Row;

/// The buttons of the field's menu. Each is a copy of the standard button, unless the template has a child with the
/// entry's name.
class BFMenuUIView : public Component {
public:
    Signal<MenuItemType> OnClickMenuItem;
    Signal<int, int> OnClickContainer; // passes the index among the container buttons, and the containerID

    void Init(const BFMenuUIData& menu);
    void ShowContainer(int instanceID, const BFMenuUIData::MenuItemContainer& info);
    void HideContainer();
    Ref<Kit2dUIItem> ContainerButton(int containerID) const; // null if no row has this container

    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    struct Container {
        Ref<BFMenuButton> button;
        int containerID;
    };
    void MakeEntry(MenuItemType type);
    Ref<BFMenuButton> MakeContainer(const BFMenuUIData::MenuItemContainer& info, int containerID);
    void Fill(Grid& entries, const std::vector<BFMenuUIData::MenuItemInfo>& slots, const BFMenuUIData& menu);
    void Spread(Grid& entries); // fits the entries to the current screen
    void PlaceContainer();

    Ref<Grid> upperMenuLayout, lowerMenuLayout; // each has one line of entries, or several in portrait
    Ref<SceneObject> spare;                     // the parent of buttons that aren't shown anywhere
    Ref<Row> containerItemLayout;
    Ref<BFMenuButton> entryButton, containerButton;
    Ref<BFMenuButton> opener; // the container button that was tapped last
    std::map<MenuItemType, Ref<BFMenuButton>> typeToObjDic;
    std::vector<Container> containerInstanceList;
    float containerOffset = 0;
    bool fillsLines = false;
};
