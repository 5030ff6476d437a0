/*
 * Shows floating damage and heal numbers and the marks for crits, misses and blocks. CreateDmgTxt
 * takes the text and sprite objects from the pools, chooses the look and start position, and
 * queues a DmgTxtNode. UpdateDmgTxt then advances each queued node, shows it when its waiting time
 * is over, lets it animate itself from the curves in DamageTextData, and returns its objects to
 * the pools at the end. RemoveDmgTxt does the last step early for the whole list. A node's
 * isFinished flag keeps these paths from returning the same objects twice.
 */
#include "engine/Clock.h"
#include "engine/Lerp.h"
#include "engine/Numbers.h"
#include "engine/Rects.h"
#include "engine/draw/Camera.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/combat/CommonUtilCombat.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/director/BattleDisplay.h"
#include "game/effects/DamageTextData.h"
#include "game/effects/EffectManager.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

using enum eDmgTxt_DmgType;
using enum EffectManager::eEffectPoolType;

namespace {

constexpr float CharacterSize = 0.009f;
// Also serves as the unit for the extra height in RiseOf, so a change here shifts the estimate
// along with the mark.
constexpr Vector3 MarkAboveNumber{0, 0.25f, 0};
constexpr Color Transparent{0, 0, 0, 0};

// CreateDmgTxt casts a plain or random number to this type, so the values must stay consecutive
// from 1.
enum class eDmgTxt_DirType : int { VERTICAL = 1, TAN_X = 2, TAN_MINUS_X = 3 };

bool IsPlayer(Faction faction) { return faction == Faction::Player || faction == Faction::OtherPlayer; }
Color WithAlpha(Color color, float alpha) { return {color.r, color.g, color.b, alpha}; }

// A normal or blocked hit of 25 on a player reads "- 25"; a crit or a heal, or any number on a
// monster, reads "25".
std::string GetTxtString(eDmgTxt_DmgType type, Faction target, int amount) {
    return ((type == ATK || type == BLOCK) && IsPlayer(target) ? "- " : "") + std::to_string(amount);
}

// The order of the tests matters: a block has one color for everyone, then a player as the target
// decides, and the attacker counts only for hits on monsters. Combinations without an entry get
// the default pair.
DamageTextData::ColorPair GetTxtColor(const DamageTextData& data, eDmgTxt_DmgType type, Faction attacker,
                                      Faction target) {
    using enum Faction;
    if (type == BLOCK) return data.Block;
    const bool isBlow = type == ATK || type == CRIT;
    if (isBlow && target == OtherPlayer) return data.Attacked_OtherUser;
    if (isBlow && target == Player) return data.Attacked_User;
    if (type == HEAL && target == OtherPlayer) return data.PlayerHeal_OtherUser;
    if (type == HEAL && target == Player) return data.PlayerHeal_User;
    if (target != Monster) return {};
    if (type == HEAL) return data.MonsterHeal;
    if (type == ATK && attacker == Player) return data.Attack_User;
    if (type == ATK && (attacker == None || attacker == OtherPlayer)) return data.Attack_OtherUser;
    if (type == CRIT && attacker == Player) return data.Crit_User;
    if (type == CRIT && attacker == OtherPlayer) return data.Crit_OtherUser;
    return {};
}

// The mark of a crit depends on the attacker, that of a miss on the target: a miss of the hero
// gives 3, a miss of a monster 4. The result is -1 where no mark is assigned.
int GetImgSpriteID(eDmgTxt_DmgType type, Faction attacker, Faction target) {
    using enum Faction;
    if (type == CRIT) return attacker == Player ? 0 : attacker == OtherPlayer ? 1 : -1;
    if (type == MISS) return target == OtherPlayer ? 2 : target == Player ? 3 : target == Monster ? 4 : -1;
    return type == BLOCK ? 6 : -1;
}

/// Returns how far the number rises in total.
float RiseOf(const DamageTextData::Controls& controls, bool hasMark) {
    // With a mark, 2.5 * 0.25 = 0.625 is added: 0.25 for the raised start of the number, 0.25 for
    // the mark above it and half a step more. Without one, it is 0.125. The curve is read at its
    // last second, as in DmgTxtNode::Update.
    const DamageTextData::ControlData& way = controls.positionControlData;
    return std::tan(way.animCurve.Evaluate(way.durationTime)) + (hasMark ? 2.5f : 0.5f) * MarkAboveNumber.y;
}

/// Returns a lower start for numbers that would rise behind the bar with the target's health, which is drawn over the
/// field.
Vector3 BelowTargetBar(Vector3 start, float rise) {
    constexpr float halfNumber = 0.4f, scatter = 0.2f, most = 1;
    const auto bar = BattleFieldUI::Instance()->ObjectOf(HudWidget::MonsterHealth);
    const Rect shown = bar && bar->ActiveInScene() ? Placed(RoomOf(*bar), bar->Matrix()) : Rect{};
    if (!HasArea(shown)) return start;
    const Camera &ui = *Kit2dCamera::OfUI()->ScreenCamera(),
                 &field = *BattleDisplay::Instance()->mainCam.camera->ScreenCamera();
    // The bar lies in the space of the UI camera and the numbers in that of the field camera, so
    // its lower corners go through screen coordinates to become comparable.
    const auto inField = [&](float x) { return field.ScreenToWorld(ui.WorldToScreen({x, shown.y, 0})); };
    const Vector3 left = inField(shown.x), right = inField(shown.Right());
    // How far the top of the risen number would pass the bar's lower edge. With a start at 3, a
    // rise of 1 and the edge at 3.5, this is 0.5, and the start drops by 0.5 to 0.7. The random
    // part keeps several numbers from ending at one height, and the drop stops at 1.
    const float over = start.y + rise - left.y;
    if (over <= 0 || start.x < left.x - halfNumber || start.x > right.x + halfNumber) return start;
    return start - Vector3{0, std::min(over + Random::Range(0.f, scatter), most), 0};
}

/// Returns how many seconds a control has run, at most its duration. Empty while it waits to start.
std::optional<float> Elapsed(const DamageTextData::ControlData& control, float t) {
    // With a wait of 0.5 and a duration of 1, t = 1.2 gives 0.7 and t = 2 gives 1. After its end,
    // a control therefore keeps applying its last value.
    if (t <= control.waitTime) return std::nullopt;
    return std::min(t - control.waitTime, control.durationTime);
}

} // namespace

/// One floating number, one mark, or both. The objects come from the pools.
struct DmgTxtNode {
    Ref<CustomTextMesh> txtMesh;
    Ref<Kit2dSprite> txtSprite;
    Ref<DamageTextData> data;
    const DamageTextData::Controls* controls; // points into data
    Vector3 fromPos;
    eDmgTxt_DirType dirType;
    Color fontStartColor;
    DamageTextData::ColorPair fontColors;
    // Starts at minus the waiting time, so the number appears when this reaches 0.
    float curTime;
    bool isWaitTime = true, isFinished = false;
    std::function<void()> onStart;

    void SetActive(bool on) const {
        if (txtMesh) txtMesh->Object().SetActive(on);
        if (txtSprite) txtSprite->Object().SetActive(on);
    }

    void Place(Vector3 position) const {
        if (txtMesh) txtMesh->Object().SetPosition(position);
        // Next to a number, the mark sits above it; a mark alone, as for a miss, takes the
        // position itself.
        if (txtSprite) txtSprite->Object().SetPosition(txtMesh ? position + MarkAboveNumber : position);
    }

    void Resize(float scale) const {
        if (txtMesh) txtMesh->Object().SetLocalScale({scale, scale, scale});
        if (txtSprite) txtSprite->Object().SetLocalScale({scale, scale, scale});
    }

    void Fade(float alpha) const {
        if (txtSprite) txtSprite->SetAlpha(alpha);
        if (!txtMesh) return;
        txtMesh->SetColor(WithAlpha(txtMesh->FontColorTop(), alpha), WithAlpha(txtMesh->FontColorBottom(), alpha));
        txtMesh->SetOutlineColor(WithAlpha(txtMesh->properties.outlineColor, alpha * 0.5f));
    }

    void Update(float t) const {
        // The binding follows the order in which Controls declares its members, so a reordering
        // there would silently swap the controls here.
        const auto& [position, scale, fade, blink, total] = *controls;
        // Blink must run before fade: it writes whole colors, including their alpha, and fade then
        // replaces the alpha.
        if (const auto e = Elapsed(blink, t); e && txtMesh) {
            // A blink with a duration of 0 takes the second branch, which avoids a division by
            // zero and shows the final colors at once.
            const float p = *e < blink.durationTime ? *e / blink.durationTime : 1;
            txtMesh->SetColor(Lerp(fontStartColor, fontColors.top, p), Lerp(fontStartColor, fontColors.bottom, p));
        }
        if (const auto e = Elapsed(scale, t)) Resize(scale.animCurve.Evaluate(*e));
        if (const auto e = Elapsed(position, t)) {
            const float v = position.animCurve.Evaluate(*e);
            // A curve value of 0.8 moves the number up by tan(0.8), about 1.03, and sideways by
            // 0.4 to the right, 0.4 to the left or not at all. The values must stay below half pi,
            // where the tangent jumps to negative numbers.
            const float k = dirType == eDmgTxt_DirType::VERTICAL ? 0 : dirType == eDmgTxt_DirType::TAN_X ? 0.5f : -0.5f;
            Place(fromPos + Vector3{k * v, std::tan(v), v});
        }
        if (const auto e = Elapsed(fade, t)) Fade(fade.fadeColor.Evaluate(fade.animCurve.Evaluate(*e)).a);
    }

    void Push(EffectManager& pools) {
        // A second call does nothing. This matters when `onStart` removes all numbers while
        // UpdateDmgTxt is still working on this node.
        if (std::exchange(isFinished, true)) return;
        SetActive(false);
        if (txtMesh) {
            // Pooled objects are reused, so the old text, the colors and the faded outline are
            // reset before the object goes back.
            txtMesh->SetText("");
            txtMesh->SetColor(Transparent);
            txtMesh->SetOutlineColor(WithAlpha(txtMesh->properties.outlineColor, 1));
            pools.PushEffectPool(DAMAGE_TEXT_NUM, &txtMesh->Object());
        }
        if (txtSprite) {
            txtSprite->SetColor(Transparent);
            pools.PushEffectPool(DAMAGE_TEXT_IMG, &txtSprite->Object());
        }
    }
};

void EffectManager::CreateDmgTxt(eDmgTxt_DmgType dmgType, Faction attackerFaction, Faction targetFaction,
                                 Ref<SceneObject>, Vector3 startPos, int dmgAmount, float fScale,
                                 std::function<void()> onStart, float waitTime) {
    if (dmgType < MISS || dmgType > BLOCK || !dmgTxtData) return;
    // A miss is a mark without a number, normal hits and heals are numbers without a mark, and
    // crits and blocks have both.
    const bool hasNumber = dmgType != MISS, hasMark = dmgType != ATK && dmgType != HEAL, both = hasNumber && hasMark;
    // Tests both pools before taking from either, so that no object is taken for a number that
    // can't be completed.
    if ((hasNumber && !CanPopEffectPool(DAMAGE_TEXT_NUM)) || (hasMark && !CanPopEffectPool(DAMAGE_TEXT_IMG))) return;

    const bool onMonster = targetFaction == Faction::Monster;
    const DamageTextData::Controls& controls = both ? dmgTxtData->Critical : dmgTxtData->Normal;
    startPos = BelowTargetBar(startPos, RiseOf(controls, both));
    DmgTxtNode node{.data = dmgTxtData,
                    .controls = &controls,
                    // with a mark above it, the number itself also starts higher
                    .fromPos = both ? startPos + MarkAboveNumber : startPos,
                    .dirType = eDmgTxt_DirType{onMonster ? Random::Range(1, 4) : 1},
                    .fontStartColor = onMonster ? Color{} : Color{0.5f, 0.5f, 0.5f, 1},
                    .fontColors = GetTxtColor(*dmgTxtData, dmgType, attackerFaction, targetFaction),
                    .curTime = -waitTime,
                    .onStart = std::move(onStart)};
    if (const auto object = hasNumber ? PopEffectPool(DAMAGE_TEXT_NUM) : nullptr) {
        node.txtMesh = object->Get<CustomTextMesh>();
        node.txtMesh->SetText(GetTxtString(dmgType, targetFaction, dmgAmount));
        node.txtMesh->SetColor(node.fontStartColor);
        // `fScale` applies only to numbers without a mark; crits and blocks keep the plain size.
        node.txtMesh->SetSize((both ? 1 : fScale) * CharacterSize);
    }
    if (const auto object = hasMark ? PopEffectPool(DAMAGE_TEXT_IMG) : nullptr) {
        node.txtSprite = object->Get<Kit2dSprite>();
        node.txtSprite->SetSprite(GetImgSpriteID(dmgType, attackerFaction, targetFaction));
        node.txtSprite->SetColor({});
    }
    node.Place(node.fromPos);
    node.Resize(1);
    dmgTxtNodeList.push_back(std::make_shared<DmgTxtNode>(std::move(node)));
}

void EffectManager::CreateHealText(int targetCID, int amount) {
    const auto character = CharacterManager::Instance()->GetPlayerCharacterInit(targetCID);
    if (!character) return;
    const Ref<SceneObject> target = &character->Object();
    // Half a unit is added to the height of the hit area: a character 1.5 high passes 2.
    const float height = character->playerHealth->HitArea().height + 0.5f;
    CreateDmgTxt(HEAL, Faction::None, character->IsPlayer() ? Faction::Player : Faction::OtherPlayer, target,
                 CommonUtil::GetDmgTxtStartPos(target, height), amount, m_fDefaultFontSize);
}

void EffectManager::UpdateDmgTxt() {
    // Uses an index and reads the size again each time, because a number added by a callback may
    // reallocate the list and would invalidate iterators.
    for (size_t i = 0; i < dmgTxtNodeList.size(); i++) {
        const auto node = dmgTxtNodeList[i]; // the callback may add numbers or remove them all
        // Unscaled time keeps the numbers moving while the game's time is slowed or stopped.
        node->curTime += Clock::UnscaledDeltaTime();
        if (node->curTime < 0) continue;
        // Calls `onStart` even if one long frame skipped the number's whole lifetime, as it also shows the hit itself.
        if (std::exchange(node->isWaitTime, false)) {
            node->SetActive(true);
            if (node->onStart) node->onStart();
        }
        // True if `onStart` has just called RemoveDmgTxt; the objects are back in the pools then
        // and must not be touched.
        if (node->isFinished) continue;
        // `controls` points into `data`, so `data` is tested first. If it is gone, the number ends
        // early.
        if (node->data && node->curTime <= node->controls->totalDurationTime) node->Update(node->curTime);
        else node->Push(*this);
    }
    std::erase_if(dmgTxtNodeList, [](const auto& node) { return node->isFinished; });
}

void EffectManager::RemoveDmgTxt() {
    // Takes the nodes out of the list before returning their objects. Numbers that are still
    // waiting end without a call of `onStart`.
    for (const auto& node : std::exchange(dmgTxtNodeList, {})) node->Push(*this);
}
