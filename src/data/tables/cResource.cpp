#include "data/tables/cResource.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>

std::string cResource::TemporaryCachePath() {
    char* path = SDL_GetPrefPath("", "client");
    const std::string folder = path ? path : "saved/";
    SDL_free(path);
    return folder + "cache";
}
