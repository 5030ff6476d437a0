#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class AutoSettingSlot;
class CountStauts;
class CustomTextMesh;
class Kit2dUIItem;

struct Game_Popup_AutoSetting : ScreenRequest {
    Game_Popup_AutoSetting() : ScreenRequest(UIScreen::GAME_POPUP_AUTOSETTING) {}
};

/// The window for the order and HP conditions of the skills that auto hunting uses. One of the window's two templates
/// also has the potion settings. Changes apply immediately.
class AutoSettingUI : public OrvaneUIWindow {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void NameFields(Fields& f) override;

private:
    void MakeSlots();
    void SetUpPotions();
    void HideAll();

    Ref<SceneObject> m_trPetHolder, m_trJobHolder, m_SlotTemplate;
    std::vector<Ref<AutoSettingSlot>> m_SlotList;
    // Null if the template has no potions.
    Ref<CountStauts> autoPotionPercentCountStauts, usePotionCountAtOnceStauts;
    Ref<CustomTextMesh> autoPotionPercentText, usePotionCountAtOnceText;
    Ref<Kit2dUIItem> autoPotionPercentHelpButton, usePotionHelpButton;
};
