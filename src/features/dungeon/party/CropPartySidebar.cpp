#include "features/dungeon/party/CropPartySidebar.h"

#include "game/hud/HudWidgetRow.h"
#include "ground/data/tables/constants/SocialValues.h"

COMPONENT(CropPartySidebar);

static const HudWidgetRow harvesters{HudWidget::CropParty, "CropPartySidebar",
                                     HudWidgetRow::Keep<&BattleFieldUI::cropPartySidebar>,
                                     HudWidgetRow::Top::Container, {0, 0, -1}};

void CropPartySidebar::NameFields(Fields& f) {
    f("slotTemplete", slotTemplete);
    f("column", column);
}

void CropPartySidebar::Init() {
    if (slotTemplete) slots.Make(slotTemplete, column, Constants::D_CROP_PARTY_MEMBER_MAX);
    SetParty(nullptr);
}

void CropPartySidebar::SetParty(const std::shared_ptr<Party>& party) {
    slots.Show(party);
    listening = std::make_unique<Handlers>();
    if (party) {
        party->m_OnJoinPartyMember.Add(listening.get(), [this](auto&&...) { Repaint(); });
        party->m_OnLeavePartyMember.Add(listening.get(), [this](auto&&...) { Repaint(); });
    }
    Repaint();
}

void CropPartySidebar::Repaint() {
    for (const auto& row : slots.rows) row->Object().SetActive(row->m_CurrMember != nullptr);
}
