#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/windows/OrvaneUIBase.h"
#include "ground/ui/widgets/lists/RowList.h"

class CallNameSlotTemplate;
class CommonButton;
class CustomTextMesh;
class Kit2dUIToggleButtonGroup;
struct TitleData;

/// The hero's titles. There is a tab for each hundred ids; the selected title is shown with its bonus and a button to
/// use it. This is a tab of the character sheet: call `Init` once, and then `ShowUI` and `HideUI`.
class Item_Info_CallNameUI : public OrvaneUIBase {
public:
    void Init(const OpenRequest& createData, bool bInitLocalPos) override;
    void ShowUI() override; // the list is filled when the earned titles have loaded
    void CloseProcess();    // removes the handlers; not needed if the panel is destroyed

    // These return "TEXT_ERROR" if a text is missing.
    static std::string GetCallNameTitle(const TitleData& title);
    static std::string GetCallNameOption(const TitleData& title, bool isLineFeed);

    void NameFields(Fields& f) override;

private:
    void SetCurTabType(); // selects the tab of the title in use
    void OnChangeViewType();
    void GenerateSlotList();
    void OnClickCallNameSlot(Ref<CallNameSlotTemplate> slot); // null selects the first title
    void SetStateObject(const TitleData& title);
    void OnClickApplyButton();
    void SendRegistCallNameReq(const TitleData* title); // null removes the title

    bool isInit = false, isShowAwaited = false;
    int currTapType = -1;
    Ref<CallNameSlotTemplate> currCallNameSlot;
    RowList<CallNameSlotTemplate> list;
    RequestGuard guard;

    Ref<Kit2dUIToggleButtonGroup> viewTypeToggleGroup;
    Ref<CustomTextMesh> currCallNameTMesh, currCallNameOption, currCallNameHowtoGet;
    Ref<CommonButton> applyBtn;
    Ref<SceneObject> useSprite, gainSprite, noGainSprite;
};

struct Game_Popup_CallName : ScreenRequest {
    Game_Popup_CallName();
};
