#include "app/title/intro/IntroUI.h"
#include "app/title/intro/IntroUIViews.h"
#include "ground/core/edition/Project.h"

namespace {

void SetAlpha(CustomTextMesh& text, float alpha) {
    if (text.FontColorTop().a == alpha && text.FontColorBottom().a == alpha && text.properties.outlineColor.a == alpha)
        return;
    const auto faded = [alpha](Color color) {
        color.a = alpha;
        return color;
    };
    text.SetColor(faded(text.FontColorTop()), faded(text.FontColorBottom()));
    text.SetOutlineColor(faded(text.properties.outlineColor));
}

Tween FadeText(Ref<CustomTextMesh> text, float alpha, float dt) {
    return Tweens::To(
        text.Get(), [text] { return text->FontColorTop().a; }, [text](float a) { SetAlpha(*text, a); }, alpha, dt);
}

} // namespace

void IntroUI::After(float dt, Action action) {
    if (!action) return;
    if (dt <= 0) action();
    else Tweens::Sequence(this).AppendInterval(dt).OnComplete(std::move(action));
}

void IntroUI::DoFadeImgs(bool activate, float dt, Action action, const std::vector<Ref<Kit2dSprite>>& img) {
    for (const auto& each : img)
        if (dt <= 0) each->SetAlpha(activate);
        else Tweens::Fade(each, activate, dt);
    After(dt, std::move(action));
}

void IntroUI::DoFadeTxt(bool activate, float dt, Action action, const std::vector<Ref<CustomTextMesh>>& txt) {
    for (const auto& each : txt)
        if (dt <= 0) SetAlpha(*each, activate);
        else FadeText(each, activate, dt);
    After(dt, std::move(action));
}

void IntroUI::DoColorTxt(Color top, Color bot, Color outline, float dt, Action action,
                         const std::vector<Ref<CustomTextMesh>>& txt) {
    for (const auto& each : txt) {
        if (!each) continue;
        const auto blend = [=, from = std::array{each->FontColorTop(), each->FontColorBottom(),
                                                 each->properties.outlineColor}](float t) {
            each->SetColor(Lerp(from[0], top, t), Lerp(from[1], bot, t));
            each->SetOutlineColor(Lerp(from[2], outline, t));
        };
        if (dt <= 0) blend(1);
        else Tweens::Progress(each.Get(), dt, blend);
    }
    After(dt, std::move(action));
}

void IntroUI::Fade(SceneObject& part, bool activate, float dt, Action action) {
    DoFadeImgs(activate, dt, {}, part.GetAllInChildren<Kit2dSprite>(true));
    DoFadeTxt(activate, dt, std::move(action), part.GetAllInChildren<CustomTextMesh>(true));
}

void IntroUI::FadeIn(SceneObject& part, float dt, Action action) {
    Fade(part, false, 0);
    Fade(part, true, dt, std::move(action));
}

Tween IntroUI::DOFadeImgCol(Ref<Kit2dSprite> img, Ref<BoxCollider> col, bool activate, float dt, Action action) {
    if (activate && col) col->SetEnabled(true);
    const auto faded = [=] {
        if (!activate && col) col->SetEnabled(false);
        if (action) action();
    };
    if (dt > 0) return Tweens::Sequence(this).Append(Tweens::Fade(img, activate, dt)).AppendCallback(faded);
    img->SetAlpha(activate);
    faded();
    return {};
}

void IntroUI::ActivateTitle(bool activate, bool activateBGMask, float dt) {
    const BackGround_View& view = *backGround_View;
    Fade(view.main->Object(), activate, dt);
    DoFadeImgs(activate, dt, {}, {view.title, view.mainOverwriteSprite->Sprite()});
    DoFadeImgs(activateBGMask, dt, {}, {view.bgMask});
    view.fx->SetActive(activate);
}

void IntroUI::ActivateMask(bool activate, float dt) {
    maskSeq.Kill();
    maskSeq = DOFadeImgCol(backGround_View->blockMask, backGround_View->maskCollider, activate, dt, {});
}

void IntroUI::ActivateBackBtn(bool activate, float dt, Action action) {
    *IntroUIStateData::isBackBtnBlock = !activate;
    backBtnSeq.Kill();
    backBtnSeq =
        DOFadeImgCol(backGround_View->backBtnImg, backGround_View->backBtnCol, activate, dt, std::move(action));
}

void IntroUI::ActivateNotification(const std::string& txt, float dt) {
    for (const Tween& track : {notifySeq1, notifySeq2, notifySeq3}) track.Complete();
    if (dt == 0) return;
    const auto view = notification_View;
    view->txt->SetText(txt);
    SetAlpha(*view->txt, 0);
    view->SetShown(true);

    const auto slide = [this](Ref<SceneObject> strip, float delay, float stay) {
        return Tweens::Sequence(this).AppendInterval(delay).Append(Tweens::MoveX(strip, 0, 0.3f)).AppendInterval(stay)
            .Append(Tweens::MoveX(strip, strip->LocalPosition().x, 0.6f));
    };
    notifySeq1 = slide(view->bg01, 0, dt + 0.6f).AppendCallback([view] { view->SetShown(false); });
    notifySeq2 = slide(view->bg02, 0.25f, dt);
    notifySeq3 = Tweens::Sequence(this).AppendInterval(0.2f).Append(FadeText(view->txt, 1, 0.3f)).AppendInterval(dt)
                     .Append(FadeText(view->txt, 0, 0.3f)).AppendCallback([view] { view->txt->SetText(""); });
}

void IntroUI::ShowCopyright(bool isShow) {
    const auto text = backGround_View->copyright;
    if (const auto edition = Project::curProjectInfo(); edition && !edition->Copyright().empty())
        text->SetText(edition->Copyright());
    if (isShow) text->Object().SetActive(true);
    DoFadeTxt(isShow, FadeTime, {}, {text});
}
