#include "game/party/PartySidebar.h"

#include "engine/Pixels.h"
#include "game/effects/EffectManager.h"
#include "game/friends/NearbyMsgManager.h"
#include "game/party/PartyManager.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/SocialValues.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/net/SDKManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/requests/Game_Popup_Party_Detail.h"
#include "user/requests/PartyWindows.h"

COMPONENT(PartySidebarSlot);
COMPONENT(PartySidebar);

using enum E_PARTY_NEARBY_PROMOTE_STATE;

static constexpr int JoinNearbyText = 262349, CreateText = 262351, PartyText = 262352, PromoteText = 262357;

void PartySidebarSlot::OnClickFree() {
    const auto parties = PartyManager::Instance();
    if (!parties->g_bClientIsOnParty()) return parties->Request_CreateParty();
    OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Party_Invite>());
}

void PartySidebar::NameFields(Fields& f) {
    f("m_SlotTemplate", m_SlotTemplate);
    f("slotHolder", slotHolder);
    f("m_btnPartyMain", m_btnPartyMain);
    f("m_btnPartyNearbyPromote", m_btnPartyNearbyPromote);
    InPixels(f, "besideTab", besideTab);
}

void PartySidebar::StandBesideTab(bool beside) {
    constexpr float besideHero = 0.85f;
    const Vector2 place = beside ? besideTab : belowTab;
    const float scale = beside ? besideHero : 1;
    Object().SetLocalPosition({place.x, place.y, Object().LocalPosition().z});
    Object().SetLocalScale({scale, scale, 1});
}

void PartySidebar::Init() {
    belowTab = Object().LocalPosition().XY();
    listening = std::make_unique<Handlers>();
    const auto on = [this](auto& signal, auto handler) { signal.Add(listening.get(), handler); };
    const auto parties = PartyManager::Instance();
    on(parties->g_OnClientPartyCreate, [this](const auto& party) {
        SetParty(party);
        if (m_bPromoting) CloseApi();
    });
    on(parties->g_OnClientPartyDestroy, [this] {
        SetParty(nullptr);
        if (m_bPromoting) CloseApi();
    });
    on(NearbyMsgManager::Instance()->g_OnChangedPartyPromoting,
       [this](bool promotes) { OnChangedPartyPromoting(promotes); });

    m_btnPartyMain->Init(this, &PartySidebar::OnClickMain);
    m_btnPartyNearbyPromote->Init(this, &PartySidebar::OnClickNearby);
    const auto contents = CustomConfig::ContentsActivationSetting();
    m_btnPartyNearbyPromote->SetActive(contents && contents->OpenBlutooth());
    slots.Make(m_SlotTemplate, slotHolder, Constants::D_PARTY_MEMBER_MAX);
    SetParty(parties->g_ClientParty); // the HUD may be rebuilt while the hero is in a party
}

void PartySidebar::BeforeDestroy() {
    CloseApi();
    listening = nullptr;
    listeningToParty = nullptr;
}

void PartySidebar::SetParty(const std::shared_ptr<Party>& party) {
    m_CurrParty = party;
    slots.Show(party);
    listeningToParty = std::make_unique<Handlers>();
    for (size_t i = 0; i < slots.rows.size(); i++) slots.rows[i]->Object().SetActive(party || i == 0);
    if (party) {
        party->m_OnJoinPartyMember.Add(listeningToParty.get(), [this](auto&&...) { AnnounceAgain(); });
        party->m_OnLeavePartyMember.Add(listeningToParty.get(), [this](auto&&...) { AnnounceAgain(); });
        // when the leader leaves, the party can't be announced until it has a new one
        party->m_OnChangePartyLeader.Add(listeningToParty.get(), [this](auto&&...) { AnnounceAgain(); });
    } else {
        static_cast<PartySidebarSlot&>(*slots.rows[0]).ShowCreate();
    }
    const bool isInert = party && party->m_ePartyType == E_PARTY_TYPE::DUNGEON;
    m_btnPartyMain->SetBlock(isInert);
    m_btnPartyNearbyPromote->SetBlock(isInert);
    m_btnPartyMain->SetText(party ? PartyText : CreateText);
    m_btnPartyNearbyPromote->SetText(!party ? JoinNearbyText : IsAdvertising() ? ThingTexts::Advertising : PromoteText);
}

void PartySidebar::OnClickMain() {
    const auto parties = PartyManager::Instance();
    if (!m_CurrParty) return parties->Request_CreateParty();
    OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Party_Detail>(parties->g_ClientParty));
}

// Finding players nearby. The phone's service for this is started if needed, and used one second later.

void PartySidebar::OnClickNearby() {
    SDKManager::Instance()->Request_UpdateServerKey(Bound(this, [this] {
        if (!m_bPromoting) StartNearbyPromote(m_CurrParty ? PROMOTE : JOIN);
        else if (m_CurrParty) CloseApi();
    }));
}

void PartySidebar::StartNearbyPromote(E_PARTY_NEARBY_PROMOTE_STATE state) {
    m_bPromoting = true;
    m_ePromoteState = state;
    const auto nearby = NearbyMsgManager::Instance();
    if (!nearby->NeedInitApi()) return OnNearbySuccess();
    SetupInitEvents();
    nearby->Init("");
}

void PartySidebar::SetupInitEvents() {
    ClearInitEvents();
    NearbyMsgManager::Instance()->g_OnNearbySuccess.Add(this, &PartySidebar::OnNearbySuccess);
    NearbyMsgManager::Instance()->g_OnNearbyFail.Add(this, &PartySidebar::CloseApi);
}

void PartySidebar::ClearInitEvents() {
    NearbyMsgManager::Instance()->g_OnNearbySuccess.RemoveOwner(this);
    NearbyMsgManager::Instance()->g_OnNearbyFail.RemoveOwner(this);
}

void PartySidebar::OnNearbySuccess() {
    ClearInitEvents();
    NearbyMsgManager::Instance()->StartSubscription();
    CoroutineManager::Instance()->AddCoroutine(this, StartApi(), 1);
}

Routine PartySidebar::StartApi() {
    if (m_ePromoteState == JOIN) OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Party_Nearby>());
    else AnnounceAgain();
    co_return;
}

void PartySidebar::CloseApi() {
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    if (!m_bPromoting) return;
    ClearInitEvents();
    NearbyMsgManager::Instance()->StopNearby();
    OnChangedPartyPromoting(false);
}

void PartySidebar::AnnounceAgain() {
    if (IsAdvertising()) NearbyMsgManager::Instance()->PromoteParty(PartyManager::Instance()->GetClientFieldParty());
}

void PartySidebar::OnChangedPartyPromoting(bool on) {
    if (!on) m_bPromoting = false;
    if (m_CurrParty) m_btnPartyNearbyPromote->SetText(on ? ThingTexts::Advertising : PromoteText);
    if (on && m_CurrParty && !m_FX_Promote)
        m_FX_Promote =
            EffectManager::Instance()->CreateUIEffect("UI_FX_Party_W_Auto", &m_btnPartyNearbyPromote->Object(), false);
    if (m_FX_Promote) m_FX_Promote->SetActive(on && m_CurrParty);
}

void PartySidebar::OnPause(bool paused) {
    if (!paused && m_bPromoting) SetupInitEvents(); // the service may report its state again
}
