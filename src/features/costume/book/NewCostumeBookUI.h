#pragma once
#include "features/costume/book/NewCostumeBookSlots.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "user/account/CostumeBookService.h"
#include "user/requests/CostumeWindows.h"

class CustomInputText;
class Kit2dUIToggleButtonGroup;
class NewCostumeBookEquipPopup;
class NewCostumeBookRewardDetailPopup;

/// The costume book of the player's or another account: sets by grade and category, showing which looks are registered.
/// The numbers aren't updated while the window is open.
class NewCostumeBookUI : public OrvaneUIWindow {
public:
    enum class UiStep : int { MAIN, EQUIP_SET, SCORE_DETAIL }; // each step covers the previous one

    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
    void Close() override;
    void CloseProcess(); // closes the top step
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    bool IsOwn() const;
    Routine RequestCostumeBookList();
    void RequestOtherCostumeBookList();
    void InitUI(CostumeBookPages::Looks registered, int score, int level);

    void OnClickMainBtn(MainBtnType tab);
    void RenderSideBar();
    void OnClickSideBtn(int categoryId);
    void RenderPage(const RenderInfo& info);
    void OnClickSearchBtn();

    void OnClickItem(const ItemGameData& item);
    void OnClickEquipSet(const SetSlotInfo& set);
    void OnClickRewardDetailBtn();
    void OpenUI(UiStep step);

    Window_NewCostumeBook request{0, 0, ""};
    std::optional<CostumeBookPages> pages; // set when the registered looks have loaded
    std::vector<SideSlotData> sideSlots;
    std::vector<UiStep> steps;
    MainBtnType currentBtnType = MainBtnType::NONE;
    CostumeBookService costumeBookService;

    Ref<Kit2dUIToggleButtonGroup> tabs; // in the order of MainBtnType
    Ref<CustomInputText> searchBar;
    Ref<Kit2dUIItem> searchBtn, clearBtn, rewardDetailBtn;
    Ref<CustomTextMesh> levelText, scoreText, titleText, collectPercentText, hint;
    Ref<SceneObject> mainBarBackground;
    Ref<WrapContent> scroll, sideScroll;
    IWrapContentHelper<NewCostumeBookSlot, SlotData> mainHelper;
    IWrapContentHelper<NewCostumeBookSideSlot, SideSlotData> sideHelper;
    Ref<NewCostumeBookEquipPopup> equipPopup;
    Ref<NewCostumeBookRewardDetailPopup> rewardDetailPopup;
};
