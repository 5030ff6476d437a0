#include "engine/Fields.h"
#include "engine/Json.h"
#include "engine/Scene.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Speaker.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/sound/SoundDataManager.h"
#include "ground/ui/sound/AudioChannel.h"
#include "ground/ui/sound/AudioClipStorage.h"
#include "ground/ui/sound/AudioGroup.h"
#include "ground/ui/sound/AudioObject.h"
#include "ground/ui/sound/SoundClock.h"
#include "ground/ui/sound/SoundManager.h"
#include "sample/files/SampleTables.h"
#include "tests/support/ground/Await.h"
#include "tests/support/ground/SampleWorld.h"

#include <random>

namespace {

using enum E_AUDIO_CHANNEL_TYPE;
using enum E_SOUND_PLAY_CONDITION;
using Cache = E_AUDIO_CLIP_GROUP;
using Group = E_AUDIO_GROUP_TYPE;
constexpr int Town = 1001, Meadow = 1002, Battle = 1003;
constexpr float Silent = 0.001f;

class SoundTest : public SampleWorld {
protected:
    SoundTest() {
        Speaker::OpenLoopback();
        Frame();
    }
    static Ref<AudioObject> Player(const char* clip) { return SoundManager::FindAudioObject(clip); }
    Ref<AudioObject> Started(const char* clip) {
        EXPECT_TRUE(Await([this] { Frame(); }, [=] { return !!Player(clip); })) << clip;
        return Player(clip);
    }
    /// Returns the highest volume during this time.
    float Hear(float seconds) {
        float most = 0;
        for (int i = 0; i < std::lround(seconds * 20); i++) {
            most = std::max(most, Speaker::Listen(0.05f).Both());
            Frame(0.05);
        }
        return most;
    }
    void Special(int condition, const char* key) {
        sound->Play(condition, Group::InGame_BGM, BGM_SPECIAL, Cache::Bgm_Special, nullptr, false, key, 1);
    }
    void Effect(int condition, Ref<SceneObject> place, const std::string& key) {
        sound->Play(condition, Group::InGame_Player, SE, Cache::Map, place, false, key, 1);
    }
    const Ref<SoundManager> sound = SoundManager::Instance();
};

TEST_F(SoundTest, ButtonSoundIsHeardAndEndsAutomatically) {
    EXPECT_LT(Hear(0.1f), Silent);
    sound->PlayUISE(UI_BUTTON_CLICK_NORMAL1);
    Started("[SYSTEM]_BUTTON_CLICK");
    EXPECT_GT(Hear(0.3f), 0.05f);
    EXPECT_FALSE(Player("[SYSTEM]_BUTTON_CLICK"));
    EXPECT_LT(Hear(0.1f), Silent);

    sound->PlayUISE(UI_BUTTON_CLICK_NORMAL1); // the sound is already loaded, so it starts immediately
    EXPECT_TRUE(Player("[SYSTEM]_BUTTON_CLICK"));
    sound->StopUISE(UI_BUTTON_CLICK_NORMAL1);
    EXPECT_FALSE(Player("[SYSTEM]_BUTTON_CLICK"));
}

TEST_F(SoundTest, MusicFadesInAndOutAndFollowsItsVolumeSettings) {
    sound->PlayMapBGM(Town);
    const auto music = Started("brook_theme");
    const float beginning = Hear(0.15f);
    Hear(1.5f);
    EXPECT_GT(Hear(1), 4 * beginning);
    constexpr float usual = 0.5f * 0.75f; // quieter than the sounds of attacks
    EXPECT_FLOAT_EQ(music->VolumeTotal(), usual);
    EXPECT_GT(Hear(1), 0.2f) << "about as loud as other games";

    const std::function<void(bool)> silencers[] = {
        [&](bool on) { sound->GetAudioGroup(Group::InGame)->m_fVolume = on ? 0 : 1; },
        [&](bool on) { sound->GetAudioChannel(BGM_Map)->m_bMute = on; }, [](bool on) { Engine::SetPaused(on); }};
    for (const auto& silence : silencers) {
        silence(true);
        Hear(0.2f);
        EXPECT_LT(Hear(0.3f), Silent);
        silence(false);
        EXPECT_GT(Hear(0.5f), 0.01f);
    }

    Clock::SetScale(0); // fades use real time
    sound->GetAudioChannel(BGM_Map)->FadeTo(1, 0.5f, 1);
    sound->GetAudioGroup(Group::InGame_BGM)->FadeTo(1, 0, 1);
    Hear(0.5f);
    EXPECT_NEAR(music->VolumeTotal(), usual * 0.75f * 0.5f, 0.02f);
    Hear(0.6f);
    EXPECT_EQ(music->VolumeTotal(), 0);
    sound->GetAudioChannel(BGM_Map)->m_fFadeVolume = sound->GetAudioGroup(Group::InGame_BGM)->m_fFadeVolume = 1;
    sound->StopAll(BGM_Map);
    EXPECT_GT(Hear(0.5f), 0.01f);
    Hear(1.2f);
    EXPECT_LT(Hear(0.2f), Silent);
    EXPECT_FALSE(sound->m_Storage->RequestAudioClip("brook_theme"));
}

TEST_F(SoundTest, SoundClockIgnoresLongFrames) {
    Clock::SetScale(0);
    const double before = SoundClock::systemTime();
    for (const double seconds : {0.1, 0.2, 60.0, 0.1}) Frame(seconds);
    EXPECT_NEAR(SoundClock::systemTime() - before, 0.4, 1e-6);
    EXPECT_NEAR(SoundClock::SystemDeltaTime(), 0.1, 1e-6);
    EXPECT_GT(SoundClock::globalTimeSinceLaunch(), 60);
}

TEST_F(SoundTest, SameMusicContinuesAndOtherMusicCrossFades) {
    sound->PlayMapBGM(Town);
    const auto town = Started("brook_theme");
    Hear(2);
    sound->PlayMapBGM(Town);
    Hear(2);
    EXPECT_NEAR(town->audioSource->Time(), 4, 0.1);
    EXPECT_EQ(town->FadeVolume, 1);

    sound->PlayMapBGM(Meadow);
    const auto meadow = Started("meadow_theme");
    Hear(0.75f);
    EXPECT_NEAR(town->FadeVolume, 0.5, 0.05);
    EXPECT_NEAR(meadow->FadeVolume, 0.5, 0.05);
    Hear(1);
    EXPECT_FALSE(town->IsPlaying());
    EXPECT_EQ(sound->m_CurrBGM(), meadow);
}

TEST_F(SoundTest, SpecialMusicPausesLowerMusicUntilItStops) {
    Special(Battle, "Boss");
    const auto boss = Started("battle_theme");
    sound->PlayMapBGM(Town);
    const auto town = Started("brook_theme");
    Special(Meadow, "Cash");
    const auto shop = Started("meadow_theme");
    const auto volumes = [&] { return Hear(2), std::array{town->FadeVolume, boss->FadeVolume, shop->FadeVolume}; };
    EXPECT_EQ(volumes(), (std::array<float, 3>{0, 0, 1}));
    EXPECT_TRUE(town->IsPause() && boss->IsPause());
    sound->Stop(BGM_SPECIAL, "Cash");
    EXPECT_EQ(volumes(), (std::array<float, 3>{0, 1, 0}));
    sound->Stop(BGM_SPECIAL, "Boss");
    EXPECT_EQ(volumes(), (std::array<float, 3>{1, 0, 0}));
    EXPECT_FALSE(town->IsPause());
}

TEST_F(SoundTest, DialogueWithVoicesLowersTheMusicUntilItEnds) {
    const auto music = sound->GetAudioChannel(BGM_Map);
    const float usual = music->m_fVolume();
    sound->GetAudioChannel(CV_SCENARIO)->SetVolume(0.1f);
    SoundManager::ModifyBGMVolume(true);
    Hear(0.5f);
    EXPECT_EQ(music->m_fVolume(), usual);

    FromJson(*CustomConfig::DefaultConfigSetting(), Json::Map{{"useVoice", 2}}, "test");
    SoundManager::ModifyBGMVolume(true);
    Hear(0.5f);
    EXPECT_LE(music->m_fVolume(), 0.1f);
    EXPECT_EQ(sound->GetAudioChannel(BGM_SPECIAL)->m_fVolume(), music->m_fVolume());
    SoundManager::ModifyBGMVolume(false);
    Hear(0.5f);
    EXPECT_FLOAT_EQ(music->m_fVolume(), usual);
}

TEST_F(SoundTest, OldFadeDoesntSilenceTheNextSoundOfAReusedPlayer) {
    const auto place = SceneObject::Create("place");
    for (int i = 0; i < 16; i++) Effect(Town, place, std::to_string(i));
    const auto channel = sound->GetAudioChannel(SE);
    Started("brook_theme");
    ASSERT_EQ(channel->m_nPlayingAudioCount(), 16);
    sound->StopAll(place);
    Effect(Meadow, place, "next");
    const auto next = Started("meadow_theme");
    Hear(2);
    EXPECT_TRUE(next->IsPlaying());
    EXPECT_EQ(next->FadeVolume, 1);
    EXPECT_EQ(place->ChildCount(), 1);
}

TEST_F(SoundTest, KeyIsReplacedOnlyAtItsObjectAndAFileStartsOncePerFrame) {
    const auto one = SceneObject::Create("one"), other = SceneObject::Create("other");
    const auto channel = sound->GetAudioChannel(SE);
    Effect(32, one, "key");
    Started("level_up");
    Frame();
    Effect(32, other, "key");
    Effect(32, one, "second");
    EXPECT_EQ(channel->m_nPlayingAudioCount(), 2);
    Frame();
    Effect(32, one, "key");
    EXPECT_EQ(channel->m_nPlayingAudioCount(), 2);
}

TEST_F(SoundTest, DestroyedObjectEndsItsSoundsAndFreesThePlayers) {
    for (int i = 0; i < 20; i++) {
        const auto monster = SceneObject::Create("monster");
        Effect(32, monster, "cry");
        Started("level_up");
        DestroyNow(monster);
        Frame();
    }
    const auto gone = SceneObject::Create("gone");
    Effect(30, gone, "late");
    Effect(12, nullptr, "after");
    DestroyNow(gone);
    Started("death");
    EXPECT_FALSE(Player("portal"));
}

TEST_F(SoundTest, PlacedSoundComesFromItsSideAndFadesWithDistance) {
    SceneObject::Create("camera")->Add<AudioListener>();
    const auto place = SceneObject::Create("place");
    place->SetPosition({-6, 0, 0});
    Effect(Town, place, "");
    Started("brook_theme");
    const Speaker::Loudness near = Speaker::Listen(0.5f);
    EXPECT_GT(near.left, 1.5f * near.right);
    place->SetPosition({11, 0, 0});
    Hear(0.2f);
    EXPECT_LT(Hear(0.3f), Silent);
}

TEST_F(SoundTest, AfterANewSoundDeviceMusicContinuesWhereItIs) {
    const auto click = [&] { sound->PlayUISE(UI_BUTTON_CLICK_NORMAL1), Started("[SYSTEM]_BUTTON_CLICK"); };
    SceneObject::Create("camera")->Add<AudioListener>();
    const auto place = SceneObject::Create("place");
    place->SetPosition({-6, 0, 0});
    click();
    Effect(Town, place, "");
    const auto music = Started("brook_theme");
    Hear(2);
    Speaker::OpenLoopback();
    Frame();
    const Speaker::Loudness after = Speaker::Listen(0.5f);
    EXPECT_GT(after.left, 0.02f);
    EXPECT_GT(after.left, 1.5f * after.right);
    EXPECT_NEAR(music->audioSource->Time(), 2, 0.2);

    place->SetPosition({11, 0, 0});
    Hear(0.2f);
    EXPECT_LT(Hear(0.3f), Silent);
    click(); // its player was idle when the device changed
    EXPECT_GT(Hear(0.3f), 0.05f);
}

TEST_F(SoundTest, ClipCanPlayOnceOverAnother) {
    sound->PlayUISE(UI_BUTTON_CLICK_NORMAL1);
    const auto click = Started("[SYSTEM]_BUTTON_CLICK")->curAudioClip();
    sound->PlayMapBGM(Town);
    const auto source = SceneObject::Create("speaker")->Add<AudioSource>();
    source->clip = Started("brook_theme")->curAudioClip();
    sound->GetAudioChannel(BGM_Map)->m_bMute = true;
    source->volume = 0;
    source->Play();
    Hear(0.5f);
    EXPECT_LT(Hear(0.1f), Silent);
    source->PlayOneShot(click, 1);
    EXPECT_GT(Hear(0.1f), 0.05f);
    Hear(0.5f);
    EXPECT_LT(Hear(0.1f), Silent);
    EXPECT_GT(source->Time(), 1) << "the first sound has continued";
}

TEST_F(SoundTest, EverySoundInTheSampleWorldHasItsClip) {
    const auto bundles = BundlePatchManager::Instance();
    for (const SoundData& row : SampleTable<&SoundData::m_nId>().Rows())
        EXPECT_TRUE(bundles->ContainsObject(AssetBundleGroupName::PublicSound, row.m_strFileName) ||
                    bundles->ContainsObject(AssetBundleGroupName::PublicCV, row.m_strFileName) ||
                    Resources::Has("Sound/" + row.m_strFileName, AudioClip::Kind))
            << row.m_strFileName;
}

/// The volume of its loudest 1/20 second, in decibels below the maximum.
float Decibels(const AudioClip& clip) {
    const size_t window = static_cast<size_t>(clip.rate / 20);
    double loudest = 1;
    for (size_t at = 0; at == 0 || at + window <= clip.samples.size(); at += window / 2) {
        double power = 0;
        for (size_t i = at; i < std::min(at + window, clip.samples.size()); i++)
            power += clip.samples[i] * clip.samples[i];
        loudest = std::max(loudest, power / static_cast<double>(window));
    }
    return static_cast<float>(10 * std::log10(loudest) - 20 * std::log10(32768.));
}

TEST_F(SoundTest, MusicIsLongEnoughAndEffectsAreAboutEquallyLoud) {
    for (const SoundData& row : SampleTable<&SoundData::m_nId>().Rows()) {
        const auto clip = BundlePatchManager::Instance()->TryLoadResources<AudioClip>(AssetBundleGroupName::PublicSound,
                                                                                      row.m_strFileName);
        if (!clip) continue; // a voice, or a sound that is part of the app
        if (row.m_strFileName.ends_with("_theme")) EXPECT_GE(clip->Length(), 45) << row.m_strFileName;
        else EXPECT_NEAR(Decibels(*clip), -10.5f, 6.5f) << row.m_strFileName;
    }
    EXPECT_GE(Resources::Load<AudioClip>("Sound/title_theme")->Length(), 45);
}

TEST_F(SoundTest, MissingClipIsLoggedOnce) {
    for (int i = 0; i < 3; i++) sound->PlayFile("nothing", Group::UI, UISE, Cache::Stop, "");
    sound->PlayFile("not downloaded", Group::UI_CV, CV_SCENARIO, Cache::Stop, "");
    EXPECT_THAT(LoggedErrors().Take(), testing::ElementsAre("no sound nothing"));
}

TEST(AudioClipStorage, FullGroupDropsItsOldestClipThatIsntPlaying) {
    AudioClipStorage storage;
    storage.m_PlayingClipList.insert("0");
    for (int i = 0; i < 13; i++) storage.PushAudioClip(std::make_shared<AudioClip>(std::to_string(i)), Cache::UI);
    EXPECT_TRUE(storage.RequestAudioClip("0"));
    EXPECT_FALSE(storage.RequestAudioClip("1"));
    EXPECT_TRUE(storage.RequestAudioClip("2"));
}

TEST(AudioClip, MutatedFileIsReadOrRefused) {
    const std::string good = AudioClip{"", 8000, {1, -2, 3}}.ToWav();
    EXPECT_THAT(AudioClip::FromWav(good).samples, testing::ElementsAre(1, -2, 3));
    std::mt19937 random(3);
    int refused = 0;
    for (int i = 0; i < 2000; i++) try {
            std::string bytes = good.substr(0, good.size() - random() % 3);
            bytes[random() % bytes.size()] = static_cast<char>(random());
            EXPECT_GT(AudioClip::FromWav(bytes).Length(), 0);
        } catch (const FormatError&) {
            refused++;
        }
    EXPECT_GT(refused, 1000);
}

} // namespace
