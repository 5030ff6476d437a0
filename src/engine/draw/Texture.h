#pragma once
#include "engine/draw/Picture.h"

#include <atomic>
#include <memory>

struct ResourceKind;

/// A picture that materials draw with. It goes to the graphics processor when it is first drawn, so one can be made
/// without a window and on any thread. That of a file has its pixels only while something that is enabled shows it, and
/// a few seconds longer. If they are large, a worker decodes them, and nothing shows until they are there.
class Texture {
public:
    enum class Format : unsigned char { Color, Alpha }; // Alpha: one byte a pixel, for a font's glyphs

    static const ResourceKind Kind; // Resources::Load<Texture>("Logo/Company"), from a .png file

    explicit Texture(Picture picture, std::string name = {});
    Texture(int width, int height, Format format = Format::Color);                        // all zero, to be written
    static std::shared_ptr<Texture> FromPng(std::string_view png, std::string name = {}); // throws as Picture's does
    /// For pictures of frames that can't wait: from now on all pixels are there when they are first drawn, and each
    /// file is decoded and uploaded once for all runs of this process.
    static void KeepDecoded(bool on = true);
    Texture(const Texture&) = delete;
    virtual ~Texture();

    std::string name;
    bool smooth = true;  // else each texel shows as a sharp square
    bool repeat = false; // beyond its edges; else they go on

    int Width() const { return width; }
    int Height() const { return height; }
    bool HoldsGlyphs() const { return format == Format::Alpha; }

    /// Replaces a rectangle of a texture made from a size; `bytes` holds its rows in the texture's format. This and
    /// Grow throw OutOfRangeError where it doesn't fit.
    void Write(int x, int y, int partWidth, int partHeight, const unsigned char* bytes);
    /// Adds room on the right and on top.
    void Grow(int newWidth, int newHeight);
    /// Makes a texture made from a size all zero again.
    void Clear();
    /// Frees its pixels: whoever still draws with it shows nothing.
    void Discard();
    /// As it is now.
    Picture Pixels() const;

    static const std::shared_ptr<Texture>& White();

    /// How much a part of it covers of what is behind. Parts lie between (0, 0) and (1, 1).
    enum class Cover : unsigned char { Nothing, Some, All };
    Cover CoverOf(const Rect& part) const;
    /// For drawing: binds it, with everything written so far, and gives its name there.
    unsigned Bind() const;
    /// Something enabled has it, in sight or not.
    void Keep() const;
    /// Frees the pixels of those that nothing has kept or drawn for a while.
    static void GiveBack();

    // For measuring.
    static constexpr size_t Large = 1'000'000;                 // bytes of pixels
    static std::vector<std::pair<std::string, size_t>> Held(); // the bytes that each takes, here and where it is drawn
    static inline std::atomic<void (*)(const std::string& name, size_t bytes)> onDecoded; // on the thread that did it

protected:
    struct WithoutPixels {};
    Texture(int width, int height, WithoutPixels);
    int width, height;

private:
    struct File;
    size_t BytesHeld() const;
    void LeaveDriver() const;
    Format format = Format::Color;
    bool keepsBytes = false; // as it may be written again
    mutable std::vector<unsigned char> bytes;
    mutable int changedFrom = 0, changedTo = 0; // rows
    mutable unsigned glName = 0;
    mutable int boundAs = -1;     // the sampling it has
    std::shared_ptr<File> file;   // if it comes from one; the pixels are there
    mutable double neededAt = -1; // none: never yet
};

/// A texture that cameras draw into.
class RenderTexture : public Texture {
public:
    static const ResourceKind Kind; // from a .target file: {"width": 512, "height": 512}

    RenderTexture(int width, int height, bool hasDepth = true) // and a stencil
        : Texture(width, height, WithoutPixels{}), hasDepth(hasDepth) {}
    ~RenderTexture() override;
    unsigned Framebuffer() const;

    /// One from the pool, with anything in it. It returns there once nobody holds it.
    static std::shared_ptr<RenderTexture> Temporary(int width, int height);

private:
    const bool hasDepth;
    mutable unsigned framebuffer = 0, depthAndStencil = 0;
};
