#include "app/patch/minigame/MinigamePlayer.h"

#include "engine/Resources.h"
#include "engine/Template.h"
#include "engine/audio/AudioClip.h"
#include "engine/draw/Texture.h"
#include "engine/models/Animation.h"
#include "engine/models/ModelRenderer.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/constants/EffectNames.h"
#include "ground/data/tables/constants/ResourceNames.h"

namespace {

using Controller = NewCharacterController;

constexpr const char *UpperBody = "Cha_WCostum07_Bunny_Body", *LowerBody = "Cha_WCostum07_Bunny_Leg",
                     *Helmet = "Cha_WCostum07_Bunny_Helmet", *Hair = "Cha_WMag001_Hair", *Face = "12000008_W";

constexpr struct {
    const char *file, *state;
    WrapMode wrapMode;
} clips[] = {
    {"Std_Idle_All_L", "IdleLeft", WrapMode::Loop},
    {"Std_Idle_All_R", "IdleRight", WrapMode::Loop},
    {"Std_Run_Ohs_Kni", "Run", WrapMode::Loop},
    {"Std_JumpUp_M", "JumpUp", WrapMode::ClampForever},
    {"Std_JumpDown_M", "JumpDown", WrapMode::ClampForever},
    {"Std_LadderIdle", "LadderIdle", WrapMode::Loop},
    {"Std_LadderUp", "LadderUp", WrapMode::Loop},
    {"Std_LadderDown", "LadderDown", WrapMode::Loop},
};

constexpr std::pair<const char*, void (Controller::*)(Ref<SceneObject>)> effects[] = {
    {Constants::playerWalkEffectString, &Controller::Effect_SetWalk},
    {Constants::playerJumpEffectString1, &Controller::Effect_SetJump},
    {Constants::playerJumpEffectString2, &Controller::Effect_SetAirJump},
};

constexpr std::pair<const char*, void (Controller::*)(Controller::Sound)> sounds[] = {
    {"[CHARA]_JUMP", &Controller::Audio_SetJumpStart},
    {"[CHARA]_JUMPLAND", &Controller::Audio_SetJumpLand},
    {"CharRun", &Controller::Audio_SetWalk},
    {"[SYSTEM] Ladder", &Controller::Audio_SetClimb},
};

std::string PathOf(const char* name) { return std::string("Minigame/") + name; }

Ref<SceneObject> Make(const char* name, Ref<SceneObject> parent) {
    return Instantiate(Resources::Load<SceneObject>(PathOf(name)), parent);
}

void LoadAnimations(Controller* owner, const std::vector<Ref<Animation>>& players) {
    for (const auto& row : clips)
        Resources::LoadAsync<AnimationClip>(PathOf(row.file), owner, [=](std::shared_ptr<AnimationClip> clip) {
            if (!clip) return;
            for (const auto& each : players) each->AddClip(clip, row.state)->wrapMode = row.wrapMode;
        });
}

void LoadEffectsAndSounds(Controller* owner) {
    for (const auto& row : effects)
        Resources::LoadAsync<SceneObject>(PathOf(row.first), owner, [=](Ref<SceneObject> effect) {
            if (effect) (owner->*row.second)(Instantiate(effect));
        });
    for (const auto& row : sounds)
        Resources::LoadAsync<AudioClip>(PathOf(row.first), owner, [=](Controller::Sound clip) {
            if (clip) (owner->*row.second)(clip);
        });
}

} // namespace

Ref<Controller> Minigame::CreatePlayer(Ref<SceneObject> parent, Vector3 position,
                                       std::shared_ptr<MapPhsysics::PhysSystem> world) {
    const auto player = SceneObject::Create("player", parent), model = SceneObject::Create("model", player);
    model->Add<FigureOfParts>();
    const auto body = Make(UpperBody, model), leg = Make(LowerBody, model), hair = Make(Hair, model);
    const auto head = Make("Cha_Base_Head", model);
    for (const auto& part : {Make(Helmet, model), head})
        CustomUtils::SetChildTransform(part, body, Constants::headParentName);
    head->GetInChildren<ModelRenderer>(true)->OwnMaterial()->SetMainTexture(Resources::Load<Texture>(PathOf(Face)));

    const std::vector players{leg->Get<Animation>(), body->Get<Animation>(), hair->Get<Animation>()};
    const auto controller = player->Add<Controller>();
    LoadAnimations(controller.Get(), players);
    controller->Init(std::move(world), model, players, Make("ShadowPrefab", player));
    player->SetPosition(position);
    LoadEffectsAndSounds(controller.Get());
    return controller;
}
