#include "app/title/charselect/SelectStateViewData.h"

#include "app/title/charselect/CharSelectUI.h"
#include "app/title/charselect/SelectStateUIView.h"
#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/constants/ModelValues.h"
#include "ground/data/tables/social/SocialMotionDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/account/AccountDataManager.h"
#include "user/character/Lessons.h"
#include "user/character/UserCharacterData.h"
#include "user/records/DCharSimpleInfo.h"

static constexpr int DeleteForGoodText = 261521;

using enum CharacterSlotState;

static constexpr float DegreesPerPixel = 1.6f, TapTolerance = 10;
static constexpr int ExcludedMotion = 21;

void SelectStateViewData::Init(std::shared_ptr<DCharSimpleInfo> character, Ref<CharSelectSlotTemplate> card,
                               Ref<SceneObject> modelTrans, Ref<CharSelectUI> window, bool isMainChar) {
    slot = card;
    parentUI = window;
    IsMainChar = isMainChar;
    if (character && character->cid != -1) {
        info = std::move(character);
        ucd = std::make_shared<UserCharacterData>(*info);
        modelData = CharacterGenerator::CreateUICharacter(ucd, modelTrans, {},
                                                          Constants::uiCharBuildScale_CharacterSelectWindow,
                                                          Constants::CharacterSelectValues::D_MODEL_OUTLINE_THICKNESS);
        SetModelCharacterOnClick(false);
        SetAnims();
    }
    slot->SetData(this);
    const int64_t wait = info ? info->m_nDeleteWaitingTime() : 0;
    ChangeState(!info ? EMPTY : wait < 0 ? PLAYABLE : wait > 0 ? LOCKED : DELETABLE);
    selData->Subscribe(this, [this](const Ref<SelectStateViewData>& selected) {
        if (selected) SetModelCharacterOnClick(selected.Get() == this);
    });
}

Ref<SceneObject> SelectStateViewData::Model() const { return modelData ? modelData->characterModel : nullptr; }

void SelectStateViewData::SetAnims() {
    for (const SocialMotionData& motion : SocialMotionDataManager::Instance()->SocialMotionList())
        if (motion.CheckAvaliable(ucd->Gender) && motion.id != ExcludedMotion &&
            motion.m_eInteractionType() == E_SOCIAL_MOTION_INTERACTION_TYPE::SOLO)
            socialAnimList.push_back(&motion);
}

void SelectStateViewData::ChangeState(CharacterSlotState newState) {
    const bool isDeleted = newState == EMPTY && info;
    state = newState;
    if (state == LOCKED) deleteDeadline = Clock::RealTime() + info->m_nDeleteWaitingTime() / 1000.0;
    if (state == EMPTY) {
        Destroy(Model());
        info = nullptr;
        ucd = nullptr;
        modelData = nullptr;
        socialAnimList.clear();
    }
    slot->Refresh();
    if (selData->Value().Get() != this) return;
    // notifies subscribers even if the deleted character was the first one
    if (isDeleted) selData->SetValueAndNotify(parentUI->charDataList.front());
    else parentUI->selectUIView->ShowButtonsFor(state);
}

void SelectStateViewData::Clear() {
    CountDown(); // updates `info`, which is still used afterwards
    Destroy(Model());
    DestroyNow(&Object());
}

bool SelectStateViewData::HidesNames() {
    return CustomConfig::ContentsActivationSetting()->HideNameInTutorial() && Lessons::isPlayingMainTutorial();
}

void SelectStateViewData::AskToCompleteDeletion() const {
    OrvaneUIManager::YesNoPopup(FilledText(DeleteForGoodText, {{ReplacingValueType::USER_NAME, info->name}}),
                                [cid = info->cid] { AccountDataManager::Instance()->RequestCharDelete_Complete(cid); });
}

void SelectStateViewData::OnFrame() {
    CountDown();
    if (state == LOCKED && info->m_nDeleteWaitingTime() == 0) ChangeState(DELETABLE);
    if (!Model() || !Model()->ActiveInScene()) return;
    RotateModelCharacter();
    if (!modelData->IsPlayingAnim()) Idle();
}

void SelectStateViewData::CountDown() {
    if (state == LOCKED) info->SetDeleteWaitingTime(std::llround((deleteDeadline - Clock::RealTime()) * 1000));
}

void SelectStateViewData::SetModelCharacterOnClick(bool enable) {
    if (!Model()) return;
    Model()->SetLocalRotation(Quaternion::Euler(0, 180, 0));
    Model()->SetActive(enable);
    if (enable) Idle();
}

void SelectStateViewData::Idle() {
    modelData->PlayAnimation(CharSelectUI::GetIdleAnimString(JobBaseType::JOBEND, ucd->Gender), 0, WrapMode::Loop);
    modelData->SetHideWeapenForSocial(false);
    modelData->ShowWeapon(true);
}

void SelectStateViewData::RotateModelCharacter() {
    const auto surface = (*CharSelectUI::scroll)->backgroundUIItem;
    const float x = surface->Touch().position.x;
    if (surface->IsPressed()) {
        if (!prevMousePosX) {
            prevMousePosX = x;
            prevRotation = Model()->LocalRotation();
            Idle();
        }
        Model()->SetLocalRotation(prevRotation * Quaternion::Euler(0, (*prevMousePosX - x) * DegreesPerPixel, 0));
        return;
    }
    const auto began = std::exchange(prevMousePosX, std::nullopt);
    if (!began || std::fabs(x - *began) > TapTolerance || socialAnimList.empty()) return;
    const SocialMotionData* motion = socialAnimList[Random::Range(0, static_cast<int>(socialAnimList.size()))];
    const bool loops = motion->m_eLoopType() == E_SOCIAL_MOTION_LOOP_TYPE::LOOP;
    modelData->PlaySocialAnimation(motion, 0, loops ? WrapMode::Loop : WrapMode::Once, false);
    modelData->ShowWeapon(false);
}
