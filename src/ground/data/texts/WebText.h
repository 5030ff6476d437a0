#pragma once
#include "engine/Observable.h"

#include <string>

/// A text that the publisher keeps on the web, such as the terms: in the player's language, if the server has it.
Observable<std::string> DownloadText(const std::string& url);
