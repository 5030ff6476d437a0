#pragma once
#include "features/costume/book/NewCostumeBookSlots.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "user/account/CostumeBookService.h"
#include "user/requests/CostumeWindows.h"

class CustomInputText;
class Kit2dUIToggleButtonGroup;
class NewCostumeBookEquipPopup;
class NewCostumeBookRewardDetailPopup;

/// The costume book of the own account, or of another one: sets by grade and category, and which of their looks it has
/// registered. What it counts stays as it was when the window opened.
class NewCostumeBookUI : public OrvaneUIWindow {
public:
    enum class UiStep : int { MAIN, EQUIP_SET, SCORE_DETAIL }; // each covers the one before

    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
    void Close() override;
    void CloseProcess(); // the top step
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
    std::optional<CostumeBookPages> pages; // after the registered looks are known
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
