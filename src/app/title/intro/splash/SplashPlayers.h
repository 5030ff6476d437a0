#pragma once
#include "app/title/intro/splash/SplashDisplay.h"
#include "app/title/intro/splash/SplashScreenSetting.h"

/// Plays pictures and movies in order, in real time.
Routine PlaySplashes(Ref<SplashScreenSetting> setting, Ref<SplashDisplay> display, bool isInstallTime);
