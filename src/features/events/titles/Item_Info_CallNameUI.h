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

/// The titles, a tab for each hundred of their ids: what the chosen one gives, and the button that wears it. The
/// character sheet shows it as one of its tabs: `Init` it once, and then `ShowUI` and `HideUI`.
class Item_Info_CallNameUI : public OrvaneUIBase {
public:
    void Init(const OpenRequest& createData, bool bInitLocalPos) override;
    void ShowUI() override; // its rows come once the server has told which titles are earned
    void CloseProcess();    // when the sheet closes

    // "TEXT_ERROR" where a text is missing.
    static std::string GetCallNameTitle(const TitleData& title);
    static std::string GetCallNameOption(const TitleData& title, bool isLineFeed);

    void NameFields(Fields& f) override;

private:
    void SetCurTabType(); // that of the worn title
    void OnChangeViewType();
    void GenerateSlotList();
    void OnClickCallNameSlot(Ref<CallNameSlotTemplate> slot); // absent for the first
    void SetStateObject(const TitleData& title);
    void OnClickApplyButton();
    void SendRegistCallNameReq(const TitleData* title); // null takes it off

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
