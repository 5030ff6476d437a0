// The page on fighting: what is shown of others, quality, potions.
#include "app/settings/UserGameSettings.h"
#include "app/settings/ui/SettingControls.h"
#include "app/settings/ui/SettingPopup.h"
#include "engine/draw/Screen.h"
#include "game/Window.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PotionButtonUI.h"
#include "game/character/player/auto/PlayerAutoAI.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/util/CommonUtilText.h"
#include "ground/data/tables/HexColor.h"

using namespace UserGameSettings;

struct SettingPopup::Row {
    const char* node;
    int (*get)();
    void (*set)(int);
    bool isReversed; // the best quality is stored as 0
    int whenStrange; // the button for a stored value that is none
    int confirmation;
    std::string (*nameOf)(int button);
    void (*after)(int button) = nullptr;
};

static std::string InColours(int button, const std::array<std::string, 3>& names) {
    static const HexColor* const colours[] = {&HexColor::Red, &HexColor::Orange, &HexColor::Green};
    return CommonUtil::StringColorForm(names[static_cast<size_t>(button)], *colours[button]);
}
static std::string QualityName(int button) {
    return InColours(button, {cText::GetText(262031), cText::GetText(262030), cText::GetText(262029)});
}
static std::string EffectName(int button) {
    return InColours(button, {cText::GetText(262035), cText::GetText(262034), cText::GetText(262033)});
}
static std::string FrameName(int button) { return InColours(button, {"30FPS", "45FPS", "60FPS"}); }
static std::string PotionName(int button) {
    constexpr int texts[] = {263120, 263121, 263122}; // never, in auto fight, always
    return cText::GetText(texts[button]);
}

static void AnimatePotions(int button) {
    const auto potions = BattleFieldUI::Instance()->PotionButtonUI;
    const auto hero = CharacterManager::Instance()->PlayerCharacter();
    const bool drinksInAuto = hero && hero->playerAI && hero->playerAI->IsActiveAutoPotion;
    if (potions) potions->SetAutoPotionAnim(button == 2 || (button == 1 && drinksInAuto));
}
static void Recenter(int) {
    if (const auto hero = CharacterManager::Instance()->PlayerCharacter()) hero->ReCalculateCam();
}

void SettingPopup::InitBattle() {
    SetUpSwitches({
        {"m_otherDamageBtn", ShowOtherPlayerDamage, SetShowOtherPlayerDamage, 262021},
        {"m_otherEffectBtn", ShowOtherPlayerEffect, SetShowOtherPlayerEffect, 262022},
        {"m_holdControllerBtn", FloatingJoystick, SetFloatingJoystick, 262023},
        {"m_bluetoothSearchBtn", AllowBluetoothSearch, SetAllowBluetoothSearch, 262024},
        {"m_bluetoothTargetBtn", AllowBluetoothTargetAvailable, SetAllowBluetoothTargetAvailable, 262025},
        {"m_allowAvoidBossBtn", AllowAvoidBoss, SetAllowAvoidBoss, 262574},
        {"m_showOutlineBtn", ShowOutlineEffect, SetShowOutlineEffect, 269407},
    });
    Node("m_showOutlineBtn").SetActive(customSetting && customSetting->showOutlineEffectButton);
    InitChoices();

    const auto setPotions = [](float value) { _AutoPotionPercent() = static_cast<int>(std::nearbyint(value * 100)); };
    Part<SettingSlider>("m_autoPotionUsage")->Init(AutoPotionPercent(), setPotions, [](float) { SaveSettings(); });
    Part<SettingSlider>("m_preventScreenSaver")->Init(0.5f, {}, {}); // it stands for nothing
}

void SettingPopup::InitChoices() {
    static const Row rows[] = {
        {"effectQuality", EffectQualitySetting, SetEffectQualitySetting, true, 1, 262026, QualityName},
        {"vfxQuality", VFXQualitySetting, SetVFXQualitySetting, true, 1, 262032, EffectName},
        {"frameLock", FrameLockSetting, SetFrameLockSetting, false, 1, 262427, FrameName,
         [](int button) { Screen::SetFrameRate(30 + 15 * button); }},
        {"autoPotion", AllowAutoPotion, SetAllowAutoPotion, false, 2, 262527, PotionName, AnimatePotions},
        {"attackShake", nAllowAttackShake, SetnAllowAttackShake, false, -1, 262490, QualityName, Recenter},
    };
    for (const Row& row : rows) {
        const auto buttonOf = [](const Row& of, int stored) {
            return stored < 0 || stored > 2 ? of.whenStrange : of.isReversed ? 2 - stored : stored;
        };
        const auto choice = Part<SettingChoice>(row.node);
        choice->Init(buttonOf(row, row.get()), Bound(this, [row, choice](int button) {
            row.set(row.isReversed ? 2 - button : button);
            SettingNotices::Show(row.confirmation, row.nameOf(button));
            if (row.after) row.after(button);
            SaveSettings();
            choice->Show(button);
        }));
    }
}
