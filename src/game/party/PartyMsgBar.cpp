#include "game/party/PartyMsgBar.h"

#include "engine/Pixels.h"
#include "game/character/motion/SocialMotionManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/ExtraDownloadUI.h"
#include "game/hud/notices/NoticeTurn.h"
#include "game/party/PartyManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/social/SocialMotionData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/badges/Notices.h"

COMPONENT(PartyMsgBar);

static constexpr float ShowTime = 3;
static constexpr Vector3 FollowPlace{-8.5f, -14, -10}; // below the hero, without covering the pets' skills
static constexpr float AboveVoices = 4;                // extra height if the button for downloading voices is there
static constexpr float AboveUprightEdge = 59.2f;       // above the joystick, the skills and the small chat

namespace {

template <class Event>
struct Line {
    Event event;
    int text;
};

constexpr Line<E_PARTY_MSG> news[] = {
    {E_PARTY_MSG::JOIN, 262388}, {E_PARTY_MSG::LEAVE, 262389}, {E_PARTY_MSG::KICK, 262390}};
constexpr Line<E_PARTY_MSG> refusals[] = {{E_PARTY_MSG::INVITE_FAIL, 262391}, {E_PARTY_MSG::FORBIDDEN_ACTION, 262392}};

using enum E_PARTY_INVITE_FAIL;
constexpr Line<E_PARTY_INVITE_FAIL> failures[] = {
    {UNKNOWN_REASON, 262402},
    {USER_NOT_BEING_CONNECTED, 262400},
    {USER_CHAR_SESSION_IS_NULL, 262400},
    {NOT_IN_FIELD_MAP, 262397},
    {PARTY_NOT_FOUND, 262398},
    {ALREADY_PARTY_IS_NULL, 262396},
    {ALEARDY_IN_PARTY, 262394},
    {TARGET_USER_SINGLE_MODE, 262399},
    {TARGET_USER_TUTORIAL, 262401},
    {PVP_STATE, 269426},
    {ALREADY_INVITING, 262395}};

using Motion = E_SOCIAL_MOTION_KIND;
constexpr Line<Motion> openedMotions[] = {{Motion::DANCE_2, 240105}, {Motion::DANCE_3, 240106}};
constexpr Line<Motion> closedMotions[] = {{Motion::NONE, 240109}, {Motion::DANCE_2, 240107}, {Motion::DANCE_3, 240108}};

/// Creates an event handler that shows the message for the event, if `lines` has one.
auto Says(const auto& lines) {
    return [&lines](auto event) {
        for (const auto& each : lines)
            if (each.event == event) PartyMsgBar::Show(ShowTime, each.text);
    };
}

} // namespace

void PartyMsgBar::Show(float fTime, const std::string& strMsg) {
    const auto hud = BattleFieldUI::Instance();
    if (!hud || !hud->m_PartyMsgBar) return;
    if (hud->m_PartyMsgBar->Object().ActiveInScene()) hud->m_PartyMsgBar->Say(fTime, strMsg);
    else TellInField(strMsg); // this notice stays visible over a full-screen window
}

void PartyMsgBar::Show(float fTime, int nLanguageId) { Show(fTime, cText::GetText(nLanguageId)); }

void PartyMsgBar::Init() {
    listening = std::make_unique<Handlers>();
    const auto on = [this](auto& signal, auto handler) { signal.Add(listening.get(), handler); };
    const auto parties = PartyManager::Instance();
    on(parties->g_OnShowPartyMsg, [this](E_PARTY_MSG message) {
        for (const auto& each : refusals) {
            if (each.event != message) continue;
            if (Object().ActiveInScene()) Say(ShowTime, cText::GetText(each.text));
            else OrvaneUIManager::YesPopup(each.text); // the player tapped a button in a full-screen window
        }
    });
    on(parties->g_OnShowPartyMsg, [this](E_PARTY_MSG message) {
        for (const auto& each : news)
            if (each.event == message) Say(ShowTime, cText::GetText(each.text));
    });
    on(parties->g_OnPartyInviteFail, Says(failures));
    on(parties->g_OnStartFollowing, [this](const auto& member) { OnShowFollow(member); });
    on(parties->g_OnStopFollowing, [this](const auto&) { OnHideFollow(); });
    on(parties->g_OnHidePartyMsgBar, [this] { Object().SetActive(false); });
    on(parties->g_OnShowPartyMsgBar, [this] { Object().SetActive(true); });
    const auto windows = OrvaneUIManager::Instance();
    on(windows->OnChangeTopPositionZ, [this](const auto&, float z) { OnChangeTopPositionZ(z); });
    if (windows->uiCamera) on(windows->uiCamera->OnScreenExtentsChange, [this](auto&&...) { ChangeLayout(); });
    on(SocialMotionManager::Instance()->g_OnOpenSocialMotionSlot, Says(openedMotions));
    on(SocialMotionManager::Instance()->g_OnShowFailMsg, Says(closedMotions));
    on(SocialMotionManager::Instance()->OnRefuse, [](int text) { Show(ShowTime, text); });
    m_btnStopFollowing->Init(this, [] { PartyManager::Instance()->StopFollowing(); });
    OnHideFollow();
    Hide();
}

void PartyMsgBar::BeforeDestroy() {
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    listening = nullptr;
}

void PartyMsgBar::Say(float seconds, const std::string& message) {
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    m_trNormal->SetActive(true);
    m_textMsg_Normal->SetText(message, true);
    ChangeLayout();
    CoroutineManager::Instance()->AddCoroutine(this, ShowAnswer(m_trNormal, seconds));
}

void PartyMsgBar::Hide() {
    if (const auto routines = CoroutineManager::Instance()) routines->RemoveAllCoroutines(this);
    if (m_trNormal) m_trNormal->SetActive(false);
}

void PartyMsgBar::OnShowFollow(const std::shared_ptr<PartyMember>& member) {
    m_textMsg_Following->SetText(member->GetFollowString());
    m_trFollowing->SetActive(true);
    ChangeLayout();
}

void PartyMsgBar::OnHideFollow() { m_trFollowing->SetActive(false); }

static bool AreVoicesOffered() {
    const auto voices = BattleFieldUI::Instance()->ExtraDownloadUI;
    return voices && voices->Object().ActiveInScene() && ExtraDownloadUI::CheckUpdate();
}

/// In portrait, both messages are up to twice as large, as long as the text fits the width.
void PartyMsgBar::ChangeLayout() {
    const auto scale = [](SceneObject& object, float by) { object.SetLocalScale({by, by, 1}); };
    const auto camera = OrvaneUIManager::Instance()->uiCamera;
    const bool upright = ScreenWrapper::CurScreenMode() != ScreenWrapper::ScreenMode::Landscape;
    scale(*m_trFollowing, upright ? 2 : 1);
    if (!camera) return;
    const Vector3 place = FollowPlace + Vector3{0, AreVoicesOffered() ? AboveVoices : 0, 0};
    const float low = camera->ScreenExtents().y + AboveUprightEdge;
    m_trFollowing->SetLocalPosition(upright ? Vector3{0, low, FollowPlace.z} : place);
    const float message = std::max(1.f, m_textMsg_Normal->g_TextMesh->GetTextMeshWidth());
    constexpr float icon = 24 / PixelsPerUnit;
    scale(*m_trNormal, upright ? std::min(2.f, (camera->ScreenExtents().width - 10) / (message + 2 * (icon + 1))) : 1);
}

void PartyMsgBar::OnChangeTopPositionZ(float z) {
    if (!m_trNormal) return; // the scene is being destroyed
    const Vector3 at = m_trNormal->LocalPosition();
    m_trNormal->SetLocalPosition({at.x, at.y, z - 30});
}

void PartyMsgBar::NameFields(Fields& f) {
    f("m_trNormal", m_trNormal);
    f("m_textMsg_Normal", m_textMsg_Normal);
    f("m_trFollowing", m_trFollowing);
    f("m_textMsg_Following", m_textMsg_Following);
    f("m_btnStopFollowing", m_btnStopFollowing);
}
