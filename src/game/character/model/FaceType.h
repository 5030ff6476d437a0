#pragma once
#include <array>
#include <memory>

class Texture;

/// Facial expressions. Higher values take priority.
enum class FaceType : int {
    Normal = 0,
    Social = 1, // any expression requested by a social motion
    Damage = 2,
    Action = 3,
    Debuff_1 = 4, // the character is stunned
    Debuff_2 = 5, // the character is asleep
    Death = 6,
    Smile = 7,
};

/// One texture for each FaceType.
using FaceTextures = std::array<std::shared_ptr<Texture>, 8>;

/// The suffix of each expression's texture name. The first two use the face itself.
inline constexpr const char* FaceSuffixes[] = {"",          "",          "_4_Damage", "_3_Action",
                                               "_1_Debuff", "_2_Debuff", "_5_Death",  "_6_Smile"};
/// An additional suffix for large versions of the textures, used where characters are shown large. Such a version may
/// be missing.
inline constexpr const char* LargeFaceSuffix = "_Large";

/// The signals of AnimationHit that force an expression, with their handlers.
#define SOCIAL_FACES(ROW)                       \
    ROW(Motion0, OnSocialstd, Normal)           \
    ROW(Motion1, OnSocial_1_debuff, Debuff_1)   \
    ROW(Motion2, OnSocial_2_debuff, Debuff_2)   \
    ROW(Motion3, OnSocialAction, Action)        \
    ROW(Motion4, OnSocialDamage, Damage)        \
    ROW(Motion5, OnSocialDeath, Death)          \
    ROW(Motion6, OnSocialSmile, Smile)
