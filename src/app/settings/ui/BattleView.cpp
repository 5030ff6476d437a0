#include "app/settings/ui/SettingControls.h"
#include "app/settings/ui/SettingPages.h"
#include "engine/draw/Screen.h"
#include "game/Window.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PotionButtonUI.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "user/character/OwnData.h"

COMPONENT(BattleView);

void BattleView::NameFields(Fields& f) {
    f("m_otherDamageBtn", m_otherDamageBtn);
    f("m_otherEffectBtn", m_otherEffectBtn);
    f("m_holdControllerBtn", m_holdControllerBtn);
    f("m_bluetoothSearchBtn", m_bluetoothSearchBtn);
    f("m_bluetoothTargetBtn", m_bluetoothTargetBtn);
    f("m_allowAvoidBossBtn", m_allowAvoidBossBtn);
    f("m_showOutlineBtn", m_showOutlineBtn);
    f("effectQuality", effectQuality);
    f("vfxQuality", vfxQuality);
    f("frameLock", frameLock);
    f("autoPotion", autoPotion);
    f("attackShake", attackShake);
    f("m_autoPotionUsage", m_autoPotionUsage);
    f("m_preventScreenSaver", m_preventScreenSaver);
}

static std::string InColours(int button, const std::array<std::string, 3>& names) {
    static const HexColor* const colours[] = {&HexColor::Red, &HexColor::Orange, &HexColor::Green};
    return GameObjectUtils::ColorForm(names[static_cast<size_t>(button)], *colours[button]);
}
static std::string QualityName(int button) {
    return InColours(button, {cText::GetText(262031), cText::GetText(262030), cText::GetText(262029)});
}
static std::string EffectName(int button) {
    return InColours(button, {cText::GetText(262035), cText::GetText(262034), cText::GetText(262033)});
}
static std::string FrameName(int button) { return InColours(button, {"30FPS", "45FPS", "60FPS"}); }
static std::string PotionName(int button) {
    constexpr int texts[] = {263120, 263121, 263122}; // never, only in auto play, always
    return cText::GetText(texts[button]);
}

static void AnimatePotions(int button) {
    const auto potions = BattleFieldUI::Instance()->PotionButtonUI;
    const auto hero = OwnCharacter();
    const bool drinksInAuto = hero && hero->playerAI && hero->playerAI->IsActiveAutoPotion;
    if (potions) potions->SetAutoPotionAnim(button == 2 || (button == 1 && drinksInAuto));
}
static void Recenter(int) {
    if (const auto hero = OwnCharacter()) hero->ReCalculateCam();
}

void BattleView::Init(bool offersOutlines) {
    using namespace UserGameSettings;
    m_otherDamageBtn->Init(ShowOtherPlayerDamage, SetShowOtherPlayerDamage, 262021);
    m_otherEffectBtn->Init(ShowOtherPlayerEffect, SetShowOtherPlayerEffect, 262022);
    m_holdControllerBtn->Init(FloatingJoystick, SetFloatingJoystick, 262023);
    m_bluetoothSearchBtn->Init(AllowBluetoothSearch, SetAllowBluetoothSearch, 262024);
    m_bluetoothTargetBtn->Init(AllowBluetoothTargetAvailable, SetAllowBluetoothTargetAvailable, 262025);
    m_allowAvoidBossBtn->Init(AllowAvoidBoss, SetAllowAvoidBoss, 262574);
    m_showOutlineBtn->Init(ShowOutlineEffect, SetShowOutlineEffect, 269407);
    m_showOutlineBtn->Object().SetActive(offersOutlines);
    InitChoices();

    const auto setPotions = [](float value) { _AutoPotionPercent() = static_cast<int>(std::nearbyint(value * 100)); };
    m_autoPotionUsage->Init(AutoPotionPercent(), setPotions, [](float) { SaveSettings(); });
    m_preventScreenSaver->Init(0.5f, {}, {}); // this slider has no effect
}

void BattleView::InitChoices() {
    using namespace UserGameSettings;
    struct Row {
        Ref<SettingChoice> choice;
        int (*get)();
        void (*set)(int);
        bool isReversed; // the best quality is saved as 0
        int whenStrange; // the button that is selected if the saved value is invalid
        int confirmation;
        std::string (*nameOf)(int button);
        void (*after)(int button) = nullptr;
    };
    const Row rows[] = {
        {effectQuality, EffectQualitySetting, SetEffectQualitySetting, true, 1, 262026, QualityName},
        {vfxQuality, VFXQualitySetting, SetVFXQualitySetting, true, 1, 262032, EffectName},
        {frameLock, FrameLockSetting, SetFrameLockSetting, false, 1, 262427, FrameName,
         [](int button) { Screen::SetFrameRate(30 + 15 * button); }},
        {autoPotion, AllowAutoPotion, SetAllowAutoPotion, false, 2, 262527, PotionName, AnimatePotions},
        {attackShake, nAllowAttackShake, SetnAllowAttackShake, false, -1, 262490, QualityName, Recenter},
    };
    for (const Row& row : rows) {
        const int stored = row.get();
        const int button = stored < 0 || stored > 2 ? row.whenStrange : row.isReversed ? 2 - stored : stored;
        row.choice->Init(button, [row](int chosen) {
            row.set(row.isReversed ? 2 - chosen : chosen);
            TellOfSetting(row.confirmation, row.nameOf(chosen));
            if (row.after) row.after(chosen);
            SaveSettings();
            row.choice->Show(chosen);
        });
    }
}
