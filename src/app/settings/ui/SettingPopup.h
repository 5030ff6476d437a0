#pragma once
#include "ground/core/config/IOrvaneUISetting.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class AccountKeyPopup;
class AccountView;
class BattleView;
class CustomTextMesh;
class CustomerSupportView;
class GameSettingView;
class Kit2dUIToggleButtonGroup;

/// The window with the player's options, help and account (SettingPages.h). In dungeons, arenas and houses it only has
/// the combat page.
class SettingPopup : public OrvaneUIPopup {
public:
    struct Setting : UISetting<UISettingType::SettingPopup> {
        bool showOutlineEffectButton = false, isAllowBillingAgeQuotaSetting = false;
        void NameFields(Fields& f);
    };
    enum class SettingUIType : int { GameSetting = 0, Battle = 1, CustomerSupport = 2, Account = 3 };

    void NameFields(Fields& f) override;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    bool OnClickBackBtn() override;
    void OnClickClose();

private:
    void SetUp();
    void ChangeView(SettingUIType type);

    bool isSetUp = false;
    Ref<Kit2dUIToggleButtonGroup> viewTypeToggleGroup;
    Ref<GameSettingView> game;
    Ref<BattleView> battle;
    Ref<CustomerSupportView> support;
    Ref<AccountView> account;
    Ref<AccountKeyPopup> accountKey;
    Ref<CustomTextMesh> curVersion, recVersion;
};
