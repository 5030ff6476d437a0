#pragma once
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/framework/windows/OrvaneUIBase.h"

#include <functional>

class CustomArea;
class CustomTextMesh;
class DungeonSelectUI;
class DungeonSelectUIView3;
class GiftSlots;
struct DungeonData;

// Older versions of the dungeon selection. Templates can contain them, but the game no longer uses them.

/// A dungeon in a list. Its requirements are red, green or yellow: too hard, suitable, or too easy.
class DungeonSlot : public Component {
public:
    using ButtonAction = std::function<void(Ref<DungeonSlot>, const std::string& button)>;
    void Init(const DungeonData& data, ButtonAction action);
    const DungeonData* Data() const { return _data; }
    static int ConvertToLanguageID(int nameID) { return nameID + 1000; }
    static Color ColorOf(int own, int required);
    void NameFields(Fields& f) override;

private:
    void Create() { OnClickButtons("CreateButton"); }
    void QuickJoin() { OnClickButtons("QuickJoinButton"); }
    void OnClickButtons(const std::string& button);
    const DungeonData* _data = nullptr;
    ButtonAction ButtonClickAction;
    Ref<CustomTextMesh> name, limitLevel, requireAtk, requireDef;
    Ref<SceneObject> mask;
};

/// A dungeon in a list, with its gold and experience.
class DungeonSlotTemplate0 : public Component {
public:
    using Clicked = std::function<void(Ref<DungeonSlotTemplate0>)>;
    void Init(int playerLevel, Clicked onClicked);
    void ShowData(const DungeonData& data);
    const DungeonData* showingData = nullptr;
    void Select() { SelectGO->SetActive(true); }
    void Deselect() { SelectGO->SetActive(false); }
    void Hide() { Object().SetActive(false); }
    void NameFields(Fields& f) override;

private:
    void OnClicked();
    Clicked onClicked;
    int playerLevel = 0;
    Ref<CustomTextMesh> TitleName, RecomAttackName, LockedText;
    Ref<SceneObject> SelectGO, LockedGO;
    Ref<GiftSlots> gifts;
};

/// Details of the selected dungeon, with parts that a guide can point at.
class DungeonSelectUIView2 : public Component {
public:
    Ref<SceneObject> closeButton;
    Ref<CustomArea> contentsHighlight, startButtonHighlight;
    void Show(const DungeonData& data, bool isBonus);
    void NameFields(Fields& f) override;

private:
    Ref<DungeonSelectUIView3> view;
};

struct Game_Popup_DungeonSelect_Info : UICreateData {
    explicit Game_Popup_DungeonSelect_Info(const DungeonData& dungeon) : dungeonData(&dungeon) {}
    const DungeonData* dungeonData;
};

/// A dungeon's name and level, and two buttons to enter it.
class DungeonInfoUI : public OrvaneUIBase {
public:
    Ref<DungeonSelectUI> selectUI; // closed when the player enters; may be null
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void NameFields(Fields& f) override;

private:
    void Hide() { Object().SetActive(false); }
    void Create();
    void QuickJoin();
    const DungeonData* data = nullptr;
    Ref<CustomTextMesh> DungeonName, limitLevel;
};
