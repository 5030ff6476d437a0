#include "game/autoplay/AutoSettingUI.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Template.h"
#include "game/autoplay/AutoSettingSlot.h"
#include "game/character/combat/attacks/ACharacterAttack.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PotionButtonUI.h"
#include "game/character/player/PotionsAtOnce.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/controls/QuantityPickers.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(AutoSettingUI);

static constexpr int PotionPercentHelp = 263655, PotionCountHelp = 263656;

static void Explain(const Ref<Kit2dUIItem>& button, int textId) {
    if (!button) return;
    button->OnClick.Add(button.Get(), [button, textId] {
        SimpleDescribedUI::Instance()->Show(cText::GetText(textId), button->Object().Position(),
                                            SimpleDescribedUI::ShowingAnchor::LowerLeft, true);
    });
}

void AutoSettingUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("m_trPetHolder", m_trPetHolder);
    f("m_trJobHolder", m_trJobHolder);
    f("m_SlotTemplate", m_SlotTemplate);
    f.Optional("autoPotionPercentCountStauts", autoPotionPercentCountStauts);
    f.Optional("autoPotionPercentText", autoPotionPercentText);
    f.Optional("autoPotionPercentHelpButton", autoPotionPercentHelpButton);
    f.Optional("usePotionCountAtOnceStauts", usePotionCountAtOnceStauts);
    f.Optional("usePotionCountAtOnceText", usePotionCountAtOnceText);
    f.Optional("usePotionHelpButton", usePotionHelpButton);
}

void AutoSettingUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIWindow::Init(data, bInitLocalPos);
    if (!m_SlotList.empty()) return;
    MakeSlots();
    SetUpPotions();
}

void AutoSettingUI::MakeSlots() {
    constexpr int pets = ACharacterAttack::PetSlots;
    const auto player = OwnCharacter();
    for (int index = 0; player && index < ACharacterAttack::SkillSlots; index++) {
        const auto& groups = index < pets ? player->petSkills : player->jobSkills;
        const auto place = static_cast<size_t>(index % pets);
        const auto slot =
            Instantiate(m_SlotTemplate, index < pets ? m_trPetHolder : m_trJobHolder)->Get<AutoSettingSlot>();
        slot->Init(place < groups.size() && groups[place] ? groups[place]->skillData : nullptr, index,
                   player->userCharacterData->CID);
        slot->OnHpConditionClick.Add(this, &AutoSettingUI::HideAll);
        slot->OnPriorityClick.Add(this, &AutoSettingUI::HideAll);
        m_SlotList.push_back(slot);
    }
}

void AutoSettingUI::HideAll() {
    for (const auto& slot : m_SlotList) slot->HidePopups();
}

void AutoSettingUI::SetUpPotions() {
    if (autoPotionPercentCountStauts) {
        autoPotionPercentCountStauts->OnValueChanged = Bound(this, [this](int percent) {
            if (autoPotionPercentText) autoPotionPercentText->SetText(Format("{0}%", percent));
            if (std::exchange(UserGameSettings::_AutoPotionPercent(), percent) != percent)
                UserGameSettings::SaveSettings();
        });
        autoPotionPercentCountStauts->Set(100, 0, UserGameSettings::_AutoPotionPercent());
    }
    if (usePotionCountAtOnceStauts && usePotionCountAtOnceText) {
        const auto stats = CharacterManager::Instance()->MyStats();
        usePotionCountAtOnceStauts->OnValueChanged = Bound(this, [this](int count) {
            if (count != UserGameSettings::GetUsePotionCount()) UserGameSettings::SetUsePotionCount(count);
            usePotionCountAtOnceText->SetText(Format("x{0}", count));
            if (const auto button = BattleFieldUI::Instance()->PotionButtonUI) button->SetUseCount(count);
        });
        const int most = stats ? stats->RealStat().AddPotionCount + 1 : 1;
        usePotionCountAtOnceStauts->Set(most, 1, UserGameSettings::GetUsePotionCount());
        // hide the choice if only one potion can be used; "?" explains why
        usePotionCountAtOnceStauts->Object().SetActive(most > 1);
    }
    Explain(autoPotionPercentHelpButton, PotionPercentHelp);
    Explain(usePotionHelpButton, PotionCountHelp);
}
