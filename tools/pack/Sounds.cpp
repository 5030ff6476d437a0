/*
A .sounds file is a list of recipes, each of which becomes a .wav file for every name it has. A recipe has names and
voices, which play at the same time; a line that starts with "|" adds voices to the recipe above it.

    coin, reward | bell 0.4 0.07: B5 E6*3
    town (loop)  | flute 0.2 0.3: E5 G5*2 - C5>C6

A voice is an instrument, its volume, the length of a beat in seconds, and the notes: "-" is a rest, "*2" lasts two
beats, ">" slides to the next note, and "(C5 -)*4" repeats what is in parentheses four times. A loop continues at its
beginning what still rings at its end.
*/
#include "engine/Errors.h"
#include "engine/Text.h"
#include "engine/audio/AudioClip.h"
#include "tools/pack/Converter.h"

#include <numbers>
#include <random>
#include <sstream>

namespace {

constexpr int Rate = 22050;

struct Instrument {
    std::string_view name;
    std::array<float, 4> partials; // volumes of the note and its overtones; all 0: noise, brighter for higher notes
    float attack;                  // seconds
    float decay;                   // how much the sound fades over the note's length
    float release;                 // seconds that the sound rings on after the note
};
constexpr Instrument instruments[] = {
    {"sine", {1}, 0.004f, 1.5f, 0.02f},
    {"thump", {1, 0.2f}, 0.002f, 4, 0.02f},
    {"bell", {1, 0, 0.12f, 0.2f}, 0.002f, 1.6f, 0.25f},
    {"harp", {1, 0.4f, 0.15f, 0.05f}, 0.004f, 1.4f, 0.3f},
    {"flute", {1, 0.18f, 0.07f}, 0.04f, 0.35f, 0.09f},
    {"horn", {1, 0.55f, 0.35f, 0.18f}, 0.02f, 0.5f, 0.08f},
    {"bass", {1, 0.3f}, 0.012f, 1.1f, 0.1f},
    {"noise", {}, 0.002f, 4, 0.02f},
    {"wind", {}, 0.05f, 2, 0.05f},
};

float Frequency(const std::string& note) { // "A4", "F#3", "Bb5"
    const size_t step = std::string_view("C D EF G A B").find(note.at(0));
    if (step == std::string_view::npos || note.size() < 2 || !std::isdigit(note.back()))
        throw FormatError(note + " is no note");
    const int halfTones = static_cast<int>(step) + (note[1] == '#') - (note[1] == 'b') + 12 * (note.back() - '0');
    return 440 * std::exp2(static_cast<float>(halfTones - 57) / 12);
}

void AddNote(std::vector<float>& mix, const Instrument& of, float loudness, float start, float seconds, float from,
             float to) {
    constexpr size_t steps = 1024;
    std::vector<float> cycle(steps);
    for (size_t i = 0; i < steps; i++)
        for (size_t n = 0; n < of.partials.size(); n++)
            cycle[i] += of.partials[n] * std::sin(2 * std::numbers::pi_v<float> * (n + 1) * i / steps);

    const size_t first = start * Rate, held = seconds * Rate, count = held + of.release * Rate;
    mix.resize(std::max(mix.size(), first + count));
    std::minstd_rand random(first + 1);
    const float slide = std::pow(to / from, 1.f / count), fall = std::exp(-of.decay / held);
    float *out = mix.data() + first, *wave = cycle.data(), phase = 0, filtered = 0, frequency = from, level = loudness;
    const bool isNoise = of.partials[0] == 0;
    for (size_t i = 0; i < count; i++, frequency *= slide, level *= fall) {
        phase += frequency / Rate;
        if (phase >= 1) phase -= 1;
        if (isNoise) filtered += (random() % 2001 / 500.f - 2 - filtered) * std::min(1.f, 4 * frequency / Rate);
        const float rising = i / (of.attack * Rate), ending = (count - i) / (of.release * Rate);
        out[i] += (isNoise ? filtered : wave[static_cast<size_t>(phase * steps) % steps]) * level *
                  (rising < 1 ? rising : 1) * (ending < 1 ? ending : 1);
    }
}

/// "(C5 -)*2" becomes "C5 - C5 -".
std::string WithRepeats(std::string voice) {
    for (size_t from; (from = voice.find('(')) != voice.npos;) {
        const size_t to = voice.find(")*", from), end = std::min(voice.find(' ', to), voice.size());
        if (to == voice.npos) throw FormatError("\"" + voice + "\" has a \"(\" without its \")*\"");
        std::string repeated;
        for (int left = std::stoi(voice.substr(to + 2)); left > 0; left--)
            repeated += voice.substr(from + 1, to - from - 1) + " ";
        voice.replace(from, end - from, repeated);
    }
    return voice;
}

/// Adds a voice to the mix, and returns how many seconds its beats take.
float AddVoice(std::vector<float>& mix, const std::string& voice) {
    std::istringstream words(WithRepeats(Text::Replace(voice, ":", " ")));
    std::string name;
    float loudness = 0, beat = 0, time = 0;
    words >> name >> loudness >> beat;
    const auto instrument = std::ranges::find(instruments, name, &Instrument::name);
    if (instrument == std::end(instruments) || beat <= 0) throw FormatError("\"" + voice + "\" is no voice");
    for (std::string word; words >> word;) {
        const auto lasting = Text::Split(word, "*"), notes = Text::Split(lasting[0], ">");
        const float seconds = beat * (lasting.size() > 1 ? std::stof(lasting[1]) : 1);
        if (notes[0] != "-")
            AddNote(mix, *instrument, loudness, time, seconds, Frequency(notes[0]), Frequency(notes.back()));
        time += seconds;
    }
    return time;
}

/// Makes everything louder: the volumes in recipes leave room for many voices. Only the peaks are rounded off.
float Raised(float swing) {
    constexpr float gain = 2.8f, clean = 0.6f, rest = 1 - clean;
    const float size = std::abs(swing) * gain;
    return std::copysign(size < clean ? size : clean + rest * std::tanh((size - clean) / rest), swing);
}

AudioClip Synthesised(std::span<const std::string> voices, bool loops) {
    std::vector<float> mix;
    float seconds = 0;
    for (const std::string& voice : voices) seconds = std::max(seconds, AddVoice(mix, voice));
    const size_t length = loops ? static_cast<size_t>(seconds * Rate) : mix.size();
    if (length == 0) throw FormatError("a recipe has no notes");
    for (size_t i = length; i < mix.size(); i++) mix[i % length] += mix[i];
    mix.resize(length);
    AudioClip clip{"", Rate, std::vector<int16_t>(length)};
    std::ranges::transform(mix, clip.samples.begin(), [](float swing) { return Raised(swing) * 32000; });
    return clip;
}

} // namespace

CONVERTER(".sounds") {
    std::vector<std::string> recipes;
    for (const std::string& line : Text::Split(job.Text(), "\n")) {
        const std::string text = Text::Trim(line.substr(0, line.find("//")));
        if (text.starts_with("|") && !recipes.empty()) recipes.back() += text;
        else if (!text.empty()) recipes.push_back(text);
    }
    for (const std::string& recipe : recipes) {
        const std::vector<std::string> parts = Text::Split(recipe, "|");
        const std::string names = Text::Replace(parts[0], "(loop)", "");
        const std::string wave = Synthesised(std::span(parts).subspan(1), names != parts[0]).ToWav();
        for (const std::string& name : Text::Split(names, ",")) job.Write(Text::Trim(name) + ".wav", wave);
    }
}
