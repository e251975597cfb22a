#pragma once

#include "Engine/Scene/Application.h"
#include "Engine/Scene/SceneObject.h"

#include <benchmark/benchmark.h>

// Sets the most time that one round of a benchmark may take. `LIMIT(Idle, 0.1)` allows 0.1 milliseconds. `LIMIT(Long,
// 1.5, "Short")` allows 1.5 times the time of the benchmark "Short".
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
    std::optional<Limit> limit;
    // Which script or which popups led to this value.
    std::string place;
};
std::vector<Figure> MeasureStart();
std::vector<Figure> MeasureStory();
std::vector<Figure> MeasurePopups();
std::vector<Figure> MeasureRoads();
std::vector<Figure> MeasureTour();

// How much processor time this thread has used. The time in which it waited doesn't count.
double ThreadMilliseconds();
// Reads an entry of /proc/self/status. `name` is its name, such as "VmRSS".
double Megabytes(const std::string& name);

// A fresh application, with a screen of 1280 x 720.
class BenchApp : public Application
{
public:
    BenchApp();

    // Registers a template with this text, and returns its path.
    std::string Define(const std::string& xml);
    // Runs a whole frame, as the game loop does. Its draw calls paint nothing.
    void Frame();

private:
    int m_Templates = 0;
};
