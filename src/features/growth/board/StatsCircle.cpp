/*
 * Puts one circle on the account board and paints it as learned, open to learning or locked. Init
 * has to come first, because SetState and Repaint read the table row it stores, and it leaves the
 * caption to a separate Repaint call.
 */
#include "features/growth/board/StatsCircle.h"

#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/growth/board/AccountBoardUI.h"
#include "features/growth/board/StatsCircleData.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/ui/widgets/text/styles/ButtonStyle.h"

COMPONENT(StatsCircle);

/// The board's origin in the table's coordinates.
static constexpr int MiddleX = 640, MiddleY = 360;

void StatsCircle::NameFields(Fields& f) {
    f("m_btnStyle", m_btnStyle);
    f("m_spriteStyle", m_spriteStyle);
    f("m_spriteCross", m_spriteCross);
    f("m_spriteBlind", m_spriteBlind);
}

void StatsCircle::Init(const AccountBoradData& data, Ref<SceneObject> parent, StyleButton_Title::Action onClick) {
    constexpr float unit = AccountBoardUI::D_PIXELS_PER_METER;
    // Only the address is kept, so the row must outlive the circle.
    m_Data = &data;
    Object().SetParent(parent, false);
    // A pos_x of 715 gives (715 - 640) / 7.5 = 10 units from the origin.
    Object().SetLocalPosition(
        {static_cast<float>(data.pos_x - MiddleX) / unit, static_cast<float>(data.pos_y - MiddleY) / unit, 0});
    m_btnStyle->Init(ButtonStyle::Stats_None, data.id, &Object(), {}, "", std::move(onClick));
    SetState({});
}

void StatsCircle::Repaint() { m_btnStyle->SetTitle(StatsCircleData::GetBtnString(*m_Data)); }

void StatsCircle::SetState(CircleState now) {
    state = now;
    GameObjectUtils::SetOption(m_spriteStyle, StatsCircleData::OptionOf(*m_Data));
    const bool isOpen = state.isActive && !state.isGet;
    m_spriteCross->Object().SetActive(isOpen);
    m_spriteBlind->Object().SetActive(!state.isActive && !state.isGet);
    // Learned is tested first, so a learned circle keeps its look even if its requirements aren't
    // met.
    m_btnStyle->SetEdge(state.isGet ? StatCircleStatus::GET
                        : isOpen    ? StatCircleStatus::ACTIVATE
                                    : StatCircleStatus::DEACTIVATE);
}
