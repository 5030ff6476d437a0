#include "engine/device/SystemLanguage.h"

#include <SDL_locale.h>
#include <SDL_stdinc.h>

std::string SystemLanguage() {
    SDL_Locale* locales = SDL_GetPreferredLocales();
    std::string language;
    if (locales && locales->language) {
        language = locales->language;
        if (locales->country) language += std::string("-") + locales->country;
    }
    SDL_free(locales);
    return language;
}
