#include "game/hud/notices/SmallNotiShower.h"

#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(SmallNotiShower);

void SmallNotiShower::OnStart() {
    OrvaneUIManager::Instance()->uiCamera->OnScreenExtentsChange.Add(this, [this](auto...) { ChangeLayout(); });
}

void SmallNotiShower::Show(const std::string& contentsToShow) {
    Object().SetActive(true);
    alarmTMesh->SetText(contentsToShow);
    state = State::Showing;
    elapsedTime = 0;
    ChangeLayout();
}

void SmallNotiShower::Hide() {
    Object().SetActive(false);
    state = State::Hide;
}

void SmallNotiShower::SetAlpha(float alpha) {
    alarmIcon->SetColor({1, 1, 1, alpha});
    if (background) background->SetColor({1, 1, 1, alpha});
    alarmTMesh->ForceAlpha(alpha);
}

void SmallNotiShower::ChangeLayout() {
    const bool upright = ScreenWrapper::CurScreenMode() != ScreenWrapper::ScreenMode::Landscape;
    const float text = std::max(1.f, alarmTMesh->GetTextMeshWidth());
    SetAlpha(1);

    const float iconScale = upright ? 0.5f : 1, icon = alarmIcon->GetBounds().Size().x * iconScale;
    SceneObject& iconObject = alarmIcon->Object();
    iconObject.SetLocalScale({iconScale, iconScale, 1});
    MoveLocally(iconObject, {(text + icon + 2) * -0.5f, iconObject.LocalPosition().y});

    const float screen = OrvaneUIManager::Instance()->uiCamera->GameScreenExtents().width;
    // in landscape, the quest tracker and the party are on the left
    const float roomOnTheLeft = upright ? screen / 2 : 28;
    const float width = text + 2 * (icon + 1);
    const float scale = std::min(upright ? maxScale : 1, (screen / 2 + roomOnTheLeft - 10) / width);
    Object().SetLocalScale({scale, scale, 1});
    Object().SetLocalPosition({std::max(0.f, width * scale / 2 - roomOnTheLeft), 0, 0});
    if (background) background->SetDimensions({(text + icon + 32) * 5, background->Dimensions().y});
}

void SmallNotiShower::NameFields(Fields& f) {
    f("alarmIcon", alarmIcon);
    f("alarmTMesh", alarmTMesh);
    f.Optional("background", background);
    f("maxScale", maxScale);
}
