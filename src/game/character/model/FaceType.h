#pragma once
#include <array>
#include <memory>

class Texture;

/// A character's expressions; a larger one goes before a smaller one.
enum class FaceType : int {
    Normal = 0,
    Social = 1, // whichever a social motion asks for
    Damage = 2,
    Action = 3,
    Debuff_1 = 4, // stunned
    Debuff_2 = 5, // asleep
    Death = 6,
    Smile = 7,
};

/// A picture for each FaceType.
using FaceTextures = std::array<std::shared_ptr<Texture>, 8>;

/// What a face's name is followed by in the name of each picture; the first two are the face itself.
inline constexpr const char* FaceSuffixes[] = {"",          "",          "_4_Damage", "_3_Action",
                                               "_1_Debuff", "_2_Debuff", "_5_Death",  "_6_Smile"};
/// And in that of the same picture for where the figure is large, if there is one.
inline constexpr const char* LargeFaceSuffix = "_Large";

/// The signals of an AnimationHit that force a face, with their handlers.
#define SOCIAL_FACES(ROW)                       \
    ROW(Motion0, OnSocialstd, Normal)           \
    ROW(Motion1, OnSocial_1_debuff, Debuff_1)   \
    ROW(Motion2, OnSocial_2_debuff, Debuff_2)   \
    ROW(Motion3, OnSocialAction, Action)        \
    ROW(Motion4, OnSocialDamage, Damage)        \
    ROW(Motion5, OnSocialDeath, Death)          \
    ROW(Motion6, OnSocialSmile, Smile)
