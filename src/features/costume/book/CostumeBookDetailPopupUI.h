#pragma once
#include "features/looks/CostumeCatalogue.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "user/account/CostumeBookService.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;

/// Details of a look in a costume book: its dye, and the items with this look. For the player's own book, also how
/// often each item is registered, and the points earned.
class CostumeBookDetailPopupUI : public OrvaneUIPopup {
public:
    /// An item with the shown look.
    struct CostumeGradeInfo {
        const ItemGameData* Item;
        int Count, Score;
    };
    static void Open(const ItemGameData& item, bool isRegistered, bool isMine = true);

    void SetScreen(const OpenRequest& data) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void RequestDetail(const ItemGameData& item);
    void ShowLook(const CostumeCatalogue::Items& items, std::vector<CostumeGradeInfo> rows);
    void AddRow(const CostumeGradeInfo& row);
    void ShowPlaces();

    CostumeBookService bookService;
    const ItemGameData* shownItem = nullptr; // of the items with this look, the one of the middle grade
    bool isRegistered = false;
    Ref<SceneObject> contentsRoot, slotRoot, rootOnUnregistered, dyeingStatePanel, gradeTemplate, gradeScroll;
    Ref<Kit2dUIItem> leftButton;
    Ref<CustomTextMesh> costumeNameText, costumePointText;
    Ref<Kit2dSprite> dyeColorSprite;
    Ref<CommonSlot> slot;
};

/// A row of the CostumeBookDetailPopupUI.
class CostumeBookGradeCountTemplate : public Component {
public:
    void Init(const ItemGameData& item, int count);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> gradeText, countText;
};
