#include "engine/Format.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerForce.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/party/PartyManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/MapNames.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/OwnData.h"
#include "user/character/PlayerNames.h"
#include "user/character/UserCharacterData.h"

static constexpr int InfoText = 262718, PlaceText = 262921, FollowText = 262922;
static constexpr int AwayText = 919554, HouseText = 919555;

PartyMember::PartyMember(const UserCharacterData& character)
    : PartyMember(character.CID, character.UID, character.Level(), character.Name(), character.Job(),
                  character.Gender) {}

PartyMember::PartyMember(int cid, int uid, int level, std::string name, JobBaseType job, GenderType gender)
    : m_nCid(cid), m_nUid(uid), m_eGender(gender), m_nLevel(level), m_strName(std::move(name)), m_eJobBaseType(job) {}

bool PartyMember::m_bIsClientCharacter() const { return IsOwnCharacter(m_nCid); }

bool PartyMember::IsOfClientParty() const {
    const auto party = m_CurrentParty.lock();
    return party && (party->m_bIsClientParty || party->m_bAlreadyClientParty);
}

Vector2 PartyMember::GetMiniMapPos() const {
    return m_PlayerCharInit ? m_PlayerCharInit->playerMovement->PlayerPosition() : Vector2{};
}

// Changes.

void PartyMember::SetName(const std::string& name) {
    m_strName = name;
    OnChangeName(Self());
}
void PartyMember::ChangeClass(E_PARTY_CLASS partyClass) {
    m_eClass = partyClass;
    m_OnClassChange(Self());
}
void PartyMember::ChangeJob(JobBaseType job) {
    m_eJobBaseType = job;
    m_OnChangeJob(Self());
}
void PartyMember::ChangeLevel(int level) {
    m_nLevel = level;
    m_OnChangeLevel(Self());
}

void PartyMember::ChangePos(int position) {
    const int previous = std::exchange(m_nPartyPos, position);
    m_OnPartyPosChange(previous, Self());
}

void PartyMember::ChangeHp(int hp) {
    if (std::exchange(m_nHp, hp) != hp) m_OnHpChange(Self());
}

void PartyMember::ChangeMaxHp(int maxHp) {
    if (std::exchange(m_nMaxHp, maxHp) != maxHp) m_OnHpChange(Self());
}

void PartyMember::SetDeadState(bool dead) {
    m_bDead = dead;
    (dead ? m_OnDeath : m_OnRevive)(Self());
}

void PartyMember::UpdateMapIndex(int mapIndex) {
    const bool hasMoved = std::exchange(m_nLastMapIndex, mapIndex) != mapIndex;
    m_strLastMapName = CommonUtil::MapNameOf(mapIndex);
    m_OnMapIndexUpdate(Self());
    if (hasMoved && IsOfClientParty()) PartyManager::Instance()->g_OnClientPartyMemberMapIndexUpdated(Self());
}

void PartyMember::SetAway(bool away) {
    if (std::exchange(isAway, away) != away) OnAwayChange(Self());
}

// Joining and leaving.

void PartyMember::Join_Party(const std::shared_ptr<Party>& party) { party->Add_PartyMember(Self()); }

void PartyMember::Leave_Party() {
    if (const auto party = m_CurrentParty.lock()) party->Remove_PartyMember(Self(), E_PARTY_LEAVE_TYPE::LEAVE);
}

void PartyMember::Kicked_Party() {
    const auto party = m_CurrentParty.lock();
    if (!party) return;
    party->Remove_PartyMember(Self(), E_PARTY_LEAVE_TYPE::KICKED);
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_PARTY_KICKED);
}

// The member's character in the field.

void PartyMember::SetPlayerCharInit() {
    const auto character = CharacterManager::Instance()->GetPlayerCharacterInit(m_nCid);
    if (!character) return;
    ClearPlayerCharEvents();
    m_PlayerCharInit = character;
    character->m_bIsPartyMember = true;
    PlayerForce::AddAlly(m_nCid);
    const auto parties = PartyManager::Instance();
    if (IsOfClientParty()) parties->g_OnClientPartyMemberSetup(Self());

    character->playerHealth->OnDeath.Add(this, &PartyMember::OnCharacterDeath);
    character->playerHealth->OnRevival.Add(this, &PartyMember::OnCharacterRevival);
    character->userCharacterData->OnChangeName.Add(
        this, [](int cid, const std::string& name) { PartyManager::Instance()->ChangeNameOfPartyMember(cid, name); });
    character->userCharacterData->OnLevelUp.Add(this, &PartyMember::OnCharacterLevelUp);
    character->userCharacterData->OnJobAdvance.Add(this, &PartyMember::OnCharacterJobAdvance);
    if (m_bIsClientCharacter() || parties->g_bMapChanging) {
        auto& onStartMapChange = GameSettingsManager::Instance()->OnStartMapChange;
        onStartMapChange.RemoveOwner(this);
        onStartMapChange.Add(this, &PartyMember::OnStartMapChange);
    }
    if (character->m_bAlreadyCharacterCallBackCalled) SetPlayerHp();
    else character->OnResumeCharacter.Add(this, &PartyMember::SetPlayerHp);
}

void PartyMember::SetPlayerHp() {
    if (!m_PlayerCharInit) return;
    m_PlayerCharInit->OnResumeCharacter.RemoveOwner(this);
    m_PlayerCharInit->playerHealth->OnHPChange.Add(this, &PartyMember::OnHpChange);
    OnHpChange();
}

void PartyMember::OnHpChange() {
    if (!m_PlayerCharInit) return;
    ChangeMaxHp(m_PlayerCharInit->playerHealth->MaxHP());
    ChangeHp(m_PlayerCharInit->playerHealth->HP());
}

void PartyMember::ClearPlayerCharEvents() {
    if (!m_PlayerCharInit) return;
    m_PlayerCharInit->OnResumeCharacter.RemoveOwner(this);
    m_PlayerCharInit->userCharacterData->OnChangeName.RemoveOwner(this);
    for (Signal<>* each : {&m_PlayerCharInit->playerHealth->OnHPChange, &m_PlayerCharInit->playerHealth->OnDeath,
                           &m_PlayerCharInit->playerHealth->OnRevival, &m_PlayerCharInit->userCharacterData->OnLevelUp,
                           &m_PlayerCharInit->userCharacterData->OnJobAdvance})
        each->RemoveOwner(this);
}

void PartyMember::ClearPlayerCharData() {
    if (!m_PlayerCharInit) return;
    m_PlayerCharInit->m_bIsPartyMember = false;
    m_PlayerCharInit = nullptr;
    PlayerForce::RemoveAlly(m_nCid);
    if (IsOfClientParty()) PartyManager::Instance()->g_OnClientPartyMemberCleared(Self());
}

void PartyMember::ClearAllEvents() {
    ClearPlayerCharEvents();
    if (const auto world = GameSettingsManager::Instance()) world->OnStartMapChange.RemoveOwner(this);
}

// The character's events apply to the member in both the field party and the dungeon party.

static void InBothParties(auto change) {
    for (const E_PARTY_TYPE type : {E_PARTY_TYPE::FIELD_MY, E_PARTY_TYPE::DUNGEON}) change(type);
}

void PartyMember::OnCharacterDeath() {
    InBothParties([this](auto type) { PartyManager::Instance()->ChangeDeadState(m_nCid, true, type); });
}

void PartyMember::OnCharacterRevival() {
    InBothParties([this](auto type) { PartyManager::Instance()->ChangeDeadState(m_nCid, false, type); });
}

void PartyMember::OnCharacterLevelUp() {
    const int level = m_PlayerCharInit->userCharacterData->Level();
    InBothParties([=, this](auto type) { PartyManager::Instance()->ChangeLevel(m_nCid, level, type); });
}

void PartyMember::OnCharacterJobAdvance() {
    const JobBaseType job = m_PlayerCharInit->userCharacterData->Job();
    InBothParties([=, this](auto type) { PartyManager::Instance()->ChangeJob(m_nCid, job, type); });
}

// Updates the member's map: a member who was seen while the hero was joining a map is on that map. For the hero, this
// handles every change of map.
void PartyMember::OnStartMapChange() {
    const auto world = GameSettingsManager::Instance();
    if (!m_bIsClientCharacter()) world->OnStartMapChange.RemoveOwner(this);
    if (const MAPDATA* map = world->CurCurMapData()) UpdateMapIndex(map->MapIndex);
}

// Texts.

std::string PartyMember::GetInfoString() const {
    return FilledText(InfoText, {{ReplacingValueType::LEVEL, m_nLevel},
                                 {ReplacingValueType::USER_NAME, PlayerNames::Shown(m_strName, m_nCid)}});
}

std::string PartyMember::GetPlaceString() const {
    if (isAway) return cText::GetText(AwayText);
    // All houses share a map called "My House", which would sound like the reader's own house.
    if (m_nLastMapIndex == BasisType::HOUSE_FIRST_MAP_INDEX->GetInt()) return cText::GetText(HouseText);
    return FilledText(PlaceText, {{ReplacingValueType::MAP_NAME, m_strLastMapName}});
}

std::string PartyMember::GetFollowString() const {
    return FilledText(FollowText, {{ReplacingValueType::USER_NAME, CustomTextMesh::StripSymbols(m_strName)}});
}

std::string PartyMember::ToString() const {
    return Format("[{0} {1} LV.{2} {3} Cid({4}) Uid({5}) Class({6}) HpPercent({7})]", static_cast<int>(m_eGender),
                  static_cast<int>(m_eJobBaseType), m_nLevel, m_strName, m_nCid, m_nUid, static_cast<int>(m_eClass),
                  m_fHpPercent());
}
