#pragma once
#include <cstddef>
#include <memory>

/// With software rendering, textures are in ordinary memory. The system provides new memory so slowly that a large
/// texture would delay its frame. So a worker uses the same amount of memory in advance, and it is freed just before
/// the graphics driver needs it.
class PreparedMemory {
public:
    static size_t OfTexture(int width, int height);
    /// Prepares memory for the textures of the game's first minutes.
    static void Prepare();

    /// Call this on the thread that draws.
    explicit PreparedMemory(size_t bytes);
    /// Call this on any thread.
    void Touch() const;

private:
    struct Free {
        void operator()(char* all) const;
    };
    std::unique_ptr<char, Free> memory;
    size_t size;
};
