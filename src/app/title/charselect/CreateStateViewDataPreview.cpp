/*
 * Shows the model of the selected job, lets the player rotate it, and plays its skill. A new value
 * of selectedType makes each entry end its running tweens and then either bring in its own model
 * or hide it. Meanwhile a routine for each entry applies the drag and returns finished clips to
 * idle. The skill tween and the effects are shared by all jobs. The scene references in
 * CharSelectUI and modelTrans must be set before a model is shown.
 */
#include "app/title/charselect/CharSelectUI.h"
#include "app/title/charselect/CreateStateViewData.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "game/effects/EffectPlayer.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/ModelValues.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/skills/EffectGroupDataManager.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/character/UserCharacterData.h"

using Model = CreateStateViewData::Model;

// The skill preview makes the figure smaller, to 0.4 of its usual scale.
static constexpr float ModelScale = Constants::uiCharBuildScale_CharacterSelectWindow, ZoomedScale = ModelScale * 0.4f;

static PerRun<std::map<std::string, Ref<EffectPlayer>>> cachedFxDic;
static PerRun<Tween> seqSkill;

// A model counts as present only while it has its scene object; otherwise ModelData builds a new
// one.
static bool IsPresent(const Model& model) { return model && model->characterModel; }
static void ShowLandFx(bool show) { (*CharSelectUI::landFx)->SetActive(show); }
static std::string IdleOf(const Model& model) {
    return CharSelectUI::GetIdleAnimString(model->m_UCD->Job(), model->m_UCD->Gender);
}

// Any gender other than MALE gets the female model. A model that already exists is returned as it
// is, visible or not.
Model CreateStateViewData::ModelData(GenderType gender) {
    Model& model = gender == GenderType::MALE ? modelData_M : modelData_W;
    if (IsPresent(model)) return model;
    const auto ucd = std::make_shared<UserCharacterData>(jobType, gender);
    const Outfit& outfit = gender == GenderType::MALE ? costume_M : costume_W;
    ucd->SetCostume_Helmet(outfit.helmet);
    ucd->SetCostume_Upper_Armor(outfit.upperArmor);
    ucd->SetCostume_Lower_Armor(outfit.lowerArmor);
    model = CharacterGenerator::CreateUICharacter(ucd, *modelTrans, {}, ModelScale,
                                                  Constants::CharacterSelectValues::D_MODEL_OUTLINE_THICKNESS);
    model->characterModel->SetActive(false);
    return model;
}

// Does one round over both models, then waits for the next step. It keeps the address of the
// entry, so the entry must not be moved or erased while the routine runs.
static Routine KeepMoving(CreateStateViewData* data) {
    for (;; co_yield nullptr)
        for (const Model& model : {data->modelData_M, data->modelData_W}) {
            if (!IsPresent(model) || !model->characterModel->ActiveInScene()) continue;
            data->RotateModelCharacter(*model);
            // The entrance and skill clips play once; this takes over with the idle clip when they
            // end.
            if (!model->IsPlayingAnim()) model->PlayAnimation(IdleOf(model), 0, WrapMode::Loop);
        }
}

void CreateStateViewData::Init(Subscriptions& dis) {
    dis.Add(selectedType->Subscribe(nullptr, [this](const std::pair<JobBaseType, GenderType>& type) {
        // Must come before ActivateCharModel: completing a skill preview switches the landing
        // effect on, and ActivateCharModel switches it off again for the entrance.
        ClearSeq();
        ActivateCharModel(type.first == jobType ? type.second : GenderType::NONE);
    }));
    dis.Add(FromRoutine<Unit>([this](const auto&) { return KeepMoving(this); }).Subscribe(nullptr, [] {}));
}

void CreateStateViewData::ClearSeq() {
    // Kill drops the entrance without its callback, so a model that is no longer wanted doesn't
    // appear late.
    seq.Kill();
    seqSkill->Complete(); // runs the remaining steps, which also hide the mask
}

void CreateStateViewData::ClearModel(bool destroyObj) {
    for (Model* model : {&modelData_M, &modelData_W}) {
        if (IsPresent(*model)) (*model)->characterModel->SetActive(false);
        if (destroyObj && *model) Destroy(std::exchange(*model, nullptr)->characterModel);
    }
    // The cache belongs to all jobs, so clearing one entry stops the effects of every job. It is
    // emptied here, and the next preview creates its players again.
    for (const auto& [name, player] : std::exchange(*cachedFxDic, {}))
        if (player) player->StopEffect(true);
}

void CreateStateViewData::ActivateCharModel(GenderType gender) {
    // A visible model of the requested gender is left on, which is why comeOn can find it active.
    if (gender != GenderType::MALE && IsPresent(modelData_M)) modelData_M->characterModel->SetActive(false);
    if (gender != GenderType::FEMALE && IsPresent(modelData_W)) modelData_W->characterModel->SetActive(false);
    if (gender == GenderType::NONE) return;

    const Model model = ModelData(gender);
    // Undoes the player's rotation. 180 degrees is also the angle to which the skill preview
    // returns.
    model->characterModel->SetLocalRotation(Quaternion::Euler(0, 180, 0));
    ShowLandFx(false);
    const auto comeOn = [model, clip = CharSelectUI::GetCreateAnimString(jobType, gender)] {
        ShowLandFx(true);
        (*CharSelectUI::bgFx)->ActivateEffect();
        if (model->characterModel->ActiveSelf()) return; // the model is already visible: don't restart its clip
        model->characterModel->SetActive(true);
        model->PlayAnimation(clip, 0, WrapMode::Once);
    };
    seq = Tweens::Sequence(&*model->characterModel)
              .AppendInterval(gender == GenderType::MALE ? 0.4f : 0.1f)
              .AppendCallback(comeOn);
}

void CreateStateViewData::RotateModelCharacter(UICharacterBuildData& model) {
    const auto surface = (*CharSelectUI::scroll)->backgroundUIItem;
    // Letting go forgets the starting point, so the next press begins a new drag from the angle
    // reached.
    if (!surface->IsPressed()) return prevMousePosX.reset();
    const float x = surface->Touch().position.x;
    if (!prevMousePosX) {
        prevMousePosX = x;
        prevRotation = model.characterModel->LocalRotation();
    }
    // Measured from the start of the drag, not from the last step, so nothing adds up over time. A
    // drag from x = 300 to 250 turns the model by 50 * 1.6 = 80 degrees.
    model.characterModel->SetLocalRotation(prevRotation * Quaternion::Euler(0, (*prevMousePosX - x) * 1.6f, 0));
}

// The skill preview.

/// Effects without a template are left out.
static std::vector<Ref<EffectPlayer>> CreateSkillEffects(int effectGroup, Ref<SceneObject> target) {
    std::vector<Ref<EffectPlayer>> players;
    for (const EffectGroupData& entry : EffectGroupDataManager::Instance()->GetEffectGroupList(effectGroup)) {
        // A new name adds an empty entry, which the reference then fills. If loading fails it
        // stays empty, and the next preview tries again.
        Ref<EffectPlayer>& player = (*cachedFxDic)[entry.resource_name];
        if (!player) {
            const auto original = BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(
                AssetBundleGroupName::PublicEffect, entry.resource_name);
            if (original) player = EffectPlayer::CreateEffectPlayer(original, target);
            if (!player) continue;
            player->PresetEffectValues(1, ModelScale);
            player->SetEffectObjectRotation(Quaternion::Euler(0, -90, 0));
            CustomUtils::SetLayerRecursively("UI", &player->Object());
        }
        // A cached player may still hang on the figure of an earlier preview, so it is attached
        // and placed anew each time.
        player->Object().SetParent(target);
        player->Object().SetPosition(target->Position());
        players.push_back(player);
    }
    return players;
}

// All three parts start together. The turn is over after 0.15 seconds, the move and the scaling
// after 0.3, which is the length of the whole step.
static Tween TurnAndZoom(Ref<SceneObject> figure, float from, float to, float x, float scale) {
    const auto turn = [=](float t) { figure->SetLocalRotation(Quaternion::Euler(0, LerpUnclamped(from, to, t), 0)); };
    return Tweens::Sequence(&*figure)
        .Append(Tweens::Progress(&*figure, 0.15f, turn))
        .Join(Tweens::MoveX(figure, x, 0.3f))
        .Join(Tweens::Scale(figure, {scale, scale, scale}, 0.3f));
}

void CreateStateViewData::PlaySkill(Ref<Kit2dSprite> maskImg) {
    const auto [job, gender] = selectedType->Value();
    const auto entry = datas().find(job);
    const SkillData* skill = entry == datas().end() ? nullptr : entry->second.skillData();
    if (!skill) return;
    // Ends a running preview before the new one is set up. Its last steps put the figure back and
    // hide the mask, and would otherwise disturb the new preview.
    seqSkill->Complete();

    const Model model = entry->second.ModelData(gender);
    const Ref<SceneObject> figure = model->characterModel;
    const GlobalMobData* motion = GlobalMobDataManager::Instance()->GetMobDataByNo(skill->resource);
    const auto effects = CreateSkillEffects(skill->effect_group_id, figure);
    // These steps run later, so they hold copies of the model and the effect list. Without a
    // motion entry the sound and effects still play.
    const auto play = [=] {
        if (motion) model->PlayAnimation(motion->Sequence, 0, WrapMode::Once);
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION{skill->sound_id});
        for (const auto& effect : effects) effect->PlayEffect(1, ZoomedScale, 0);
    };
    const auto stop = [=] {
        model->CrossFade(IdleOf(model), 0.15f, true);
        for (const auto& effect : effects) effect->StopEffect();
    };
    // Also reached through ClearSeq, so the mask doesn't stay on screen when the selection changes
    // during a preview.
    const auto end = [=] {
        maskImg->Object().SetActive(false);
        ShowLandFx(true);
    };

    // The mask fades in for 0.6 seconds while the figure turns to 90 degrees, then the skill
    // plays. A duration of 1000 gives 1000 * 0.0012 = 1.2 seconds until the stop, and turning back
    // takes 0.3, so the preview lasts 2.1 seconds.
    maskImg->SetAlpha(0);
    maskImg->Object().SetActive(true);
    ShowLandFx(false);
    *seqSkill = Tweens::Sequence(&*figure)
                    .Append(Tweens::Fade(maskImg, 1, 0.6f))
                    .Join(TurnAndZoom(figure, figure->LocalRotation().EulerAngles().y, 90, entry->second.zoomValueX,
                                      ZoomedScale))
                    .AppendCallback(play)
                    .AppendInterval(skill->duration * 0.0012f)
                    .AppendCallback(stop)
                    .Append(TurnAndZoom(figure, 90, 180, 0, ModelScale))
                    .AppendCallback(end);
}
