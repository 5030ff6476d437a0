/*
 * Shows a board of circles that the player learns with honour points. The circles are created
 * once; each time the board is shown, the points, states and lines are renewed and the picked
 * circle fills the info panel. Learning leads from the button through a question to a server
 * request, whose success changes the account data and then the board. Lines and the button depend
 * on the circles' states, so these must be renewed first. The player can also drag the board
 * sideways, within limits set by the outermost circles.
 */
#include "features/growth/board/AccountBoardUI.h"

#include "features/growth/board/StatsCircle.h"
#include "features/growth/board/StatsCircleData.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/events/AccountBoardDataManager.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/effects/LineManager.h"

COMPONENT(AccountBoardUI);
COMPONENT(AccountBoardWindow);

static constexpr int HonourText = 262336, LearnCircleText = 262337, AskText = 262775, TooFewText = 262333,
                     ToArenaText = 262334, LearnedText = 262941;
static constexpr const char* BoardLineKey = "AB";
static constexpr float LeftMargin = 60; // minimum distance of the leftmost circle from the middle

static const Records<AccountBoradData>& Circles() {
    return AccountBoardDataManager::Instance()->AccountBoardDataList();
}
static std::string CircleName(const AccountBoradData& circle) {
    return Constants::GetOptionNameByOptionType(StatsCircleData::OptionOf(circle));
}

void AccountBoardUI::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("m_btnTouchArea", m_btnTouchArea);
    f("m_CircleHolder", m_CircleHolder);
    f("m_textHonorPointName", m_textHonorPointName);
    f("m_textHonorPointScore", m_textHonorPointScore);
    f("m_infoIcon", m_infoIcon);
    f("m_infoName", m_infoName);
    f("m_infoDesc", m_infoDesc);
    f("m_infoNeedPoint", m_infoNeedPoint);
    f("m_upIcon", m_upIcon);
    f("m_learnButton", m_learnButton);
    f("m_learnButtonSprite", m_learnButtonSprite);
    f("m_learnBtnTMesh", m_learnBtnTMesh);
    f("m_StatsCircle", m_StatsCircle);
}

void AccountBoardUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIBase::Init(data, bInitLocalPos);
    // A board that is opened again keeps its circles; running the rest twice would create them all
    // again and add a second click handler.
    if (!m_StatsCircleList.empty()) return ShowUI();
    m_textHonorPointName->SetText(cText::GetText(HonourText));
    m_learnBtnTMesh->SetText(cText::GetText(LearnCircleText));
    m_learnButton->OnClick.Add(this, &AccountBoardUI::OnClickLearn);
    CreateStatsCircleList();
    ShowUI();
}

void AccountBoardUI::ShowUI() {
    Object().SetActive(true);
    UpdateUI_HonorPoint();
    Refresh();
    // The first circle is only the default, so a board that is shown again keeps the player's
    // choice.
    if (!currentPickedCircle && !m_StatsCircleList.empty()) currentPickedCircle = m_StatsCircleList.front();
    SetInfo(currentPickedCircle);
}

void AccountBoardUI::UpdateUI_HonorPoint() {
    m_textHonorPointScore->SetText(Format("{0:n0}", AccountDataManager::Instance()->HonorPoint));
}

// Circles.

void AccountBoardUI::CreateStatsCircleList() {
    for (const AccountBoradData& row : Circles()) {
        const auto circle = m_StatsCircleList.emplace_back(Instantiate(m_StatsCircle, m_CircleHolder));
        // Tapping a circle only picks it for the info panel; learning it needs the separate
        // button.
        circle->Init(row, m_CircleHolder, [this](int nId, auto) { SetInfo(GetStatsCircle(nId)); });
        circle->Object().SetActive(true);
    }
}

Ref<StatsCircle> AccountBoardUI::GetStatsCircle(int nId) const {
    for (const auto& circle : m_StatsCircleList)
        if (circle->m_Data->id == nId) return circle;
    return nullptr;
}

void AccountBoardUI::Refresh() {
    const auto states =
        CircleStates(Circles(), [](int id) { return AccountDataManager::Instance()->m_bAccountBoardDataIsGet(id); });
    // All states must be set before the first line is drawn, because the type of a line depends on
    // the circles at both of its ends.
    for (const auto& circle : m_StatsCircleList) circle->SetState(states.at(circle->m_Data->id));
    RemoveLineList();
    for (const auto& circle : m_StatsCircleList) SetEdge(*circle);
}

void AccountBoardUI::RemoveLineList() {
    const auto lines = LineManager::Instance();
    // OnDestroy comes here too, when the managers may already be gone. The list is emptied before
    // the pieces are given back, so that none is given back twice.
    if (lines && SlotPoolManager::Instance())
        for (const auto& piece : std::exchange(m_LineList, {})) lines->DestroyLine(piece, BoardLineKey);
}

void AccountBoardUI::SetEdge(const StatsCircle& circle) {
    using enum E_LINE_TYPE;
    for (const int need : {circle.m_Data->need_id1, circle.m_Data->need_id2}) {
        const auto parent = GetStatsCircle(need);
        // A need that matches no circle draws no line, so a circle has at most two lines to its
        // parents.
        if (!parent) continue;
        // Gray: the parent isn't learned yet. White: only the parent is learned. Gold: both are.
        const auto type = !parent->state.isGet ? E_LINE_GRAY : circle.state.isGet ? E_LINE_GOLD : E_LINE_WHITE;
        const auto pieces = LineManager::Instance()->DrawLine(
            type, parent->Object().LocalPosition(), circle.Object().LocalPosition(), m_CircleHolder,
            E_LINE_OPTION::E_LINE_OPTION_NONE, LineManager::g_nDemensionY_GRAY, BoardLineKey);
        m_LineList.insert(m_LineList.end(), pieces.begin(), pieces.end());
    }
}

void AccountBoardUI::SetInfo(Ref<StatsCircle> circle) {
    if (!circle) return;
    const AccountBoradData& data = *circle->m_Data;
    GameObjectUtils::SetOption(m_infoIcon, StatsCircleData::OptionOf(data));
    m_infoName->SetText(CircleName(data));
    m_infoDesc->SetText(StatsCircleData::GetOptionName(data));
    const Vector3 text = m_infoDesc->Object().LocalPosition();
    // The width must be read after the new text is set. With the text at x = 10 and a width of 80,
    // the icon goes to 92.
    m_upIcon->SetLocalPosition({text.x + m_infoDesc->GetTextWidth() + 2, text.y, text.z}); // directly after the text
    m_infoNeedPoint->SetText(Format("{0:n0}", data.need_honor));
    m_learnButtonSprite->SetSprite(circle->state.isActive && !circle->state.isGet ? "c_btn_6" : "c_btn_3");
    // The old highlight goes off first: if the same circle is picked again, the other order would
    // leave it dark.
    if (currentPickedCircle) currentPickedCircle->SetHighlight(false);
    currentPickedCircle = circle;
    circle->SetHighlight(true);
}

// Learning a circle.

void AccountBoardUI::OnClickLearn() {
    // The button stays clickable when it has the other sprite, so a circle that is learned already
    // or not yet available is turned away here.
    if (!currentPickedCircle || currentPickedCircle->state.isGet || !currentPickedCircle->state.isActive) return;
    const AccountBoradData& data = *currentPickedCircle->m_Data;
    OrvaneUIManager::YesNoPopup(FilledText(AskText, {{ReplacingValueType::SKILL_NAME, CircleName(data)},
                                                     {ReplacingValueType::SKILL_POINT, data.need_honor}}),
                                Bound(this, [this] { OnClickActivation(); }));
}

void AccountBoardUI::OnClickActivation() {
    const AccountBoradData& data = *currentPickedCircle->m_Data;
    // The points are compared only after the player has agreed. If there are too few, nothing is
    // sent, and a second question offers the way to the PVP window.
    if (AccountDataManager::Instance()->HonorPoint < data.need_honor)
        return void(OrvaneUIManager::YesNoPopup(cText::GetText(TooFewText), Bound(this, [this] { OnClickGetPoint(); }),
                                                {}, cText::GetText(ToArenaText), cText::GetText(ButtonTexts::Ok)));
    // Applies the cost and the new circle to the local account data. `data` is chosen before the
    // request is sent, so picking another circle during the wait doesn't change which one is paid
    // for.
    const auto toAccount = [&data](const Record&) {
        const auto account = AccountDataManager::Instance();
        account->HonorPoint -= data.need_honor;
        // IDs count from 1 and are kept as bits in words of 32: ID 34 is bit 33, so bit 1 of word
        // 1. ID 0 wraps around to a huge number and is left out by the range check, like IDs above
        // 128.
        const unsigned bit = static_cast<unsigned>(data.id - 1);
        if (bit < 128) account->accountBoardDataArr[bit / 32] |= static_cast<int>(1u << bit % 32);
        CharacterManager::Instance()->UpdateAccountStat();
    };
    guard.Ask(
        Protocol::REQUEST_REGISTER_ACC_BORAD, Keys({{"1", data.id}}), toAccount, [this, &data](const auto& answer) {
            if (!answer) return;
            Refresh();
            UpdateUI_HonorPoint();
            OrvaneUIManager::YesPopup(FilledText(LearnedText, {{ReplacingValueType::OPTION_NAME, CircleName(data)}}));
            // Refresh changes only the circles and lines, so the info panel is filled again to
            // give the button its new sprite.
            SetInfo(currentPickedCircle);
        });
}

void AccountBoardUI::OnClickGetPoint() {
    if (!TutorialManager::Instance()->GetOpenContents(eGuideTutorial::PVP, true)) return;
    // In its window, this closes the board before the PVP window opens. If PVP isn't open to the
    // player yet, the board stays.
    if (onOpenPVPUI) onOpenPVPUI();
    OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_PVP_MAIN);
}

// Dragging.

void AccountBoardUI::OnFrame() {
    const bool isTouched = m_btnTouchArea->IsPressed();
    const float finger = m_btnTouchArea->TouchPos().x;
    // The first frame of a touch only stores the position, so the board doesn't jump to the
    // finger. Dividing by the parent's scale turns the finger's way into local units: 30 at a
    // scale of 0.5 moves the board by 60.
    if (dragFrom && finger != *dragFrom)
        MoveTo(m_CircleHolder->LocalPosition().x + (finger - *dragFrom) / m_CircleHolder->Parent()->WorldScale().x);
    dragFrom = isTouched ? std::optional(finger) : std::nullopt;
}

void AccountBoardUI::MoveTo(float x) {
    if (m_StatsCircleList.empty()) return;
    const auto place = [](const Ref<StatsCircle>& circle) { return circle->Object().LocalPosition().x; };
    const auto [first, last] = std::ranges::minmax_element(m_StatsCircleList, {}, place);
    // The holder moves against the circles' positions: with the outermost circles at 100 and 900,
    // its x stays between -900 and -160.
    const float least = place(*first) + LeftMargin, most = place(*last);
    const Vector3 now = m_CircleHolder->LocalPosition();
    m_CircleHolder->SetLocalPosition({x <= -most ? -most : std::min(x, -least), now.y, now.z});
}

void AccountBoardUI::OnDestroy() {
    // The lines were drawn through LineManager, so they are given back to it before the base class
    // cleans up.
    RemoveLineList();
    OrvaneUIBase::OnDestroy();
}

// Window.

void AccountBoardWindow::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("board", board);
}

void AccountBoardWindow::SetScreen(const OpenRequest&) {
    board->onOpenPVPUI = Bound(this, [this] { Close(); });
    board->Init(nullptr, false);
}
