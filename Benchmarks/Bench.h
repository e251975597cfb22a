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
    // Where it was met.
    std::string place;
};
std::vector<Figure> MeasureStart();
std::vector<Figure> MeasureStory();
std::vector<Figure> MeasurePopups();
std::vector<Figure> MeasureRoads();
std::vector<Figure> MeasureTour();

// What the processor has spent on this thread: waiting and other programs don't count.
double ThreadMilliseconds();
// By its name in the system's account of this process.
double Megabytes(const std::string& name);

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
