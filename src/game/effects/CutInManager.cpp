#include "game/effects/CutInManager.h"

#include "engine/Format.h"
#include "engine/Layers.h"
#include "engine/Numbers.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/Debugs.h"
#include "ground/core/ValueSets.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"

COMPONENT(CutInManager);

static constexpr int textList[] = {171000, 171001, 171002};

void CutInManager::OnWake() {
    Object().SetParent(&OrvaneUIManager::Instance()->uiCamera->Object(), false);
    Object().layer = Layers::ByName("UI");
    CreateUIResource(false);
    BundlePatchManager::Instance()->OnDownloadEndAssetBundles.Add(this, [this] { CreateUIResource(true); });
}

void CutInManager::CreateUIResource(bool isBundle) {
    const auto bundles = BundlePatchManager::Instance();
    const auto original =
        isBundle ? bundles->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI, "CutInContainerUIView")
                 : bundles->LocalResourcesLoad<SceneObject>("Prefabs/OrvaneUI/MainUI/CutInContainerUIView");
    if (!original) return Debugs::LogErrorFormat("AssetBundle 'CutInContainerUIView' Load Fail! {0}", isBundle);
    DestroyNow(container);
    container = Instantiate(original, &Object());
    background = container->Find("CutInGroup/CutInBG")->Get<Kit2dSprite>();
    speechText = container->Find("CutInGroup/CutInBG/SpeechText")->Get<CustomTextMesh>();
    charIllust = container->Find("CutInGroup/CutInBG/Character")->Get<Kit2dSpriteFromTexture>();
    DeactivateCutIn();
    ResetCashing();
}

void CutInManager::ResetCashing() {
    preJob = JobBaseType::JOBEND;
    preGender = GenderType::NONE;
}

void CutInManager::ActivateCutIn(JobBaseType jobType, GenderType genderType, float dt) {
    DeactivateCutIn();
    container->SetActive(true);
    if (jobType != preJob || genderType != preGender) ActivateCharIllust(jobType, genderType);
    if (jobType != preJob) ActivateCutInBackground(jobType);
    preJob = jobType;
    preGender = genderType;
    speechText->SetText(cText::GetText(textList[Random::Range(0, int{std::size(textList)})], "TEXT_ERROR"));
    deactivateRoutine = CoroutineManager::Instance()->AddCoroutine(this, DeactivateCutInAfterSec(dt > 0 ? dt : 1));
}

void CutInManager::DeactivateCutIn() {
    if (deactivateRoutine) CoroutineManager::Instance()->RemoveCoroutine(this, std::exchange(deactivateRoutine, {}));
    container->SetActive(false);
}

Routine CutInManager::DeactivateCutInAfterSec(float durationTime) {
    co_yield CoroutineManager::Wait(durationTime + 0.1f);
    DeactivateCutIn();
}

void CutInManager::ActivateCharIllust(JobBaseType jobType, GenderType genderType) const {
    const std::string name = Format("{0:D2}_{1:D2}", static_cast<int>(jobType), static_cast<int>(genderType));
    const auto bundles = BundlePatchManager::Instance();
    const auto character = bundles->ResourcesLoad<Texture>(AssetBundleGroupName::PublicCutIn, name);
    const auto alpha = bundles->ResourcesLoad<Texture>(AssetBundleGroupName::PublicCutIn, name + "_A");
    if (character && alpha)
        charIllust->CreateETC1(charIllust->spriteCollectionSize, character, alpha, charIllust->anchor);
}

void CutInManager::ActivateCutInBackground(JobBaseType jobType) const {
    switch (jobType) {
        using enum JobBaseType;
    case WARRIOR: case WARLORD: case BLADER: return background->SetSprite("combo_bg_1");
    case KNIGHT: case TEMPLEKNIGHT: case GUARDIAN: return background->SetSprite("combo_bg_2");
    case WIZARD: case SORCEROR: case ARTIST: return background->SetSprite("combo_bg_3");
    case EXPLORER: case TREASUREHUNTER: case GUNSLINGER: return background->SetSprite("combo_bg_4");
    default: return;
    }
}
