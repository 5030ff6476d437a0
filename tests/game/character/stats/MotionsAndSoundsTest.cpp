/*
 * Plays social motions and sound triggers in a joined field session and compares the client's
 * state with the requests it sends. The duo tests depend on StartDuo, which joins, brings in a
 * second character through a FieldBot and leaves both in a shared motion. That bot stays in the
 * fixture, so a test can end its session early. The sound test fires moves, hits and attacks, then
 * looks for a playing audio object that belongs to the expected condition.
 */
#include "engine/audio/Speaker.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/motion/SocialMotionPlayData.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/character/player/PlayerSound.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "ground/data/tables/social/SocialMotionDataManager.h"
#include "ground/data/tables/sound/SoundDataManager.h"
#include "ground/ui/sound/AudioObject.h"
#include "sample/server/social/Motions.h"
#include "tests/support/FieldTest.h"

namespace {

constexpr int16_t Wave = 1, Twirl = 5001, HighFive = 10001;

class SocialMotionsTest : public FieldTest {
protected:
    static bool Plays(const PlayerCharacterInit& who) { return who.playerSocialMotion->m_NowPlayData != nullptr; }
    void Choose(int id) {
        Me().playerSocialMotion->PlaySocialMotion(SocialMotionDataManager::Instance()->GetSocialMotionDataById(id),
                                                  false, true);
        Wait(0.1);
    }
    /// Isa starts a social motion for two, and the player's character joins in.
    void StartDuo() {
        Join({.x = 400, .y = 800});
        isa.emplace(server, Hero{.name = "Isa", .gender = 2, .x = 450, .y = 800});
        // Seen gives null until Isa has appeared, so it is checked before the callback flag is
        // read through it.
        ASSERT_TRUE(UntilInNoTime([&] { return Seen(isa->cid) && Seen(isa->cid)->m_bAlreadyCharacterCallBackCalled; }));
        Wait(1);
        isa->Ask(Protocol::REQUEST_SNS_MOTION, Keys({{"1", HighFive}}));
        // Isa's motion must still be running after 8 s, because the player joins by clicking the
        // slot on her character.
        Wait(8);
        ASSERT_TRUE(Plays(*Seen(isa->cid)));
        Seen(isa->cid)->playerSocialMotion->OnClickSlot();
        Wait(0.3);
        ASSERT_TRUE(Plays(Me()));
    }
    // Optional, so that reset() makes Isa leave in the middle of a test.
    std::optional<FieldBot> isa;
};

TEST_F(SocialMotionsTest, MotionsEndLoopsAreRenewedAndWalkingStopsThem) {
    Join({.more = [](::User&, OwnedCharacter& hero) { hero.Of<LearnedMotions>().ids.insert(Twirl); }});
    const auto& sent = Watch(Protocol::REQUEST_SNS_MOTION);
    Choose(Wave);
    Choose(Twirl);
    // Twirl is chosen 0.1 s after Wave, while Wave still plays. It is ignored, so there is one
    // request and not two.
    EXPECT_EQ(std::pair(Plays(Me()), sent.size()), std::pair(true, size_t{1}));
    Wait(6);
    EXPECT_FALSE(Plays(Me()));

    Choose(Twirl);
    Wait(8);
    EXPECT_TRUE(Plays(Me()));
    // Wave accounts for one request and the start of Twirl for a second, so a third shows that the
    // loop was renewed.
    EXPECT_GT(sent.size(), 2u);
    Me().playerMovement->HoriKeyInput(HORIZONTALINPUT::RIGHT);
    Wait(0.3);
    // Counted after walking has stopped the loop, so that its renewals can't blur the result. The
    // key is still held, and Wave must neither start nor be requested.
    const size_t before = sent.size();
    Choose(Wave);
    EXPECT_EQ(std::tuple(Plays(Me()), Me().playerAnimation->isPlayingMotion, sent.size()),
              std::tuple(false, false, before));
}

TEST_F(SocialMotionsTest, PartnersStandSideBySideUntilBothStop) {
    StartDuo();
    EXPECT_NEAR(Seen(isa->cid)->modelRoot->Position().x - Me().modelRoot->Position().x, 0.64f, 0.001f);
    std::optional<FieldBot> stranger(std::in_place, server, Hero{.name = "Odo", .x = 900, .y = 800});
    // Copied because the bot is gone after reset(), while its id is still needed to see the
    // character vanish. A bystander's departure must not end the duo.
    const int cid = stranger->cid;
    Wait(0.1);
    stranger.reset();
    ASSERT_TRUE(UntilInNoTime([=] { return !Seen(cid); }));
    EXPECT_TRUE(Plays(Me()));
    Wait(0.5);
    Picture("duo");
    Wait(8);
    EXPECT_EQ(std::pair(Plays(Me()), Plays(*Seen(isa->cid))), std::pair(false, false));
    // Standing side by side shifts the model, and the shift must be undone when the motion ends.
    EXPECT_EQ(Me().modelRoot->LocalPosition(), Vector3{});
}

TEST_F(SocialMotionsTest, PartnerLeavingEarlyFreesTheOther) {
    StartDuo();
    const int cid = isa->cid;
    isa.reset();
    ASSERT_TRUE(UntilInNoTime([=] { return !Seen(cid); }));
    EXPECT_FALSE(Plays(Me()));
    EXPECT_TRUE(Me().playerSocialMotion->CanPlaySocialMotion());
}

class CharacterSoundsTest : public FieldTest {
protected:
    /// Whether a sound with this condition starts at the player's character.
    bool Sounds(E_SOUND_PLAY_CONDITION condition) {
        // The rows are alternatives: one playing audio object that belongs to one of their files
        // is enough.
        const auto& rows =
            SoundDataManager::Instance()->GetSoundDataByCondition(condition)->m_SoundGroupData->m_SoundDataList;
        return UntilInNoTime([&] {
            for (const auto& player : Scene::FindAll<AudioObject>())
                for (int i = 0; i < rows.Count(); i++)
                    if (player->IsPlaying() &&
                        player == SoundManager::FindAudioObject(rows.ElementAt(i)->m_strFileName))
                        return true;
            return false;
        });
    }
};

TEST_F(CharacterSoundsTest, MovesAttacksAndHitsHaveSounds) {
    using enum E_SOUND_PLAY_CONDITION;
    Speaker::OpenLoopback();
    Join({.job = 12, .gender = 2});
    Me().playerMovement->JumpKeyInput(true);
    Wait(0.1);
    EXPECT_TRUE(Sounds(SE_CHAR_JUMP));
    Me().playerSound->HandleOnPlayerHit(true);
    Wait(0.05);
    EXPECT_TRUE(Sounds(SE_CHAR_HITED_CRIT));
    // The key is released and 2 s pass before the attack, so that the jump doesn't get in its way.
    Me().playerMovement->JumpKeyInput(false);
    Wait(2);
    Me().playerAttack->RequestUseNormalAttack();
    Wait(0.2);
    EXPECT_TRUE(Sounds(SE_CHAR_ATTACK_BOW));
}

} // namespace
