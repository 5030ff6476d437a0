/*
 * Fills two columns with the basic attack's bonuses at neighbouring job levels, one row for each
 * hit. Init picks the two steps around the player's job experience, writes the headers and passes
 * both steps to every slot. Each slot builds its texts and hides itself if both are empty; Init
 * then counts the hidden slots to move the list. Init may be called often, because it remembers
 * the job and the experience at which the columns next change, and returns early until then.
 */
#include "features/growth/job/CharacterInfo_AttackEnhance.h"

#include "engine/Fields.h"
#include "features/growth/job/AttackBonus.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(CharacterInfo_AttackEnhance);
COMPONENT(CharacterInfo_AttackEnhanceSlot);

static constexpr Color Focused{1, 1, 1, 1}, Unfocused{0.72f, 0.72f, 0.72f, 1}; // on a dark background

/// A column's header: its colours, and its job level.
struct HeadLook {
    Color top, bottom;
    const char* format;
};
static constexpr HeadLook FocusedHead{{1, 0.86f, 0.215f, 1}, {1, 0.45f, 0.06f, 1}, "[2FBF2FBF]JOB LV[/c].[f40]{0}[/f]"};
static constexpr HeadLook UnfocusedHead{
    {0.94f, 0.94f, 0.94f, 1}, {0.737f, 0.737f, 0.737f, 1}, "[BBBFBBBF]JOB LV[/c].[f40]{0}[/f]"};

void CharacterInfo_AttackEnhanceSlot::NameFields(Fields& f) {
    f("comboCountText", comboCountText);
    f("leftEffectText", leftEffectText);
    f("rightEffectText", rightEffectText);
}

std::string CharacterInfo_AttackEnhanceSlot::GetEffectString(const AttackEnchant& data, int index) {
    constexpr int damageText = 262776, areaText = 262777, hitsText = 262778, furyText = 262779, feverText = 262780,
                  buffText = 263476; // the next id is for a buff on the target
    using enum ProjectType;
    const AttackBonus bonus = AttackBonus::Of(data, index);
    // AttackBonus passes the damage on as it stands in the table, and its unit depends on the
    // edition, so the conversion is chosen here.
    const bool inThousandths = Project::ContainProjectType(Tessary_KR, Tessary_KR_OneStore, Marlowe_TH);
    const float damage =
        inThousandths ? GameObjectUtils::ToPermilFloat(bonus.damage) : GameObjectUtils::ToDecimalFloat(bonus.damage);
    std::string text;
    if (bonus.damage) text += FilledText(damageText, {{"{percent}", FormatNumber(damage, "f2")}});
    const auto addLine = [&](int value, int id, const char* place) {
        if (value) text += '\n' + FilledText(id, {{place, TextOf(value)}});
    };
    addLine(bonus.area, areaText, "{percent}");
    addLine(bonus.hits, hitsText, "{count}");
    addLine(bonus.fury, furyText, "{fury}");
    addLine(bonus.fever, feverText, "{fever}");
    // The flag adds 0 or 1 to the text id: a buff on the target uses 263476 + 1 = 263477. The cast
    // drops any fraction of the chance.
    if (bonus.buff)
        text += '\n' + FilledText(buffText + bonus.isForTarget,
                                  {{"{value}", static_cast<int>(GameObjectUtils::ToPermilFloat(bonus.buffChance))},
                                   {"{option_name}", BuffDataManager::Instance()->GetBuffDatas(bonus.buff)->name}});
    return text;
}

void CharacterInfo_AttackEnhanceSlot::Show(int index, const AttackEnchant* left, const AttackEnchant* right,
                                           bool isLeftFocus) {
    // A missing step gives an empty text, which counts as no bonus when the slot decides whether
    // to stay visible.
    const std::string leftText = left ? GetEffectString(*left, index) : "";
    const std::string rightText = right ? GetEffectString(*right, index) : "";
    comboCountText->SetText(AttackBonus::TitleOf(index));
    leftEffectText->SetText(leftText);
    rightEffectText->SetText(rightText);
    leftEffectText->SetColor(isLeftFocus ? Focused : Unfocused);
    rightEffectText->SetColor(isLeftFocus ? Unfocused : Focused);
    Object().SetActive(!leftText.empty() || !rightText.empty());
}

void CharacterInfo_AttackEnhance::NameFields(Fields& f) {
    f("slots", slots);
    f("leftNowMark", leftNowMark);
    f("rightNowMark", rightNowMark);
    f("leftJobLevel", leftJobLevel);
    f("rightJobLevel", rightJobLevel);
    f("ListGroup", ListGroup);
    f("MoveLength", MoveLength);
}

// Without a step the header is emptied, so a level from an earlier call doesn't stay on screen.
static void ShowHead(CustomTextMesh& text, const AttackEnchant* step, const HeadLook& look) {
    text.SetColor(look.top, look.bottom);
    text.SetText(step ? Format(look.format, step->job_level) : "");
}

void CharacterInfo_AttackEnhance::Init() {
    const auto own = FindOwnData();
    // The threshold starts at -1, so the first call with player data gets through. With the next
    // step at 300, later calls for the same job return here up to experience 299. This relies on
    // experience not falling while the job stays the same.
    if (!own || (own->Job() == shownJob && own->JobExp() < leastExpToRefresh)) return;
    shownJob = own->Job();
    const auto jobs = JobBaseDataManager::Instance();
    std::vector<const AttackEnchant*> steps;
    for (const AttackEnchant& step : jobs->GetAttackEnchantList(own->Job())) steps.push_back(&step);
    std::ranges::stable_sort(steps, {}, &AttackEnchant::job_level);

    const AttackEnchant* now = jobs->GetAttackEnchant(own->Job(), own->JobExp());
    // The search compares addresses, so the current step must be a row of the same table. Before
    // the first step the index is -1, which makes the previous step null and the next one
    // steps[0].
    const auto index = now ? std::ranges::find(steps, now) - steps.begin() : -1;
    const AttackEnchant* before = index > 0 ? steps[index - 1] : nullptr;
    const AttackEnchant* next = index + 1 < std::ssize(steps) ? steps[index + 1] : nullptr;
    // Usually the current step is on the left, and the next one on the right. At the last step, the current one is on
    // the right, next to the previous one.
    const bool isLeftFocus = next || !now;
    // With three steps and the last one reached, index is 2: left becomes steps[1] and right the
    // current step. Before the first step, left is null and right is the first step. If the job
    // has a single step and it is reached, left is null and right is that step.
    const AttackEnchant *left = isLeftFocus ? now : before, *right = isLeftFocus ? next : now;
    // After the last step there is nothing left to wait for, so the largest int keeps the columns
    // until the job changes.
    leastExpToRefresh = next ? next->job_exp : std::numeric_limits<int>::max();

    // The left column can have the focus without a current step, so its mark needs the extra test.
    // The right one has the focus only if there is a current step.
    leftNowMark->SetActive(isLeftFocus && now);
    rightNowMark->SetActive(!isLeftFocus);
    ShowHead(*leftJobLevel, left, isLeftFocus ? FocusedHead : UnfocusedHead);
    ShowHead(*rightJobLevel, right, isLeftFocus ? UnfocusedHead : FocusedHead);
    int hidden = 0;
    for (int blow = 0; const auto& slot : slots) {
        slot->Show(blow++, left, right, isLeftFocus);
        // Must follow Show, which has just decided whether the slot is active.
        hidden += !slot->Object().ActiveSelf();
    }
    const Vector3 at = ListGroup->LocalPosition();
    // The height is set from the count and not added to the old one, so repeated calls don't make
    // the list drift. Two hidden slots at -9 each put it at -18.
    ListGroup->SetLocalPosition({at.x, MoveLength * static_cast<float>(hidden), at.z});
}
