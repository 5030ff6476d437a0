#pragma once

/// How long the player could see the last frame, in real seconds: at most 0.1, however long the phone slept or the
/// frame took, and 0 while the app is in the background, as a minimised window is. Use this for texts that have to be
/// read or answered:
///     for (float shown = 0; shown < seconds; shown += SeenSeconds()) co_yield nullptr;
float SeenSeconds(); // in Engine.cpp
