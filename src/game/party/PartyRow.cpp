#include "game/party/PartyRow.h"

#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"

static constexpr const char *LeaderMark = "scene_icon_23", *DeathMark = "scene_icon_25";

void PartyRow::NameFields(Fields& f) {
    f("m_trStyle", m_trStyle);
    f("m_btnBackGround", m_btnBackGround);
    f("m_spriteJob", m_spriteJob);
    f("m_spritePartyLeader", m_spritePartyLeader);
    f("m_textInfo", m_textInfo);
    f("m_HpBar", m_HpBar);
}

void PartyRow::Show(std::shared_ptr<PartyMember> member) {
    following = std::make_unique<Handlers>();
    m_CurrMember = std::move(member);
    isLocated = false;
    m_btnBackGround->Init(this, [this] { OnClickFree(); }); // blocked while the row shows a member
    if (m_CurrMember) {
        const auto repaint = [this](auto&&...) { Repaint(); };
        PartyMember& each = *m_CurrMember;
        for (auto* signal : {&each.OnChangeName, &each.m_OnHpChange, &each.m_OnClassChange, &each.m_OnChangeLevel,
                             &each.m_OnChangeJob, &each.m_OnDeath, &each.m_OnRevive, &each.OnAwayChange})
            signal->Add(following.get(), repaint);
        each.m_OnMapIndexUpdate.Add(following.get(), [this](auto&&...) {
            isLocated = true;
            Repaint();
        });
    }
    Repaint();
}

void PartyRow::ShowStyle(size_t style) {
    for (size_t i = 0; i < m_trStyle.size(); i++) m_trStyle[i]->SetActive(i == style);
}

void PartyRow::Repaint() {
    // a row of a dungeon's party shows nothing, as nobody can be invited there
    const size_t free = isInert ? m_trStyle.size() : 1;
    ShowStyle(m_CurrMember ? 0 : free);
    m_btnBackGround->SetBlock(m_CurrMember || isInert);
    if (!m_CurrMember) return;
    GameObjectUtils::SetJobIcon(m_spriteJob, m_CurrMember->m_eJobBaseType);
    constexpr Color faded{0.6f, 0.6f, 0.6f, 1};
    const std::string info = m_CurrMember->GetInfoString();
    m_textInfo->SetText(m_CurrMember->isAway ? GameObjectUtils::ColorForm(info, faded) : info);
    m_HpBar->Object().SetActive(!m_CurrMember->isAway);
    m_HpBar->SetValue(m_CurrMember->m_fHpPercent());
    const bool leads = m_CurrMember->m_eClass == E_PARTY_CLASS::LEADER;
    m_spritePartyLeader->Object().SetActive(m_CurrMember->m_bDead || leads);
    m_spritePartyLeader->SetSprite(m_CurrMember->m_bDead ? DeathMark : LeaderMark);
}

void PartyRows::Make(const Ref<PartyRow>& rowTemplate, const Ref<SceneObject>& column, int count) {
    for (const auto& each : rows) Destroy(&each->Object());
    rows.clear();
    for (int i = 0; i < count; i++) {
        rows.push_back(Instantiate(rowTemplate, column));
        rows.back()->Object().SetActive(true);
        rows.back()->Show(nullptr);
    }
}

void PartyRows::Show(const std::shared_ptr<Party>& party) {
    following = std::make_unique<Handlers>();
    shown = party;
    for (const auto& each : rows) {
        each->isInert = party && party->m_ePartyType == E_PARTY_TYPE::DUNGEON;
        each->Repaint(); // rows that stay empty aren't updated below
    }
    if (!party) {
        for (const auto& each : rows) each->Show(nullptr);
        return;
    }
    const auto arrange = [this](auto&&...) {
        if (const auto current = shown.lock()) Arrange(*current);
    };
    party->m_OnJoinPartyMember.Add(following.get(), arrange);
    party->m_OnLeavePartyMember.Add(following.get(), arrange);
    party->m_OnChangePartyLeader.Add(following.get(), [this](auto&&...) {
        for (const auto& each : rows) each->Repaint(); // the actions that these rows offer may have changed
    });
    Arrange(*party);
}

void PartyRows::Arrange(const Party& party) {
    const auto& members = party.m_PartyMemberList;
    for (size_t i = 0; i < rows.size(); i++) {
        const auto member = i < members.size() ? members[i] : nullptr;
        const auto here = rows.begin() + static_cast<std::ptrdiff_t>(i);
        const auto showing =
            std::ranges::find(here, rows.end(), member, [](const auto& row) { return row->m_CurrMember; });
        if (showing != rows.end()) std::rotate(here, showing, showing + 1);
        else rows[i]->Show(member);
        rows[i]->Object().SetChildIndex(static_cast<int>(i));
    }
}
