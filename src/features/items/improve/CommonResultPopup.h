#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "user/slots/CommonSlot.h"

class CommonOptionText;
class CustomTextMesh;
class CustomUIProgressBar;
class Rigidbody;

enum class E_COMMON_RESULT_TYPE : int {
    Item_Enchant, Item_Upgrade, Item_Grinding, Item_Dyeing, Pet_LevelUp, Pet_Enchant, Pet_Upgrade, Pet_SuperLevelUp,
    Item_OptionChange, Item_Compose
};

struct Game_Popup_CommonResult : ScreenRequest {
    Game_Popup_CommonResult(E_COMMON_RESULT_TYPE eResultType, CommonSlotData PrevData, CommonSlotData NextData,
                            bool bSuccess, bool isUseProtectTicket = false);
    CommonSlotData m_PrevData, m_NextData;
    E_COMMON_RESULT_TYPE m_eResultType;
    bool m_bSuccess, IsUseProtectTicket;
};

/// Base class of the requests for GAME_POPUP_COMMON_RESULT. Game_Popup_CommonResult is for GAME_POPUP_COMMONRESULT,
/// which is a different window.
struct Game_Popup_Common_Result : ScreenRequest {
    using ScreenRequest::ScreenRequest;
    PopupAction OnCloseAction;
};

/// The result of improving an item or a pet: its values before and after, or that it has broken.
class CommonResultPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    using Request = Game_Popup_CommonResult;
    void Repaint_Title(const Request& result);
    void PrintItemInfo(const Request& result);
    void PrintPetInfo(const Request& result);
    void ShowDestroyed(CommonSlot::Item item);
    Routine ShakeItemSlot(float time, CommonSlot::Item item);
    Ref<CommonSlot> AddSlot(Ref<SceneObject> parent);
    Ref<CommonOptionText> AddLine();
    void OnClickOK() { ClosePanel(); }

    Ref<Kit2dSprite> m_spriteTitle;
    Ref<CustomTextMesh> m_textTitle, m_Prev_Name, descText;
    Ref<SceneObject> m_trPrev_CommonSlotPos, m_effectHolder, m_fireworkHolder;
    Ref<CommonOptionText> m_OptionTextTemplate;
    std::vector<Ref<Rigidbody>> BlockSlot; // physics bodies with their own gravity
    Ref<CustomUIProgressBar> m_Prev_ProgressBar;
    std::vector<Ref<CommonSlot>> slots; // the item's or pet's slot, then its fragments
};
