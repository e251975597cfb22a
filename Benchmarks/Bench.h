#pragma once

#include "Engine/Scene/Application.h"
#include "Engine/Scene/SceneObject.h"

#include <benchmark/benchmark.h>

// What a benchmark may take for one round. LIMIT(Idle, 0.1) is in milliseconds; LIMIT(Long, 1.5, "Short") is a factor
// on another benchmark's time.
#define LIMIT(name, ...) [[maybe_unused]] static const bool LIMITED_##name = SetLimit(#name, {__VA_ARGS__})

struct Limit
{
    double most = 0;
    std::string timesThatOf;
};
bool SetLimit(std::string benchmark, Limit limit);

struct Figure
{
    std::string name;
    double value = 0;
    std::string unit;
    // None: it is there to compare with.
    std::optional<Limit> limit;
};
// Its memory is that of the whole process, so it comes before all else.
std::vector<Figure> MeasureStart();
Figure MeasureStory();

// A fresh application, with a screen of 1280 x 720.
class BenchApp : public Application
{
public:
    BenchApp();

    // Makes the text a template, and gives its path.
    std::string Define(const std::string& xml);
    // A frame as the game loop makes it, up to where the renderer takes over.
    void Frame();

private:
    int m_Templates = 0;
};
