#include "game/tutorial/GuideImagePanel.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/draw/WebPicture.h"
#include "engine/net/WebRequest.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/LanguageDataManager.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/windows/BackKeyCloses.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(GuideImagePanel);

static constexpr float TexelsPerUnit = 7.5f;
static constexpr int NoPictureText = 980300;

void GuideImagePanel::NameFields(Fields& f) {
    f("ImageContainer", ImageContainer);
    f("ImageSprite", ImageSprite);
    f("ImageCloseButton", ImageCloseButton);
    f("ImageProgressText", ImageProgressText);
    f("ImageText", ImageText);
    f.Action("OnClickImageContainer", &GuideImagePanel::OnClickImageContainer);
}

void GuideImagePanel::OnWake() {
    BackKeyCloses::AddTo(*ImageContainer, Bound(this, [this] { OnClickImageContainer(); }));
}

void GuideImagePanel::ShowImage(std::string fileName, Action OnAfterLoading) {
    StopLoading();
    ImageSprite->Clear();
    ImageSprite->Object().SetActive(false);
    ActiveImageContainer(false, {});
    ActiveImageContainer(true, {});
    const std::string address = Format(NetworkManager::Instance()->orvaneServerInfo.webImgFormat, fileName);
    curWWWCoroutine = LoadPreview(WebRequest(address), std::move(OnAfterLoading));
    CoroutineManager::Instance()->AddCoroutine(this, curWWWCoroutine);
}

Routine GuideImagePanel::LoadPreview(WebRequest www, Action OnAfterLoading) {
    ImageProgressText->Object().SetActive(true);
    for (www.Send(); !www.IsDone(); co_yield nullptr)
        ImageProgressText->SetText(Format("{0}%", static_cast<int>(std::max(www.Progress(), 0.f) * 100)));
    ImageProgressText->SetText(
        cText::GetText(NoPictureText)); // shown if there is no picture; the panel can be closed in any case
    if (!www.Error().empty()) co_return;
    std::shared_ptr<Texture> picture;
    try {
        picture = TextureFromWeb(www.Bytes());
    } catch (...) {
        PlatformLog::CurrentException("a guide's picture");
        co_return;
    }
    ImageSprite->Create({TexelsPerUnit}, picture, SpriteAnchor::MiddleCenter);
    ImageSprite->Object().SetActive(true);
    ImageProgressText->Object().SetActive(false);
    if (OnAfterLoading) OnAfterLoading();
}

void GuideImagePanel::StopLoading() {
    if (const auto runner = CoroutineManager::Instance(); runner && curWWWCoroutine)
        runner->RemoveCoroutine(this, curWWWCoroutine);
    curWWWCoroutine = nullptr;
}

void GuideImagePanel::ActiveImageContainer(bool show, Action OnClick) {
    ImageContainer->SetActive(show);
    if (show) ImagePressEvent = std::move(OnClick);
    else
        for (const auto& caption : ImageText) caption->Object().SetActive(false);
}

void GuideImagePanel::SetText(int index, int text_id) {
    const auto& caption = ImageText.at(static_cast<size_t>(index));
    caption->SetText(LanguageDataManager::Instance()->GetLanguageByID(text_id, "TEXT_ERROR"));
    caption->Object().SetActive(true);
}

void GuideImagePanel::SetText(int index, int text_id, float x, float y, float size) {
    SetText(index, text_id);
    const auto& caption = ImageText.at(static_cast<size_t>(index));
    caption->Object().SetLocalPosition({x, y, caption->Object().LocalPosition().z});
    caption->SetSize(size);
}

void GuideImagePanel::OnClickImageContainer() {
    StopLoading();
    ImageSprite->Clear();
    ActiveImageContainer(false, {});
    if (const Action closed = std::exchange(ImagePressEvent, {})) closed();
}
