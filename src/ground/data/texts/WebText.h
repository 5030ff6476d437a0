#pragma once
#include "engine/Observable.h"

#include <string>

/// Downloads a text from the publisher's website, such as the terms of use. It is in the player's language if the
/// server has that.
Observable<std::string> DownloadText(const std::string& url);
