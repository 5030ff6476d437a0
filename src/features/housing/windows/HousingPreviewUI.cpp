/*
 * Runs at most one picture download at a time, held in running. StartLoadPreview replaces it,
 * OnFrame polls it and shows its progress, and ShowTexture turns the finished answer into a sprite
 * or a message.
 */
#include "features/housing/windows/HousingPreviewUI.h"

#include "engine/draw/WebPicture.h"
#include "game/Window.h"
#include "ground/data/tables/housing/HouseShopData.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"

COMPONENT(HousingPreviewUI);

static constexpr int NotFoundText = 262170;
static constexpr SpriteCollectionSize PictureSize{.pixelsPerMeter = 10};

void HousingPreviewUI::NameFields(Fields& f) {
    f("root", root);
    f("picture", picture);
    f("progressText", progressText);
    f("titleText", titleText);
    f.Action("Hide", &HousingPreviewUI::StopLoadPreview);
}

void HousingPreviewUI::StartLoadPreview(const HouseShopData& goods) {
    // Must come first: it drops the previous request, so an old picture can't appear under the new
    // title, and it hides the root that is shown again below.
    StopLoadPreview();
    const char* kind = goods.goods_type == HouseShopData::Furniture    ? "f"
                       : goods.goods_type == HouseShopData::Background ? "HouseBG"
                                                                       : "HouseThemeData";
    titleText->SetText(cText::GetText(goods.shop_desc_id));
    progressText->SetText("0%");
    root->SetActive(true);
    running.emplace(Format(NetworkManager::Instance()->orvaneServerInfo.webImgFormat2, kind, goods.goods_index));
    running->Send();
}

void HousingPreviewUI::StopLoadPreview() {
    running.reset();
    picture->Clear();
    root->SetActive(false);
}

void HousingPreviewUI::OnFrame() {
    if (!running) return;
    // Negative progress counts as 0; 0.5 becomes "50%".
    progressText->SetText(Format("{0}%", static_cast<int>(std::max(running->Progress(), 0.f) * 100)));
    // Empties running before showing the answer, so the next frame doesn't handle it again. The
    // moved request lives until ShowTexture returns.
    if (running->IsDone()) ShowTexture(*std::exchange(running, {}));
}

void HousingPreviewUI::ShowTexture(const WebRequest& answer) {
    progressText->SetText(answer.Error().empty() ? "" : cText::GetText(NotFoundText));
    if (!answer.Error().empty()) return;
    // A download can succeed and still not hold a usable picture; that gets the same message as a
    // failed one.
    try {
        picture->Create(PictureSize, TextureFromWeb(answer.Bytes()), SpriteAnchor::MiddleCenter);
    } catch (const std::exception&) {
        progressText->SetText(cText::GetText(NotFoundText));
    }
}
