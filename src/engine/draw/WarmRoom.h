#pragma once
#include <cstddef>
#include <memory>

/// Where the processor draws, textures lie in plain memory, and new pages come so slowly that a large one would hold up
/// its frame. So a worker touches as much before, and it is given back until the driver asks for it.
class WarmRoom {
public:
    static size_t OfTexture(int width, int height);
    /// For what a game draws with from its first minute on.
    static void Prepare();

    /// On the thread that draws.
    explicit WarmRoom(size_t bytes);
    /// On any.
    void Touch() const;

private:
    struct Free {
        void operator()(char* all) const;
    };
    std::unique_ptr<char, Free> memory;
    size_t size;
};
