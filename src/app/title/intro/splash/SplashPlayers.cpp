#include "app/title/intro/splash/SplashPlayers.h"

#include "engine/Clock.h"
#include "engine/Lerp.h"
#include "engine/device/Input.h"
#include "engine/device/MoviePlayer.h"
#include "ground/core/Debugs.h"
#include "ground/core/time/CoroutineManager.h"

static bool TouchEnded() {
    return std::ranges::any_of(Input::Touches(), [](const Touch& touch) {
        Debugs::LogFormat("Touch : {0},{1}", touch.id, static_cast<int>(touch.phase));
        return touch.phase == Touch::Phase::Ended;
    });
}

static Routine TextureSplashPlayer(TextureSplash splash, Ref<SplashDisplay> display) {
    enum { FadeIn, Keep, FadeOut } state = FadeIn;
    const float fade = splash.fadeDuration;
    const double begin = Clock::RealTime();
    double fadeOutStart = begin + splash.duration - fade;
    const auto blend = [&](Color from, Color to, float seconds) {
        display->SetColor(Lerp(from, to, splash.fadeAnimation.Evaluate(seconds >= fade ? 1 : seconds / fade)));
    };
    display->SetTexture(splash.tex, splash.FadeColor);
    for (double now = begin; now <= fadeOutStart + fade; now = Clock::RealTime()) {
        if (splash.Skippable && state == Keep && TouchEnded()) {
            fadeOutStart = now;
            state = FadeOut;
        }
        if (state == FadeIn) {
            blend(splash.FadeColor, splash.BaseColor, now - begin);
            if (now - begin >= fade) state = Keep;
        } else if (state == FadeOut) blend(splash.BaseColor, splash.FadeColor, now - fadeOutStart);
        else if (now >= fadeOutStart) state = FadeOut;
        co_yield nullptr;
    }
}

static Routine MovieSplashPlayer(MovieSplash splash) {
    MoviePlayer::PlayFullScreen(splash.movieClipName, splash.bgColor);
    co_yield nullptr;
}

Routine PlaySplashes(Ref<SplashScreenSetting> setting, Ref<SplashDisplay> display, bool isInstallTime) {
    std::multimap<int, Routine> players;
    for (const TextureSplash& each : setting->TextureSplashes)
        if (isInstallTime || !each.IsOnlyInstallTime) players.emplace(each.order, TextureSplashPlayer(each, display));
    for (const MovieSplash& each : setting->MovieSplashes)
        if (isInstallTime || !each.IsOnlyInstallTime) players.emplace(each.order, MovieSplashPlayer(each));

    size_t left = players.size();
    for (const auto& [order, player] : players) {
        co_yield player;
        if (--left > 0) co_yield CoroutineManager::Wait(setting->TransitionDelay);
    }
}
