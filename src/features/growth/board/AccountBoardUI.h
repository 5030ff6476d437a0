#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CommonPoolObject;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
class StatsCircle;

/// A board of circles, which the player buys with honour points. Each gives a bonus to all heroes of the account. The
/// board is wider than the screen and can be dragged sideways. It is a tab of the character sheet.
class AccountBoardUI : public OrvaneUIBase {
public:
    // the table has positions in pixels; this many are one unit of the board
    static constexpr float D_PIXELS_PER_METER = 7.5f;

    std::function<void()> onOpenPVPUI; // called before this board opens the arena
    Ref<StatsCircle> GetStatsCircle(int nId) const;

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void ShowUI() override;
    void HideUI() override { Object().SetActive(false); }
    void OnFrame() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void CreateStatsCircleList();
    void Refresh(); // updates states and lines
    void RemoveLineList();
    void SetEdge(const StatsCircle& circle);
    void SetInfo(Ref<StatsCircle> circle);
    void UpdateUI_HonorPoint();
    void OnClickLearn();
    void OnClickActivation();
    void OnClickGetPoint();
    void MoveTo(float x);

    Ref<Kit2dUIItem> m_btnTouchArea, m_learnButton;
    Ref<SceneObject> m_CircleHolder, m_upIcon;
    Ref<CustomTextMesh> m_textHonorPointName, m_textHonorPointScore, m_infoName, m_infoDesc, m_infoNeedPoint,
        m_learnBtnTMesh;
    Ref<Kit2dSprite> m_infoIcon, m_learnButtonSprite;
    Ref<StatsCircle> m_StatsCircle; // copied for each circle
    std::vector<Ref<StatsCircle>> m_StatsCircleList;
    std::vector<Ref<CommonPoolObject>> m_LineList;
    Ref<StatsCircle> currentPickedCircle;
    std::optional<float> dragFrom; // the finger's position in the previous frame
    RequestGuard guard;
};

/// The account board in its own window.
class AccountBoardWindow : public OrvaneUIWindow {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    Ref<AccountBoardUI> board;
};
