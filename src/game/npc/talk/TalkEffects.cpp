#include "game/npc/talk/TalkEffects.h"

#include "engine/sprites/Kit2dSprite.h"
#include "game/director/BattleDisplay.h"
#include "game/npc/NPCManager.h"
#include "game/npc/NpcControl.h"
#include "game/npc/talk/TalkStringParser.h"

static constexpr Color SeeThrough{0, 0, 0, 0};

void TalkEffects::Init(Ref<SceneObject> talkView, Ref<Kit2dSprite> back, Ref<Kit2dSprite> mask) {
    view = talkView;
    background = back;
    colorMask = mask;
    originBackMaskColor = background->Color();
}

void TalkEffects::PlayTag(const TagInfo& tag, Ref<SceneObject> talker, bool playStateTagOnly) {
    using enum CommonTalkTag::TagType;
    using Curve = BattleDisplay::AnimCurveType;
    const auto type = tag.tag->tagType;
    if (type == FrontMask) SetColorMask(2, tag.strValue);
    if (type == MidMask) SetColorMask(1, tag.strValue);
    if (type == BackMask) SetColorMask(0, tag.strValue);
    if (type == CommonTalkTag::TagType::RemoveNPC) TalkEffects::RemoveNPC(TagInfo::Whole(tag.value));
    if (playStateTagOnly) return;

    if (const auto shaken = type == ShakeScreen ? view : type == ShakeNPC ? talker : nullptr)
        BattleDisplay::Instance()->bd_ShakeObj.Play(shaken, Curve::EXPONENTIAL, tag.value);
    if (type != FadeFX && type != FlashFX) return;
    const auto display = BattleDisplay::Instance();
    (type == FadeFX ? display->bd_FadeEffect : display->bd_FlashEffect)
        .Play(BattleDisplay::eOrvaneCameraType::UI, Curve::POSITIVE_SKEW, tag.value, 0, 1, view->Position().z - 100);
    isFadeFlash = true;
}

void TalkEffects::OffFadeEffect() {
    const auto display = std::exchange(isFadeFlash, false) ? BattleDisplay::Instance() : nullptr;
    if (display) {
        display->bd_FadeEffect.Reset();
        display->bd_FlashEffect.Reset();
    }
}

void TalkEffects::RemoveNPC(int npcNo) {
    if (const auto npc = NPCManager::Instance()->GetNpcControl(npcNo)) npc->Object().SetActive(false);
}

// Converts a hex digit to a colour value. Letters start at 11, so that F gives 16/16.
static bool GetHexToDecimal(char ch, float& color) {
    const auto digit = static_cast<unsigned char>(ch);
    if (!std::isxdigit(digit)) return false;
    color = static_cast<float>(std::isdigit(digit) ? digit - '0' : std::toupper(digit) - 'A' + 11) / 16;
    return true;
}

std::optional<Color> TalkEffects::MaskColor(const std::string& maskColor) {
    if (maskColor.empty() || maskColor == "-1") return std::nullopt;
    Color color;
    const bool reads = maskColor.size() >= 4 && GetHexToDecimal(maskColor[0], color.r) &&
                       GetHexToDecimal(maskColor[1], color.g) && GetHexToDecimal(maskColor[2], color.b) &&
                       GetHexToDecimal(maskColor[3], color.a);
    return reads ? color : SeeThrough;
}

void TalkEffects::SetColorMask(int maskArrIndex, const std::string& maskColor) {
    constexpr float maskArr[] = {-1, -3, -6};
    const auto color = MaskColor(maskColor);
    background->SetColor(color ? SeeThrough : originBackMaskColor);
    colorMask->SetColor(color.value_or(SeeThrough));
    const Vector3 place = colorMask->Object().LocalPosition();
    if (color) colorMask->Object().SetLocalPosition({place.x, place.y, maskArr[maskArrIndex]});
}
